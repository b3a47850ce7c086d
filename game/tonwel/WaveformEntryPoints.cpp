/*
 * Makes waveforms from encoded files or raw samples, and answers questions about them. The create
 * calls check their arguments and pass a maker to `Create`, which moves the samples into a shared,
 * constant `Pcm` and turns a failure into null. A handle owns just one reference to them. Nothing
 * here changes the samples afterwards, so the getters take no lock; for a null handle they answer
 * 0 or null.
 */
#include <new>

#include "engine/sound/pcm/Vorbis.h"
#include "tonwel/Aiff.h"
#include "tonwel/TonwelPlugin.h"
#include "tonwel/WaveformObject.h"

using namespace Engine;
using namespace TonwelPlugin;

namespace {

// The try block spans the whole function, so running out of memory, in `make` or in the
// allocations here, gives null and no exception crosses the C interface.
template <class Make>
TonwelWaveformHandle Create(Make make) try {
    Result<Pcm> pcm = make();
    return pcm ? new TonwelWaveformObject{std::make_shared<Pcm>(*std::move(pcm))} : nullptr;
} catch (const std::bad_alloc&) {
    return nullptr;
}

TonwelWaveformHandle Decode(Result<Pcm> (*decode)(ByteView), const void* file, int64_t size) {
    if (!file || size <= 0) return nullptr;
    return Create([&] { return decode(ByteView(static_cast<const std::uint8_t*>(file), size)); });
}

}  // namespace

TonwelWaveformHandle TonwelCreateWaveformFromVorbis(const void* file, int64_t size) {
    return Decode([](ByteView vorbis) { return DecodeVorbis(vorbis); }, file, size);
}

TonwelWaveformHandle TonwelCreateWaveformFromAiff(const void* file, int64_t size) {
    return Decode(DecodeAiff, file, size);
}

TonwelWaveformHandle TonwelCreateWaveformFromPcm(int64_t samplingRate, int64_t channelCount,
                                                 const float* samples, int64_t count) {
    // The channel count must pass here before the maker divides by it, and both numbers before
    // they are narrowed to int. Null samples are accepted with a count of 0.
    if (!Pcm::Supports(samplingRate, channelCount) || count < 0 || (count > 0 && !samples)) return nullptr;
    return Create([&] {
        // Of 7 samples in 2 channels, 7 - 7 % 2 = 6 are kept, which is 3 whole frames.
        return Pcm{.rate = static_cast<int>(samplingRate),
                   .channels = static_cast<int>(channelCount),
                   .samples{samples, samples + (count - count % channelCount)}};
    });
}

void TonwelWaveformDispose(TonwelWaveformHandle waveform) {
    delete waveform;
}

const void* TonwelWaveformGetData(TonwelWaveformHandle waveform) {
    // The pointer gives the caller no hold on the samples, so it must not be used once the handle
    // is disposed.
    return waveform ? waveform->pcm->samples.data() : nullptr;
}

int64_t TonwelWaveformGetSize(TonwelWaveformHandle waveform) {
    return waveform ? std::span(waveform->pcm->samples).size_bytes() : 0;
}

int64_t TonwelWaveformGetSamplingRate(TonwelWaveformHandle waveform) {
    return waveform ? waveform->pcm->rate : 0;
}

int64_t TonwelWaveformGetChannelCount(TonwelWaveformHandle waveform) {
    return waveform ? waveform->pcm->channels : 0;
}

int32_t TonwelWaveformHasLoopBeginPosition(TonwelWaveformHandle waveform) {
    return waveform && waveform->pcm->loopBegin;
}

int64_t TonwelWaveformGetLoopBeginPosition(TonwelWaveformHandle waveform) {
    // 0 is also the answer when there is no loop begin; only `TonwelWaveformHasLoopBeginPosition`
    // tells that from a loop that begins at frame 0.
    return waveform ? waveform->pcm->loopBegin.value_or(0) : 0;
}

int32_t TonwelWaveformHasLoopEndPosition(TonwelWaveformHandle waveform) {
    return waveform && waveform->pcm->loopEnd;
}

int64_t TonwelWaveformGetLoopEndPosition(TonwelWaveformHandle waveform) {
    return waveform ? waveform->pcm->loopEnd.value_or(0) : 0;
}
