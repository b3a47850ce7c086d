/*
 * Drives the real scene by touch against a scripted server and device, and checks what is shown as
 * well as what the server was sent and has stored. The fixture's helpers open the scene at a given
 * progress, tap through talks, and bring a song near its end. The tests then cover the whole way
 * to the home, pauses, resuming, refused or lost replies, and the ends that lead to a reboot.
 */
#include "scenes/tutorial/TutorialFlow.h"

#include <gmock/gmock.h>

#include "assets/AssetLoader.h"
#include "audio/playback/TonwelEngine.h"
#include "engine/outside/AudioRoute.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "play/session/PlayByHand.h"
#include "records/player/PlayResultRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/player/TutorialProgress.h"
#include "server/Refusal.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using namespace testing;
namespace Refusals = Server::Refusals;

class Tutorial : public Test {
protected:
    // The progress is written to the server's player before the scene opens, so one test can call
    // this several times and begin anew at each number.
    void OpenAt(int progress) {
        rig.ChangePlayer([&](Server::Player& player) { player.tutorial = {{progress, 0, ""}}; });
        rig.BeginToOpen(Request::TutorialCommand{});
    }

    /// Taps through a talk that says `words` first. The picture is of its first page.
    void HearOut(std::string_view words, std::string_view picture = {}) {
        rig.Until([&] { return rig.Shows(words) && rig.IsShown("Talk/Window/Next"); });
        if (!picture.empty()) rig.Shoot(picture);
        const Engine::Ref<Animator> talk = rig.Find<Animator>("Talk");
        // The animator's flag stays true while the talk is open. Tapping until it falls means that
        // a test need not know how many pages a talk has.
        while (talk->GetBool("Play")) {
            rig.App().Play(Hand().Tap("Talk").Wait(0.1));
            rig.Until([&] { return !talk->GetBool("Play") || rig.IsShown("Talk/Window/Next"); });
        }
        rig.Wait(0.2);
    }

    SessionPlayer& Session() { return rig.Find<SessionPlayer>(); }

    void AwaitSong() {
        // A position above zero shows that the song is really moving, not merely marked as
        // playing.
        rig.Until([&] { return Session().IsPlaying() && Session().CurrentPosition() > 0; });
    }

    void SkipToTheEnd() {
        AwaitSong();
        // Jumps to 100 ms before the end: a chart of 60,000 ms goes on at 59,900. The notes passed
        // over are not hit, so the talk that follows is the one for a failed play.
        Session().Seek(Session().Sequence()->Duration().MillisecondTime() - 100);
        rig.Until([&] { return Session().IsOnEndPosition(); });
    }

    void EnterName(std::string_view name) {
        rig.Settle();
        rig.Type("Name/Window/Body/Field", name);
        rig.TapLabel("決定");
    }

    void Dismiss(std::string_view message) {
        rig.Until([&] { return rig.Shows(message); });
        rig.Wait(0.3);
        rig.TapLabel("OK");
    }

    /// Removes the home scene's bundle from the device, and gives its size in bytes.
    std::int64_t LoseHomeBundle() {
        const auto file = Application::Current().PersistentFolder() / "ab/scene_home.bundle";
        const auto size = static_cast<std::int64_t>(std::filesystem::file_size(file));
        std::filesystem::remove(file);
        // The loader may still count the removed file as valid, so its caches are cleared and it
        // is loaded again before a test relies on the loss.
        Baskel::AssetLoader::ClearValidationCaches();
        EXPECT_TRUE(rig.Await(Baskel::AssetLoader::ReloadAsync(Baskel::AssetLoader::AssetServerPath())));
        return size;
    }

    /// As on a desktop, frames run on without the focus.
    SceneRig rig{
        {.settings = [](ApplicationSettings& settings) { settings.background = Background::WhenHidden; }}};
};

TEST_F(Tutorial, TakesANewPlayerToTheHomeByTouch) {
    // Without this loss nothing would be left to download, and the question before the download
    // would not appear.
    LoseHomeBundle();
    rig.BeginToOpen(Request::TutorialCommand{});
    HearOut("ようこそ", "talk");
    rig.Until([&] { return rig.IsShown("Stage/CountIn"); });
    rig.Wait(0.6);
    rig.Shoot("count-in");
    AwaitSong();
    PlayByHand(Session());
    rig.Wait(20.3);
    rig.Shoot("play");
    rig.Until([&] { return Session().IsOnEndPosition(); }, 200);
    HearOut("おめでとう", "talk-cleared");
    HearOut("判定を調整", "talk-timing");

    // A blank name passes the popup and is refused by the server, after which the popup opens
    // again.
    EnterName("  ");
    Dismiss(Refusals::kBadName.message);
    rig.Shoot("name");
    EnterName("ゆき");
    HearOut("すてきな名前", "talk-welcome");
    rig.Settle();
    rig.Shoot("download-question");
    // The five steps are 100, 200, 400, 500 and 600: even the last is registered before the player
    // answers, while the bundle has not been asked for yet.
    EXPECT_THAT(rig.service.TakeRequests(), testing::AllOf(Contains("tutorial.SetStep").Times(5),
                                                           Not(Contains("/ab/scene_home.bundle"))));
    rig.TapLabel("ダウンロード");

    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
    EXPECT_THAT(rig.service.TakeRequests(), Contains("/ab/scene_home.bundle"));
    const auto play = PlayResultRecords::LatestResult();
    ASSERT_TRUE(play);
    EXPECT_EQ(play->Result.Rating, ScoreRank::EXCELLENT);
    const Server::Player player = rig.StoredPlayer();
    EXPECT_EQ(player.name, "ゆき");
    // Step 200 carries the session of the play, which must match the stored result.
    EXPECT_EQ(
        player.tutorial,
        (std::vector<Server::TutorialStep>{
            {100, 0, ""}, {200, 1, play->Session.ToString()}, {400, 0, ""}, {500, 0, ""}, {600, 255, ""}}));
}

TEST_F(Tutorial, APlayIsPausedWithTheFocusAndRepeatedAfterAKill) {
    OpenAt(100);
    AwaitSong();
    Application::Current().RaiseFocus(false);
    rig.Settle();
    rig.Shoot("pause");
    EXPECT_FALSE(Session().IsPlaying());
    // The tutorial's pause menu does not offer to start the song over.
    EXPECT_FALSE(rig.Shows("はじめからやり直す"));
    Hand().Tap(rig.Labelled("再開する"));
    rig.Until([&] { return rig.IsShown("Stage/ResumeCountIn"); });
    EXPECT_FALSE(Session().IsPlaying());
    rig.Until([&] { return !rig.IsShown("Stage/ResumeCountIn"); });
    rig.Settle();
    EXPECT_FALSE(Session().IsPlaying()) << "the focus is still away after the count-in";
    Application::Current().RaiseFocus(true);
    rig.TapLabel("再開する");
    AwaitSong();

    // The game is killed in the middle of the song. The progress is still 100, so the play begins
    // again and opens a second session, which the last line counts.
    rig.Restart();
    rig.Resize();
    rig.BeginToOpen(Request::TutorialCommand{});
    AwaitSong();
    rig.Shoot("play-tall");
    SkipToTheEnd();
    // The song has ended, so losing the focus must not open the pause menu over the talk.
    Application::Current().RaiseFocus(false);
    HearOut("おつかれさま", "talk-failed-tall");
    EXPECT_FALSE(rig.IsShown("Pause"));
    EXPECT_THAT(rig.service.script.Sent("stage.StartStage"), SizeIs(2));
}

TEST_F(Tutorial, APlayIsPausedWhenItIsNotHeardAndNeverStartsUnseen) {
    // The focus is lost before the scene opens. The position of 0 below shows that the song did
    // not start first and pause afterwards.
    rig.App().Inject(LifeEvent::FocusLost);
    rig.App().Step();
    OpenAt(100);
    const auto isPaused = [&] { return rig.Shows("再開する") && !Session().IsPlaying(); };
    rig.Until(isPaused);
    EXPECT_EQ(Session().CurrentPosition(), 0);

    rig.App().Inject(LifeEvent::FocusGained);
    rig.TapLabel("再開する");
    AwaitSong();
    // A change of the audio route pauses the song too, although the focus stays.
    Tonwel::TonwelEngine::OnChangeRoute(0);
    rig.Settle();
    EXPECT_TRUE(isPaused());
}

TEST_F(Tutorial, BeginsAtTheFirstPartThatIsNotRegistered) {
    // 99 lies below the first step and starts from the beginning; 300 starts at the same talk as
    // 200.
    const std::pair<int, const char*> starts[] = {
        {99, "ようこそ"}, {200, "判定を調整"}, {300, "判定を調整"}, {400, "プレーヤー名"}};
    for (const auto& [progress, words] : starts) {
        OpenAt(progress);
        // `Until` throws when the words do not come in time, and the progress printed with the
        // failure tells which row it was.
        EXPECT_NO_THROW(rig.Until([&] { return rig.Shows(words); }, 2)) << progress;
    }
    // At 500 just the end is left. All bundles are present, so the scene reaches the home without
    // a question.
    OpenAt(500);
    rig.Settle();
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
    EXPECT_TRUE(TutorialProgress::IsDone());
}

TEST_F(Tutorial, WhatTheServiceRefusesIsSentAgain) {
    // Each of three requests fails once, in the order in which the play makes them.
    rig.service.script.Refuse("stage.StartStage", Refusals::kLocked, 1);
    rig.service.script.Answer("stage.Result", "null", 1);
    rig.service.script.Refuse("tutorial.SetStep", Refusals::kNotFound, 1);
    OpenAt(100);
    Dismiss(Refusals::kLocked.message);
    SkipToTheEnd();
    rig.Settle();
    EXPECT_FALSE(rig.IsShown("Overlays/Loading"));
    // The same words appear twice in a row: first for the result, then for the step. After the
    // first dismissal the result is accepted but the step refused, so the progress is still 100;
    // after the second it is 200.
    Dismiss("通信に失敗しました");
    EXPECT_EQ(TutorialProgress::Progress(), 100);
    Dismiss("通信に失敗しました");
    EXPECT_EQ(TutorialProgress::Progress(), 200);
    EXPECT_THAT(rig.service.script.Sent("stage.Result"), SizeIs(2));

    // The talks need no server, so the fault shows only when the step after the second one is
    // registered.
    rig.service.SetFault(Server::Fault::Maintenance);
    HearOut("おつかれさま");
    HearOut("判定を調整");
    Dismiss(Refusals::kMaintenance.message);
    EXPECT_TRUE(rig.HasRebooted());
}

TEST_F(Tutorial, ANameWhoseReplyIsLostIsNotAskedForAgain) {
    OpenAt(400);
    // The server takes the name and just the reply is lost, so the refreshed name matches and the
    // loop ends without a message.
    rig.service.script.LoseReply("user.SetUserName");
    EnterName("ゆき");
    EXPECT_FALSE(rig.IsShown("Overlays/Error"));
    EXPECT_EQ(PlayerProperty::Name(), "ゆき");
    HearOut("すてきな名前");
}

TEST_F(Tutorial, AStepThatTheServiceRefusesForGoodLeadsToTheTitle) {
    rig.service.script.Refuse("tutorial.SetStep", Refusals::kNotFound);
    OpenAt(99);
    HearOut("ようこそ");
    // Nine refusals bring the general message; the tenth brings the server's own and then the
    // reboot.
    for (int refusals = 1; refusals < 10; ++refusals) Dismiss("通信に失敗しました");
    Dismiss(Refusals::kNotFound.message);
    EXPECT_TRUE(rig.HasRebooted());
}

TEST_F(Tutorial, APlayThatCannotGoOnLeadsToTheTitle) {
    OpenAt(100);
    AwaitSong();
    rig.Tap("Stage/Pause");
    rig.TapLabel("プレーを終了する");
    rig.TapLabel("終了する");
    EXPECT_TRUE(rig.HasRebooted());

    OpenAt(100);
    AwaitSong();
    // The song must already be silent while the message is open, not only after its dismissal.
    AudioRoute::Current().ReportInterruption();
    rig.Until([&] { return rig.Shows("音声が中断されました"); });
    EXPECT_FALSE(Session().IsPlaying());
    Dismiss("音声が中断されました");
    EXPECT_TRUE(rig.HasRebooted());

    rig.service.script.Answer("music.GetFumenInfo", R"({"fumen_info": {"fumen_info_list": []}})");
    OpenAt(100);
    Dismiss("譜面データを読み込めませんでした");
    EXPECT_TRUE(rig.HasRebooted());

    // The song is looked for before its chart, so this message appears whether or not the chart
    // can be had.
    rig.service.script.Answer("music.GetMusicInfo", R"({"music_info": {"music_info_list": []}})");
    OpenAt(100);
    Dismiss("楽曲データを読み込めませんでした");
    EXPECT_TRUE(rig.HasRebooted());
}

TEST_F(Tutorial, TheDownloadNeedsRoomAndIsRepeatedWhenItFails) {
    const std::int64_t size = LoseHomeBundle();
    ScriptedDevice& device = ScriptedDevice::Provide();
    // One byte short is too little, and further down exactly the size is enough.
    device.freeBytes = size - 1;
    OpenAt(500);
    rig.Settle();
    rig.TapLabel("ダウンロード");
    Dismiss("空き容量が足りません");
    EXPECT_TRUE(rig.HasRebooted());

    device.freeBytes = size;
    OpenAt(500);
    rig.Settle();
    rig.service.Stop();
    // Going back from the question does not refuse the download, which starts and fails because
    // the service is stopped. It runs again before the message is dismissed, so the retry
    // succeeds.
    rig.PressBack();
    rig.service.Restart();
    Dismiss("データの取得に失敗しました");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
}

}  // namespace
}  // namespace Zentile::Testing
