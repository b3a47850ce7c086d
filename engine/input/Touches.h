#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <vector>

#include "engine/lifetime/Subscription.h"
#include "engine/platform/PlatformEvent.h"

namespace Engine {

/// Names one stay of a finger on the screen, from down to up. It is never used again.
using ContactId = std::int64_t;

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
    /// A finger that has not moved for so many seconds when it lifts was put down, not thrown.
    static constexpr double kRestSeconds = 0.06;

    ContactId contact = 0;
    TouchPhase phase = TouchPhase::Began;
    /// `Time::Real` at which the event happened, as `PlatformEvent::time` tells. It is earlier than the
    /// frame.
    double time = 0;
    /// The finger's position, in screen pixels from the bottom-left corner.
    Vector2 position;
    /// The way in screen pixels since the contact's previous event (in the history) or since the previous
    /// frame (among the active touches).
    Vector2 movement;
    /// The `FingerEvent::finger` of its events.
    std::int64_t finger = 0;

    bool IsMouse() const { return finger == FingerEvent::kMouse; }
    bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }
};

/// The fingers on the screen as the platform reported them, whatever they lie on. The mouse is one finger.
class Touches {
public:
    /// How many events are kept for each finger. Those of the current frame are all kept, however many they
    /// are.
    static constexpr std::size_t kHistoryLength = 64;

    /// Keeps the history while the token lives. When the last token ends, the history is forgotten.
    static Subscription Track();
    /// For each finger its latest events, oldest first. They stay after the lift, and the next contact may
    /// continue the same finger's list.
    static const std::vector<std::deque<Touch>>& History();
    /// The contacts that are down or were lifted in this frame, oldest first, each with its latest event.
    static const std::vector<Touch>& Active();
    /// Enters a finger that is not on the screen, such as a key that stands in for one. Controls do not see
    /// it.
    static void Feed(const FingerEvent& event, double time);

    /// The rest is called by `Input`.
    void BeginFrame();
    /// Enters the event and gives its touch; none for an event of a finger that is not down.
    std::optional<Touch> Record(const FingerEvent& event, double time);
    /// For each finger that is down, the event that would cancel it where it is.
    std::vector<FingerEvent> Cancellations() const;

private:
    struct Finger {
        /// The platform's number of the finger; none while this entry is free for the next contact.
        std::optional<std::int64_t> number;
        ContactId contact = 0;
        std::size_t eventsThisFrame = 0;
    };

    bool IsDown(std::int64_t number) const;
    void BeginContact(const FingerEvent& event);
    void Remember(std::size_t finger, const Touch& touch);

    std::vector<Finger> _fingers;
    std::vector<std::deque<Touch>> _history;
    std::vector<Touch> _active;
    ContactId _lastContact = 0;
    int _trackers = 0;
};

}  // namespace Engine
