/*
 * Drives one channel through the library's C functions and compares the device's output and the
 * reported position with exact expectations. Positions are in milliseconds, while seeks, end
 * overrides and scheduled starts are in frames, 48 to the millisecond at the rig's rate. A typical
 * test loads a waveform, starts the channel, lets time pass and then looks. Listen moves time on
 * as well, so a position read after it includes the stretch that was listened to.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "engine/sound/testing/TestSounds.h"
#include "tonwel/testing/LibraryRig.h"

namespace TonwelPlugin::Testing {
namespace {

using namespace Engine::Testing;
using testing::ElementsAre;

struct ChannelTest : testing::Test, LibraryRig {
    /// The left channel of the next seconds.
    std::vector<float> Listen(double seconds) {
        device.Record();
        Pass(seconds);
        const auto both = device.TakeRecording();
        std::vector<float> left;
        // The recording interleaves two output channels, so the left one is every second sample.
        for (std::size_t i = 0; i < both.size(); i += 2) left.push_back(both[i]);
        return left;
    }
};

TEST_F(ChannelTest, EachModeHasItsOwnEnd) {
    // The waveform lasts 100 ms and 250 ms pass, so the plain loop stands at 250 - 2 * 100 = 50
    // and the one cut to 60 ms at 250 - 4 * 60 = 10. An end at 900 ms, past the waveform, leaves
    // the channel playing silence, and an end of 0 lets a loop run on silently instead of
    // wrapping.
    const struct {
        int mode;
        std::optional<int> endOverride;
        int position;
        bool playing;
        float peak;
    } cases[] = {{kTonwelContinuous, {}, 250, true, 0}, {kTonwelLoop, {}, 50, true, 1},
                 {kTonwelStop, {}, 100, false, 0},      {kTonwelLoop, 48 * 60, 10, true, 1},
                 {kTonwelStop, 48 * 60, 60, false, 0},  {kTonwelStop, 48 * 900, 250, true, 0},
                 {kTonwelLoop, 0, 250, true, 0}};
    for (const auto& [mode, endOverride, position, playing, peak] : cases) {
        SCOPED_TRACE(testing::Message() << mode << " " << endOverride.value_or(-1));
        Load(Steady(0.1));
        TonwelChannelSetSamplingMode(channel, mode);
        if (endOverride) {
            TonwelChannelSetOverrideEndPosition(channel, *endOverride);
        } else {
            // The cases share one channel, so an override would otherwise last into a later case
            // that has none.
            TonwelChannelResetOverrideEndPosition(channel);
        }
        TonwelChannelPlay(channel);
        Pass(0.25);
        EXPECT_EQ(Position(), position);
        EXPECT_EQ(TonwelChannelIsPlaying(channel), playing);
        EXPECT_EQ(Peak(Listen(0.01)), peak);
    }
}

TEST_F(ChannelTest, LeavingTheLoopPlaysOutThePresentRound) {
    Load(Steady(0.1));
    TonwelChannelSetSamplingMode(channel, kTonwelLoop);
    TonwelChannelPlay(channel);
    Pass(0.53);
    // After 530 ms the loop is 30 ms into its sixth round. The stop applies to the end of that
    // round, so 70 ms of full level must follow, although far more than the waveform's 100 ms has
    // already been played.
    TonwelChannelSetSamplingMode(channel, kTonwelStop);

    EXPECT_EQ(Position(), 30);
    EXPECT_EQ(std::ranges::count(Listen(0.2), 1.0f), 70 * 48);
}

TEST_F(ChannelTest, AResampledLoopHasNoSeamWhereverABlockBegins) {
    // At 44'100 these 10 ms are 441 samples and hold exactly ten periods, so the waveform closes
    // on itself and its loop must equal one unbroken tone. At 48'000 a round is 480 samples, and
    // the 100 ms heard cross nine seams.
    Load(Tone(0.01, 1000, 44'100));
    TonwelChannelSetSamplingMode(channel, kTonwelLoop);
    TonwelChannelPlay(channel);
    const auto heard = Listen(0.1);
    const auto ideal = Tone(0.1, 1000, 48'000, 1).samples;
    for (std::size_t i = 100; i < ideal.size(); ++i) ASSERT_NEAR(heard[i], ideal[i], 1.5e-4) << i;
}

TEST_F(ChannelTest, AScheduledStartCountsUpThroughSilence) {
    Load(Steady(1));
    // The start lies 4800 frames, or 100 ms, ahead. After 60 ms the position is -40, and of the
    // next 60 ms the first 40 are still silent.
    TonwelChannelPlayScheduled(channel, -4800);
    EXPECT_EQ(Peak(Listen(0.06)), 0);
    EXPECT_EQ(Position(), -40);
    EXPECT_EQ(std::ranges::count(Listen(0.06), 0.0f), 40 * 48);
}

TEST_F(ChannelTest, StopAndANewWaveformRewind) {
    Load(Steady(1));
    TonwelChannelPlay(channel);
    Pass(0.3);
    TonwelChannelStop(channel);
    EXPECT_EQ(Position(), 0);

    TonwelChannelPlay(channel);
    Pass(0.3);
    Load(Steady(1));
    // The old sound gets 10 ms to fall silent. The zeros after that show that a new waveform stops
    // the channel rather than playing on in place of the old one.
    Pass(0.01);
    EXPECT_EQ(Peak(Listen(0.1)), 0);
    EXPECT_EQ(Position(), 0);
}

TEST_F(ChannelTest, NoChangeOfCourseClicksOrMovesThePosition) {
    Engine::Pcm plusThenMinus = Steady(1);
    // The halves have opposite signs, so the seek from 100 ms to 700 ms has to bridge a step from
    // 1 to -1, the largest in the test.
    std::fill(plusThenMinus.samples.begin() + plusThenMinus.samples.size() / 2, plusThenMinus.samples.end(),
              -1);
    Load(plusThenMinus);
    TonwelChannelPlay(channel);
    float before = Listen(0.1).back();

    const struct {
        const char* name;
        std::function<void()> change;
        float settlesAt;
        int position;
    } steps[] = {{"pause", [&] { TonwelChannelPause(channel); }, 0, 100},
                 {"resume", [&] { TonwelChannelPlay(channel); }, 1, 110},
                 {"seek", [&] { TonwelChannelSeek(channel, 700 * 48); }, -1, 710},
                 {"stop", [&] { TonwelChannelStop(channel); }, 0, 0}};
    for (const auto& [name, change, settlesAt, position] : steps) {
        SCOPED_TRACE(name);
        change();
        // The exchange compares each sample with the one before it, and `before` outlives the
        // loop, so the joint between two recordings is checked too. At 0.01 a sample, the step of
        // 2 needs at least 200 of the 480 samples.
        for (const float sample : Listen(0.01)) ASSERT_NEAR(std::exchange(before, sample), sample, 0.01);
        EXPECT_EQ(before, settlesAt);
        EXPECT_EQ(Position(), position);
    }
}

TEST_F(ChannelTest, ARunThatWasNeverHeardLeavesNoSound) {
    Load(Steady(1));
    TonwelChannelPlay(channel);
    // Nothing is pulled between the two calls, so there is no sounding level from which the pause
    // would have to ramp down.
    TonwelChannelPause(channel);
    EXPECT_EQ(Peak(Listen(0.01)), 0);
}

TEST_F(ChannelTest, AFadeGoesEvenlyToSilenceAndThenPausesOrStops) {
    for (const auto& [fade, restsAt] :
         {std::pair(&TonwelChannelPauseWithFade, 300), {&TonwelChannelStopWithFade, 0}}) {
        Load(Steady(1));
        TonwelChannelPlay(channel);
        Pass(0.1);
        // The fade begins at 100 ms and lasts 200. A quarter of the way, 50 ms in, the level is
        // 0.75. The second recording starts 100 ms into the fade, so its sample at 110 ms lies 10
        // ms past the end. A pause then rests at 100 + 200 = 300, and a stop at 0.
        fade(channel, 200);
        EXPECT_TRUE(TonwelChannelIsRequestedFadeOut(channel));
        EXPECT_FALSE(TonwelChannelIsFadingOut(channel));

        EXPECT_NEAR(Listen(0.1)[50 * 48], 0.75, 1e-3);
        EXPECT_EQ(TonwelChannelGetPhase(channel), kTonwelFadingOut);

        EXPECT_EQ(Listen(0.5)[110 * 48], 0);
        EXPECT_EQ(TonwelChannelGetPhase(channel), kTonwelPausing);
        EXPECT_FALSE(TonwelChannelIsRequestedFadeOut(channel));
        EXPECT_EQ(Position(), restsAt);
    }
}

TEST_F(ChannelTest, RoutesSourceChannelsWithTheirVolumes) {
    ASSERT_EQ(InitializeTonwel(48'000, 4, 0, 0), kTonwelOk);
    Load({.channels = 2, .samples{0.25, 0.5}});
    TonwelChannelResetChannelProxy(channel);
    // The arguments are the device channel and then the source channel. Device 0 gets 0.5 * 0.5 =
    // 0.25 and device 2 gets 0.25 * 0.5 = 0.125, while device 1 has no source and stays silent.
    // Source 3 does not exist in a stereo waveform, and the second channel sounds for it: 0.5 *
    // 0.5 * 3 = 0.75.
    TonwelChannelAssignDeviceChannel(channel, 0, 1);
    TonwelChannelAssignDeviceChannel(channel, 2, 0);
    TonwelChannelAssignDeviceChannel(channel, 3, 3);
    TonwelChannelSetVolume(channel, 0.5);
    TonwelChannelSetVolumeByChannel(channel, 3, 3);
    TonwelChannelPlay(channel);

    EXPECT_THAT(device.Pull(1), ElementsAre(0.25, 0, 0.125, 0.75));
    EXPECT_EQ(TonwelChannelResolveSourceChannel(channel, 0), 1);
    EXPECT_EQ(TonwelChannelResolveSourceChannel(channel, 1), -1);
}

TEST_F(ChannelTest, RefusesWhatItCannotDo) {
    for (const int status : {
             TonwelChannelPlay(nullptr),
             TonwelChannelSeek(channel, INT64_MIN),
             TonwelChannelSetSamplingMode(channel, 3),
             TonwelChannelSetVolume(channel, NAN),
             TonwelChannelSetVolumeByChannel(channel, 1, 32),
             TonwelChannelAssignDeviceChannel(channel, -1, 0),
             TonwelChannelAssignDeviceChannel(channel, 0, -1),
             TonwelChannelSetOverrideEndPosition(channel, -1),
             TonwelChannelStopWithFade(channel, -1),
             InitializeTonwel(0, 2, 0, 1),
             InitializeTonwel(48'000, 33, 0, 1),
         }) {
        EXPECT_EQ(status, kTonwelInvalidArgument);
    }
    // The whole list is evaluated before the loop begins, so both refused initialisations have run
    // by now and must have left the rate alone.
    EXPECT_EQ(GetTonwelSamplingRate(), 48'000);
}

TEST_F(ChannelTest, OutlivesTheLibraryInSilence) {
    Load(Steady(1));
    TonwelChannelPlay(channel);
    FinalizeTonwel();

    EXPECT_EQ(Peak(Listen(0.1)), 0);
    // A handle made before the end of the library still takes calls and converts frames to
    // milliseconds, 4800 / 48 = 100, while new channels are refused.
    EXPECT_EQ(TonwelChannelSeek(channel, 4800), kTonwelOk);
    EXPECT_EQ(Position(), 100);
    EXPECT_EQ(TonwelCreateChannel(), nullptr);
}

}  // namespace
}  // namespace TonwelPlugin::Testing
