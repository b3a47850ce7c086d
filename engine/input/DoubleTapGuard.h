#pragma once

#include "engine/object/Object.h"

namespace Engine {

/// Keeps a double tap from deciding what nobody could read: its second tap must not answer the question that
/// the first one opened. So what has only just appeared takes no press, whichever finger or key it comes
/// from. `Object::AppearedAt` tells what counts as appearing. Drags and the wheel are not held up, and the
/// touches that `Touches` records know nothing of this.
class DoubleTapGuard {
public:
    /// Sets for how many seconds of game time a thing that has appeared takes no press. It is 0 until the
    /// game says otherwise.
    static void SetSeconds(double seconds);

    /// Whether the object, or something that it stands on, has only just appeared.
    static bool Covers(const Object& object);

private:
    double _seconds = 0;
};

}  // namespace Engine
