#pragma once

#include "core/scene/TransitionCommand.h"
#include "net/api/Stage.h"
#include "scenes/entry/ContentRenewal.h"
#include "scenes/entry/widgets/IndividualMessagePopup.h"
#include "scenes/entry/widgets/KeyChainProfile.h"
#include "scenes/entry/widgets/LogoPopup.h"
#include "ui/failure/FailureOf.h"

namespace Zentile {

/// What happens at every start and after every reboot, from the logos to the hand-over to the tutorial, an
/// unfinished play or the home.
class TitleSequence {
public:
    explicit TitleSequence(TitleScreen& screen) : _screen(screen), _renewal(screen) {}

    void Describe(Engine::Fields& fields);

    /// Runs the sequence, which always leaves the scene: whatever fails is told to the player, and answered
    /// with a reboot.
    Engine::Task<> Run();

private:
    using UnfinishedStage = GameRequest::Stage::UnfinishedStage;

    Engine::Task<> RunSteps();
    Engine::Task<> TellOf(TaskFailure failure);

    Engine::Task<> PlayLogos();
    void SkipLogos();
    void ShowTitle();
    Engine::Task<> AwaitService() const;
    Engine::Task<> AwaitPlayer();
    Engine::Task<bool> MayRegister() const;
    Engine::Task<> RegisterAccount() const;
    Engine::Task<bool> MayGoOnFrom(UnfinishedStage unfinished) const;
    Engine::Task<> ShowPersonalMessages() const;
    Engine::Task<TransitionCommand> ChooseDestination(UnfinishedStage unfinished) const;
    Engine::Task<> Enter(TransitionCommand destination) const;

    TitleScreen& _screen;
    ContentRenewal _renewal;

    /// The maker's logo and the brand's.
    Engine::Ref<LogoPopup> _varnex;
    Engine::Ref<LogoPopup> _sovrel;
    Engine::Ref<Engine::Group> _title;
    /// Asks whether a play that this device cannot continue may be dropped.
    Engine::Ref<MessageDialogue> _optionPopup;
    /// Asks whether a device whose account cannot be read may get a new one.
    Engine::Ref<MessageDialogue> _lostAccountPopup;
    Engine::Ref<MessageDialogue> _maintenancePopup;
    Engine::Ref<MessageDialogue> _restorePlayPopup;
    Engine::Ref<IndividualMessagePopup> _personalPopup;
    std::shared_ptr<KeyChainProfile> _previousAccount;

    std::shared_ptr<SimpleMessage> _serverNoConnectionMessage;
    std::shared_ptr<SimpleMessage> _playCancelConfirmMessage;
    std::shared_ptr<SimpleMessage> _damagedDataMessage;
    /// The message for an error whose own text is not meant for the player.
    std::shared_ptr<SimpleMessage> _unexpectedErrorMessage;
};

}  // namespace Zentile
