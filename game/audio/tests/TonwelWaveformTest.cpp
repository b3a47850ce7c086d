/*
 * Checks what a waveform holds from creation to disposal, which input yields no waveform, and when
 * a source decodes its bytes again. A source owns the waveform it hands out: a strict reload
 * disposes it, even for those who still point to it.
 */
#include <gmock/gmock.h>

#include <cstring>

#include "audio/playback/TonwelWaveformSource.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/testing/TestSounds.h"

namespace Tonwel {
namespace {

using namespace Engine;
using namespace Engine::Testing;

TEST(TonwelWaveform, TellsWhatItWasMadeOfUntilItIsDisposed) {
    const auto clip = std::make_shared<SoundClip>(Tone(0.01, 440, 32'000));
    const auto waveform = TonwelWaveform::Create(clip);
    EXPECT_EQ(waveform->SamplingRate(), 32'000);
    EXPECT_EQ(waveform->ChannelCount(), 2);
    // The count is in bytes: 0.01 s at 32,000 Hz is 320 frames, times 2 channels, times 4 bytes
    // for a float, which makes 2560.
    ASSERT_EQ(waveform->Count(), 320 * 2 * 4);
    EXPECT_EQ(std::memcmp(waveform->GetData()->data(), clip->Sound()->samples.data(), waveform->Count()), 0);

    waveform->Dispose();
    // Disposing a second time must do no harm.
    waveform->Dispose();
    EXPECT_EQ(waveform->SamplingRate(), 0);
    EXPECT_EQ(waveform->GetData(), std::nullopt);
}

TEST(TonwelWaveform, IsMissingWhenThereIsNothingToPlay) {
    EXPECT_FALSE(TonwelWaveform::CreateFromVorbis({}));
    EXPECT_FALSE(TonwelWaveform::CreateFromVorbis(AsBytes("OggS, but no more")));
    EXPECT_FALSE(TonwelWaveform::Create(48'000, 0, std::vector{1.0f}));
    EXPECT_FALSE(TonwelWaveform::Create(nullptr));
    EXPECT_FALSE(TonwelWaveform::Create(std::make_shared<SoundClip>(Pcm())));
    // Unlike the cases above, a valid format with no samples does give a waveform, but one without
    // data.
    EXPECT_EQ(TonwelWaveform::Create(48'000, 2, {})->GetData(), std::nullopt);
}

TEST(TonwelWaveformSource, DecodesAgainOnlyWhenStrictlyAsked) {
    TonwelWaveformSource source;
    source.Configure(EncodeVorbis(Tone(0.1), {"LOOPSTART=10"}), ContainerType::Ogg);
    const auto first = source.Waveform();
    EXPECT_EQ(source.LoopBeginPosition(), 10);
    EXPECT_EQ(source.LoopEndPosition(), std::nullopt);

    source.Reload(false);
    EXPECT_EQ(source.Waveform(), first);
    source.Reload(true);
    EXPECT_EQ(first->Count(), 0);
    EXPECT_GT(source.Count(), 0);

    // The bytes are still good Vorbis; the container type alone keeps them from being decoded.
    source.Configure(EncodeVorbis(Tone(0.1)), ContainerType::Unknow);
    EXPECT_EQ(source.Count(), 0);
}

}  // namespace
}  // namespace Tonwel
