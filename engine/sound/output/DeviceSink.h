#pragma once

#include <memory>
#include <string_view>

#include "engine/sound/output/SoundSink.h"

namespace Engine {

class AudioDevice;
class Clock;
class Platform;

/// The platform's default output device.
class DeviceSink final : public SoundSink {
public:
    /// The block size that a setting names: a power of two from 64 to 8192. An empty setting gives the
    /// default, and so does any other, with a warning.
    static int BlockFramesOf(std::string_view setting);

    DeviceSink(Platform& platform, const Clock& clock, int blockFrames);
    ~DeviceSink() override;

    Result<> Start(SoundFormat format, SoundFeed& feed) override;
    void Stop() override;

private:
    Platform& _platform;
    const Clock& _clock;
    int _blockFrames;
    double _latency = 0;
    std::unique_ptr<AudioDevice> _device;
};

}  // namespace Engine
