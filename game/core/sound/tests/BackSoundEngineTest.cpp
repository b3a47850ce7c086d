/*
 * Checks by ear, so to speak, what the menu music engine plays: the tests record the output in
 * half seconds and compare it sample by sample with the clips. Each recording moves the piece on,
 * so the order of the calls decides which half second is expected.
 */
#include "core/sound/BackSoundEngine.h"

#include <gtest/gtest.h>

#include "engine/content/Resources.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/sound/testing/TestSounds.h"
#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

using namespace Engine;

struct BackSoundEngineTest : testing::Test {
    BackSoundEngineTest() {
        BackSoundEngine::OnRuntimeLoad();
        app.Step();
    }

    std::vector<float> NextHalfSecond() {
        ManualSink& device = Services::Get<ManualSink>();
        device.Record();
        app.Step(0.5);
        return device.TakeRecording();
    }

    /// Whether the next half second is that one of the piece, counted from 0.
    bool Hears(const std::string& piece, int halfSecond) {
        const auto& samples = Resources::Get<SoundClip>("Audio/Music/" + piece)->Sound()->samples;
        const auto heard = NextHalfSecond();
        // The size of the recording serves as the length of a half second in samples. The clip
        // must reach at least to the end of the one asked for, as `std::equal` checks only the
        // first range.
        return std::equal(heard.begin(), heard.end(), samples.begin() + halfSecond * heard.size());
    }

    Testing::TestApplication app;
};

TEST_F(BackSoundEngineTest, APiecePlaysOnUntilAnotherIsAskedForOrItIsStopped) {
    EXPECT_TRUE(BackSoundEngine::Play(BackgroundSound::MainTheme));
    EXPECT_TRUE(Hears("MainTheme", 0));

    app.LoadScene("- name: Another");
    EXPECT_TRUE(BackSoundEngine::Play(BackgroundSound::MainTheme));
    EXPECT_FALSE(BackSoundEngine::Play(BackgroundSound::None));
    // Hearing the second half second shows that neither the scene change, nor the repeated
    // request, nor the refused one restarted the piece.
    EXPECT_TRUE(Hears("MainTheme", 1));

    BackSoundEngine::Play(BackgroundSound::Title);
    NextHalfSecond();  // The former piece dies away under its beginning.
    EXPECT_TRUE(Hears("Title", 1));

    BackSoundEngine::Stop();
    app.Step();
    EXPECT_EQ(Testing::Peak(NextHalfSecond()), 0);
    BackSoundEngine::Play(BackgroundSound::Title);
    // The label is the same as before the stop, yet the piece starts from its beginning.
    EXPECT_TRUE(Hears("Title", 0));
}

TEST_F(BackSoundEngineTest, LoopsOnTheMusicBus) {
    BackSoundEngine::Play(BackgroundSound::Standby);
    app.Step(600);
    EXPECT_GT(Testing::Peak(NextHalfSecond()), 0.01);

    Services::Get<SoundMixer>().SetDecibels("BGM", -80);
    app.Step();
    EXPECT_EQ(Testing::Peak(NextHalfSecond()), 0);
}

}  // namespace
}  // namespace Zentile
