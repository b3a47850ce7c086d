/*
 * Moves an account to this device in a fixed order: consent, tracking question, login address,
 * browser sign-in with reservation, confirmation, completion, and saving. Trouble leaves by two
 * ways. A refusal or a reply without success is mostly told on the spot and ends the steps
 * normally, so Run gives the title back; an exception goes through FailureOf and ends in a reboot.
 * Until Reserve has a code and a target account, TakeOver is not reached.
 */
#include "scenes/entry/AccountTransfer.h"

#include "core/device/SignInWithBrowser.h"
#include "core/scene/SystemContext.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Fields.h"
#include "engine/outside/GameService.h"
#include "net/account/AccountFile.h"
#include "net/api/Policy.h"
#include "scenes/entry/DeviceAccount.h"
#include "scenes/entry/StartFailure.h"
#include "ui/card/AccountStatusView.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {

using namespace Engine;
namespace Transit = GameRequest::Transit;

void AccountTransfer::Describe(Fields& fields) {
    fields.Required("confirmTransitAccountPopup", _confirmTransitAccountPopup);
    fields.Required("confirmOverrideAccountPopup", _confirmOverrideAccountPopup);
    fields.Required("messagePopup", _messagePopup);
    fields.Required("transferVarnexAccountMessage", _transferVarnexAccountMessage);
    fields.Required("overrideVarnexAccountMessage", _overrideVarnexAccountMessage);
    fields.Required("cancelTransferMessage", _cancelTransferMessage);
    fields.Optional("signInHint", _signInHint);
}

Task<> AccountTransfer::Run() {
    _screen.ShowBanner(false);
    // A tap to start would sign in with the account that is being replaced.
    CanvasGroupExtension::SetInteractable(_screen.titleArea, false);
    _screen.loadingPopup->Open();
    // The failure arrives as a value, so the popups and the reboot below can be awaited outside a
    // catch block, where co_await is not allowed.
    const std::optional<TaskFailure> failure = co_await FailureOf(RunSteps());
    if (!failure) {
        // Also reached when the player declined or a message has already been shown, since those
        // steps return without throwing.
        CanvasGroupExtension::SetInteractable(_screen.titleArea, true);
        co_return _screen.loadingPopup->Close();
    }

    // Maintenance and its like are told by the title that the reboot brings.
    if (failure->Is<StartFailure>()) co_await TellOfError(failure->Message);
    Log::Warning("The account cannot be taken over: {}", failure->Message);
    // The title area stays blocked and the loading popup open on this path, as the reboot replaces
    // both.
    co_await SystemContext::Reboot();
}

Task<> AccountTransfer::RunSteps() {
    if (!co_await AskForConsent()) co_return;
    co_await _screen.AskToTrack();
    const auto loginUrl = co_await Transit::GetVarnexIdURL({}, Transit::EnterpriseAccountEntryMode::Login);
    if (!loginUrl.IsSuccess()) co_return co_await TellOfError(loginUrl.Message);
    if (const auto reservation = co_await Reserve(loginUrl.Contents)) co_await TakeOver(*reservation);
}

/// A refusal ends the transfer. If it waited for the tap to start, as the title does, that tap would both
/// make a new account and open the browser for the other.
Task<bool> AccountTransfer::AskForConsent() const {
    const auto policies = co_await DataOrThrow(GameRequest::Policy::CheckUsePolicy());
    // With no policies to agree to, the player is not asked and the transfer goes on.
    co_return policies.empty() || co_await _screen.AskForConsent(policies);
}

Task<std::optional<AccountTransfer::Reservation>> AccountTransfer::Reserve(std::string loginUrl) const {
    // A refused reservation sends the player back to the browser for a new code, with the same
    // address. The loop ends with a successful reservation or when the sign-in gives no code.
    while (const std::optional<std::string> code = co_await SignIn(loginUrl)) {
        const auto target = co_await Transit::ReserveVarnexId(*code);
        // The code is kept with the account because completing the transfer needs it again as the
        // token.
        if (target.IsSuccess()) co_return Reservation{*code, target.Contents};
        co_await TellOfError(target.Message);
    }
    co_await Tell(_cancelTransferMessage);
    co_return std::nullopt;
}

Task<std::optional<std::string>> AccountTransfer::SignIn(std::string loginUrl) const {
    _signInHint->SetActive(true);
    const std::optional<std::string> code = co_await SignInWithBrowser(std::move(loginUrl));
    _signInHint->SetActive(false);
    co_return code;
}

Task<> AccountTransfer::TakeOver(Reservation reservation) const {
    // A device may also take back its own account, which another has taken. Then nothing is given up.
    const bool replacesAnother = !Net::AccountFile::IsEmpty() &&
                                 Net::AccountFile::PlayerIdentifier() != reservation.target.PlayerIdentifier;
    // Fetched before the question, so a failure here throws while the transfer is not yet
    // completed.
    const SerializableGuid device = co_await DataOrThrow(GameRequest::Account::IssueDeviceID());
    const Ref<MessageDialogue> question =
        replacesAnother ? _confirmOverrideAccountPopup : _confirmTransitAccountPopup;
    // Confirm gets a copy of the target, because the identifier is still needed for the completion
    // below.
    if (!co_await Confirm(question, reservation.target)) co_return co_await Tell(_cancelTransferMessage);

    const auto account = co_await _screen.loadingPopup->During(
        Transit::CompleteVarnexId(reservation.authorizedTransferToken, reservation.target.PlayerIdentifier,
                                  GameService::Current().UserId()));
    if (!account.IsSuccess()) co_return co_await TellOfError(account.Message);
    // The account is adopted together with the device identifier issued above. The success message
    // waits for this to return true.
    if (!DeviceAccount::Adopt(account.Contents, device))
        co_return co_await TellOfError(TextOf(_screen.failedSaveAccountMessage));
    co_await Tell(replacesAnother ? _overrideVarnexAccountMessage : _transferVarnexAccountMessage);
}

Task<bool> AccountTransfer::Confirm(Ref<MessageDialogue> popup, GameRequest::AccountProperty target) const {
    // A popup without a status view still asks its question, just without the name and identifier.
    if (const Ref<AccountStatusView> view = popup->GetObject().Get<AccountStatusView>()) {
        view->SetPlayerName(std::move(target.Name));
        view->SetPlayerIdentifier(std::move(target.PlayerIdentifier));
    }
    return popup->Open();
}

Task<> AccountTransfer::Tell(const std::shared_ptr<SimpleMessage>& notice) const {
    return _messagePopup->Open(TextOf(notice));
}

// Errors go to the screen's own error popup, while plain notices use this class's message popup.
Task<> AccountTransfer::TellOfError(std::string message) const {
    return ShowFailure(_screen.errorMessagePopup, std::move(message));
}

}  // namespace Zentile
