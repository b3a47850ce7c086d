#pragma once

#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// A popup whose whole content is set in its scene ("Ui/Popups/Simple.template"). The button and the back key
/// close it, and it always answers false.
class SimplePopup final : public PopupFrame<bool()> {
public:
    SimplePopup() : PopupFrame({.focus = PopupManner::Focus::UntilEnd}) {}

    Engine::Task<bool> Open() override { return Show(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _closeButton;
};

}  // namespace Zentile
