/*
 * Taps a point twice and finds out whether the second tap pressed something the player could not
 * have known. TapTwice notes the controls and the targets under the point before the first tap,
 * and compares them with what is there just before the second. Only a target that is new or was
 * covered is watched during the second tap, and a press of it throws.
 */
#include "app/testing/shaker/DoubleTap.h"

#include "engine/controls/Control.h"
#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"
#include "scenes/editor/panels/NoteEditInputView.h"

namespace Zentile::Shaker {
namespace {

using namespace Engine;

/// A control that waits for its own moment stands there all the same.
bool IsThere(const Control& control) {
    // False only for a control that is itself ready but is held back by something else. Such a
    // control counts as new once it is released.
    return control.IsInteractable() || !control.IsInteractableItself();
}

std::set<const Control*> ControlsThere() {
    std::set<const Control*> controls;
    for (const Ref<Control>& control : Testing::Screen::FindAll<Control>()) {
        if (IsThere(*control)) controls.insert(control.Get());
    }
    return controls;
}

/// What can be pressed under the point, topmost first: controls and the panels.
std::vector<Ref<Object>> TargetsAt(Vector2 point) {
    std::vector<Ref<Object>> targets;
    for (const Graphic* hit : HitTest::At(point)) {
        const Ref<Object> pressed = Handlers::Nearest<PressHandler>(&hit->GetObject());
        // A graphic that handles no press stands for itself, so it still counts as covering what
        // lies below.
        targets.push_back(pressed ? pressed : hit->GetObject());
    }
    return targets;
}

/// Sets `isPressed` when a tap presses the target, while the token lasts.
Subscription WatchPresses(const Object& target, bool& isPressed) {
    if (const Control* control = target.Peek<Control>())
        return control->OnPointerClick().WithoutValues().Subscribe(
            [control, &isPressed] { isPressed = control->IsInteractable(); });
    const Ref<NoteEditInputView> editor = Scenes::FindActive<NoteEditInputView>();
    // Presses on a panel are known only through the editor's requests. Without an editor, or for
    // other objects, the empty subscription reports nothing.
    if (!editor || !target.Peek<LanePanelView>()) return {};
    return editor->OnRequestEditShortNote().WithoutValues().Subscribe([&isPressed] { isPressed = true; });
}

}  // namespace

void TapTwice(Pace& pace, Vector2 point, double secondsBetween) {
    constexpr double kFrameSeconds = 0.025;
    // The addresses are only compared later, never followed, so a control may vanish in between.
    const std::set<const Control*> before = ControlsThere();
    const std::vector<Ref<Object>> formerTargets = TargetsAt(point);
    pace.Follow(Hand().Tap(point), kFrameSeconds);
    // Rounds up to whole frames: 0.06 seconds take three frames of 0.025.
    for (double waited = 0; waited < secondsBetween; waited += kFrameSeconds) pace.Frame(kFrameSeconds);

    const std::vector<Ref<Object>> targets = TargetsAt(point);
    if (targets.empty()) return pace.Follow(Hand().Tap(point), kFrameSeconds);
    const Object& target = *targets.front();
    const Control* control = target.Peek<Control>();
    const bool isNew = control && !before.contains(control);
    // It was under the point before, but not on top. The count comes first, so `front` is not
    // called on an empty list.
    const bool wasCovered =
        std::ranges::count(formerTargets, targets.front()) > 0 && formerTargets.front() != targets.front();

    bool isPressed = false;
    // Taken before the tap, which may destroy the target.
    const std::string path = target.Path();
    const Subscription watch = isNew || wasCovered ? WatchPresses(target, isPressed) : Subscription();
    pace.Follow(Hand().Tap(point), kFrameSeconds);
    if (isPressed)
        throw Error(fmt::format("a double tap pressed what {}: {}",
                                isNew ? "had only just appeared" : "its first tap laid bare", path));
}

}  // namespace Zentile::Shaker
