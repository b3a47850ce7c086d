/*
 * Drives a song channel through frames, seeks, focus changes and device losses, and checks its
 * clock and the levels that reach a test device. `Load` puts a channel into a scene, and `Playing`
 * also gives it a waveform and starts it. Time moves in two ways: by stepping the application and
 * by listening to the device, which advances the song by 50 ms even while no device is open.
 * Device events that come from another thread are raised on a thread that is joined at once, which
 * keeps the order of the tests fixed.
 */
#include "audio/playback/TonwelChannel.h"

#include <gmock/gmock.h>

#include <thread>

#include "audio/playback/TonwelEngine.h"
#include "audio/testing/TestAudio.h"
#include "engine/sound/Sound.h"
#include "engine/sound/output/SoundOutput.h"
#include "engine/sound/testing/TestSounds.h"
#include "engine/stream/FramePoint.h"

namespace Tonwel::Testing {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;
using testing::HasSubstr;

struct TonwelChannelTest : testing::Test {
    TonwelChannel& Load(std::string_view fields = "") {
        // Doubled braces stand for single ones in the format, so the fields `source: Tone.asset`
        // give `- {name: Song, TonwelChannel: {source: Tone.asset}}`.
        app.LoadScene(fmt::format("- {{name: Song, TonwelChannel: {{{}}}}}", fields));
        return app.Find<TonwelChannel>("Song");
    }

    TonwelChannel& Playing(std::string_view fields = "") {
        TonwelChannel& channel = Load(fields);
        channel.SetWaveform(TestAudio::Waveform(3));
        channel.Play();
        return channel;
    }

    /// The device channels after a change of volume has taken hold.
    std::vector<float> Levels() {
        // A new volume is not reached at once, so only the last sample of each channel is taken.
        // The device must be open: when nothing is heard, there is no last frame to take.
        const auto sound = audio.Listen();
        return {sound.end() - TonwelEngine::ChannelCount(), sound.end()};
    }

    void Interrupt() { std::jthread(&SoundOutput::OnInterrupted, &Sound::Output()).join(); }

    TestApplication app;
    TestAudio audio{app};
};

TEST_F(TonwelChannelTest, EveryFrameSeesTheExactTimeWhateverItsRate) {
    for (const double frameSeconds : {1.0 / 30, 1.0 / 60, 1.0 / 144, 0.237}) {
        TonwelChannel& channel = Playing();
        for (int frame = 1; frame * frameSeconds < 4; ++frame) {
            app.Step(frameSeconds);
            // The margin leaves room for rounding to a whole millisecond, as when 33.33 reads as
            // 33. The error must not add up over the frames.
            ASSERT_NEAR(channel.FixedCurrentTime(), frame * frameSeconds * 1000, 0.51);
        }
    }
}

TEST_F(TonwelChannelTest, TheTimeStandsStillWithinAFrame) {
    TonwelChannel& channel = Playing();
    app.Step(0.1);
    // The clock moves on without a frame: the fixed time stays at the frame's 100 ms, while the
    // accurate one follows to 105.
    app.clock.Advance(0.005);
    EXPECT_EQ(channel.FixedCurrentTime(), 100);
    EXPECT_EQ(channel.AccurateCurrentTime(), 105);
}

TEST_F(TonwelChannelTest, ASeekShowsAtOnceAndNeverFallsShortOfItsTarget) {
    // At this rate a millisecond is 44.1 samples. A seek to 1 ms that was cut to 44 samples would
    // stand at 0.998 ms and could read as 0.
    const DeviceConfigure configure{.SamplingRate = 44'100};
    TonwelEngine::Reset(&configure, false);
    TonwelChannel& channel = Load();
    for (const std::int64_t target : {1, 1500, 2999, -77}) {
        ASSERT_TRUE(channel.Seek(target));
        EXPECT_EQ(channel.FixedCurrentTime(), target);
        app.Step();
        EXPECT_EQ(channel.FixedCurrentTime(), target);
    }
    // A target too far away is refused, and the position stays where the last seek put it.
    EXPECT_FALSE(channel.Seek(std::int64_t{1} << 40));
    EXPECT_EQ(channel.FixedCurrentTime(), -77);
}

TEST_F(TonwelChannelTest, MixesVolumeAndPanByTheRoleOfEachDeviceChannel) {
    const DeviceConfigure configure{.DeviceChannelCount = 9, .SamplingRate = 48'000};
    TonwelEngine::Reset(&configure, false);
    TonwelChannel& channel = Playing();
    channel.SetVolume(0.8);
    channel.SetVolumeByChannel(2, 0.25);

    channel.SetPanStereo(-0.5);
    // Panning to the left halves the odd channels, and panning to the right halves the even ones
    // up to index 6. The last channel belongs to neither side and keeps 0.8. Channel 2 has its own
    // factor as well: 0.8 * 0.25 = 0.2, then 0.1 when panned away.
    EXPECT_THAT(Levels(), ElementsAre(0.8, 0.4, 0.2, 0.4, 0.8, 0.4, 0.8, 0.4, 0.8));
    channel.SetPanStereo(0.5);
    EXPECT_THAT(Levels(), ElementsAre(0.4, 0.8, 0.1, 0.8, 0.4, 0.8, 0.4, 0.8, 0.8));
}

TEST_F(TonwelChannelTest, PlaysAWaveformSourceInItsLayoutAndAtItsVolume) {
    app.AddResource("Tone.ogg.bytes", AsText(EncodeVorbis(Tone(0.2))));
    app.AddResource("Tone.asset",
                    "TonwelWaveformSource: {containerType: Ogg, source: Tone.ogg.bytes, "
                    "volume: 0.5, deviceChannel0: None}");
    TonwelChannel& channel = Load("source: Tone.asset");
    channel.Play();

    const auto sound = audio.Listen();
    EXPECT_NEAR(Peak(sound), 0.25, 0.02);
    // Samples alternate between left and right, so every second one from 0 belongs to the channel
    // that the asset sets to `None`.
    for (std::size_t left = 0; left < sound.size(); left += 2) ASSERT_EQ(sound[left], 0);

    channel.SetWaveform(TestAudio::Waveform(1));
    channel.Play();
    // A waveform set directly brings back full volume on both sides; the source's settings do not
    // stay behind.
    EXPECT_THAT(Levels(), ElementsAre(1, 1));
}

TEST_F(TonwelChannelTest, PlaysOnWhenTheOwnerDisposesTheWaveformAndLetsGoOfItAtItsOwnEnd) {
    TonwelChannel& channel = Playing();
    const auto waveform = std::static_pointer_cast<TonwelWaveform>(channel.Waveform());
    // A weak pointer watches the native waveform without keeping it alive, so that only the
    // channel's hold on it counts.
    const std::weak_ptr native = waveform->Native();

    waveform->Dispose();
    EXPECT_EQ(waveform->Count(), 0);
    EXPECT_THAT(Levels(), ElementsAre(1, 1));
    EXPECT_FALSE(native.expired());

    channel.GetObject().Destroy();
    EXPECT_TRUE(native.expired());
    EXPECT_THAT(Levels(), ElementsAre(0, 0));
}

TEST_F(TonwelChannelTest, FollowsTheFocusAsItsFlagsSay) {
    const struct {
        const char* fields;
        bool wasPlaying, playsAway, playsBack;
    } cases[] = {
        {"", true, true, true},
        {"pauseOnApplicationPause: true", true, false, false},
        {"pauseOnApplicationPause: true, playOnApplicationUnpause: true", true, false, true},
        {"pauseOnApplicationPause: true, playOnApplicationUnpause: true", false, false, false},
    };
    for (const auto& [fields, wasPlaying, playsAway, playsBack] : cases) {
        TonwelChannel& channel = wasPlaying ? Playing(fields) : Load(fields);
        app->RaiseFocus(false);
        EXPECT_EQ(channel.IsPlaying(), playsAway) << fields;
        app->RaiseFocus(true);
        EXPECT_EQ(channel.IsPlaying(), playsBack) << fields;
    }
    EXPECT_EQ(audio.device.Starts(), 1) << "a device that works is left alone";
}

TEST_F(TonwelChannelTest, TimeInTheBackgroundIsNotAddedToASongThatResumes) {
    TonwelChannel& channel = Playing("pauseOnApplicationPause: true, playOnApplicationUnpause: true");
    app.Inject(LifeEvent::Hidden);
    app.Step(0.5);
    app.Inject(LifeEvent::Shown);
    app.Step(60);
    app.Step(0.1);
    // The step that takes in the hiding still counts its 500 ms, the minute that ends with the
    // return counts nothing, and the last step adds 100 ms.
    EXPECT_EQ(channel.FixedCurrentTime(), 600);
}

TEST_F(TonwelChannelTest, ALostDeviceIsReportedAndTheSongKeepsTime) {
    TonwelChannel& channel = Playing();
    app.Step(0.5);
    audio.device.SetPlugged(false);
    app.Inject(AudioDeviceEvent::Lost);
    app.Step(0.5);
    EXPECT_THAT(app.TakeErrors(), ElementsAre(HasSubstr("device was lost"), HasSubstr("cannot be opened")));
    // The song goes on by the application's steps: 500 ms with the device and 500 ms without it.
    EXPECT_EQ(channel.FixedCurrentTime(), 1000);

    EXPECT_EQ(TonwelEngine::Reset(true), 0);
    EXPECT_THAT(app.TakeErrors(), testing::Contains("[TonwelEngine] Failed to initialize with 0xFFFFFFFE"));

    audio.device.SetPlugged(true);
    app.Inject(AudioDeviceEvent::Added);
    app.Step(0);
    EXPECT_THAT(Levels(), ElementsAre(1, 1));
    // The step of 0 only lets the event be handled; the 50 ms come from listening in `Levels`.
    EXPECT_EQ(channel.FixedCurrentTime(), 1050);
}

TEST_F(TonwelChannelTest, RouteChangesArriveInOrderAfterTheUpdatesAndMayPauseForGood) {
    TonwelChannel& channel = Playing("pauseOnChangeAudioDevice: true");
    std::vector<std::string> events;
    EveryFrame().Subscribe(channel, [&] { events.push_back("updates"); });
    TonwelEngine::OnChangeAudioDevice().Subscribe(
        channel, [&](bool is) { events.push_back(is ? "present" : "lost"); });

    std::jthread(&SoundOutput::OnDeviceLost, &Sound::Output()).join();
    // The loss was raised on another thread and waits for the next frame, so the channel still
    // plays here.
    EXPECT_TRUE(channel.IsPlaying());
    app.StepFrames(2);

    // Loss and recovery both arrive in the first frame, after its updates. The channel stays
    // paused although a device is present again.
    EXPECT_THAT(events, ElementsAre("updates", "lost", "present", "updates"));
    EXPECT_FALSE(channel.IsPlaying());
    EXPECT_EQ(app.TakeErrors().size(), 1u);
}

TEST_F(TonwelChannelTest, AnInterruptionOpensTheDeviceAgainAtOnceOrWithTheFocus) {
    TonwelChannel& channel = Playing();
    Interrupt();
    EXPECT_THAT(Levels(), ElementsAre(1, 1));

    app->RaiseFocus(false);
    Interrupt();
    EXPECT_TRUE(audio.Listen().empty());
    app->RaiseFocus(true);
    EXPECT_THAT(Levels(), ElementsAre(1, 1));
    // Three times 50 ms were listened to, and the one in the middle counts although the device was
    // closed.
    EXPECT_EQ(channel.FixedCurrentTime(), 150);
}

TEST_F(TonwelChannelTest, IgnoresAnUnknownModeAndLivesOnWithoutANativeChannel) {
    TonwelChannel& channel = Load();
    channel.SetMode(SamplingMode::Loop);
    channel.SetMode(static_cast<SamplingMode>(3));
    EXPECT_EQ(channel.Mode(), SamplingMode::Loop);

    TonwelEngine::Clear();
    TonwelChannel& orphan = Load();
    EXPECT_THAT(app.TakeErrors(), ElementsAre(HasSubstr("Failed to create tonwel channel.")));
    // Without a native channel the component still exists, and its calls fail quietly instead of
    // crashing.
    EXPECT_FALSE(orphan.Play());
    EXPECT_EQ(orphan.Volume(), 0);
}

}  // namespace
}  // namespace Tonwel::Testing
