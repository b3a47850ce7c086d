/*
 * Runs the input step of a frame. `RunStep` takes the platform's events in order: fingers are
 * recorded in `Touches` and queued on a `Pointer` each, the wheel goes straight to its handler,
 * and the rest goes to `Keys`. Pointers are dispatched before such an event and once more at the
 * end, so that presses and keys keep their order.
 */
#include "engine/input/Input.h"

#include <algorithm>

#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"
#include "engine/input/Keys.h"
#include "engine/lifetime/Services.h"

namespace Engine {
namespace {

void TurnWheel(const WheelEvent& wheel) {
    Handlers::Each<WheelHandler>(Handlers::Nearest<WheelHandler>(HitTest::Top(wheel.position).Get()),
                                 [&](WheelHandler& handler) { handler.Wheel(wheel); });
}

}  // namespace

void Input::RunStep(std::span<const PlatformEvent> events) {
    Input& input = Services::State<Input>();
    Services::State<Touches>().BeginFrame();
    for (const PlatformEvent& event : events) input.Take(event);
    // Runs even without events, since pointers may hold touches over from earlier frames.
    input.DispatchPointers();
}

bool Input::HasQueuedEvents() {
    return std::ranges::any_of(Services::State<Input>()._pointers,
                               [](const auto& entry) { return entry.second.HasQueued(); });
}

void Input::Take(const PlatformEvent& event) {
    if (const auto* finger = event.As<FingerEvent>()) return TakeFinger(*finger, event.time);
    if (const auto* wheel = event.As<WheelEvent>()) return TurnWheel(*wheel);
    if (const auto* life = event.As<LifeEvent>(); life && *life == LifeEvent::FocusLost) {
        // The cancellations take the same way as real events, so the pointers end their presses
        // and drags in the usual manner.
        for (const FingerEvent& cancel : Services::State<Touches>().Cancellations())
            Record(cancel, event.time);
        return;
    }
    // A press that came before a key decides who gets that key.
    if (!event.As<GridKeyEvent>()) DispatchPointers();
    Services::State<Keys>().Take(event);
}

void Input::TakeFinger(const FingerEvent& event, double time) {
    if (event.phase == FingerEvent::Phase::Down) {
        // A finger that comes down twice was lifted where the platform could not see it.
        for (const FingerEvent& cancel : Services::State<Touches>().Cancellations()) {
            // The old touch must be over before the new one begins. The pointer then gets a
            // cancellation and a press, and hands them out in different frames.
            if (cancel.finger == event.finger) Record(cancel, time);
        }
    }
    Record(event, time);
}

void Input::Record(const FingerEvent& event, double time) {
    // The pointer is made on the first touch of its finger; where `Touches` returns none, nothing
    // is queued.
    if (const auto touch = Services::State<Touches>().Record(event, time))
        _pointers[event.finger].Queue(*touch);
}

void Input::DispatchPointers() {
    for (auto& [finger, pointer] : _pointers) pointer.Dispatch();
    // A pointer that changed in this frame is kept, or a fresh one for the same finger could go
    // down again within the frame.
    std::erase_if(_pointers, [](const auto& entry) { return entry.second.IsIdle(); });
}

}  // namespace Engine
