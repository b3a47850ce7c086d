#pragma once

#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Shows the server's words on the rewards that a claim has brought. It ends with true when it has closed.
class MissionItemGetPopup final : public PopupFrame<bool(std::string)> {
public:
    Engine::Task<bool> Open(std::string result) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }

    Engine::Ref<Engine::Text> _resultText;
    Engine::Ref<Engine::Button> _closeButton;
};

}  // namespace Zentile
