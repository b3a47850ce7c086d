/*
 * Plays the event scene against a scripted server by tapping labels, and checks what is shown,
 * requested and stored. The cases cover an ordinary entry, refusal and maintenance, lost replies,
 * a song that is unknown, a failing preview and a time without a festival. A case that alters the
 * festival data beforehand resets the festival records before it opens the scene, because the
 * scene fills itself from them.
 */
#include <gmock/gmock.h>

#include "records/community/FestivalRecords.h"
#include "scenes/festival/EventMusicCard.h"
#include "startup/testing/SceneRig.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile {
namespace {

using namespace testing;

constexpr const char* kEntry = "festival.FumenCreateEntry";
constexpr double kPastTheEnd = 60 * Server::kDay;

class EventScene : public Test, public Zentile::Testing::SceneRig {
protected:
    static bool CanJoin() { return Find<ButtonStateSwitch>("Canvas/Join").State(); }

    void Join() {
        TapLabel("エントリーする");
        TapLabel("はい");
    }
};

TEST_F(EventScene, ThePlayerHearsASongAndEntersOnce) {
    Open(Request::EventCommand{});
    EXPECT_TRUE(Shows("2025/12/12～2026/2/9"));
    EXPECT_THAT(FindAll<EventMusicCard>(), SizeIs(2));
    TapLabel("風車まつり");
    Until([] { return Find<PreviewClipPlayer>().IsPlaying(); });
    Shoot("before");

    TapLabel("エントリーする");
    Shoot("question");
    PressBack();
    EXPECT_THAT(service.script.Sent(kEntry), IsEmpty());
    // Drops the requests made so far, so that the next check sees only those that Join causes.
    service.TakeRequests();
    Join();
    // The order is that of SendEntry: the entry first, then the refresh of details and songs.
    EXPECT_THAT(service.TakeRequests(),
                ElementsAre(kEntry, "festival.FumenCreateGetDetails", "music.GetMusicInfo"));
    Shoot("joined");
    TapLabel("閉じる");
    EXPECT_FALSE(CanJoin());
    EXPECT_THAT(StoredPlayer().festivals, ElementsAre(1));

    // After a restart the button's state has to come from the stored entry, and a tap on it must
    // no longer raise the question.
    Restart();
    Resize();
    Open(Request::EventCommand{});
    TapLabel("エントリー済み");
    EXPECT_FALSE(IsShown("Question"));
    Shoot("after-tall");
    Tap("Canvas/Heading/Back");
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
}

TEST_F(EventScene, TheEntryLeadsOnToTheLab) {
    Open(Request::EventCommand{});
    Join();
    TapLabel("ラボへ");
    EXPECT_EQ(CurrentScene(), ActivityScene::Lab);
}

TEST_F(EventScene, ARefusedEntryMayBeTriedAgainAndMaintenanceReboots) {
    Open(Request::EventCommand{});
    // Time moves on after the scene has opened, so the button is still active while the server
    // already refuses the entry.
    SkipTime(kPastTheEnd);
    Join();
    EXPECT_TRUE(Shows("エントリーできませんでした。"));
    Shoot("refused");
    TapLabel("OK");

    service.SetFault(Server::Fault::Maintenance);
    Join();
    EXPECT_TRUE(Shows(Server::Refusals::kMaintenance.message));
    TapLabel("OK");
    EXPECT_TRUE(HasRebooted());
}

TEST_F(EventScene, AnEntryIsShownAlsoWhenItsReplyOrTheRefreshAfterItIsLost) {
    Open(Request::EventCommand{});
    // The server stores the entry but its reply is lost, so success can be read only from the
    // refreshed record.
    service.script.LoseReply(kEntry);
    Join();
    EXPECT_TRUE(Shows("エントリーしました。"));

    // Undoes the entry for the opposite case, in which the reply arrives and the refresh does not.
    ChangePlayer([](Server::Player& player) { player.festivals.clear(); });
    Await(FestivalRecords::Reset());
    Open(Request::EventCommand{});
    ASSERT_TRUE(CanJoin());
    service.script.Restore(kEntry);
    service.script.LeaveUnanswered("festival.FumenCreateGetDetails");
    Join();
    service.script.Restore("festival.FumenCreateGetDetails");
    // Leaves time for the refresh to be made again, now that it is answered. The scene opened next
    // takes its button from the record.
    Wait(12);
    Open(Request::EventCommand{});
    EXPECT_FALSE(CanJoin());
}

TEST_F(EventScene, ASongThatIsUnknownIsLeftOutAndAFailedPreviewIsToldAndTriedAgain) {
    service.script.Answer("festival.FumenCreateGetDetails", R"({"fumne_festival_data": [
        {"festival_id": 1, "entry": 0, "music_list": [{"music_id": 999}, {"music_id": 5}]}]})");
    Await(FestivalRecords::Reset());
    Open(Request::EventCommand{});
    EXPECT_THAT(FindAll<EventMusicCard>(), SizeIs(1));
    // Stopped only once the scene is open, so that it is the preview that fails.
    service.Stop();
    TapLabel("Pocket Comet");
    Until([] { return Shows("試聴を再生できませんでした。"); });
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("5_preview")));

    service.Restart();
    TapLabel("OK");
    TapLabel("Pocket Comet");
    Until([] { return Find<PreviewClipPlayer>().IsPlaying(); });
}

TEST_F(EventScene, WithoutAFestivalItSaysSoAndGoesBack) {
    SkipTime(kPastTheEnd);
    Await(FestivalRecords::Reset());
    Open(Request::EventCommand{});
    // The shutter has to be gone while the message still waits for its tap.
    EXPECT_FALSE(IsShown("Overlays/Shutter"));
    Shoot("none");
    TapLabel("OK");
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
}

}  // namespace

}  // namespace Zentile
