#pragma once

#include "engine/motion/timeline/TimelineClip.h"

namespace Zentile {

/// Sends the playhead back to its start each time playback runs off its end, until something seeks out of it
/// or stops the timeline. Its field `count` is accepted and limits nothing. No scene places it yet.
class LoopClip final : public Engine::TimelineClip {
public:
    void Describe(Engine::Fields& fields) override;
    std::unique_ptr<Engine::ClipBehaviour> CreateBehaviour(Engine::TimelinePlayer& player) const override;

private:
    int _count = 0;
};

}  // namespace Zentile
