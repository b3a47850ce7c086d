/*
 * Start ties the button to Link, which fetches a login address, waits for the browser to yield a
 * token and passes that token to Associate. Associate first asks the server without leave to
 * overwrite, and asks again with leave once the player has agreed. Link and Associate form one
 * chain of awaited tasks, so the lock taken around Link also spans the requests and the closing
 * messages.
 */
#include "scenes/menu/link/VarnexIdentifierAssociatePresenter.h"

#include "core/device/SignInWithBrowser.h"
#include "engine/content/Registration.h"
#include "net/api/Transit.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {

using namespace Engine;

namespace Transit = GameRequest::Transit;

namespace {

const Registration<VarnexIdentifierAssociatePresenter> registration;

}  // namespace

void VarnexIdentifierAssociatePresenter::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Optional("associateButton", _associateButton);
    fields.Required("messagePopup", _messagePopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("confirmDialogue", _confirmDialogue);
    fields.Required("succeededTransferMessage", _succeededTransferMessage);
    fields.Required("cancelTransferMessage", _cancelTransferMessage);
    fields.Optional("webPopup", _webPopup);
}

void VarnexIdentifierAssociatePresenter::Start() {
    // The button is optional content, and without it there is nothing to subscribe to.
    if (!_associateButton) return;
    _associateButton->OnClick().Subscribe(
        *this, [this] { return RunUnderLock(_mutex, _errorMessagePopup, [this] { return Link(); }); });
}

Task<> VarnexIdentifierAssociatePresenter::Link() {
    const auto login = co_await Transit::GetVarnexIdURL("", Transit::EnterpriseAccountEntryMode::Login);
    // The back button is not locked, and a player who has left must not find the browser opening.
    if (HasEnded()) co_return;
    if (!login.IsSuccess()) co_return co_await ShowFailure(_errorMessagePopup, login.Message);

    const std::optional<std::string> token = co_await SignInWithBrowser(login.Contents);
    const bool isUserCanceled = !token;
    // A missing token counts as the player's own cancellation, so the cancel text is shown rather
    // than a server message.
    if (isUserCanceled) co_return co_await ShowFailure(_errorMessagePopup, TextOf(_cancelTransferMessage));
    co_await Associate(*token);
}

Task<> VarnexIdentifierAssociatePresenter::Associate(std::string token) {
    // An accepted reply whose Contents is true is a question and not yet a success: the link would
    // replace an existing one.
    auto reply = co_await Transit::AssociateVarnexId(token, /*overwrite=*/false);
    const bool wouldOverwrite = reply.IsAccepted() && reply.Contents;
    if (wouldOverwrite) {
        if (!co_await _confirmDialogue->Open(reply.Message)) {
            co_await _messagePopup->Open(TextOf(_cancelTransferMessage));
            co_return;
        }
        // The second reply replaces the first, so the check below judges the request that counted.
        // Its Contents is not read again, so the player is asked once at most.
        reply = co_await Transit::AssociateVarnexId(token, /*overwrite=*/true);
    }
    if (!reply.IsAccepted()) co_return co_await ShowFailure(_errorMessagePopup, reply.Message);
    co_await _messagePopup->Open(TextOf(_succeededTransferMessage));
}

}  // namespace Zentile
