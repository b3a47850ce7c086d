/*
 * Answers queries about a waveform by passing the handle from Native to the native library. The
 * handle is asked for anew in each call, and the temporary hold lasts until that library call has
 * returned.
 */
#include "audio/playback/ITonwelWaveform.h"

#include "tonwel/TonwelPlugin.h"

namespace Tonwel {

std::int64_t ITonwelWaveform::Count() const {
    return TonwelWaveformGetSize(Native().get());
}

std::int64_t ITonwelWaveform::SamplingRate() const {
    return TonwelWaveformGetSamplingRate(Native().get());
}

std::int64_t ITonwelWaveform::ChannelCount() const {
    return TonwelWaveformGetChannelCount(Native().get());
}

std::optional<Engine::Bytes> ITonwelWaveform::GetData() const {
    // The size is checked first, so an empty waveform gives none and not an empty copy.
    if (Count() <= 0) return std::nullopt;
    const auto* data = static_cast<const std::uint8_t*>(TonwelWaveformGetData(Native().get()));
    return Engine::Bytes(data, data + Count());
}

std::optional<std::int64_t> ITonwelWaveform::LoopBeginPosition() const {
    // Asked separately because 0 is a valid position and could not stand for a missing one.
    if (!TonwelWaveformHasLoopBeginPosition(Native().get())) return std::nullopt;
    return TonwelWaveformGetLoopBeginPosition(Native().get());
}

std::optional<std::int64_t> ITonwelWaveform::LoopEndPosition() const {
    if (!TonwelWaveformHasLoopEndPosition(Native().get())) return std::nullopt;
    return TonwelWaveformGetLoopEndPosition(Native().get());
}

}  // namespace Tonwel
