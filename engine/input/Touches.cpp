/*
 * Turns the platform's finger events into contacts, each with a number of its own. `Record` finds
 * or opens the finger's entry, folds the event into its active touch and, while a token of `Track`
 * lives, appends it to the finger's history. `BeginFrame` has to run before the events of a frame,
 * as it drops the contacts that ended and resets movements and counts. `_fingers` and `_history`
 * grow together and share their indices.
 */
#include "engine/input/Touches.h"

#include <algorithm>

#include "engine/lifetime/Services.h"

namespace Engine {
namespace {

TouchPhase PhaseOf(const FingerEvent& event) {
    switch (event.phase) {
        case FingerEvent::Phase::Down: return TouchPhase::Began;
        case FingerEvent::Phase::Move: return TouchPhase::Moved;
        case FingerEvent::Phase::Up: return TouchPhase::Ended;
        case FingerEvent::Phase::Cancel: break;
    }
    return TouchPhase::Cancelled;
}

}  // namespace

Subscription Touches::Track() {
    ++Services::State<Touches>()._trackers;
    return Subscription([] {
        Touches* touches = Services::Find<Touches>();
        if (!touches || --touches->_trackers > 0) return;
        // The lists are emptied but stay in place, since `_fingers` goes on using their indices.
        for (std::deque<Touch>& events : touches->_history) events.clear();
    });
}

const std::vector<std::deque<Touch>>& Touches::History() {
    return Services::State<Touches>()._history;
}

const std::vector<Touch>& Touches::Active() {
    return Services::State<Touches>()._active;
}

void Touches::Feed(const FingerEvent& event, double time) {
    Services::State<Touches>().Record(event, time);
}

void Touches::BeginFrame() {
    std::erase_if(_active, [](const Touch& touch) { return touch.IsOver(); });
    for (Touch& touch : _active) {
        touch.phase = TouchPhase::Stationary;
        touch.movement = {};
    }
    for (Finger& finger : _fingers) finger.eventsThisFrame = 0;
}

std::optional<Touch> Touches::Record(const FingerEvent& event, double time) {
    if (event.phase == FingerEvent::Phase::Down && !IsDown(event.finger)) BeginContact(event);
    const auto finger = std::ranges::find(_fingers, event.finger, &Finger::number);
    if (finger == _fingers.end()) return std::nullopt;

    // The search cannot miss: a finger's number is reset in the same call in which its touch ends,
    // and `BeginFrame` removes only ended touches.
    Touch& active = *std::ranges::find(_active, finger->contact, &Touch::contact);
    const Touch touch{finger->contact, PhaseOf(event), time, event.position, event.position - active.position,
                      event.finger};
    // A contact stays `Began` through its first frame even if it moves there; only its end
    // overrides that.
    if (touch.IsOver() || active.phase != TouchPhase::Began) active.phase = touch.phase;
    active.time = time;
    active.position = touch.position;
    active.movement += touch.movement;

    // The entry is free for the next contact from here on. `Remember` needs only its index, so the
    // lift still reaches the right list.
    if (touch.IsOver()) finger->number.reset();
    if (_trackers > 0) Remember(static_cast<std::size_t>(finger - _fingers.begin()), touch);
    return touch;
}

std::vector<FingerEvent> Touches::Cancellations() const {
    std::vector<FingerEvent> events;
    for (const Finger& finger : _fingers) {
        if (!finger.number) continue;
        const Touch& touch = *std::ranges::find(_active, finger.contact, &Touch::contact);
        events.push_back({FingerEvent::Phase::Cancel, *finger.number, touch.position});
    }
    return events;
}

bool Touches::IsDown(std::int64_t number) const {
    return std::ranges::find(_fingers, number, &Finger::number) != _fingers.end();
}

void Touches::BeginContact(const FingerEvent& event) {
    auto finger = std::ranges::find_if(_fingers, [](const Finger& each) { return !each.number; });
    if (finger == _fingers.end()) {
        finger = _fingers.emplace(finger);
        _history.emplace_back();
    }
    finger->number = event.finger;
    finger->contact = ++_lastContact;
    // Starting at the event's own position makes the movement of the first event zero.
    _active.push_back({.contact = finger->contact, .position = event.position, .finger = event.finger});
}

void Touches::Remember(std::size_t finger, const Touch& touch) {
    std::deque<Touch>& events = _history[finger];
    events.push_back(touch);
    // The limit rises with the events of the frame: after 100 of them it is 100 rather than 64,
    // and the first event of a later frame brings it back to 64.
    const std::size_t kept = std::max(kHistoryLength, ++_fingers[finger].eventsThisFrame);
    while (events.size() > kept) events.pop_front();
}

}  // namespace Engine
