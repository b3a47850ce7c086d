#pragma once

#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// A question that the player accepts (true) or cancels, also by the back key.
class MessageDialogue final : public PopupFrame<bool(std::string)> {
public:
    /// The message always replaces the text of `textBox` ("Ui/Popups/Question.template"). A question that
    /// carries its own wording therefore has no `textBox` ("Ui/Popups/FixedQuestion.template").
    Engine::Task<bool> Open(std::string message = {}) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Text> _textBox;
    Engine::Ref<Engine::Button> _accept;
    Engine::Ref<Engine::Button> _cancel;
};

}  // namespace Zentile
