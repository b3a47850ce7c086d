#pragma once

#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Shows one message from the operator to this player. It answers true at the moment it is closed, by its
/// button or the back key.
class IndividualMessagePopup final : public PopupFrame<bool(std::string, std::string)> {
public:
    IndividualMessagePopup() : PopupFrame({.answers = PopupManner::Answers::AtClose}) {}

    Engine::Task<bool> Open(std::string titleText, std::string text) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }

    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<Engine::Text> _message;
    Engine::Ref<Engine::Text> _title;
};

}  // namespace Zentile
