#pragma once

#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// An alert with a fixed text, which answers true for its next button. No scene places it yet.
class AlertPopup final : public PopupFrame<bool()> {
public:
    Engine::Task<bool> Open() override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Text> _messageText;
    std::string _message;
    /// Content may name it, but nothing shows it.
    std::shared_ptr<ConversationMessage> _errorMessage;
    Engine::Ref<Engine::Button> _backButton;
    Engine::Ref<Engine::Button> _nextButton;
};

}  // namespace Zentile
