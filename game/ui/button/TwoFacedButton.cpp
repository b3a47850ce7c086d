/*
 * Runs two faces, each a button with an animator, around one stored state. Pointer events become
 * triggers for the face that matches the state; when its animator enters the enter state the click
 * is emitted, and a toggle then flips. Start wires the buttons, while subclasses decide how long
 * the animators are listened to, without which no click is reported.
 */
#include "ui/button/TwoFacedButton.h"

#include "engine/content/Fields.h"

namespace Zentile {

using namespace Engine;

std::span<const EnumName<TwoFacedButton::Mode>> NamesOf(TwoFacedButton::Mode) {
    using Mode = TwoFacedButton::Mode;
    static constexpr EnumName<Mode> kNames[] = {{Mode::Button, "Button"}, {Mode::Toggle, "Toggle"}};
    return kNames;
}

void TwoFacedButton::Describe(Fields& fields) {
    fields.Optional("activeButton", _activeButton);
    fields.Optional("deactiveButton", _deactiveButton);
    fields.Optional("activeAnimator", _activeAnimator);
    fields.Optional("deactiveAnimator", _deactiveAnimator);
    fields.Optional("pushTrigger", _pushTrigger);
    fields.Optional("releaseTrigger", _releaseTrigger);
    fields.Optional("enterTrigger", _enterTrigger);
    fields.Optional("showTrigger", _showTrigger);
    fields.Optional("enterStateName", _enterStateName);
    fields.Optional("showIdleStateName", _showIdleStateName);
    fields.Optional("mode", _mode);
    // Set only when present, so that a missing field leaves the initial true.
    if (const auto state = fields.Find("state")) _state.Set(state->As<bool>());
}

Stream<> TwoFacedButton::OnActiveClick() const {
    return OnClick().Filter([](const Click& click) { return click.state; }).WithoutValues();
}

Subscription TwoFacedButton::ListenToAnimators() {
    const auto listenTo = [this](bool face) {
        return AnimatorOf(face).OnEntered().Subscribe(
            [this, face](const std::string& stateName) { Entered(face, stateName); });
    };
    // One token holds both, so dropping it silences both faces.
    return Subscription::Holding(listenTo(true), listenTo(false));
}

void TwoFacedButton::Start() {
    ListenToButton(true);
    ListenToButton(false);
}

void TwoFacedButton::ListenToButton(bool face) {
    const Ref<Button>& button = ButtonOf(face);
    if (!button) return;
    button->OnPointerDown().Subscribe(*this, [this, face] { Fire(face, _pushTrigger); });
    button->OnPointerUp().Subscribe(*this, [this, face] { Fire(face, _releaseTrigger); });
    button->OnClick().Subscribe(*this, [this, face] { Fire(face, _enterTrigger); });
    SetShown(face, State() == face);
}

void TwoFacedButton::Fire(bool face, std::string_view trigger) const {
    if (State() == face) AnimatorOf(face).SetTrigger(trigger);
}

void TwoFacedButton::Entered(bool face, std::string_view stateName) {
    if (stateName == _enterStateName && State() == face) ReportClick(face);
    if (stateName == _showIdleStateName) CameToRest(face);
}

void TwoFacedButton::ReportClick(bool face) {
    _onClick.Emit({face, ButtonOf(face)});
    // After the emit, so listeners still read the old state: a click on true reports true, then
    // sets false.
    if (_mode == Mode::Toggle) SetState(!face);
}

void TwoFacedButton::CameToRest(bool face) const {
    SetShown(face, State() == face);
    // The state moved on while this face was animating: true coming to rest under false hides
    // itself and shows the other.
    if (State() != face) SetShown(!face, true);
}

}  // namespace Zentile
