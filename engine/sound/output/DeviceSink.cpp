#include "engine/sound/output/DeviceSink.h"

#include "engine/platform/Platform.h"
#include "engine/time/Clock.h"

namespace Engine {

DeviceSink::DeviceSink(Platform& platform, const Clock& clock) : _platform(platform), _clock(clock) {}

DeviceSink::~DeviceSink() = default;

Result<> DeviceSink::Start(SoundFormat format, SoundFeed& feed) {
    const auto pull = [this, &feed](std::span<float> samples) {
        feed.Fill(samples, {_clock.RealSeconds(), _latency});
    };
    auto opened = _platform.OpenAudio({.sampleRate = format.rate, .channels = format.channels}, pull);
    if (!opened) return opened.Why();
    _device = *std::move(opened);
    _latency = _device->LatencySeconds();
    _device->SetRunning(true);
    return {};
}

void DeviceSink::Stop() {
    _device.reset();
}

}  // namespace Engine
