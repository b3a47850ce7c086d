#pragma once

#include <span>

#include "audio/playback/ITonwelWaveform.h"

namespace Engine {
class SoundClip;
}

namespace Tonwel {

/// Decoded audio. Any thread may create one; each way gives null for what cannot be decoded or played.
class TonwelWaveform final : public ITonwelWaveform {
public:
    static std::shared_ptr<TonwelWaveform> CreateFromVorbis(Engine::ByteView serialized);
    static std::shared_ptr<TonwelWaveform> CreateFromAiff(Engine::ByteView serialized);
    /// Makes a waveform of samples whose channels are interleaved.
    static std::shared_ptr<TonwelWaveform> Create(int samplingRate, int channelCount,
                                                  std::span<const float> waveform);
    /// Makes a waveform of a clip's samples; null for no clip and for a clip without samples.
    static std::shared_ptr<TonwelWaveform> Create(const std::shared_ptr<Engine::SoundClip>& clip);

    explicit TonwelWaveform(NativeWaveform handle) : _handle(std::move(handle)) {}

    /// Lets go of the data before the last pointer to this does, for all who share it. A channel to which it
    /// is assigned plays on.
    void Dispose() { _handle.reset(); }

    NativeWaveform Native() const override { return _handle; }

private:
    NativeWaveform _handle;
};

}  // namespace Tonwel
