#pragma once

#include <vector>

#include "engine/canvas/Graphic.h"
#include "engine/input/PointerHandlers.h"

namespace Engine {

/// Keeps a double tap from deciding what nobody could read: its second tap must neither answer the question
/// that the first one opened, nor press what the first one laid bare. Drags and the wheel are not held up.
///
/// It compares things, not places. What already lay on top when the finger came down takes the next press at
/// once, and so does what lay elsewhere.
class DoubleTapGuard {
public:
    /// Sets for how many seconds of game time after a tap another counts as its second half. It is 0 until
    /// the game says otherwise, which holds nothing up.
    static void SetSeconds(double seconds);

    /// Whether the object takes no press now, from whichever finger: it `HasJustAppeared`, or it lay under
    /// something else where a finger came down a moment ago, and lies on top there now. Pointers ask this;
    /// who reads `Touches` asks for itself.
    static bool Covers(const Object& object);
    /// Whether the object, or something that it stands on, has only just come into sight, as
    /// `Object::AppearedAt` tells. Then it takes no key either.
    static bool HasJustAppeared(const Object& object);
    /// Whether that game time is so recent that a press may still belong to what was seen before it.
    static bool HasJustHappened(double gameTime);

    /// The rest is called by `Pointer`: when a finger comes down on these graphics, topmost first, and when
    /// it is lifted.
    static void FingerDown(const PointerEvent& event, const std::vector<Graphic*>& hits);
    static void FingerUp(const PointerEvent& event);

private:
    struct Tap {
        ContactId contact;
        Vector2 point;
        /// The game time at which the finger came down, and from its lift on that of the lift.
        double time;
        /// What could have been pressed there, topmost first.
        std::vector<Ref<const Object>> targets;
        bool isDown = true;

        bool HasLaidBare(const Object& target) const;
    };

    bool IsOver(double time) const;

    double _seconds = 0;
    /// The taps of the last moments, oldest first.
    std::vector<Tap> _taps;
};

}  // namespace Engine
