#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "engine/sound/pcm/Pcm.h"

namespace Engine {

/// The frames of a sound that are played. Before frame 0 there is silence; at `end` the sound goes on from
/// `loopBegin`, or falls silent when there is none.
struct PlayRange {
    /// The whole sound, once.
    static PlayRange Once(const Pcm& pcm) { return {pcm.Frames()}; }
    /// The range that goes round the sound's own loop, or round all of it when it names none that lies inside
    /// it.
    static PlayRange Looping(const Pcm& pcm);

    /// Where in the sound a playback is that has run on to `frame`.
    double Wrap(double frame) const;

    std::int64_t end = 0;
    /// The frame at which the sound goes on after `end`. It is less than `end`.
    std::optional<std::int64_t> loopBegin;
};

/// Fills `out` with one channel of `pcm`, played from `frame` on at `outputRate`. It keeps no state, so any
/// stretch can be asked for at any time and neighbouring stretches join without a seam. At the sound's own
/// rate the samples pass unchanged. `frame` counts on through the rounds of a loop: wrapped, it would hide
/// from the filter that the loop's end came just before.
void Resample(const Pcm& pcm, int channel, PlayRange range, double frame, int outputRate,
              std::span<float> out);

}  // namespace Engine
