#pragma once

#include "core/scene/ContextMutex.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/web/WebViewPopup.h"

namespace Zentile {

/// The page that links the account to the maker's ID service, so that another device can take it over. The
/// player signs in in the browser, which calls the game back with a code for the server. The scene is locked
/// from the tap to the outcome.
class VarnexIdentifierAssociatePresenter final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    Engine::Task<> Link();
    Engine::Task<> Associate(std::string token);

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<Engine::Button> _associateButton;
    Engine::Ref<MessagePopup> _messagePopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<MessageDialogue> _confirmDialogue;
    std::shared_ptr<SimpleMessage> _succeededTransferMessage;
    std::shared_ptr<SimpleMessage> _cancelTransferMessage;
    /// Content may name it, but the page never opens it: a passphrase is typed in the browser only.
    Engine::Ref<WebViewPopup> _webPopup;
};

}  // namespace Zentile
