/*
 * Brings the title scene to life: it wires the back key and the buttons, then lets the start
 * sequence run beside them. The sequence, the transfer and the handlers here work on one
 * `TitleScreen`, whose status decides whether the back key may offer to quit. Handlers that open a
 * popup or a page hide the banner first.
 */
#include "scenes/entry/EntryFlow.h"

#include "assets/AssetLoader.h"
#include "audio/effects/SoundEffectController.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Registration.h"
#include "engine/net/Url.h"
#include "engine/outside/UrlOpener.h"
#include "engine/stream/TimeOperators.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "ui/focus/PhysicalInpuDispatcher.h"

namespace Zentile {
namespace {

using namespace Engine;
using Net::AccountFile;

const Registration<EntryFlow> registration;

// Both limits belong to one window: five taps within five seconds clear the caches, while four
// taps and a late fifth do not.
constexpr std::size_t kTapsToClear = 5;
constexpr double kSecondsToClear = 5;

}  // namespace

void EntryFlow::Describe(Fields& fields) {
    // The three members are no components of their own, so they read their fields from this one's.
    _screen.Describe(fields);
    _sequence.Describe(fields);
    _transfer.Describe(fields);
    fields.Optional("transferButton", _transferButton);
    fields.Optional("cacheClearButton", _cacheClearButton);
    fields.Optional("officialLinkerButton", _officialLinkerButton);
    fields.Optional("licenceLinkerButton", _licenceLinkerButton);
    fields.Optional("policyListButton", _policyListButton);
    fields.Optional("supportFormButton", _supportFormButton);
    fields.Required("policyListPopup", _policyListPopup);
    fields.Required("webViewPopup", _webViewPopup);
    fields.Required("exitConfirmDialogue", _exitConfirmDialogue);
    fields.Required("focusHierarchy", _focusHierarchy);
}

void EntryFlow::Start() {
    WireBackKey();
    WireLinks();
    WireCacheClear();
    _transferButton->OnClick().Subscribe(*this, [this] { return _transfer.Run(); });
    WireSupportForm();
    // The sequence comes last and is not awaited, so the handlers are in place before its first
    // step.
    RunSequence();
}

void EntryFlow::WireBackKey() {
    const auto mayQuit = [this] {
        // All three must hold at the moment of the press: the scene object is active, no focused
        // popup claims the key, and the title is still idle. Once the player has tapped to start,
        // the status is `Active` and the key does nothing here.
        return GetObject().IsActive() && _focusHierarchy->LeavesBackToScene() &&
               _screen.status == TitleScreen::Status::Idle;
    };
    PhysicalInpuDispatcher::GetBackTrigger().Filter(mayQuit).Subscribe(*this,
                                                                       [this] { return OfferToQuit(); });
}

void EntryFlow::WireLinks() {
    _licenceLinkerButton->OnClick().Subscribe(*this,
                                              [this] { OpenPage(NetworkService::Service().LicenseLink); });
    _policyListButton->OnClick().Subscribe(*this, [this] {
        _screen.ShowBanner(false);
        _policyListPopup->Open();
    });
    _officialLinkerButton->OnClick().Subscribe(
        *this, [] { UrlOpener::Current().Open(NetworkService::Service().OfficialCorporateLink); });
}

void EntryFlow::WireSupportForm() {
    // A scene may leave this button out, and then there is nothing to wire.
    if (!_supportFormButton) return;
    // Without an account there is no player id to put into the form's address, so the button is
    // hidden.
    _supportFormButton->GetObject().SetActive(!AccountFile::IsEmpty());
    _supportFormButton->OnClick().Subscribe(*this, [this] {
        // The id is read at the tap and not at the wiring, so the form gets the account that the
        // device holds by then.
        OpenPage(NetworkService::Service().SupportEntryPoint +
                 "?player_id=" + Url::EscapeForQuery(AccountFile::PlayerIdentifier()));
    });
}

void EntryFlow::WireCacheClear() {
    Window(_cacheClearButton->OnClick(), kSecondsToClear, kTapsToClear)
        .Filter([](const std::vector<Unit>& taps) { return taps.size() >= kTapsToClear; })
        .Subscribe(*this, [this] { ClearCaches(); });
}

Task<> EntryFlow::OfferToQuit() {
    _screen.ShowBanner(false);
    // An answer of no leaves the title as it was, but with the banner hidden.
    if (co_await _exitConfirmDialogue->Open()) co_await SystemContext::Exit();
}

void EntryFlow::OpenPage(std::string url) {
    _screen.ShowBanner(false);
    _webViewPopup->Open(std::move(url));
}

void EntryFlow::ClearCaches() {
    _cacheClearButton->GetObject().Get<SoundEffectController>()->PlayBy("Close01");
    Baskel::AssetLoader::ClearValidationCaches();
}

}  // namespace Zentile
