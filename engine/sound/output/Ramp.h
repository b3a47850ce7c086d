#pragma once

#include <algorithm>

#include "engine/sound/output/SoundBlock.h"

/// The short glide of the gain with which a sound begins or ends in its middle, where a cut would click.
namespace Engine::Ramp {

inline constexpr double kSeconds = 0.005;

/// For the audio thread: the gain at the end of the block, on the way from 0 at `start` to 1.
inline float Up(const SoundBlock& block, Cue& start) {
    return static_cast<float>(std::min(1.0, (block.End() - start.Take(block)) / kSeconds));
}

/// As `Up`, on the way from 1 to 0.
inline float Down(const SoundBlock& block, Cue& start) {
    return 1 - Up(block, start);
}

/// Whether all of the ramp lies before the stream time `mixed`.
inline bool IsOver(const Cue& start, double mixed) {
    const std::optional<double> time = start.Time();
    return time && mixed >= *time + kSeconds;
}

}  // namespace Engine::Ramp
