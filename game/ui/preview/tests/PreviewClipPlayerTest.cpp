/*
 * Checks which of several requests the preview player loads, when a stop or an unplugging takes
 * effect, and how a failed load is told. The fixture loads the player's template and gives a test
 * server three songs. Stall holds a load open so that a test can act in the middle of it, Settle
 * then runs the queue dry, and Holds compares the channel's waveform with that of a song.
 */
#include "ui/preview/PreviewClipPlayer.h"

#include <gmock/gmock.h>

#include "audio/songs/SoundAssetPool.h"
#include "audio/testing/SongServer.h"
#include "audio/testing/TestAudio.h"
#include "engine/outside/AudioRoute.h"
#include "ui/AudioRouteChangeReceiver.h"
#include "ui/preview/MenuPreview.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;

class PreviewClipPlayerTest : public testing::Test {
protected:
    PreviewClipPlayerTest() {
        // This comes before the scene is loaded, because the player subscribes to the receiver in
        // its Start.
        AudioRouteChangeReceiver::OnRuntimeMethodLoad();
        app.LoadScene("[{name: Preview, template: Ui/PreviewPlayer.template}]");
        player = app.Find<PreviewClipPlayer>("Preview");
        app.Step();
    }

    /// Runs frames until the request under way and the one that waits have both been dealt with.
    void Settle() {
        // The first round ends the load under way, the second the one that waited. Each begins
        // with two frames, since Update needs one to clear a finished task and another to begin
        // the next; IsBuffering would otherwise be false too early.
        for (int round = 0; round < 2; ++round) {
            app.StepFrames(2);
            app.StepUntil([&] { return !player->IsBuffering(); });
        }
    }

    bool Holds(const Record<Music>& music) {
        // This load may itself ask the server, so requests have to be counted before it.
        const auto preview = app.Await(SoundAssetPool::LoadPreview(music, SoundSourceKind::Streaming));
        return app.Find<Tonwel::TonwelChannel>("Preview").Waveform() == preview;
    }

    /// Makes the song's preview wait on the server until the valve is opened.
    std::shared_ptr<Valve> Stall(const Record<Music>& music) {
        const auto valve = std::make_shared<Valve>();
        server.Change(PreviewFile(music), [&](Reply& reply) { reply.valve = valve; });
        return valve;
    }

    static std::string PreviewFile(const Record<Music>& music) {
        return fmt::format("{}_preview.encrypt", music->Identifier);
    }

    // Members are built in this order: the audio needs the application, and the songs need the
    // server.
    TestApplication app{[](ApplicationSettings& settings) { settings.background = Background::WhenHidden; }};
    Tonwel::Testing::TestAudio audio{app};
    Zentile::Testing::SongServer server;
    const Record<Music> a = server.Add(1);
    const Record<Music> b = server.Add(2);
    const Record<Music> c = server.Add(3);
    Ref<PreviewClipPlayer> player;
};

TEST_F(PreviewClipPlayerTest, OfThreeQuickChoicesOnlyTheLastIsLoadedAndItLoopsUntilUnplugged) {
    EXPECT_FALSE(player->Request(Music::Default()));
    // No frame runs between the three requests, so each replaces the one before it while it still
    // waits, and the server is asked once.
    for (const Record<Music>& music : {a, b, c}) EXPECT_TRUE(player->Request(music));
    Settle();
    EXPECT_EQ(server.RequestCount(), 1);
    EXPECT_TRUE(Holds(c));

    app.StepFor(0.5);
    EXPECT_GT(std::ranges::max(audio.Listen()), 0);
    AudioRoute::Current().ReportChange(true);
    EXPECT_TRUE(player->IsPlaying());

    // Reporting the headphones as plugged in again right away must not undo the pause.
    AudioRoute::Current().ReportChange(false);
    AudioRoute::Current().ReportChange(true);
    app.Step();
    EXPECT_FALSE(player->IsPlaying());
}

TEST_F(PreviewClipPlayerTest, ComingBackToThePlayingSongDropsTheOneThatWaits) {
    player->Request(a);
    Settle();
    EXPECT_TRUE(player->Request(b));
    // Song a is still playing, so the request is refused, but it also drops b, which no update has
    // taken up yet.
    EXPECT_FALSE(player->Request(a));
    Settle();
    EXPECT_TRUE(Holds(a));

    player->Stop();
    // After the stop a is still the current command but no longer plays, so it is accepted again.
    EXPECT_TRUE(player->Request(a));
    Settle();
    EXPECT_TRUE(player->IsPlaying());
}

TEST_F(PreviewClipPlayerTest, StopSilencesALoadUnderWayButNotARequestThatWaits) {
    const auto valve = Stall(a);
    player->Request(a);
    app.Step();
    ASSERT_TRUE(player->IsBuffering());
    // The load is under way, so the stop is remembered until it ends: the channel then holds a
    // without playing it.
    player->Stop();
    valve->Open();
    Settle();
    EXPECT_TRUE(Holds(a));
    EXPECT_FALSE(player->IsPlaying());

    player->Request(b);
    // No frame has passed since the request, so no load is under way and the stop leaves the
    // waiting song free to play.
    player->Stop();
    Settle();
    EXPECT_TRUE(Holds(b));
    EXPECT_TRUE(player->IsPlaying());
}

TEST_F(PreviewClipPlayerTest, ASecondTapDuringALoadDoesNotBeginItAnew) {
    const auto valve = Stall(a);
    EXPECT_TRUE(player->Request(a));
    app.Step();
    // One frame has made a the current command, and its load still waits at the valve, so the
    // second request is refused.
    EXPECT_FALSE(player->Request(a));
    valve->Open();
    Settle();
    EXPECT_TRUE(player->IsPlaying());
}

TEST_F(PreviewClipPlayerTest, WhileThePlayerIsAwayNothingBeginsAndWhatEndsDoesNotComeBack) {
    const auto valve = Stall(a);
    player->Request(a);
    app.Step();
    app.Inject(LifeEvent::FocusLost);
    valve->Open();
    Settle();
    // The load can end while the focus is away, but the preview is only playing once the focus is
    // back.
    EXPECT_FALSE(player->IsPlaying());
    app.Inject(LifeEvent::FocusGained);
    app.Step();
    EXPECT_TRUE(player->IsPlaying());

    app.Inject(LifeEvent::FocusLost);
    app.Step();
    // The pause arrives while the focus is away, and regaining the focus must not bring the
    // preview back.
    AudioRoute::Current().ReportChange(false);
    app.Inject(LifeEvent::FocusGained);
    app.Step();
    EXPECT_FALSE(player->IsPlaying());
}

TEST_F(PreviewClipPlayerTest, UnpluggingDuringALoadKeepsThePreviewFromTheLoudspeaker) {
    const auto valve = Stall(a);
    player->Request(a);
    app.Step();
    // Unplugging calls Stop, which during a load keeps the preview from starting when the load
    // ends.
    AudioRoute::Current().ReportChange(false);
    valve->Open();
    Settle();
    EXPECT_FALSE(player->IsPlaying());
}

TEST_F(PreviewClipPlayerTest, ADownloadedSongNeedsNoServerUnlessItMustBeStreamedAndAFailureIsTold) {
    std::vector<Record<Music>> failed;
    player->OnFailedPlayback().Subscribe(*player,
                                         [&](const Record<Music>& music) { failed.push_back(music); });
    for (const Record<Music>& music : {a, b}) {
        // The songs are downloaded before their previews on the server start to fail, so from here
        // only the downloaded copy can give sound.
        ASSERT_TRUE(app.Await(SoundAssetPool::Download(music)));
        server.Change(PreviewFile(music), [](Reply& reply) { reply.status = 404; });
    }

    player->Request(a);
    Settle();
    EXPECT_TRUE(player->IsPlaying());

    // Streaming is forced although b is downloaded, so the load meets the 404. The failure also
    // pauses a, which was playing until then.
    player->Request(b, true);
    Settle();
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_THAT(failed, ElementsAre(b));
    app.TakeErrors();
}

TEST_F(PreviewClipPlayerTest, AFailureTakesThePlaceOfNoOtherMessage) {
    app.LoadScene(R"([{name: Preview, template: Ui/PreviewPlayer.template},
                      {name: Error, template: Ui/Popups/Error.template}])");
    player = app.Find<PreviewClipPlayer>("Preview");
    MessagePopup& popup = app.Find<MessagePopup>("Error");
    MenuPreview::SetUp(player, popup, "no preview");
    server.Change(PreviewFile(a), [](Reply& reply) { reply.status = 404; });
    const auto failAndRead = [&] {
        player->Request(a);
        Settle();
        return app.Find<Text>("Error/Window/Body/Text").GetText();
    };
    popup.Open("not bought");
    EXPECT_EQ(failAndRead(), "not bought");
    popup.Close();
    // The popup gets time to close, because the listener from SetUp opens it only when IsOpen is
    // false.
    app.StepFor(0.5);
    EXPECT_EQ(failAndRead(), "no preview");
    app.TakeErrors();
}

}  // namespace
}  // namespace Zentile
