/*
 * Keeps a flag and the two objects that picture it in step, and clears the rest of a group before
 * one of its toggles goes on. The group is searched as a tree from its object down.
 */
#include "engine/controls/Toggle.h"

#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Toggle> registration;

}  // namespace

void Toggle::Describe(Fields& fields) {
    Control::Describe(fields);
    bool isOn = IsOn();
    fields.Optional("on", isOn);
    fields.Optional("whenOn", _whenOn);
    fields.Optional("whenOff", _whenOff);
    fields.Optional("group", _group);
    _isOn.Set(isOn);
}

void Toggle::SetOn(bool on) {
    // This recursion ends at once, as the others are set to false and so search no further.
    if (on && _group) SwitchOthersOff(*_group);
    Show(on);
    _isOn.Set(on);
}

void Toggle::Wake() {
    Control::Wake();
    Show(IsOn());
}

void Toggle::Clicked() {
    SetOn(_group || !IsOn());
}

void Toggle::SwitchOthersOff(const Object& tree) {
    if (Toggle* other = tree.Peek<Toggle>(); other && other != this && other->_group == _group)
        other->SetOn(false);
    // Switching off runs subscribers, so the loop walks a copy of the list.
    for (const Object* child : std::vector(tree.Children())) SwitchOthersOff(*child);
}

void Toggle::Show(bool on) {
    _whenOn->SetActive(on);
    _whenOff->SetActive(!on);
}

}  // namespace Engine
