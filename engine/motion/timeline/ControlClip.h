#pragma once

#include "engine/motion/timeline/Binding.h"
#include "engine/motion/timeline/TimelineClip.h"

namespace Engine {

/// Plays the timeline of another object at the parent's time less the clip's start. That player counts as
/// playing meanwhile, and notifies its own receivers.
class ControlClip final : public TimelineClip {
public:
    const Binding& Source() const { return _source; }

    void Describe(Fields& fields) override;
    std::unique_ptr<ClipBehaviour> CreateBehaviour(TimelinePlayer& player) const override;

private:
    Binding _source;
};

}  // namespace Engine
