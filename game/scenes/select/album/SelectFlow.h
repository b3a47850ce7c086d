#pragma once

#include "core/scene/TransitionCommand.h"
#include "records/local/SceneTutorialRecords.h"
#include "scenes/select/album/AlbumGroupList.h"
#include "scenes/select/album/MusicListPopup.h"
#include "scenes/select/start/PlayEntry.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/motion/AnimationSequenceController.h"
#include "ui/popup/wait/DownloadProgressPopup.h"
#include "ui/popup/wait/ShutterPopup.h"

namespace Zentile {

/// The flow of the scene `AlbumMusicSelect`, in which a song is chosen by its album and played in the
/// `Arcade` category. It keeps the music, the play-mode popup and the `PlaySelectCache` in step with the
/// model; the `PlayEntry` starts the play.
class SelectFlow final : public Engine::Component, private IPlaySource {
public:
    void Describe(Engine::Fields& fields) override;

private:
    int StartOrder() const override { return Engine::kFlowStartOrder; }
    void Start() override;
    /// The flow is disabled while its scene lies hidden under the shop, and enabled when the player comes
    /// back.
    void Enabled() override;
    void Disabled() override { _previewPlayer->Stop(); }

    PlaySelection Selection() const override { return {_model->Music(), _model->Fumen()}; }
    std::optional<Record<Music>> SongAfterAdvert(AdvertOccasion occasion,
                                                 const Record<Music>& taken) const override;

    void WireButtons();
    void WireSongPopup();
    void WireModel();
    void LeaveOn(const Engine::Stream<>& presses, std::function<TransitionCommand()> command);

    Engine::Task<> Begin();
    Engine::Task<> PrepareBehindShutter();
    Engine::Task<> TeachOnce(SceneTutorial tip, Engine::Ref<AnimationSequenceController> tutorial);

    /// Shows what the command asks for, and else what was chosen last.
    void ShowChoice(const Request::AlbumSelectCommand& request);
    void FollowChart();
    void KeepChoice() const;
    void ReturnToAlbums();
    Engine::Task<> DownloadSong();

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<MusicSelectModel> _model;
    Engine::Ref<AlbumGroupList> _albumList;
    Engine::Ref<Engine::Button> _gachaButton;
    Engine::Ref<Engine::Button> _modeSelectButton;
    Engine::Ref<Engine::Button> _helpButton;
    Engine::Ref<AnimationSequenceController> _albumSelectTutorial;
    Engine::Ref<AnimationSequenceController> _musicSelectTutorial;
    Engine::Ref<PlayEntry> _playEntry;
    Engine::Ref<PreviewClipPlayer> _previewPlayer;

    Engine::Ref<ShutterPopup> _shutterPopup;
    Engine::Ref<MusicListPopup> _musicListPopup;
    Engine::Ref<MessagePopup> _helpPopup;
    Engine::Ref<MessagePopup> _messagePopup;
    Engine::Ref<PlayModeOptionPopup> _playModePopup;
    Engine::Ref<DownloadProgressPopup> _downloadPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;

    /// The pattern of the message before a download: {0} is the size in megabytes.
    std::shared_ptr<SimpleMessage> _downloadConfirmMessage;
    std::shared_ptr<SimpleMessage> _shortageStorageMessage;
    std::shared_ptr<SimpleMessage> _failedDownloadMessage;
    std::shared_ptr<SimpleMessage> _failedPlayPreviewMessage;

    /// The song whose preview the song popup asked for last; null once that has closed.
    Record<Music> _selectMusic;
};

}  // namespace Zentile
