/*
 * Holds sound as stereo float frames at one fixed rate and supplies the arithmetic for mixing
 * them, with the conversion from seconds to frames.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <vector>

namespace Composer {

constexpr int kSampleRate = 48000;

/// One sample of both channels; full scale is 1.
struct Frame {
    float left = 0;
    float right = 0;

    Frame operator*(float gain) const { return {left * gain, right * gain}; }
    void operator*=(float gain) { *this = *this * gain; }
    void operator+=(Frame other) { *this = {left + other.left, right + other.right}; }
    float Peak() const { return std::max(std::abs(left), std::abs(right)); }
};

using Stereo = std::vector<Frame>;

// Drops a fraction of a frame: .00001 seconds is .48 frames and gives 0.
constexpr size_t FramesIn(double seconds) {
    return static_cast<size_t>(seconds * kSampleRate);
}

}  // namespace Composer
