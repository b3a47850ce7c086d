#pragma once

#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// The popup with one button that shows errors and notices ("Ui/Popups/Message.template"). It answers true at
/// the moment it is closed, by the button or the back key, and does not wait for its animation.
class MessagePopup final : public PopupFrame<bool(std::string)> {
public:
    MessagePopup() : PopupFrame({.answers = PopupManner::Answers::AtClose}) {}

    /// Opens the popup with that text. An empty text leaves the label as it is, so a popup may carry its own
    /// wording.
    Engine::Task<bool> Open(std::string text = {}) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }

    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<Engine::Text> _message;
};

}  // namespace Zentile
