/*
 * Checks that the position a channel reports is that of the sound reaching the listener, not of
 * the sound last mixed. Run plays the device by hand: it pulls blocks of random size, queues each
 * with the time it will be heard, and moves a manual clock. Ruler writes each frame's time into
 * its sample, so HeardMilliseconds can read the song time back from the queue and compare it with
 * Position. The last test uses a real device thread instead.
 */
#include <gtest/gtest.h>

#include <deque>
#include <random>
#include <thread>

#include "engine/sound/testing/TestSounds.h"
#include "tonwel/testing/LibraryRig.h"

namespace TonwelPlugin::Testing {
namespace {

using namespace Engine::Testing;

constexpr double kLatency = 0.025;

/// A song in which every sample tells its own time, in sixteenths.
Engine::Pcm Ruler(double seconds, int rate) {
    Engine::Pcm pcm{.rate = rate};
    // The level rises by a sixteenth a second, so 8 s reach only 0.5, and multiplying a sample by
    // 16'000 gives milliseconds again.
    for (int frame = 0; frame < seconds * rate; ++frame) pcm.samples.push_back(frame / 16.0f / rate);
    return pcm;
}

/// A device with uneven blocks that asks for them up to 6 ms late, and an ear at its far end. The position is
/// held against the very sample that the ear gets.
struct SongClock : testing::Test, LibraryRig {
    struct Block {
        double heardFrom;
        std::vector<float> samples;
    };

    SongClock() { device.DriveByHand(kLatency); }

    double Between(double least, double most) { return std::uniform_real_distribution(least, most)(random); }

    void Run(double seconds) {
        const double until = clock.RealSeconds() + seconds;
        while (nextCall <= until) {
            // The next call can lie in the past: a block of 32 frames lasts 0.67 ms, while the
            // call before it may have come 6 ms late. The clock then stands still rather than
            // going back.
            clock.Advance(std::max(0.0, nextCall - clock.RealSeconds()));
            const int frames = static_cast<int>(Between(32, 1024));
            // The block is heard a fixed latency after it was due, not after it was asked for, so
            // a late call does not shift the sound.
            queue.push_back({nextDue + kLatency, device.Pull(frames)});
            nextDue += static_cast<double>(frames) / GetTonwelSamplingRate();
            nextCall = nextDue + Between(0, 0.006);
        }
        clock.Advance(until - clock.RealSeconds());
    }

    /// The song time of the sample at the ear; 0 in silence.
    double HeardMilliseconds() {
        const double now = clock.RealSeconds();
        while (queue.size() > 1 && queue[1].heardFrom <= now) queue.pop_front();
        if (queue.empty() || now < queue[0].heardFrom) return 0;
        const auto frame = static_cast<std::size_t>((now - queue[0].heardFrom) * GetTonwelSamplingRate());
        // Frames are two samples wide. The clamp holds the left sample of the last frame when the
        // time has run past the block.
        return 16'000 * queue[0].samples[std::min(2 * frame, queue[0].samples.size() - 2)];
    }

    /// Looks at the position in uneven frames.
    void ExpectPositionIsWhatIsHeard(double seconds) {
        const double until = clock.RealSeconds() + seconds;
        // Each position is also held against the previous one, so a step back fails even when it
        // lies within the 2 ms allowed against the ear.
        for (std::int64_t last = Position(); clock.RealSeconds() < until; last = Position()) {
            Run(Between(0.001, 0.03));
            ASSERT_GE(Position(), last);
            ASSERT_NEAR(Position(), HeardMilliseconds(), 2);
        }
    }

    /// The device loses what it had queued and begins anew.
    void Reinitialize(int rate) {
        ASSERT_EQ(InitializeTonwel(rate, 2, 0, 1), kTonwelOk);
        queue.clear();
        // The first block after the restart is due now and is heard one latency later; until then
        // the ear gets silence.
        nextCall = nextDue = clock.RealSeconds();
    }

    std::mt19937 random{3};
    std::deque<Block> queue;
    double nextDue = 0;
    double nextCall = 0;
};

TEST_F(SongClock, TellsTheSampleAtTheEarFromTheFirstOneOn) {
    for (const int rate : {48'000, 44'100}) {
        Load(Ruler(8, rate));
        Run(0.1);
        TonwelChannelPlay(channel);
        EXPECT_EQ(TonwelChannelGetPhase(channel), kTonwelPreparingPlay);
        ExpectPositionIsWhatIsHeard(7);
        EXPECT_EQ(TonwelChannelGetPhase(channel), kTonwelPlaying);
        EXPECT_GT(Position(), 6900);
    }
}

TEST_F(SongClock, RunsOnPastTheEndOfTheSong) {
    Load(Ruler(1, 48'000));
    TonwelChannelPlay(channel);
    Run(0.9);
    EXPECT_FALSE(TonwelChannelIsOverEnd(channel));
    Run(2.1);

    // The first block is due at time 0 and heard at 25 ms, so after 3 s the position is 2975,
    // although the song ended at 1000.
    EXPECT_NEAR(Position(), 3000 - 1000 * kLatency, 2);
    EXPECT_EQ(HeardMilliseconds(), 0);
    EXPECT_TRUE(TonwelChannelIsOverEnd(channel));
    EXPECT_TRUE(TonwelChannelIsPlaying(channel));
}

TEST_F(SongClock, SurvivesReinitialisationEvenAtAnotherRate) {
    Load(Ruler(8, 48'000));
    TonwelChannelPlay(channel);
    for (const int rate : {48'000, 44'100}) {
        Run(1);
        const auto before = Position();
        Reinitialize(rate);
        EXPECT_EQ(Position(), before);
        Run(0.1);
        // The new device is silent for its first 25 ms, and the position may trail by as much.
        EXPECT_NEAR(Position(), before + 100, 25);
        ExpectPositionIsWhatIsHeard(1);
    }
}

TEST_F(SongClock, StandsAtOnceOnAPauseAndGoesOnFromThere) {
    Load(Ruler(8, 48'000));
    TonwelChannelPlay(channel);
    Run(1);
    const auto paused = Position();

    TonwelChannelPause(channel);
    // The position freezes with the call, but blocks already queued are still on their way to the
    // ear. The phase reports the pause as complete only after they have had time to pass.
    EXPECT_EQ(TonwelChannelGetPhase(channel), kTonwelPreparingPausing);
    Run(1);
    EXPECT_EQ(TonwelChannelGetPhase(channel), kTonwelPausing);
    EXPECT_EQ(Position(), paused);

    TonwelChannelPlay(channel);
    Run(0.001);
    while (HeardMilliseconds() == 0) {
        ASSERT_NEAR(Position(), paused, 1);
        Run(0.001);
    }
    Run(0.01);  // The ruler is read from the level, which the ramp lowers.
    EXPECT_NEAR(HeardMilliseconds(), paused + 10, 2);
    ExpectPositionIsWhatIsHeard(1);
}

TEST_F(SongClock, ASeekWhilePlayingLastsUntilTheNewSoundIsHeard) {
    Load(Ruler(8, 48'000));
    TonwelChannelPlay(channel);
    Run(1);

    TonwelChannelSeek(channel, 5 * 48'000);
    // The next block is due between 6 ms before the seek and about 21 ms, one longest block, after
    // it, and is heard 25 ms later. The new sound thus arrives after 19 to 46 ms: 15 ms are too
    // few, and the 55 ms reached below are enough.
    Run(0.015);
    EXPECT_TRUE(TonwelChannelIsSeeking(channel));
    EXPECT_EQ(TonwelChannelGetPhase(channel), kTonwelPlaying);
    EXPECT_EQ(Position(), 5000);

    Run(0.04);
    EXPECT_FALSE(TonwelChannelIsSeeking(channel));
    EXPECT_GT(Position(), 5000);
    ExpectPositionIsWhatIsHeard(1);
}

TEST_F(SongClock, ASeekWhilePausedCompletesWithoutTheDevice) {
    Load(Ruler(2, 48'000));
    TonwelChannelSeek(channel, 72'000);
    EXPECT_FALSE(TonwelChannelIsSeeking(channel));
    EXPECT_EQ(Position(), 1500);

    TonwelChannelPlay(channel);
    TonwelChannelSeek(channel, 24'000);
    // No block is pulled in this test, so the seek made while playing cannot end by being heard.
    // The pause completes it.
    TonwelChannelPause(channel);
    EXPECT_FALSE(TonwelChannelIsSeeking(channel));
    EXPECT_EQ(Position(), 500);
}

TEST(SongClockOnThreads, NeverStepsBackWhileTheDeviceMixesAndTheChannelIsChanged) {
    LibraryRig rig;
    rig.device.DriveByHand(0.01);
    rig.Load(Tone(1));
    TonwelChannelPlay(rig.channel);
    // Declared after the rig, so that its destructor stops and joins the thread before the rig
    // goes, even when an assertion leaves the test early.
    std::jthread deviceThread([&](std::stop_token stop) {
        while (!stop.stop_requested()) {
            rig.device.Pull(48);
            rig.clock.Advance(0.001);
        }
    });

    // The tone lasts only 1 s, but the position runs on past its end, so it does reach 2000.
    for (std::int64_t last = 0, round = 0; round < 100 || last < 2000; ++round) {
        const auto other = TonwelCreateChannel();
        TonwelChannelPlay(other);
        TonwelChannelSetVolume(rig.channel, round % 2);
        TonwelChannelDispose(other);
        const std::int64_t position = rig.Position();
        ASSERT_GE(position, last);
        last = position;
    }
}

}  // namespace
}  // namespace TonwelPlugin::Testing
