#pragma once

#include <array>
#include <atomic>
#include <optional>
#include <span>

namespace Engine {

/// The rate and channels of the output. It is aligned so that it can be exchanged between threads in one
/// step.
struct alignas(8) SoundFormat {
    /// The sample rate, in frames per second.
    int rate = 48'000;
    int channels = 2;

    bool operator==(const SoundFormat&) const = default;
};

/// A short stretch of the output, to which every producer adds its sound. It may be empty: when nobody
/// listens, time passes without samples.
struct SoundBlock {
    static constexpr int kMostFrames = 256;
    /// Room for one channel of any block.
    using Track = std::array<float, kMostFrames>;

    int Frames() const { return static_cast<int>(samples.size()) / format.channels; }
    /// The stream time after the last frame.
    double End() const { return start + static_cast<double>(Frames()) / format.rate; }

    /// Adds `track` to one channel. The gain glides over the block, so that a change of volume does not
    /// click.
    void Add(int channel, std::span<const float> track, float gainBefore, float gain) const {
        const int frames = Frames();
        const float slope = (gain - gainBefore) / frames;
        for (int frame = 0; frame < frames; ++frame) {
            samples[frame * format.channels + channel] += track[frame] * (gainBefore + slope * (frame + 1));
        }
    }

    /// The block's samples, with the channels interleaved.
    std::span<float> samples;
    SoundFormat format;
    /// The stream time of the first frame: seconds of sound that the output has put out before it.
    double start = 0;
};

/// "As soon as possible": the audio thread turns it into a stream time, which any thread can then read.
class Cue {
public:
    /// For the audio thread: the start of the first block that met this cue.
    double Take(const SoundBlock& block) {
        if (_time < 0) _time = block.start;
        return _time;
    }

    /// The cue's stream time; none until a block has met it.
    std::optional<double> Time() const {
        const double time = _time;
        return time < 0 ? std::nullopt : std::optional(time);
    }

private:
    std::atomic<double> _time = -1;
};

}  // namespace Engine
