#pragma once

#include "core/scene/TransitionCommand.h"
#include "scenes/select/list/SongAudioManager.h"
#include "scenes/select/model/MusicSelector.h"
#include "scenes/select/start/PlayEntry.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/motion/AnimationSequenceController.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/wait/ShutterPopup.h"

namespace Zentile {

/// The scene `MusicSelect`, in which a song and its chart are chosen from one list. It is the only selection
/// of the `Plus` mode. The choice itself is the `MusicSelector`'s, plays begin in the `PlayEntry`, and the
/// `SongAudioManager` fetches audio; the flow starts them and keeps the buttons in step.
class MusicSelectFlow final : public Engine::Component, private IPlaySource {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    int StartOrder() const override { return Engine::kFlowStartOrder; }
    /// The preview rests while another scene lies over this one.
    void Enabled() override;
    void Disabled() override { _previewPlayer->Stop(); }

    void WireSelection();
    void WireWaysOut();
    void WirePopupButtons();
    void WireActions();

    Engine::Task<> Begin();
    Engine::Task<> Initialize();
    /// Shows what the command asks for, and else what was chosen last.
    Engine::Task<> ShowChoice(Request::MusicSelectCommand request);
    Engine::Task<> Rebuilt(std::function<void()> change);
    void SetCategoryOfMode() const;

    void ShowAction() const;
    void KeepChoice() const;

    Engine::Task<> SwitchToAlbums();
    Engine::Task<> ShowInformation();

    PlaySelection Selection() const override;
    std::optional<Record<Music>> SongAfterAdvert(AdvertOccasion occasion,
                                                 const Record<Music>& taken) const override;

    bool IsPlus() const { return _modeHolder->CurrentMode() == ActivityMode::Plus; }

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<MusicSelector> _selector;
    Engine::Ref<PlayEntry> _playEntry;
    Engine::Ref<SongAudioManager> _songAudio;
    Engine::Ref<PreviewClipPlayer> _previewPlayer;
    Engine::Ref<ScrollableSelectableList> _musicList;
    Engine::Ref<AnimationSequenceController> _plusModeTutorial;
    Engine::Ref<MatchingSelectView> _matchingSelectView;

    /// The buttons to play and to download, and the dead one in their place. One of the three shows at a
    /// time.
    Engine::Ref<Engine::Button> _playButton;
    Engine::Ref<Engine::Button> _downloadButton;
    Engine::Ref<Engine::Button> _deactiveButton;

    /// The Lab's button, which is active while there is a draft to go on with.
    Engine::Ref<ButtonStateSwitch> _labButton;
    Engine::Ref<Engine::Button> _modeSelectButton;
    Engine::Ref<Engine::Button> _musicSelectInfoButton;
    Engine::Ref<Engine::Button> _manageMusicButton;
    Engine::Ref<Engine::Button> _gachaLinkerButton;
    Engine::Ref<Engine::Button> _storeLinkerButton;

    Engine::Ref<PlayModeOptionPopup> _playModePopup;
    Engine::Ref<MusicManagePopup> _musicManagePopup;
    Engine::Ref<MessagePopup> _musicSelectInfoPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<ShutterPopup> _shutterPopup;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    std::shared_ptr<SimpleMessage> _failedPlayPreviewMessage;
};

}  // namespace Zentile
