#pragma once

#include "scenes/entry/AccountTransfer.h"
#include "scenes/entry/TitleSequence.h"
#include "ui/popup/message/SimplePopup.h"
#include "ui/popup/web/WebViewPopup.h"

namespace Zentile {

/// The first scene, and the target of every reboot. It runs the `TitleSequence`, and answers the title's
/// buttons and the back key meanwhile. The scene file gives the fields of its members among its own.
class EntryFlow final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    int StartOrder() const override { return Engine::kFlowStartOrder; }

    void WireBackKey();
    void WireLinks();
    void WireSupportForm();
    void WireCacheClear();

    Engine::Task<> RunSequence() { co_await _sequence.Run(); }
    Engine::Task<> OfferToQuit();
    void OpenPage(std::string url);
    void ClearCaches();

    TitleScreen _screen;
    TitleSequence _sequence{_screen};
    AccountTransfer _transfer{_screen};

    Engine::Ref<Engine::Button> _transferButton;
    /// An invisible button, on which five quick taps clear the caches.
    Engine::Ref<Engine::Button> _cacheClearButton;
    Engine::Ref<Engine::Button> _officialLinkerButton;
    Engine::Ref<Engine::Button> _licenceLinkerButton;
    Engine::Ref<Engine::Button> _policyListButton;
    Engine::Ref<Engine::Button> _supportFormButton;
    Engine::Ref<SimplePopup> _policyListPopup;
    Engine::Ref<WebViewPopup> _webViewPopup;
    Engine::Ref<MessageDialogue> _exitConfirmDialogue;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
};

}  // namespace Zentile
