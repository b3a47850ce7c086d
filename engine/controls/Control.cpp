/*
 * Turns pointer events into raw events, a pressed look, a sound label and the call of Clicked. Raw
 * events go out even when the control is not interactable, while the pressed look, the sound and
 * Clicked depend on it. Sound labels of all controls pass through one shared Subject.
 */
#include "engine/controls/Control.h"

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Group.h"
#include "engine/content/Fields.h"
#include "engine/lifetime/Services.h"
#include "engine/text/Text.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

struct Sounds {
    Subject<std::string> asked;
};

// At alpha 0.5 a text gets 0.75 and other graphics 0.5; at 1 both are back at 1.
void FadeTree(const Object& object, float alpha) {
    // Writing fades half as far: its ground fades too, and the two together would leave nothing to read.
    if (Graphic* graphic = object.Peek<Graphic>())
        graphic->SetFadeAlpha(object.Peek<Text>() ? (1 + alpha) / 2 : alpha);
    for (const Object* child : object.Children()) FadeTree(*child, alpha);
}

}  // namespace

Stream<std::string> Control::OnSound() {
    return Services::State<Sounds>().asked.AsStream();
}

void Control::Describe(Fields& fields) {
    fields.Optional("interactable", _isInteractable);
    fields.Optional("takesSelection", _takesSelection);
    fields.Optional("pressedScale", _pressedScale);
    fields.Optional("unusableAlpha", _unusableAlpha);
    fields.Optional("sound", _sound);
}

bool Control::IsInteractable() const {
    return _isInteractable && !HasEnded() && Group::AllowsInteraction(GetObject());
}

void Control::SetInteractable(bool interactable) {
    if (std::exchange(_isInteractable, interactable) != interactable) ShowUsability();
}

void Control::PointerDown(const PointerEvent& event) {
    if (IsInteractable()) ShowPressed(true);
    _onPointerDown.Emit(event);
}

void Control::PointerUp(const PointerEvent& event) {
    // Not tied to IsInteractable, which may have changed since the press.
    ShowPressed(false);
    _onPointerUp.Emit(event);
}

void Control::PointerClick(const PointerEvent& event) {
    // The exchange stores this frame and returns the last one, so a second click in a frame stops
    // before its raw event.
    if (std::exchange(_lastClickFrame, Time::Frame()) == Time::Frame()) return;
    _onPointerClick.Emit(event);
    // Asked after the raw event, whose subscribers may have disabled or ended the control.
    if (!IsRunning() || !IsInteractable()) return;
    if (!_sound.empty()) Services::State<Sounds>().asked.Emit(_sound);
    Clicked();
}

void Control::AddNeeded(Object& object) {
    object.GetOrAdd<Rect>();
}

void Control::Wake() {
    if (!_isInteractable) ShowUsability();
}

void Control::Disabled() {
    // No pointer-up arrives while disabled, so the scale is restored here.
    ShowPressed(false);
}

void Control::ShowPressed(bool pressed) {
    // A set resting scale means pressed. Without this check a second finger would store the
    // already scaled size as the one to return to.
    if (_pressedScale == 1 || pressed == _restingScale.has_value()) return;
    Rect& rect = *GetObject().Get<Rect>();
    if (pressed) {
        _restingScale = rect.Scale();
        rect.SetScale(rect.Scale() * _pressedScale);
    } else {
        rect.SetScale(*std::exchange(_restingScale, std::nullopt));
    }
}

void Control::ShowUsability() {
    if (_unusableAlpha != 1) FadeTree(GetObject(), _isInteractable ? 1 : _unusableAlpha);
}

}  // namespace Engine
