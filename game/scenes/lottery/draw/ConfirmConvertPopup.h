#pragma once

#include "core/model/store/GachaSpecification.h"
#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// Asks whether to turn zBlock into the coins that a draw lacks. No scene places it yet.
class ConfirmConvertPopup final : public PopupFrame<bool(GachaCheckCoin)> {
public:
    Engine::Task<bool> Open(GachaCheckCoin check) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Text> _messageText;
    Engine::Ref<Engine::Text> _acquisitionCoinCount;
    Engine::Ref<Engine::Text> _consumeZBlockCount;
    Engine::Ref<Engine::Text> _paidZBlockCount;
    Engine::Ref<Engine::Text> _freeZBlockhandCount;
    Engine::Ref<Engine::Button> _backButton;
    Engine::Ref<Engine::Button> _nextButton;
    /// The popup's question. It is formatted as a pattern, but gets no arguments.
    std::shared_ptr<SimpleMessage> _message;
};

}  // namespace Zentile
