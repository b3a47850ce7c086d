#pragma once

#include <memory>

#include "engine/sound/output/SoundSink.h"

namespace Engine {

class AudioDevice;
class Clock;
class Platform;

/// The platform's default output device.
class DeviceSink final : public SoundSink {
public:
    DeviceSink(Platform& platform, const Clock& clock);
    ~DeviceSink() override;

    Result<> Start(SoundFormat format, SoundFeed& feed) override;
    void Stop() override;

private:
    Platform& _platform;
    const Clock& _clock;
    double _latency = 0;
    std::unique_ptr<AudioDevice> _device;
};

}  // namespace Engine
