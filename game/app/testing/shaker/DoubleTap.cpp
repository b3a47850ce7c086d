#include "app/testing/shaker/DoubleTap.h"

#include "engine/controls/Button.h"
#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"
#include "scenes/editor/panels/NoteEditInputView.h"

namespace Zentile::Shaker {
namespace {

using namespace Engine;

/// A button that waits for its own moment stands there all the same.
bool IsThere(const Button& button) {
    return button.IsInteractable() || !button.IsInteractableItself();
}

std::set<const Button*> ButtonsThere() {
    std::set<const Button*> buttons;
    for (const Ref<Button>& button : Testing::Screen::FindAll<Button>()) {
        if (IsThere(*button)) buttons.insert(button.Get());
    }
    return buttons;
}

/// What can be pressed under the point, topmost first: buttons and the panels.
std::vector<Ref<Object>> TargetsAt(Vector2 point) {
    std::vector<Ref<Object>> targets;
    for (const Graphic* hit : HitTest::At(point)) {
        const Ref<Object> pressed = Handlers::Nearest<PressHandler>(&hit->GetObject());
        targets.push_back(pressed ? pressed : hit->GetObject());
    }
    return targets;
}

/// Sets `isPressed` when a tap presses the target, while the token lasts.
Subscription WatchPresses(const Object& target, bool& isPressed) {
    const auto note = [&isPressed] { isPressed = true; };
    if (const Button* button = target.Peek<Button>()) return button->OnClick().Subscribe(note);
    const Ref<NoteEditInputView> editor = Scenes::FindActive<NoteEditInputView>();
    if (!editor || !target.Peek<LanePanelView>()) return {};
    return editor->OnRequestEditShortNote().WithoutValues().Subscribe(note);
}

}  // namespace

void TapTwice(Pace& pace, Vector2 point, double secondsBetween) {
    constexpr double kFrameSeconds = 0.025;
    const std::set<const Button*> before = ButtonsThere();
    const std::vector<Ref<Object>> formerTargets = TargetsAt(point);
    pace.Follow(Hand().Tap(point), kFrameSeconds);
    for (double waited = 0; waited < secondsBetween; waited += kFrameSeconds) pace.Frame(kFrameSeconds);

    const std::vector<Ref<Object>> targets = TargetsAt(point);
    if (targets.empty()) return pace.Follow(Hand().Tap(point), kFrameSeconds);
    const Object& target = *targets.front();
    const Button* button = target.Peek<Button>();
    const bool isNew = button && !before.contains(button);
    const bool wasCovered =
        std::ranges::count(formerTargets, targets.front()) > 0 && formerTargets.front() != targets.front();

    bool isPressed = false;
    const std::string path = target.Path();
    const Subscription watch = isNew || wasCovered ? WatchPresses(target, isPressed) : Subscription();
    pace.Follow(Hand().Tap(point), kFrameSeconds);
    if (isPressed)
        throw Error(fmt::format("a double tap pressed what {}: {}",
                                isNew ? "had only just appeared" : "its first tap laid bare", path));
}

}  // namespace Zentile::Shaker
