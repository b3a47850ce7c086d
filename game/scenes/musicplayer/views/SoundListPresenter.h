#pragma once

#include "core/scene/ContextMutex.h"
#include "scenes/musicplayer/MusicPlayerModel.h"
#include "scenes/musicplayer/MusicPlayerStatus.h"
#include "scenes/musicplayer/tracks/DownloadPublisher.h"
#include "scenes/musicplayer/views/TicketLockPopup.h"
#include "ui/ConfirmedDownload.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// The list of the shown tracks, with the button that downloads them all. A tap on a stored track makes the
/// list's stored tracks the playlist and plays it. The row of the current track is lit wherever it is listed;
/// it is the selected one while these tracks are the playlist.
class SoundListPresenter final : public Engine::Component {
public:
    /// The list shows the model's tracks from `Follow` to `StopFollowing`, and keeps its last rows until
    /// `DropRows`. Its popup calls these, since rows take time in every frame even when they are hidden.
    void Follow();
    void StopFollowing() { _following = {}; }
    void DropRows() { _list->SetCount(0); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    SoundTrack TrackAt(int index) const;
    /// The shown tracks that can be played, in their order.
    SoundTracks Stored() const;
    /// The row of the current track; -1 unless the playlist is the shown one.
    int PlayedRow() const;

    void Refresh(SoundTracks tracks);
    void FillRow(const ScrollableSelectableList::Item& row);
    void LightPlayedRow();
    void OfferDownload();
    void Choose(int index);
    void Play(const SoundTrack& track);
    Engine::Task<> DownloadAll();

    Engine::Ref<SoundTrackPlayer> _soundtrackPlayer;
    Engine::Ref<MusicPlayerStatus> _playerStatus;
    Engine::Ref<MusicPlayerModel> _model;
    Engine::Ref<DownloadPublisher> _downloader;
    Engine::Ref<ButtonStateSwitch> _fullDownloadButton;
    Engine::Ref<ScrollableSelectableList> _list;
    /// The notice that shows while the list has no row.
    Engine::Ref<Engine::Object> _emptyNotice;
    Engine::Ref<TicketLockPopup> _transnferPopup;
    Engine::Ref<ContextMutex> _mutex;
    ConfirmedDownload _download;
    std::shared_ptr<SimpleMessage> _succeededDownloadMessage;

    SoundTracks _displayed;
    Engine::Subscription _following;
};

}  // namespace Zentile
