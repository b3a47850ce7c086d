#pragma once

#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// An alert with its own wording, which answers true for the next button and false for the close button, at
/// the press. It takes no focus and ignores the back key. No scene places it yet.
class ExchangeAlertPopup final : public PopupFrame<bool()> {
public:
    ExchangeAlertPopup()
        : PopupFrame({.answers = PopupManner::Answers::AtClose, .focus = PopupManner::Focus::Never}) {}

    Engine::Task<bool> Open() override { return Show(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<Engine::Button> _nextButton;
};

}  // namespace Zentile
