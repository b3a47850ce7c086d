/*
 * Gives one channel of a sound at any rate and from any position, by weighing stored samples with
 * a windowed sinc. `Resample` wraps the sound in a `Tape`, which turns any frame number into a
 * sample or silence and goes round the loop. `Interpolate` then sums the tape's samples around
 * each output position, with weights from the one table in `kKernel`.
 */
#include "engine/sound/pcm/Resampler.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace Engine {
namespace {

/// A sinc under a Blackman-Harris window, tabled from its centre outwards.
class Kernel {
public:
    static constexpr int kZeroCrossings = 16;

    Kernel() {
        // At the centre sin(x)/x would divide 0 by 0. Its limit is 1, and the four terms of the
        // window also add up to 1 there.
        _table[0] = 1;
        for (int i = 1; i < kZeroCrossings * kSteps; ++i) {
            const double x = std::numbers::pi * i / kSteps;
            const double w = x / kZeroCrossings;
            const double window =
                0.35875 + 0.48829 * std::cos(w) + 0.14128 * std::cos(2 * w) + 0.01168 * std::cos(3 * w);
            _table[i] = static_cast<float>(window * std::sin(x) / x);
        }
    }

    /// `distance` is in zero crossings, at most `kZeroCrossings` either way.
    float At(float distance) const {
        const float place = std::abs(distance) * kSteps;
        const int below = static_cast<int>(place);
        return _table[below] + (_table[below + 1] - _table[below]) * (place - below);
    }

private:
    static constexpr int kSteps = 256;

    // The last two entries stay 0: at a distance of 16 the place is 4096, and `At` reads entry
    // 4097 as well.
    std::array<float, kZeroCrossings * kSteps + 2> _table{};
};

const Kernel kKernel;

/// The share of the lower rate's band that is kept; the rest is room for the filter's slope.
constexpr double kBandwidth = 0.92;

/// One channel as an endless row of samples.
class Tape {
public:
    Tape(const Pcm& pcm, int channel, PlayRange range)
        : _samples(pcm.samples.data()),
          _stride(pcm.channels),
          _channel(channel),
          _stored(std::min(pcm.Frames(), range.end)),
          _range(range) {}

    float operator[](std::int64_t frame) const {
        if (frame >= _range.end && _range.loopBegin) {
            // With a loop from 100 to 500, frame 950 becomes 100 + 850 % 400 = 150.
            frame = *_range.loopBegin + (frame - *_range.loopBegin) % (_range.end - *_range.loopBegin);
        }
        return frame >= 0 && frame < _stored ? _samples[frame * _stride + _channel] : 0;
    }

private:
    const float* _samples;
    int _stride;
    int _channel;
    std::int64_t _stored;
    PlayRange _range;
};

float Interpolate(const Tape& tape, double frame, float cutoff) {
    // A cutoff of 0.92 reaches 17.39 frames each way, so frame 100 takes the 35 samples from 83 to
    // 117.
    const double reach = Kernel::kZeroCrossings / static_cast<double>(cutoff);
    const auto first = static_cast<std::int64_t>(std::ceil(frame - reach));
    const auto taps = static_cast<int>(std::floor(frame + reach) - first) + 1;
    const auto offset = static_cast<float>(first - frame);
    float sum = 0;
    for (int tap = 0; tap < taps; ++tap) sum += tape[first + tap] * kKernel.At((offset + tap) * cutoff);
    // A lower cutoff takes in more samples, so the sum is scaled to keep the loudness.
    return sum * cutoff;
}

}  // namespace

PlayRange PlayRange::Looping(const Pcm& pcm) {
    const std::int64_t begin = pcm.loopBegin.value_or(0);
    const std::int64_t end = pcm.loopEnd.value_or(pcm.Frames());
    if (begin >= 0 && begin < end && end <= pcm.Frames()) return {end, begin};
    // An empty sound gets no loop, since the wrapping would divide by a length of 0.
    return pcm.Frames() > 0 ? PlayRange{pcm.Frames(), 0} : Once(pcm);
}

double PlayRange::Wrap(double frame) const {
    if (!loopBegin || frame < end) return frame;
    return *loopBegin + std::fmod(frame - *loopBegin, end - *loopBegin);
}

void Resample(const Pcm& pcm, int channel, PlayRange range, double frame, int outputRate,
              std::span<float> out) {
    const Tape tape(pcm, channel, range);
    if (pcm.rate == outputRate) {
        std::int64_t next = std::llround(frame);
        for (float& sample : out) sample = tape[next++];
        return;
    }
    const double step = static_cast<double>(pcm.rate) / outputRate;
    // From 96000 down to 48000 Hz the step is 2 and the cutoff 0.46, which takes out what the
    // lower rate cannot hold. Going up, the cutoff stays at 0.92.
    const auto cutoff = static_cast<float>(kBandwidth / std::max(step, 1.0));
    // Each position is worked out from `frame` instead of being added up, so rounding errors do
    // not grow along the stretch.
    for (std::size_t i = 0; i < out.size(); ++i) out[i] = Interpolate(tape, frame + i * step, cutoff);
}

}  // namespace Engine
