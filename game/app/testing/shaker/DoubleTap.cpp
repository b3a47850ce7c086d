#include "app/testing/shaker/DoubleTap.h"

#include "engine/controls/Button.h"
#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"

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

Button* ButtonAt(Vector2 point) {
    const Ref<Object> pressed = Handlers::Nearest<PressHandler>(HitTest::Top(point).Get());
    return pressed ? pressed->Peek<Button>() : nullptr;
}

}  // namespace

void TapTwice(Pace& pace, Vector2 point, double secondsBetween) {
    constexpr double kFrameSeconds = 0.025;
    const std::set<const Button*> before = ButtonsThere();
    pace.Follow(Hand().Tap(point), kFrameSeconds);
    for (double waited = 0; waited < secondsBetween; waited += kFrameSeconds) pace.Frame(kFrameSeconds);

    Button* under = ButtonAt(point);
    std::string pressed;
    Subscription watch;
    if (under && !before.contains(under))
        watch = under->OnClick().Subscribe([&, path = under->GetObject().Path()] { pressed = path; });
    pace.Follow(Hand().Tap(point), kFrameSeconds);
    if (!pressed.empty()) throw Error("a double tap clicked what had only just appeared: " + pressed);
}

}  // namespace Zentile::Shaker
