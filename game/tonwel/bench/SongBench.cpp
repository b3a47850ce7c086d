#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include "engine/base/Files.h"
#include "engine/sound/testing/TestSounds.h"
#include "engine/testing/Measurement.h"
#include "tonwel/testing/LibraryRig.h"

namespace TonwelPlugin::Testing {
namespace {

using namespace Engine;
using namespace Engine::Testing;

/// What a plain user of the decoder library does: the whole song into one buffer of 16-bit samples.
void DecodePlainly(Bytes& file) {
    OggVorbis_File stream;
    if (ov_open(fmemopen(file.data(), file.size(), "rb"), &stream, nullptr, 0) != 0) throw Error("no song");
    std::vector<char> samples(ov_pcm_total(&stream, -1) * ov_info(&stream, -1)->channels * 2);
    for (long done = 0, read = 1; read > 0; done += read) {
        read = ov_read(&stream, samples.data() + done, samples.size() - done, 0, 2, 1, nullptr);
    }
    ov_clear(&stream);
}

void DecodeAsWaveform(const Bytes& file) {
    const auto waveform = TonwelCreateWaveformFromVorbis(file.data(), file.size());
    if (!waveform) throw Error("no song");
    TonwelWaveformDispose(waveform);
}

/// The time that mixing takes over the time that its sound lasts, in blocks of the device's size.
double MixingShare(int songRate) {
    constexpr int kBlocks = 50;
    constexpr int kFrames = 256;
    LibraryRig rig;
    rig.Load(Tone(10, 440, songRate));
    TonwelChannelSetSamplingMode(rig.channel, kTonwelLoop);
    TonwelChannelPlay(rig.channel);
    const double seconds = SecondsOf([&] {
        for (int block = 0; block < kBlocks; ++block) rig.device.Pull(kFrames);
    });
    return seconds * GetTonwelSamplingRate() / (kBlocks * kFrames);
}

const Measurement decode{"song.decode", "ratio", [] {
                             Bytes file = *Files::Read(SAMPLE_SONG);
                             return RatioOf([&] { DecodeAsWaveform(file); }, [&] { DecodePlainly(file); });
                         }};
const Measurement mix{"song.mix", "ratio", [] { return MixingShare(48'000); }};
const Measurement mixResampled{"song.mix.resampled", "ratio", [] { return MixingShare(44'100); }};

}  // namespace
}  // namespace TonwelPlugin::Testing
