/*
 * Plays the ways from the title into the game from end to end: a new player through the tutorial
 * to a first song, a veteran who takes up or drops an interrupted play, and one who meets outages.
 * The fixtures share the steps. `StartAtTitle` restarts the game, `PassTitle` taps through
 * whatever the title asks, and `AwaitScene` waits for where that leads. `PassTitle` needs the
 * title on screen, either from `StartAtTitle` or because the game went back there by itself.
 */
#include <gmock/gmock.h>

#include "app/tour/Tourist.h"
#include "engine/canvas/Group.h"
#include "net/api/Stage.h"
#include "play/session/PlayByHand.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"
#include "server/Refusal.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using namespace testing;

/// The ways from the title into the game, with every scene on them real.
class FromTheTitle : public Test {
protected:
    void StartAtTitle() {
        rig.Restart(Start::AtTitle);
        using enum ActivityScene;
        for (const ActivityScene scene : {Tutorial, Home, AlbumMusicSelect}) rig.MakeReal(scene);
    }

    /// Taps to start, and agrees to whatever is asked until the title begins to fade, or offers to resume a
    /// play.
    void PassTitle() {
        rig.Until([&] { return rig.Find<Group>("Canvas/Title/Area").IsInteractable(); });
        rig.Settle();
        Hand hand = Hand().Tap("Canvas/Title/Area/Next");
        rig.Until([&] {
            for (const auto& [popup, button] :
                 {std::pair("Consent", "Accept"), {"Personal", "Close"}, {"DownloadNotice", "Accept"}}) {
                // The popups may come in any order or not at all. A new tap waits until the hand
                // is done, and its pause of 0.3 seconds gives the popup time to close before it
                // could be tapped again.
                if (hand.IsDone() && Tour::IsOpen(popup))
                    hand = Hand().Tap(fmt::format("{}/Window/Buttons/{}", popup, button)).Wait(0.3);
            }
            return rig.Find<Group>("Canvas/Title").Alpha() < 1 || Tour::IsOpen("Resume");
        });
    }

    void AwaitScene(ActivityScene scene) {
        rig.Until([&] { return Tour::IsIn(scene); });
    }

    void AnswerResumeOffer(std::string_view answer) {
        StartAtTitle();
        // Comes after the restart but before the title is passed, since resuming leads straight
        // into the play.
        rig.MakeReal(ActivityScene::Play);
        PassTitle();
        rig.Until([] { return Tour::IsOpen("Resume"); });
        rig.Wait(0.3);
        Hand().Tap(rig.Labelled(answer));
    }

    void ExpectTodaysStamp() {
        AwaitScene(ActivityScene::Home);
        rig.Settle();
        EXPECT_TRUE(rig.Shows("毎日のログインボーナス"));
        EXPECT_FALSE(rig.IsShown("Overlays/Shutter") || rig.IsShown("Overlays/Error"));
    }

    static SessionPlayer& Session() { return Screen::Find<SessionPlayer>(); }

    SceneRig rig{{.start = Start::SignedOut}};
};

class ANewPlayer : public FromTheTitle {
protected:
    // The taps are made inside the condition that `Until` keeps asking, so talks are tapped
    // through for as long as it takes until `isOver` holds. A new tap starts only when the last
    // has ended, and each counts as a press.
    void HearTalksUntil(const std::function<bool()>& isOver) {
        std::optional<Hand> hand;
        const auto tapOn = [&] {
            if (Tour::IsIn(ActivityScene::Tutorial) && rig.IsShown("Talk/Window/Next") &&
                (!hand || hand->IsDone())) {
                hand = Hand().Tap("Talk").Wait(0.1);
                ++presses;
            }
            return isOver();
        };
        rig.Until(tapOn, 60);
    }

    void Press(std::string_view label) {
        rig.TapLabel(label);
        ++presses;
    }

    void ReadTips(std::string_view tips) {
        // One tap for each page, until the tips are gone; tips that never show cost no press.
        for (; rig.IsShown(tips); ++presses) rig.Tap(tips);
    }

    int presses = 0;
};

class AVeteran : public FromTheTitle {
protected:
    AVeteran() {
        rig.Restart(Start::SignedIn);
        // With the tutorial on record as done, the title leads home instead of into it.
        rig.ChangePlayer([](Server::Player& player) { player.tutorial = {{600, 255, ""}}; });
    }
};

TEST_F(ANewPlayer, GoesThroughTheTutorialOnWhatTheTitleFetchedAndIsGreetedAtHome) {
    StartAtTitle();
    PassTitle();
    AwaitScene(ActivityScene::Tutorial);
    HearTalksUntil([] { return Session().IsPlaying() && Session().CurrentPosition() > 0; });
    // Jumps to the last 100 milliseconds, so that the song ends by itself without being played
    // through.
    Session().Seek(Session().Sequence()->Duration().MillisecondTime() - 100);
    // The count starts here, so the talks before the song are left out of the limit further down.
    presses = 0;
    HearTalksUntil([] { return Tour::IsOpen("Name"); });
    rig.Type("Name/Window/Body/Field", "ゆき");
    Press("決定");
    HearTalksUntil([] { return Tour::IsOpen("DownloadNotice"); });
    // The game may register once and report its steps, but must not fetch the home scene before
    // the player agrees to the download.
    EXPECT_THAT(rig.service.TakeRequests(),
                testing::AllOf(Contains("account.Regist").Times(1), Contains("tutorial.SetStep").Times(5),
                               Not(Contains("/ab/scene_home.bundle"))));

    Press("ダウンロード");
    ExpectTodaysStamp();
    EXPECT_TRUE(rig.Shows("ゆき")) << "the header has the name that was just chosen";
    while (rig.IsShown("Sheet")) {
        Press("次へ");
        Press("OK");
    }
    EXPECT_TRUE(rig.IsShown("FirstTips"));
    rig.Shoot("first-arrival");

    ReadTips("FirstTips");
    Press("プレー");
    ReadTips("AlbumTutorial");
    Press("はじまりの庭");
    ReadTips("SongTutorial");
    for (const char* label : {"Neon Tramline", "この曲で遊ぶ", "ひとりで"}) Press(label);
    EXPECT_TRUE(rig.Shows("スタート"));
    // At most 17 presses, counting the talks after the song, the sheets, the tips and the buttons;
    // typing the name is not counted.
    EXPECT_LT(presses, 18) << "from the tutorial's song to the one that starts the player's own";

    const std::string player = rig.PlayerId();
    StartAtTitle();
    rig.Wait(0.1);
    EXPECT_EQ(rig.PlayerId(), player);
    // Checked before the title is passed, so the result cannot have come with a new sign-in.
    EXPECT_TRUE(PlayResultRecords::LatestResult()) << "the play is on the device";
    PassTitle();
    AwaitScene(ActivityScene::Home);
    EXPECT_THAT(rig.service.TakeRequests(), Each(Not(AnyOf("account.Regist", EndsWith(".bundle")))));
}

TEST_F(AVeteran, WhoWasKilledInASongGoesOnWhereItStoodOrGivesItUp) {
    const auto fumen = FumenRecords::GetOfficialFumen(1, PlayDifficulty::Extreme);
    // The stage is started by hand, so that the test knows the session which must be resumed or
    // cancelled later.
    const auto started =
        rig.Await(GameRequest::Stage::StartStage(1, fumen->Identifier, GameRequest::PlayEntryMode::Action));
    rig.BeginToOpen(Request::PlayCommand{.Fumen = fumen, .Session = started.Contents});
    rig.Until([] { return Session().IsPlaying() && Session().CurrentPosition() > 0; });
    PlayByHand(Session());
    rig.Until([] { return Session().JudgedPlayPoints().size() >= 3; });
    Application::Current().RaiseFocus(false);
    rig.Settle();
    // Read once the game has lost the focus and settled, so these are the values at which the
    // resumed play must stand.
    const std::int64_t position = Session().CurrentPosition();
    const std::string score = rig.TextAt("Screen/Status/Score");
    // With a score of 0 the comparison after the resumption would prove nothing.
    ASSERT_NE(score, "0");

    AnswerResumeOffer("再開する");
    AwaitScene(ActivityScene::Play);
    rig.Until([&] { return rig.IsShown("Screen/CountIn/Ready"); });
    // Compared while the count-in still shows, before the song moves on.
    EXPECT_NEAR(Session().CurrentPosition(), position, 20);
    EXPECT_EQ(rig.TextAt("Screen/Status/Score"), score);
    rig.Shoot("resumed-play");
    rig.Until([&] { return Session().CurrentPosition() > position + 200; });
    // Still the one start from the beginning of the test: resuming goes on with the old session
    // and asks for no new one.
    EXPECT_THAT(rig.service.script.Sent("stage.StartStage"), SizeIs(1));

    AnswerResumeOffer("破棄する");
    ExpectTodaysStamp();
    EXPECT_THAT(rig.service.script.Sent("stage.Cancel"), ElementsAre(HasSubstr(started.Contents.ToString())));
}

TEST_F(AVeteran, IsToldOfEachOutageUnderTheHomesShutterAndGetsInOnceItIsOver) {
    using Server::Fault;
    const auto meet = [&](const std::function<void()>& strike, std::string_view message) {
        PassTitle();
        // Strikes only after the title has been passed, so that the trouble meets the game on its
        // way home and not at the title's own questions.
        strike();
        AwaitScene(ActivityScene::Home);
        rig.Settle();
        EXPECT_TRUE(rig.IsShown("Overlays/Shutter") && rig.Shows(message)) << message;
    };
    const auto dismiss = [&] {
        // Drops the earlier visits, so that the expectation sees only where the OK leads.
        rig.TakeVisits();
        rig.TapLabel("OK");
        EXPECT_THAT(rig.TakeVisits(), ElementsAre(ActivityScene::Entry));
    };
    StartAtTitle();
    for (const auto& [fault, refusal] : {std::pair(Fault::Maintenance, Server::Refusals::kMaintenance),
                                         {Fault::OutdatedVersion, Server::Refusals::kOutdatedVersion}}) {
        meet([&] { rig.service.SetFault(fault); }, refusal.message);
        // The fault ends before the message is dismissed, so the title that follows finds a
        // working service for the next round.
        rig.service.SetFault(Fault::None);
        dismiss();
    }
    meet([&] { rig.service.Stop(); }, "エラー");
    rig.Shoot("outage-under-shutter");
    rig.service.Restart();
    dismiss();

    PassTitle();
    ExpectTodaysStamp();
}

}  // namespace
}  // namespace Zentile::Testing
