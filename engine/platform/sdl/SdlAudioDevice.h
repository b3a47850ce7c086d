#pragma once

#include "engine/platform/AudioDevice.h"
#include "engine/platform/sdl/Sdl.h"

namespace Engine {

class SdlAudioDevice final : public AudioDevice {
public:
    explicit SdlAudioDevice(AudioDevicePull pull) : _pull(std::move(pull)) {}
    ~SdlAudioDevice() override;

    /// Opens the default output, once. SDL then knows why, when it fails.
    bool Open(AudioDeviceFormat wanted);

    AudioDeviceFormat Format() const override { return _format; }
    double LatencySeconds() const override;
    void SetRunning(bool running) override { SDL_PauseAudioDevice(_id, !running); }

private:
    static void Fill(void* device, Uint8* block, int byteCount);

    AudioDevicePull _pull;
    SDL_AudioDeviceID _id = 0;
    AudioDeviceFormat _format;
};

}  // namespace Engine
