/*
 * Measures resampled tones against the same tones computed directly at the output rate, and checks
 * short sounds sample by sample at their edges and loops.
 */
#include "engine/sound/pcm/Resampler.h"

#include <gmock/gmock.h>

#include "engine/sound/testing/TestSounds.h"

namespace Engine::Testing {
namespace {

std::vector<float> Played(const Pcm& pcm, PlayRange range, double frame, int rate, int frames) {
    std::vector<float> out(frames);
    Resample(pcm, 0, range, frame, rate, out);
    return out;
}

TEST(Resampler, KeepsPitchLevelAndTimeToSeventyDecibels) {
    const struct {
        int from, to;
        double hertz;
    } cases[] = {{44'100, 48'000, 1000},
                 {44'100, 48'000, 15'000},
                 {48'000, 44'100, 15'000},
                 {22'050, 48'000, 5000},
                 {96'000, 48'000, 10'000}};
    for (const auto [from, to, hertz] : cases) {
        const Pcm source = Tone(0.1, hertz, from, 1);
        const Pcm ideal = Tone(0.1, hertz, to, 1);
        const auto out = Played(source, PlayRange::Once(source), 0, to, 4000);
        // An error of 1.5e-4 against an amplitude of 0.5 is about -70 dB. The first 100 samples
        // are left out because the sound sets in abruptly there.
        for (int i = 100; i < 4000; ++i)
            ASSERT_NEAR(out[i], ideal.samples[i], 1.5e-4) << from << " " << hertz;
    }
}

TEST(Resampler, DropsWhatTheOutputRateCannotCarry) {
    // 30 kHz lies above 24 kHz, half the output rate, and would otherwise fold down to 18 kHz.
    // Reading frames 1000 to 5000 of 9600 keeps clear of both ends.
    const Pcm source = Tone(0.1, 30'000, 96'000, 1);
    EXPECT_LT(Peak(Played(source, PlayRange::Once(source), 1000, 48'000, 2000)), 1e-4);
}

TEST(Resampler, IsSilentOutsideTheSoundAndGoesRoundItsLoop) {
    const Pcm pcm{.samples{1, 2, 3, 4}, .loopBegin = 1, .loopEnd = 3};
    using testing::ElementsAre;
    EXPECT_THAT(Played(pcm, PlayRange::Once(pcm), -1, pcm.rate, 7), ElementsAre(0, 1, 2, 3, 4, 0, 0));
    // The loop covers frames 1 and 2, so the 4 is never heard.
    EXPECT_THAT(Played(pcm, PlayRange::Looping(pcm), -1, pcm.rate, 7), ElementsAre(0, 1, 2, 3, 2, 3, 2));

    // A loop end beyond the sound makes the whole sound the loop.
    const Pcm falseLoop{.samples{1, 2}, .loopBegin = 1, .loopEnd = 9};
    EXPECT_THAT(Played(falseLoop, PlayRange::Looping(falseLoop), 0, pcm.rate, 4), ElementsAre(1, 2, 1, 2));
}

TEST(Resampler, LeavesNoSeamWhereALoopCloses) {
    // 441 frames hold exactly ten waves, so the repeated sound is one unbroken sine. 2400 output
    // frames go round five times.
    const Pcm oneRound = Tone(0.01, 1000, 44'100, 1);
    const Pcm ideal = Tone(0.05, 1000, 48'000, 1);
    const auto out = Played(oneRound, PlayRange::Looping(oneRound), 0, 48'000, 2400);
    for (int i = 100; i < 2400; ++i) ASSERT_NEAR(out[i], ideal.samples[i], 1.5e-4) << i;
}

}  // namespace
}  // namespace Engine::Testing
