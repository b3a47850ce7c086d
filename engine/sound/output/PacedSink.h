#pragma once

#include "engine/sound/output/SoundSink.h"

namespace Engine {

class Clock;

/// Stands in for a device: nothing is heard, and the stream keeps exactly the pace of the clock.
class PacedSink final : public SoundSink {
public:
    explicit PacedSink(const Clock& clock) : _clock(clock) {}

    Result<> Start(SoundFormat format, SoundFeed& feed) override;
    void Stop() override {}
    void Update() override;

private:
    const Clock& _clock;
    SoundFeed* _feed = nullptr;
    double _passedUntil = 0;
};

}  // namespace Engine
