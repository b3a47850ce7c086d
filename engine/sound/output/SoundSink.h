#pragma once

#include <span>

#include "engine/base/Result.h"
#include "engine/sound/output/SoundBlock.h"
#include "engine/sound/output/StreamClock.h"

namespace Engine {

/// Where a sink gets its sound. The thread that calls it is "the audio thread".
class SoundFeed {
public:
    /// Overwrites `samples` with the next frames, interleaved.
    virtual void Fill(std::span<float> samples, PullTime time) noexcept = 0;
    /// Lets the next `seconds` go by unheard, at no cost.
    virtual void Skip(double seconds, PullTime time) noexcept = 0;

protected:
    ~SoundFeed() = default;
};

/// The far end of the output, which sets its pace.
class SoundSink {
public:
    virtual ~SoundSink() = default;

    /// Begins to pull from `feed`, in exactly this format.
    virtual Result<> Start(SoundFormat format, SoundFeed& feed) = 0;
    /// No pull runs once this returns.
    virtual void Stop() = 0;
    /// Called once a frame between `Start` and `Stop`, for a sink without a thread of its own.
    virtual void Update() {}
};

}  // namespace Engine
