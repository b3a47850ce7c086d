#pragma once

#include "net/api/Transit.h"
#include "scenes/entry/TitleScreen.h"

namespace Zentile {

/// Takes an account that is linked to the maker's ID service over to this device. The player signs in to that
/// service in the browser, which comes back with a code in the launch address.
///
/// A transfer holds off the tap for which the title sequence waits. The tap that follows signs in with the
/// new account.
class AccountTransfer {
public:
    explicit AccountTransfer(TitleScreen& screen) : _screen(screen) {}

    void Describe(Engine::Fields& fields);

    /// Carries out the whole transfer. It ends with the loading popup closed, or with a reboot.
    Engine::Task<> Run();

private:
    struct Reservation {
        std::string authorizedTransferToken;
        GameRequest::AccountProperty target;
    };

    Engine::Task<> RunSteps();
    Engine::Task<bool> AskForConsent() const;
    /// Has the player sign in at that address, and reserves their account for the transfer. Gives none, after
    /// a message, when the player gave up or the browser does not open.
    Engine::Task<std::optional<Reservation>> Reserve(std::string loginUrl) const;
    Engine::Task<std::optional<std::string>> SignIn(std::string loginUrl) const;
    Engine::Task<> TakeOver(Reservation reservation) const;
    Engine::Task<bool> Confirm(Engine::Ref<MessageDialogue> popup, GameRequest::AccountProperty target) const;
    Engine::Task<> Tell(const std::shared_ptr<SimpleMessage>& notice) const;
    Engine::Task<> TellOfError(std::string message) const;

    TitleScreen& _screen;
    /// The confirmations for a device without an account and for one that loses its own.
    Engine::Ref<MessageDialogue> _confirmTransitAccountPopup;
    Engine::Ref<MessageDialogue> _confirmOverrideAccountPopup;
    Engine::Ref<MessageDialogue> _messagePopup;
    std::shared_ptr<SimpleMessage> _transferVarnexAccountMessage;
    std::shared_ptr<SimpleMessage> _overrideVarnexAccountMessage;
    std::shared_ptr<SimpleMessage> _cancelTransferMessage;
    /// Tells, beside the loading popup, that the browser is waited for.
    Engine::Ref<Engine::Object> _signInHint;
};

}  // namespace Zentile
