/*
 * Tests the engine from the game's side, with real files in a temporary folder and a sink that
 * gives sound only when it is pulled. The fixture stores three tones whose pitch tells their id,
 * so a test can hear which track plays. `Pull` first waits for the player's thread, so a load
 * never shows up as silence. One test drives `PlayOrder` directly with a fixed seed.
 */
#include <gmock/gmock.h>

#include <latch>
#include <numeric>
#include <thread>

#include "engine/base/Files.h"
#include "engine/lifetime/Services.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/sound/pcm/Vorbis.h"
#include "engine/sound/testing/TestSounds.h"
#include "engine/testing/TemporaryFolder.h"
#include "engine/testing/TestApplication.h"
#include "scenes/musicplayer/background/MusicPlayerSoundMngAndroid.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;

constexpr int kRepeatAll = 1;
constexpr int kRepeatOne = 2;
constexpr int kRate = 48'000;

/// Tracks 1 to 3 are tones of half a second, at 1,000 Hz for each unit of their id. No frame runs after the
/// first, as when the window is hidden: the test is the sound device.
class MusicSoundEngineTest : public testing::Test {
protected:
    MusicSoundEngineTest() {
        Services::Get<ManualSink>().DriveByHand();
        app.Step();
        engine.Init();
        std::vector<SoundRecord> records;
        for (const int id : {1, 2, 3}) {
            EXPECT_TRUE(engine.Encrypt(EncodeVorbis(Tone(0.5, 1000 * id)), PathOf(id)));
            records.push_back({.Identifier = id, .DataPath = PathOf(id)});
        }
        engine.SetPlayList(records);
    }
    ~MusicSoundEngineTest() override { engine.Term(); }

    std::string PathOf(int id) const { return folder / fmt::format("with, comma/{}", id); }

    std::vector<float> Pull(double seconds) {
        engine.WaitUntilIdle();
        return Services::Get<ManualSink>().Pull(static_cast<int>(seconds * kRate));
    }
    /// The track that is heard over the next tenth of a second, by its pitch; 0 for silence.
    int Hear() {
        const std::vector<float> samples = Pull(0.1);
        // Only the last quarter of the pull is judged, so a voice that is still fading out at its
        // beginning does not count as sound.
        if (Peak(std::span(samples).last(kRate / 20)) < 0.01f) return 0;
        int rises = 0;
        // Counts upward zero crossings in one of the two interleaved channels. A tone of 2,000 Hz
        // has about 200 in a tenth of a second, and 200 / 100 gives track 2.
        for (std::size_t i = 2; i < samples.size(); i += 2) rises += samples[i - 2] < 0 && samples[i] >= 0;
        return static_cast<int>(std::lround(rises / 100.0));
    }
    /// What is heard at the beginning of each of the next tracks.
    std::vector<int> HearTracks(int count) {
        std::vector<int> heard;
        while (std::ssize(heard) < count) {
            heard.push_back(Hear());
            // With the tenth that `Hear` took, this reaches 0.49 of the track's 0.5 seconds. The
            // next pull of 0.02 crosses the end.
            Pull(0.39);
            PullPastTheEnd();
        }
        return heard;
    }
    void PullPastTheEnd() {
        Pull(0.02);
        // Lets the thread act on the end, so that the caller sees the next track as current.
        engine.WaitUntilIdle();
    }

    TemporaryFolder folder;
    TestApplication app;
    MusicPlayerSoundMngAndroid engine;
};

TEST_F(MusicSoundEngineTest, StoredTracksAreNoPlainVorbisAndPlayInOrderUpToTheLast) {
    EXPECT_FALSE(DecodeVorbis(*Files::Read(PathOf(1))));
    // The parent of this path is a file and not a folder, so the write must fail.
    EXPECT_FALSE(engine.Encrypt(Bytes(4), PathOf(1) + "/below a file"));
    EXPECT_EQ(engine.GetCurrentMusic(), -1);
    EXPECT_TRUE(engine.IsSamePlayList({1, 2, 3}));
    EXPECT_FALSE(engine.IsSamePlayList({1, 3, 2}));
    EXPECT_FALSE(engine.IsSamePlayList({1, 2}));

    engine.Play(1);
    EXPECT_TRUE(engine.IsPlaying());
    EXPECT_EQ(engine.GetCurrentMusic(), 1);
    EXPECT_THAT(HearTracks(4), ElementsAre(1, 2, 3, 0));
    EXPECT_EQ(engine.GetCurrentMusic(), 3);
    // Nothing follows the last track with repeat off, so the skip leaves it current.
    EXPECT_EQ(engine.ForwardMusic(), 3);
    EXPECT_EQ(engine.GetDebugInfo(),
              "GetMusicPlayerStatus = Pause\nchangeTargetIndex = -1\nGetExoPlayerStatus = Ready\n"
              "CurrentPlayOrderIndex = 2");
}

TEST_F(MusicSoundEngineTest, ItRepeatsAllOrOne) {
    engine.SetRepeatType(kRepeatAll);
    engine.Play(3);
    EXPECT_THAT(HearTracks(2), ElementsAre(3, 1));
    engine.SetRepeatType(kRepeatOne);
    // Track 1 ended while all were repeated, so 2 is current when repeating one begins.
    EXPECT_THAT(HearTracks(2), ElementsAre(2, 2));
    EXPECT_EQ(engine.BackMusic(), 1);
    // Repeating one track still leaves the order a ring, so going back from 1 leads to 3.
    EXPECT_EQ(engine.BackMusic(), 3);
    // An unknown type turns repeat off, so silence follows the last track.
    engine.SetRepeatType(7);
    EXPECT_THAT(HearTracks(2), ElementsAre(3, 0));
}

TEST_F(MusicSoundEngineTest, AShuffledOrderBeginsWithTheCurrentTrackAndIsWhatIsHeard) {
    engine.Play(2);
    engine.SetShuffleMode(true);
    const std::vector<int> order = engine.GetPlayOrder();
    // The current track leads; only the two others can change places.
    EXPECT_THAT(order, testing::AnyOf(ElementsAre(2, 1, 3), ElementsAre(2, 3, 1)));
    EXPECT_EQ(HearTracks(3), order);

    engine.Play(order[2]);
    // The order is turned and not shuffled anew: a, b, c becomes c, a, b.
    EXPECT_THAT(engine.GetPlayOrder(), ElementsAre(order[2], order[0], order[1])) << "all others follow it";
    engine.SetShuffleMode(false);
    EXPECT_THAT(engine.GetPlayOrder(), ElementsAre(1, 2, 3));
}

TEST(PlayOrderTest, EachShuffleIsAnotherOrderOfAllTracks) {
    Background::PlayOrder order(1);
    order.Reset(20);
    const std::vector<int> plain = order.Tracks();
    order.SetShuffled(true);
    const std::vector<int> first = order.Tracks();
    // The shuffle setting survives a reset, so this arranges the tracks at random once more.
    order.Reset(20);
    EXPECT_NE(first, plain);
    EXPECT_NE(order.Tracks(), first);
    EXPECT_THAT(order.Tracks(), testing::UnorderedElementsAreArray(plain));
}

TEST_F(MusicSoundEngineTest, ItPausesResumesAndSeeksAtItsVolume) {
    engine.Play(1);
    Pull(0.2);
    EXPECT_EQ(engine.GetDuration(), 500);
    engine.Pause();
    EXPECT_EQ(Hear(), 0);
    // The pause came after 0.2 seconds, and the silence pulled since then must not move the
    // position.
    EXPECT_NEAR(engine.GetCurrentPosition(), 200, 1);

    engine.Play(-1);
    const std::vector<float> resumed = Pull(0.25);
    // A resumed voice starts within the track, so its first samples are still quiet.
    EXPECT_LT(Peak(std::span(resumed).first(20)), 0.05f) << "it swells";
    EXPECT_EQ(engine.GetCurrentMusic(), 1);
    // The pulls of 0.2, 0.25 and 0.05 seconds add up to the whole track.
    Pull(0.05);
    PullPastTheEnd();
    EXPECT_EQ(Hear(), 2);

    // From 0.38 seconds, hearing 0.1 and pulling 0.01 leads to 0.49, just before the end.
    engine.SetCurrentPosition(380);
    EXPECT_EQ(Hear(), 2);
    Pull(0.01);
    PullPastTheEnd();
    EXPECT_EQ(Hear(), 3);

    engine.SetVolume(0.25f);
    Pull(0.05);
    // The tone's peak of 0.5 times the volume 0.25 gives 0.125. The pull before lets the change of
    // gain pass.
    EXPECT_NEAR(Peak(Pull(0.05)), 0.125, 0.01);
    for (const auto& [given, taken] : {std::pair{-0.5f, 0.0f}, {1.7f, 1.0f}}) {
        engine.SetVolume(given);
        EXPECT_EQ(engine.GetVolume(), taken);
    }
}

TEST_F(MusicSoundEngineTest, ATrackThatPlaysWhenTheEngineEndsDiesAway) {
    engine.Encrypt(EncodeVorbis(Tone(20)), PathOf(1));
    engine.Play(1);
    std::vector<float> heard = Pull(0.1);
    std::latch isRunning(1);
    std::jthread device([&](const std::stop_token& end) {
        isRunning.count_down();
        // Frame by frame, so that the track outlasts any delay of the other thread.
        while (!end.stop_requested())
            std::ranges::copy(Services::Get<ManualSink>().Pull(1), std::back_inserter(heard));
    });
    // The device must be running before `Term`, which waits only a limited time for the voice to
    // fade.
    isRunning.wait();
    engine.Term();
    device.request_stop();
    device.join();
    // The fixture's destructor calls `Term` again, which needs a player.
    engine.Init();

    while (heard.back() == 0) heard.pop_back();
    // With the trailing silence removed, these are the last samples of the fade. A cut would leave
    // them near the tone's full peak.
    EXPECT_LT(Peak(std::span(heard).last(100)), 0.2f);
}

TEST_F(MusicSoundEngineTest, AFileThatDoesNotDecodeIsRemovedAndPassedOver) {
    Files::Write(PathOf(2), AsBytes("rubbish")).OrThrow();
    engine.SetRepeatType(kRepeatAll);
    engine.Play(1);
    // Track 2 fails to load after each 1, or is already known to be broken, and 3 follows.
    EXPECT_THAT(HearTracks(4), ElementsAre(1, 3, 1, 3));
    EXPECT_FALSE(std::filesystem::exists(PathOf(2)));

    engine.Encrypt(EncodeVorbis(Tone(0.5, 2000)), PathOf(2));
    // Storing the file anew takes its path off the broken ones, so the round includes track 2
    // again.
    EXPECT_THAT(HearTracks(2), ElementsAre(1, 2));

    engine.WaitUntilIdle();
    for (const int id : {1, 2, 3}) engine.Encrypt(Bytes(64), PathOf(id));
    // Leaving track 3 drops its loaded sound, so all three must be read again. Each fails in turn
    // until no candidate is left.
    engine.Play(1);
    EXPECT_EQ(Hear(), 0);
    EXPECT_FALSE(engine.IsPlaying()) << "with nothing left to play it stops going round";
}

TEST_F(MusicSoundEngineTest, ATrackThatIsLeftWhileItLoadsStaysOnTheDevice) {
    for (const int id : {1, 2}) engine.Encrypt(EncodeVorbis(Tone(20)), PathOf(id));
    for (int turn = 0; turn < 400; ++turn) {
        // Alternates between tracks 1 and 2, so each call makes the other one current and cancels
        // a load that is still under way.
        engine.Play(1 + turn % 2);
        // Meanwhile the player's thread gets into the load.
        Services::Get<ManualSink>().Pull(kRate / 10);
    }
    engine.Play(3);
    EXPECT_EQ(Hear(), 3);
    // A cancelled load must not be taken for a broken file, which would be removed.
    for (const int id : {1, 2}) EXPECT_TRUE(std::filesystem::exists(PathOf(id)));
}

}  // namespace
}  // namespace Zentile
