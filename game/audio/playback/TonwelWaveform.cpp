/*
 * Has the native library make a waveform from encoded bytes, samples or a clip, and wraps each
 * handle so that its owners free it together.
 */
#include "audio/playback/TonwelWaveform.h"

#include "engine/sound/SoundClip.h"
#include "tonwel/TonwelPlugin.h"

using namespace Engine;

namespace Tonwel {
namespace {

// The library's dispose function runs when the last share of the handle goes, be it a waveform's
// or a channel's.
std::shared_ptr<TonwelWaveform> Adopt(TonwelWaveformHandle handle) {
    return handle ? std::make_shared<TonwelWaveform>(NativeWaveform(handle, TonwelWaveformDispose)) : nullptr;
}

}  // namespace

std::shared_ptr<TonwelWaveform> TonwelWaveform::CreateFromVorbis(ByteView serialized) {
    return Adopt(TonwelCreateWaveformFromVorbis(serialized.data(), std::ssize(serialized)));
}

std::shared_ptr<TonwelWaveform> TonwelWaveform::CreateFromAiff(ByteView serialized) {
    return Adopt(TonwelCreateWaveformFromAiff(serialized.data(), std::ssize(serialized)));
}

std::shared_ptr<TonwelWaveform> TonwelWaveform::Create(int samplingRate, int channelCount,
                                                       std::span<const float> waveform) {
    // The length counts single samples, not frames: one second of stereo at 48000 Hz is 96000.
    return Adopt(
        TonwelCreateWaveformFromPcm(samplingRate, channelCount, waveform.data(), std::ssize(waveform)));
}

std::shared_ptr<TonwelWaveform> TonwelWaveform::Create(const std::shared_ptr<SoundClip>& clip) {
    if (!clip || clip->Sound()->samples.empty()) return nullptr;
    const Pcm& pcm = *clip->Sound();
    return Create(pcm.rate, pcm.channels, pcm.samples);
}

}  // namespace Tonwel
