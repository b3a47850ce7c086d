/*
 * Plays clips through a whole test application, from a scene's text to the samples that reach the
 * sink. The clip is a tone of 0.1 seconds and amplitude 0.5, encoded anew for each test, so the
 * expected peak is 0.5 times the volume. Tolerances allow for the lossy encoding.
 */
#include "engine/sound/SoundSource.h"

#include <gmock/gmock.h>

#include "engine/data/Node.h"
#include "engine/lifetime/Services.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/sound/testing/TestSounds.h"
#include "engine/testing/TestApplication.h"

namespace Engine::Testing {
namespace {

struct SoundSourceTest : testing::Test {
    SoundSourceTest() {
        app.AddResource("Beep.ogg", AsText(EncodeVorbis(Tone(0.1))));
        app.Step();
    }

    SoundSource& Load(std::string_view fields) {
        // Doubled braces are literal ones to fmt; the inner single pair takes the fields.
        app.LoadScene(fmt::format("- {{name: Speaker, SoundSource: {{{}}}}}", fields));
        return app.Find<SoundSource>("Speaker");
    }

    float PeakOver(double seconds) {
        device.Record();
        app.Step(seconds);
        return Peak(device.TakeRecording());
    }

    TestApplication app;
    ManualSink& device = Services::Get<ManualSink>();
};

TEST_F(SoundSourceTest, PlaysItsClipToTheEndAndKeepsIt) {
    SoundSource& source = Load("clip: Beep.ogg, volume: 0.5");
    source.Play();
    EXPECT_NEAR(PeakOver(0.09), 0.25, 0.02);
    EXPECT_TRUE(source.IsPlaying());

    // Together with the 0.09 seconds above, this passes the clip's end at 0.1.
    PeakOver(0.02);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_TRUE(source.Clip());
    EXPECT_EQ(PeakOver(0.1), 0);
}

TEST_F(SoundSourceTest, LoopsUntilItsSceneEnds) {
    Load("clip: Beep.ogg, loop: true, bus: BGM").Play();
    // Silences the other bus, so that a sound still heard proves that `bus: BGM` was obeyed.
    Services::Get<SoundMixer>().SetDecibels("SE", -80);
    PeakOver(1);
    EXPECT_NEAR(PeakOver(0.1), 0.5, 0.04);

    Load("");
    // Leaves time for the fade, so that the next recording can demand exact silence.
    PeakOver(0.01);
    EXPECT_EQ(PeakOver(0.1), 0);
}

TEST_F(SoundSourceTest, AStoppedSoundDiesAwayWithoutAClickAndIsThenLetGo) {
    SoundMixer& mixer = Services::Get<SoundMixer>();
    const auto steady = std::make_shared<const Pcm>(Steady(1));
    mixer.Play(this, steady, {});
    ASSERT_EQ(PeakOver(0.1), 1);

    mixer.Stop(this);
    EXPECT_FALSE(mixer.IsPlaying(this));
    device.Record();
    app.Step(0.01);
    float before = 1;
    for (const float sample : device.TakeRecording())
        ASSERT_NEAR(std::exchange(before, sample), sample, 0.01);
    EXPECT_EQ(before, 0);
    // Only the test's own pointer is left, so the mixer has released the sound.
    EXPECT_EQ(steady.use_count(), 1);
}

TEST_F(SoundSourceTest, ABrokenClipStopsTheLoadWithItsName) {
    app.AddResource("Broken.ogg", "OggS, but no more");
    EXPECT_THAT(
        [&] { Load("clip: Broken.ogg"); },
        testing::ThrowsMessage<ContentError>(testing::HasSubstr("broken.ogg: not an Ogg Vorbis file")));
}

}  // namespace
}  // namespace Engine::Testing
