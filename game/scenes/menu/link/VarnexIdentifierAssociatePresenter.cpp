#include "scenes/menu/link/VarnexIdentifierAssociatePresenter.h"

#include "core/device/Intent.h"
#include "engine/app/Application.h"
#include "engine/content/Registration.h"
#include "engine/outside/UrlOpener.h"
#include "engine/stream/TimeOperators.h"
#include "net/api/Transit.h"
#include "ui/Guarded.h"

namespace Zentile {

using namespace Engine;

namespace Transit = GameRequest::Transit;

namespace {

const Registration<VarnexIdentifierAssociatePresenter> registration;

/// How many frames a code may lag behind the game's return to the front.
constexpr int kFramesOfGrace = 10;

/// The code of a sign-in; none when the player has cancelled.
using Token = std::optional<std::string>;

Token TokenIn(std::string_view redirect) {
    constexpr std::string_view kKey = "code=";
    const std::size_t key = redirect.find(kKey);
    if (key == std::string_view::npos) return std::nullopt;
    return std::string(redirect.substr(key + kKey.size()));
}

Stream<Token> OnRedirect() {
    return EveryFrame()
        .Map([](Unit) { return TokenIn(Intent::GetRedirect()); })
        .Filter([](const Token& token) { return token.has_value(); });
}

Stream<Token> OnReturnWithoutToken() {
    const Stream<bool> returns =
        Application::Current().OnFocus().Filter([](bool hasFocus) { return hasFocus; });
    return DelayFrames(returns, kFramesOfGrace).Map([](bool) { return Token(); });
}

/// Only an address that arrives during this wait counts, and it counts once.
Task<Token> SignInWithBrowser(std::string url) {
    Intent::Reset();
    if (!UrlOpener::Current().Open(url)) co_return std::nullopt;
    const Token token = co_await Merge(OnRedirect(), OnReturnWithoutToken()).First();
    Intent::Reset();
    co_return token;
}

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
    if (!_associateButton) return;
    _associateButton->OnClick().Subscribe(
        *this, [this] { return RunGuarded(_mutex, _errorMessagePopup, [this] { return Link(); }); });
}

Task<> VarnexIdentifierAssociatePresenter::Link() {
    const auto login = co_await Transit::GetVarnexIdURL("", Transit::EnterpriseAccountEntryMode::Login);
    // The back button is not locked, and a player who has left must not find the browser opening.
    if (HasEnded()) co_return;
    if (!login.IsSuccess()) co_return co_await ShowFailure(_errorMessagePopup, login.Message);

    const Token token = co_await SignInWithBrowser(login.Contents);
    const bool isUserCanceled = !token;
    if (isUserCanceled) co_return co_await ShowFailure(_errorMessagePopup, TextOf(_cancelTransferMessage));
    co_await Associate(*token);
}

Task<> VarnexIdentifierAssociatePresenter::Associate(std::string token) {
    auto reply = co_await Transit::AssociateVarnexId(token, /*overwrite=*/false);
    const bool wouldOverwrite = reply.IsSuccess() && reply.Contents;
    if (wouldOverwrite) {
        if (!co_await _confirmDialogue->Open(reply.Message)) {
            co_await _messagePopup->Open(TextOf(_cancelTransferMessage));
            co_return;
        }
        reply = co_await Transit::AssociateVarnexId(token, /*overwrite=*/true);
    }
    if (!reply.IsSuccess()) co_return co_await ShowFailure(_errorMessagePopup, reply.Message);
    co_await _messagePopup->Open(TextOf(_succeededTransferMessage));
}

}  // namespace Zentile
