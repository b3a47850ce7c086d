/*
 * Shows one of three buttons according to the state and passes on the clicks of two of them.
 * `SetState` and `Start` both go through `ShowState`, which sets all three buttons at once.
 */
#include "scenes/lab/card/EditMyListButtonSelector.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<EditMyListButtonSelector> registration;
}

using DisplayState = EditMyListButtonSelector::DisplayState;

// The table is static, so the returned span stays valid after the call.
std::span<const EnumName<DisplayState>> NamesOf(DisplayState) {
    static constexpr EnumName<DisplayState> kNames[] = {{DisplayState::Registration, "Registration"},
                                                        {DisplayState::Remove, "Remove"},
                                                        {DisplayState::Deactive, "Deactive"}};
    return kNames;
}

void EditMyListButtonSelector::Describe(Fields& fields) {
    fields.Required("registrationButton", _registrationButton);
    fields.Required("removeButton", _removeButton);
    fields.Required("deactiveButton", _deactiveButton);
    fields.Optional("state", _state);
}

void EditMyListButtonSelector::Start() {
    // Needed even if the state was never changed, because `SetState` refreshes the buttons only on
    // a change.
    ShowState();
    Report({DisplayState::Registration, _registrationButton});
    Report({DisplayState::Remove, _removeButton});
}

void EditMyListButtonSelector::Report(const Click& click) {
    // The click is captured by value, since the argument is a temporary that is gone when the
    // button is tapped.
    click.button->OnClick().Subscribe(*this, [this, click] { _onClick.Emit(click); });
}

void EditMyListButtonSelector::SetState(DisplayState state) {
    // Setting the present state again touches no button.
    if (std::exchange(_state, state) != state) ShowState();
}

void EditMyListButtonSelector::ShowState() {
    _registrationButton->GetObject().SetActive(_state == DisplayState::Registration);
    _removeButton->GetObject().SetActive(_state == DisplayState::Remove);
    _deactiveButton->GetObject().SetActive(_state == DisplayState::Deactive);
}

}  // namespace Zentile
