#pragma once

#include <span>
#include <vector>

#include "engine/input/Touches.h"

namespace Zentile {

/// Reads the touch history frame by frame, each event once. The history is kept while it lives.
class TouchSampler {
public:
    /// Begins to sample. Touch events from before this moment are never taken.
    TouchSampler();

    /// Every event since the last call and, for each finger that lies still, its latest one; in time order.
    /// Valid until the next call.
    std::span<const Engine::Touch> Take();

private:
    /// Orders the events of one finger: a later contact has a greater number.
    using Mark = std::pair<Engine::ContactId, double>;

    void AddNewEvents();
    void AddStillFingers();

    Engine::Subscription _tracking = Engine::Touches::Track();
    /// For each finger, the newest event already taken.
    std::vector<Mark> _taken;
    std::vector<Engine::Touch> _samples;
};

}  // namespace Zentile
