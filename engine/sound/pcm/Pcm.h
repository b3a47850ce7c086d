#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace Engine {

/// Decoded sound.
struct Pcm {
    /// True for a rate and a channel count that can be played.
    static constexpr bool Supports(std::int64_t rate, std::int64_t channels) {
        return rate >= 1'000 && rate <= 384'000 && channels >= 1 && channels <= 32;
    }

    std::int64_t Frames() const { return std::ssize(samples) / channels; }
    double Seconds() const { return static_cast<double>(Frames()) / rate; }

    /// The sample rate, in frames per second.
    int rate = 48'000;
    int channels = 1;
    /// The samples, each from -1 to 1, with the channels interleaved.
    std::vector<float> samples;
    /// The first frame of the loop and the frame after its last, where the file names them.
    std::optional<std::int64_t> loopBegin;
    std::optional<std::int64_t> loopEnd;
};

}  // namespace Engine
