/*
 * Runs the mixer and the output without real time or a real device. Time moves only through Pass,
 * and samples are drawn from the manual sink by Pull or recorded during Pass. The fixture is also
 * the output's listener and notes device events in order, so that tests can compare the whole
 * sequence.
 */
#include "engine/sound/output/SoundOutput.h"

#include <gmock/gmock.h>

#include "engine/sound/SoundMixer.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/sound/testing/TestSounds.h"
#include "engine/testing/LoggedErrors.h"
#include "engine/time/ManualClock.h"

namespace Engine::Testing {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::FloatNear;

struct SoundOutputTest : testing::Test, SoundDeviceListener {
    void SetUp() override {
        output.SetListener(this);
        output.Update();
    }
    void OnInterrupted() override { events.push_back("interrupted"); }
    void OnRouteChanged(bool present) override { events.push_back(present ? "present" : "lost"); }

    void Pass(double seconds) {
        // The clock moves first, so that Update sees the new time.
        clock.Advance(seconds);
        output.Update();
    }
    void Play(SoundMixer::Player player, Pcm pcm, SoundMixer::Manner manner = {}) {
        mixer.Play(player, std::make_shared<Pcm>(std::move(pcm)), manner);
    }

    // The order of these members matters: the sink needs the clock, the output needs both, and the
    // mixer needs the output.
    ManualClock clock;
    std::shared_ptr<ManualSink> sink = std::make_shared<ManualSink>(clock);
    ManualSink& device = *sink;
    SoundOutput output{clock, sink};
    SoundMixer mixer{output};
    std::vector<std::string> events;
    // Only the addresses of these two count: they tell the players apart.
    int first = 0;
    int second = 0;
};

TEST_F(SoundOutputTest, SumsTheBusesAtTheirLevelsAndClips) {
    Play(&first, Steady(1), {.bus = SoundBus::BGM});
    Play(&second, Steady(1), {.bus = SoundBus::SE, .volume = 0.5});
    const struct {
        // The sums are 1 + 0.5, clipped to 1; 0.1 + 0.5; 0.1 + 0.05; then 0.05 alone. -80 has to
        // be full silence, as a gain of 0.0001 would miss the tolerance.
        float music, effects, sample;
    } cases[] = {{0, 0, 1}, {-20, 0, 0.6}, {-20, -20, 0.15}, {-80, -20, 0.05}, {-80, -80, 0}};

    for (const auto [music, effects, sample] : cases) {
        mixer.SetDecibels("BGM", music);
        mixer.SetDecibels("SE", effects);
        // Thrown away, because the levels are still gliding to their new values here.
        device.Pull(256);
        EXPECT_THAT(device.Pull(600), Each(FloatNear(sample, 1e-6))) << music << " " << effects;
    }
    // Both buses are still at -80, so what is heard comes from this sound alone.
    Play(&second, Steady(1), {.bus = std::nullopt, .volume = 0.5});
    device.Pull(256);
    EXPECT_THAT(device.Pull(600), Each(FloatNear(0.5, 1e-6))) << "without a bus";
    EXPECT_FALSE(mixer.SetDecibels("Voice", 0));
    EXPECT_EQ(mixer.Decibels("Voice"), std::nullopt);
}

TEST_F(SoundOutputTest, GlidesToANewVolume) {
    Play(&first, Steady(1));
    device.Pull(2);
    mixer.SetVolume(&first, 0);
    // Four frames of two channels: each step of a quarter appears twice, and the last frame
    // reaches the target.
    EXPECT_THAT(device.Pull(4), ElementsAre(0.75, 0.75, 0.5, 0.5, 0.25, 0.25, 0, 0));
}

TEST_F(SoundOutputTest, PutsOutTheSameSoundHoweverItIsCutIntoBlocks) {
    const Pcm tone = Tone(0.02, 1000, 44'100);
    Play(&first, tone, {.loop = true});
    const auto whole = device.Pull(3000);
    mixer.Stop(&first);
    // Lets the stopped sound die away, so that none of it mixes into the second playing.
    device.Pull(3000);

    Play(&first, tone, {.loop = true});
    std::vector<float> pieces;
    // The loop closes every 960 frames; one piece begins just before it does and one just after.
    for (const int frames : {1, 255, 700, 257, 710, 1077}) {
        std::ranges::copy(device.Pull(frames), std::back_inserter(pieces));
    }
    EXPECT_THAT(pieces, testing::Pointwise(FloatNear(1e-5), whole));
}

TEST_F(SoundOutputTest, KeepsTimeWithoutADeviceAndTakesTheNextThatComes) {
    Play(&first, Steady(10));
    Pass(1);
    device.SetPlugged(false);
    output.OnDeviceLost();
    Pass(2);
    EXPECT_FALSE(output.HasDevice());
    EXPECT_NEAR(output.HeardSeconds(), 3, 1e-9);

    device.SetPlugged(true);
    output.OnDeviceAdded();
    // Reported twice, yet the device may start only once more, which makes two starts in all.
    output.OnDeviceAdded();
    device.Record();
    Pass(0.01);
    EXPECT_NEAR(output.HeardSeconds(), 3.01, 1e-9);
    EXPECT_EQ(Peak(device.TakeRecording()), 1);
    EXPECT_EQ(device.Starts(), 2);
    EXPECT_THAT(events, ElementsAre("lost", "present"));
}

TEST_F(SoundOutputTest, MovesOnToTheDeviceThatRemainsWhenOneIsLost) {
    // There is no Pass afterwards: the change to the remaining device has to happen inside this
    // call.
    output.OnDeviceLost();
    EXPECT_TRUE(output.HasDevice());
    EXPECT_THAT(events, ElementsAre("lost", "present"));
}

TEST_F(SoundOutputTest, LooksForALostDeviceEverMoreRarelyButForNoneThatWasTakenAway) {
    LoggedErrors errors;
    const struct {
        double away, mute;
    } cases[] = {{0.5, 1}, {3.5, 7}, {300, 319}};
    for (const auto [away, mute] : cases) {
        device.SetPlugged(false);
        output.OnDeviceLost();
        double seconds = 0;
        while (!output.HasDevice() && seconds < 400) {
            seconds += 0.5;
            device.SetPlugged(seconds >= away);
            Pass(0.5);
        }
        EXPECT_EQ(seconds, mute) << away;
        EXPECT_EQ(errors.Take().size(), 2) << "the attempts are silent";
    }
    device.SetPlugged(false);
    output.OnDeviceLost();
    // The interruption must end the search, or the 100 seconds below would find the device again.
    output.OnInterrupted();
    device.SetPlugged(true);
    Pass(100);
    EXPECT_FALSE(output.HasDevice());
    errors.Take();
}

}  // namespace
}  // namespace Engine::Testing
