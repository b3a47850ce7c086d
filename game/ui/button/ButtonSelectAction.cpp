/*
 * Makes an object visible or invisible by comparing a button's selection with the mode read from
 * the fields.
 */
#include "ui/button/ButtonSelectAction.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ButtonSelectAction> registration;
}

std::span<const EnumName<ButtonSelectAction::Mode>> NamesOf(ButtonSelectAction::Mode) {
    using enum ButtonSelectAction::Mode;
    static constexpr EnumName<ButtonSelectAction::Mode> kNames[] = {{Acitve, "Acitve"},
                                                                    {Deactive, "Deactive"}};
    return kNames;
}

void ButtonSelectAction::Describe(Fields& fields) {
    fields.Optional("button", _button);
    fields.Optional("mode", _mode);
}

void ButtonSelectAction::Reset() {
    if (!_button) return;
    // Both sides are compared as flags: unselected with Deactive gives false == false, so alpha is
    // 1.
    const bool isSeen = _button->IsSelected() == (_mode == Mode::Acitve);
    GetObject().Get<Group>()->SetAlpha(isSeen ? 1 : 0);
}

void ButtonSelectAction::Start() {
    _button->OnChangeState().Subscribe(*this, [this] { Reset(); });
    // The stream emits changes only, so the state at the start is applied by hand.
    Reset();
}

}  // namespace Zentile
