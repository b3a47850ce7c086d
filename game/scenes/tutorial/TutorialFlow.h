#pragma once

#include "core/download/AssetBundlePacket.h"
#include "records/player/TutorialStage.h"
#include "scenes/tutorial/TutorialPlay.h"
#include "ui/popup/message/ConversationPopup.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/message/UserInputPopup.h"
#include "ui/popup/wait/DownloadProgressPopup.h"

namespace Zentile {

/// Teaches a new player: a talk, one play, more talk, the choice of a name, and the download of the rest of
/// the game. Each part is registered on the server before the next begins, so the scene always starts at the
/// first that is not. It ends in the home, or with a reboot.
class TutorialFlow final : public Engine::Component {
public:
    struct TutorialStep {
        static constexpr int WelcomeMessage = 100;
        static constexpr int FirstPlay = 200;
        /// The tutorial has only one play, so this step is never registered.
        static constexpr int SecondPlay = 300;
        static constexpr int HowToPlayMessage = 400;
        static constexpr int EnterName = 500;
        static constexpr int End = 600;
    };

    void Describe(Engine::Fields& fields) override;

private:
    /// What the guide says, and the object that shows it meanwhile to those who cannot read.
    struct Talk {
        std::shared_ptr<ConversationMessage> script;
        Engine::Ref<Engine::Object> picture;

        void Describe(Engine::Fields& fields);
    };

    void Start() override;
    int StartOrder() const override { return Engine::kFlowStartOrder; }

    Engine::Task<> Run();
    Engine::Task<> RunParts();
    Engine::Task<> Introduce();
    /// Runs the tutorial's play. False when the game has rebooted instead.
    Engine::Task<bool> Play();
    Engine::Task<> ExplainPlay();
    Engine::Task<> AskForName();
    Engine::Task<> Finish();
    /// Downloads the rest of the game's bundles. False when the device has no room for them.
    Engine::Task<bool> DownloadTheRest();

    Engine::Task<> Say(Talk talk);
    /// Registers the step on the server, and tries again until that has accepted it.
    Engine::Task<> Register(Record<ITutorialStage> stage);

    PlayOverlays _overlays;
    TutorialPlay _play{_overlays};

    Engine::Ref<ConversationPopup> _conversation;
    Engine::Ref<UserInputPopup> _nameInputPopup;
    Engine::Ref<MessageDialogue> _confirmPopup;
    Engine::Ref<DownloadProgressPopup> _downloadPopup;
    std::shared_ptr<AssetBundlePacket> _bundlePacket;

    Talk _playIntroduction;
    Talk _firstClear;
    Talk _firstFailed;
    Talk _howToPlay;
    Talk _encouragement;

    /// The pattern of the message before a download: {0} is the size in megabytes.
    std::shared_ptr<SimpleMessage> _downloadConfirmMessage;
    std::shared_ptr<SimpleMessage> _shortageStorageMessage;
    std::shared_ptr<SimpleMessage> _failedGetRecordsMessage;
};

}  // namespace Zentile
