/*
 * Plays sound that SDL asks for: its audio thread calls `Fill`, which passes each block on to
 * `_pull`. A device opens paused, so nothing is pulled until `SetRunning(true)`.
 */
#include "engine/platform/sdl/SdlAudioDevice.h"

namespace Engine {

SdlAudioDevice::~SdlAudioDevice() {
    // Closing waits for a running `Fill` to end, so `_pull` is still there while it is used.
    if (_id) SDL_CloseAudioDevice(_id);
}

bool SdlAudioDevice::Open(AudioDeviceFormat wanted) {
    const SDL_AudioSpec asked{.freq = wanted.sampleRate,
                              .format = AUDIO_F32SYS,
                              .channels = static_cast<Uint8>(wanted.channels),
                              .samples = static_cast<Uint16>(wanted.blockFrames),
                              .callback = Fill,
                              .userdata = this};
    SDL_AudioSpec obtained{};
    // Only the block size may differ from what was asked for; SDL converts the rest itself.
    _id = SDL_OpenAudioDevice(nullptr, 0, &asked, &obtained, SDL_AUDIO_ALLOW_SAMPLES_CHANGE);
    _format = {obtained.freq, obtained.channels, obtained.samples};
    return _id != 0;
}

double SdlAudioDevice::LatencySeconds() const {
    // SDL tells nothing of the system's own buffers; a block is pulled while the one before it plays.
    return static_cast<double>(_format.blockFrames) / _format.sampleRate;
}

void SdlAudioDevice::Fill(void* device, Uint8* block, int byteCount) {
    // The length counts samples, not frames: 4096 bytes are 1024 floats, or 512 frames in stereo.
    static_cast<SdlAudioDevice*>(device)->_pull({reinterpret_cast<float*>(block), byteCount / sizeof(float)});
}

}  // namespace Engine
