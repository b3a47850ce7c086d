/*
 * Passes a combo to an animator and to the digits. SetCombo keeps the latest value in _cache, from
 * which the subscription made in Start fills the digits when "BreakCombo" is left.
 */
#include "shared/playing/display/ComboCounter.h"

#include "engine/content/Registration.h"
#include "records/player/PlayConfigProperty.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ComboCounter> registration;
}

void ComboCounter::Describe(Fields& fields) {
    fields.Required("counter", _counter);
    fields.Optional("threshold", _threshold);
}

void ComboCounter::Start() {
    _animator->OnLeft("BreakCombo").Subscribe(*this, [this] { _counter->SetValue(_cache); });
}

void ComboCounter::SetCombo(int value) {
    const bool isActive = value >= _threshold && PlayConfigProperty::ComboVisibility() == Visibility::Visible;
    _animator->SetBool("Active", isActive);
    _cache = value;

    const std::string_view state = _animator->CurrentState();
    if (state == "BreakCombo") return;
    const bool isShown = state == "ShowCombo" || state == "JumpCombo";
    // This must come before SetValue: Combo() reads the digits, which would afterwards equal the
    // value.
    if (isShown && isActive && value != Combo()) _animator->SetTrigger("Pop");
    _counter->SetValue(value);
}

}  // namespace Zentile
