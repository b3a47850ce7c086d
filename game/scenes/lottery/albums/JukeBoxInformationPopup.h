#pragma once

#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Explains the lottery, in words that its scene gives it. It always answers false.
class JukeBoxInformationPopup final : public PopupFrame<bool()> {
public:
    Engine::Task<bool> Open() override { return Show(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _closeButton;
    /// The button, elsewhere in the scene, that opens this popup.
    Engine::Ref<Engine::Button> _openButton;
};

}  // namespace Zentile
