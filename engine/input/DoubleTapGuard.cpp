/*
 * Remembers recent taps, each with the press targets that lay under it, and tells from them
 * whether a new press should be held back. `FingerDown` adds a tap, `FingerUp` restarts its time,
 * and `Covers` asks the taps that are not over yet. All of them share the one guard in
 * `Services::State`, and times are game time throughout.
 */
#include "engine/input/DoubleTapGuard.h"

#include <algorithm>

#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"
#include "engine/lifetime/Services.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

/// What a press on the object goes to. Where nobody listens, the object stands for itself.
const Object& TargetOf(const Object& object) {
    for (const Object* above = &object; above; above = above->Parent()) {
        if (Handlers::On<PressHandler>(*above)) return *above;
    }
    return object;
}

}  // namespace

void DoubleTapGuard::SetSeconds(double seconds) {
    Services::State<DoubleTapGuard>()._seconds = seconds;
}

bool DoubleTapGuard::Covers(const Object& object) {
    if (HasJustAppeared(object)) return true;
    const DoubleTapGuard& guard = Services::State<DoubleTapGuard>();
    // Taps hold press targets, so the object must be turned into its own before comparing: a label
    // inside a button stands for the button.
    const Object& target = TargetOf(object);
    return std::ranges::any_of(
        guard._taps, [&](const Tap& tap) { return !guard.IsOver(tap.time) && tap.HasLaidBare(target); });
}

bool DoubleTapGuard::HasJustAppeared(const Object& object) {
    return HasJustHappened(object.AppearedAt());
}

bool DoubleTapGuard::HasJustHappened(double gameTime) {
    return !Services::State<DoubleTapGuard>().IsOver(gameTime);
}

void DoubleTapGuard::FingerDown(const PointerEvent& event, const std::vector<Graphic*>& hits) {
    DoubleTapGuard& guard = Services::State<DoubleTapGuard>();
    // A tap whose finger is still down stays, however old, because its time starts again at the
    // lift. With 0.3 seconds, a finger down at 10 and up at 12 counts until 12.3.
    std::erase_if(guard._taps, [&](const Tap& tap) { return !tap.isDown && guard.IsOver(tap.time); });
    Tap& tap = guard._taps.emplace_back(event.contact, event.position, Time::Game());
    for (const Graphic* hit : hits) tap.targets.emplace_back(TargetOf(hit->GetObject()));
}

void DoubleTapGuard::FingerUp(const PointerEvent& event) {
    for (Tap& tap : Services::State<DoubleTapGuard>()._taps) {
        if (tap.contact != event.contact) continue;
        tap.time = Time::Game();
        tap.isDown = false;
    }
}

bool DoubleTapGuard::Tap::HasLaidBare(const Object& target) const {
    const auto place = std::ranges::find(targets, &target, &Ref<const Object>::Get);
    // First place means that it was already on top, as is the case for the tap that the current
    // press has just added.
    if (place == targets.end() || place == targets.begin()) return false;
    const Ref<Object> top = HitTest::Top(point);
    // Had the targets been a panel over a button, the button is held back once the panel is gone
    // and the button is what a press there would reach.
    return top && &TargetOf(*top) == &target;
}

bool DoubleTapGuard::IsOver(double time) const {
    return Time::HasPassed(time + _seconds, Time::Game());
}

}  // namespace Engine
