#pragma once

#include <functional>
#include <span>

namespace Engine {

struct AudioDeviceFormat {
    int sampleRate = 48'000;
    int channels = 2;
    /// Frames asked for in one pull. Fewer are heard sooner, but a desktop's sound server then runs dry, and
    /// the song slips at every gap.
    int blockFrames = 1024;
};

/// Fills one whole block with interleaved samples from -1 to 1. Called on the device's own thread.
using AudioDevicePull = std::function<void(std::span<float> samples)>;

/// An open output of the platform. It starts paused; destroying it closes it, after the last pull has
/// returned.
class AudioDevice {
public:
    virtual ~AudioDevice() = default;

    /// What was obtained: rate and channels are those asked for, the block size may differ.
    virtual AudioDeviceFormat Format() const = 0;
    /// Seconds from the pull of a block until its first frame is heard, as far as the platform can tell.
    virtual double LatencySeconds() const = 0;
    /// Starts or stops the pulls. No pull is running when a call that stops them returns.
    virtual void SetRunning(bool running) = 0;
};

}  // namespace Engine
