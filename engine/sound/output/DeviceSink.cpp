/*
 * Connects the output's feed to the platform's audio device. `Start` opens a device whose callback
 * pulls samples from the feed, together with the real time and the latency, and `Stop` closes it
 * by destroying it.
 */
#include "engine/sound/output/DeviceSink.h"

#include <bit>

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/platform/Platform.h"
#include "engine/time/Clock.h"

namespace Engine {

int DeviceSink::BlockFramesOf(std::string_view setting) {
    constexpr int kFewest = 64, kMost = 8192, kDefault = AudioDeviceFormat().blockFrames;
    // Text that is no number becomes 0, which fails the range check like any other bad value:
    // "abc" and "1000" both end in the warning.
    const int frames = setting.empty() ? kDefault : ParseNumber<int>(setting).value_or(0);
    if (frames >= kFewest && frames <= kMost && std::has_single_bit(static_cast<unsigned>(frames)))
        return frames;
    Log::Warning("The sound block '{}' is no power of two from {} to {}; {} is taken.", setting, kFewest,
                 kMost, kDefault);
    return kDefault;
}

DeviceSink::DeviceSink(Platform& platform, const Clock& clock, int blockFrames)
    : _platform(platform), _clock(clock), _blockFrames(blockFrames) {}

// Defined here because the header only declares `AudioDevice`, and `unique_ptr` needs the whole
// type to delete it.
DeviceSink::~DeviceSink() = default;

Result<> DeviceSink::Start(SoundFormat format, SoundFeed& feed) {
    // The callback holds this sink and the feed by reference, so both must last until the device
    // is closed.
    const auto pull = [this, &feed](std::span<float> samples) {
        feed.Fill(samples, {_clock.RealSeconds(), _latency});
    };
    auto opened = _platform.OpenAudio(
        {.sampleRate = format.rate, .channels = format.channels, .blockFrames = _blockFrames}, pull);
    if (!opened) return opened.Why();
    _device = *std::move(opened);
    // Has to be set before the device runs, because the callback reads it.
    _latency = _device->LatencySeconds();
    _device->SetRunning(true);
    return {};
}

void DeviceSink::Stop() {
    _device.reset();
}

}  // namespace Engine
