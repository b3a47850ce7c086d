#pragma once

#include "core/scene/ContextMutex.h"
#include "scenes/musicplayer/MusicPlayerModel.h"
#include "scenes/musicplayer/MusicPlayerStatus.h"
#include "scenes/musicplayer/tracks/SoundTrackPlayer.h"
#include "scenes/musicplayer/views/MusicPlayerListPopup.h"
#include "scenes/musicplayer/views/MusicPlayerPlaylistPopup.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/select/SelectableList.h"

namespace Zentile {

/// The scene `MusicPlayer`: it lists the albums, opens one of them or the favourites, asks the server for the
/// player's access, and answers the back key. What happens to the shown tracks is the `SoundListPresenter`'s.
class MusicPlayerFlow final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    using Album = Record<MusicPlayerSpecification>;

    int StartOrder() const override { return Engine::kFlowStartOrder; }
    void Start() override;

    void WireTabs();
    void WireBackKey();
    void ListAlbums();
    Engine::Task<> CheckAccess();

    void FillAlbumCard(const SelectableList::Item& panel);
    void ListTracks(SoundTracks tracks);
    Engine::Task<> OpenAlbum(Album album);
    Engine::Task<> OpenFavorites();
    Engine::Task<> PauseOrLeave();

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    Engine::Ref<SelectableList> _albumList;
    Engine::Ref<MusicPlayerListPopup> _albumPopup;
    Engine::Ref<MusicPlayerPlaylistPopup> _playlistPopup;
    Engine::Ref<MusicPlayerModel> _model;
    Engine::Ref<SelectableButton> _columnTab;
    Engine::Ref<SelectableButton> _playlistTab;
    Engine::Ref<Engine::Text> _expirationDateLabel;
    /// Asks the player to choose an album, until tracks are listed.
    Engine::Ref<Engine::Object> _chooseHint;
    Engine::Ref<SoundTrackPlayer> _soundTrackPlayer;
    Engine::Ref<MusicPlayerStatus> _playerStatus;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    /// The pattern of the remaining access: {0} is the number of days.
    std::shared_ptr<SimpleMessage> _daysMessage;

    std::vector<Album> _displayed;
};

}  // namespace Zentile
