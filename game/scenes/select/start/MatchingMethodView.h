#pragma once

#include "engine/controls/Button.h"
#include "engine/text/Text.h"
#include "ui/text/NumberInText.h"

namespace Zentile {

/// One band of levels in the `MatchingSelectView`. Any of its elements may be missing.
class MatchingMethodView final : public Engine::Component {
public:
    std::string Title() const { return _titleLabel ? _titleLabel->GetText() : std::string(); }
    void SetTitle(std::string title) { _titleLabel->SetText(std::move(title)); }

    /// The stamina that a match in this band costs.
    int Stamina() const { return _staminaLabel ? NumberInText(_staminaLabel->GetText()) : 0; }
    void SetStamina(int stamina) { _staminaLabel->SetText(std::to_string(stamina)); }

    Engine::Stream<> OnSelect() const { return _button->OnClick(); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Text> _staminaLabel;
    Engine::Ref<Engine::Button> _button;
};

}  // namespace Zentile
