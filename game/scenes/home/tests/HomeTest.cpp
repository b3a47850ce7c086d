/*
 * Plays the home scene against a scripted service, from the login sheets and tutorials to
 * missions, claims and failures. A test first shapes the stored player or the replies, then opens
 * the scene and acts by taps, the back key or passing time. It judges by what is on screen, by the
 * commands that were sent and by the player as the server has stored it. The order matters: a
 * reply that is scripted after a request has gone out comes too late for it.
 */
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "core/scene/ContextMutex.h"
#include "engine/canvas/Image.h"
#include "net/request/ServerTime.h"
#include "records/RefreshLater.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/player/MissionRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/store/PurchasedPackRecords.h"
#include "scenes/home/login/LoginBonusPopup.h"
#include "scenes/home/missions/MissionEventPanel.h"
#include "scenes/home/missions/MissionPanel.h"
#include "scenes/home/testing/HomeRig.h"
#include "server/Calendar.h"
#include "ui/card/ItemCard.h"

namespace Zentile {
namespace {

using namespace Engine;
using testing::ElementsAre;
using testing::SizeIs;

// The key under which the stored player's items hold the free coins.
constexpr int kFreeCoins = 4;

class Home : public testing::Test, public Zentile::Testing::HomeRig {
protected:
    // Asks the image whether it is enabled. Marks on the tabs are switched by the image and not by
    // its object, so asking whether the object is shown would not tell them apart.
    static bool HasDot(const std::string& button) { return Find<Image>(button + "/Dot").IsEnabled(); }
    static std::string Tab(std::string_view name) {
        return fmt::format("Missions/Window/Body/Tabs/{}", name);
    }

    // Takes one sheet: the first tap leaves the stamps, the second closes the popup with the item.
    // A day with two sheets needs two calls.
    void TakeBonus() {
        TapLabel("次へ");
        TapLabel("OK");
    }

    /// Leaves the first main mission and one daily mission achieved, and two tabs with news.
    void AchieveMissions() {
        ChangePlayer([&](Server::Player& player) {
            player.missions[1].count = 1;
            // Daily progress is stored with its day, so it must bear today's by the service's
            // clock to count.
            player.missions[102] = {.count = 1, .day = Server::DayOf(service.clock.UtcNow().UnixSeconds())};
            player.changedMissionTabs = {Server::MissionTab::Main, Server::MissionTab::Event};
        });
    }

    /// Leaves both daily missions achieved.
    void AchieveDailyMissions() {
        ChangePlayer([&](Server::Player& player) {
            const int today = Server::DayOf(service.clock.UtcNow().UnixSeconds());
            // Three is enough for either mission. The whole entry is replaced, which also makes a
            // mission claimable again that an earlier round had received.
            for (const int mission : {101, 102}) player.missions[mission] = {.count = 3, .day = today};
        });
    }
};

// Four visits in a row, each of which has less to show than a new player would see at once: sheets
// and the first tips, sheets and the second tips, the article, and at last nothing.
TEST_F(Home, GreetsWithTheDaysStampsThenATutorialOnEachOfTwoVisitsThenTheNews) {
    // Opening is only begun here, so that the picture can be taken while the shutter still covers
    // the scene.
    BeginToOpen(Request::HomeCommand{});
    Wait(0.3);
    Shoot("shutter");
    Settle();
    EXPECT_FALSE(IsShown("Sheet/Window/Body/Period"));
    Shoot("sheet");
    TapLabel("次へ");
    EXPECT_EQ(TextAt("Obtained/Window/Body/Item/Count"), "50");
    Shoot("obtained");
    TapLabel("OK");
    TakeBonus();
    Shoot("first-tip");
    // There are two first tips, and a tap anywhere on them moves on.
    Play(Hand().Tap("FirstTips").Tap("FirstTips"));
    EXPECT_FALSE(IsShown("FirstTips"));
    EXPECT_TRUE(HasDot("Canvas/Shortcuts/Presents") && HasDot("Canvas/Shortcuts/Notices"));
    Shoot("home");

    // A new day is needed for the sheets to come again; the visits further down fall on this same
    // day and show none.
    SkipTime(Server::kDay);
    Open(Request::HomeCommand{});
    TakeBonus();
    EXPECT_TRUE(Shows("2026/3/2(月)"));
    const auto days = FindAll<LoginBonusList>().at(0)->Items();
    ASSERT_THAT(days, SizeIs(4));
    const auto isStamped = [&](int day) { return IsShown(*days.at(day)->GetObject().Find("Stamp")); };
    // On the second day the first two of four stamps are set and the third is not.
    EXPECT_THAT((std::array{isStamped(0), isStamped(1), isStamped(2)}), ElementsAre(true, true, false));
    Shoot("sheet-with-period");
    TakeBonus();
    int tip = 0;
    // Five tips, one tap for each; after the fifth tap the tutorial is gone.
    for (const char* words :
         {"難易度", "スタミナを使います", "ミッションを", "ジュークボックスで", "「プラス」"}) {
        EXPECT_TRUE(Shows(words)) << words;
        Shoot(fmt::format("second-tip-{}", ++tip));
        Tap("SecondTips");
    }
    EXPECT_FALSE(IsShown("SecondTips"));

    Open(Request::HomeCommand{});
    EXPECT_TRUE(IsShown("Article"));
    Shoot("article");
    PressBack();
    Open(Request::HomeCommand{});
    EXPECT_FALSE(IsShown("Article") || IsShown("Sheet") || IsShown("FirstTips") || IsShown("SecondTips"));
    // Over all visits the article was reported as read once.
    EXPECT_THAT(service.script.Sent("news.BrowsedNews"), SizeIs(1));
}

// The day turns while the scene stays open. The greeting has to hold back for the popup, then for
// the server, and must come once when both are out of the way.
TEST_F(Home, ADayThatBeginsAtHomeIsGreetedOnceTheServerAnswersAndNotOverAPopup) {
    OpenQuietly();
    PressBack();
    SkipTime(Server::kDay);
    Wait(15);
    // Fifteen seconds into the new day the quit popup still has the screen to itself.
    EXPECT_TRUE(IsShown("Quit") && !IsShown("Sheet"));
    service.script.LeaveUnanswered("user.CheckLoginBonus");
    PressBack();
    Wait(30);
    // A silent server is no reason for a message here: the player stays at home and is not
    // disturbed.
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
    EXPECT_FALSE(IsShown("Overlays/Error") || IsShown("Sheet"));

    service.script.Restore("user.CheckLoginBonus");
    Until([] { return IsShown("Sheet"); });
    Settle();
    TakeBonus();
    TakeBonus();
    Wait(30);
    EXPECT_FALSE(IsShown("Sheet"));
    // The stored count shows that the day was counted once, although the scene had to wait for it.
    EXPECT_EQ(StoredPlayer().loginDays, 1);
}

TEST_F(Home, EachSheetClosesOnceUnderABackKeyInEveryFrameAndAnUnknownOneIsSkipped) {
    // Of these four steps two can be shown. Sheet 9 is unknown, and sheet 1 has no step 99; the
    // other two must still come, in spite of what stands before them.
    service.script.Answer("user.SetLoginBonus",
                          R"({"step_list":[{"login_bonus_id":9,"step":1},{"login_bonus_id":1,"step":99},)"
                          R"({"login_bonus_id":1,"step":3},{"login_bonus_id":2,"step":1}]})");
    Open(Request::HomeCommand{});
    int closed = 0;
    const Subscription counting = Find<LoginBonusPopup>().OnEnd().Subscribe([&] { ++closed; });
    Until([&] {
        // Back is pressed in each frame until both sheets have ended. The quit popup would appear
        // if one of these presses slipped through to the scene between the sheets.
        EXPECT_FALSE(IsShown("Quit"));
        if (closed < 2) Hand().Back();
        return closed == 2;
    });

    // With no steps at all the greeting is passed over, and the tips come straight away.
    service.script.Answer("user.SetLoginBonus", "{}");
    Settle();
    Open(Request::HomeCommand{});
    EXPECT_FALSE(IsShown("Sheet"));
    EXPECT_TRUE(IsShown("FirstTips"));
}

TEST_F(Home, TheStampsOfAWholeMonthScrollToTodaysAndLeaveRoomForTheButton) {
    std::string days;
    // Each day gives ten times its number, so the count in the popup tells which day was taken:
    // day 18 must show 180.
    for (int day = 1; day <= 31; ++day)
        days +=
            fmt::format(R"({}{{"detail_id":{},"item_id":4,"num":{}}})", day > 1 ? "," : "", day, day * 10);
    service.script.Answer("user.GetLoginBonusInfo",
                          R"({"login_bonus_info_list":[{"login_bonus_id":1,"login_bonus_title":"今月の記録",)"
                          R"("login_bonus_detail":[)" +
                              days + R"(],"start_date":1764514800,"end_date":1893423600}]})");
    // The beginning, the middle and the end of the month, as the list scrolls differently for
    // each.
    for (const int day : {1, 18, 31}) {
        service.script.Answer("user.SetLoginBonus",
                              fmt::format(R"({{"step_list":[{{"login_bonus_id":1,"step":{}}}]}})", day));
        // Takes back the login of the round before, so that the sheet comes again.
        ChangePlayer([](Server::Player& player) { player.lastLoginDay = 0; });
        Open(Request::HomeCommand{});
        const LoginBonusList& list = Find<LoginBonusList>();
        const auto boundsOf = [](const Component& part) {
            return part.GetObject().Get<Rect>()->WorldBounds();
        };
        // Days count from 1 and items from 0. The centre of today's stamp must lie within the
        // list's visible bounds.
        EXPECT_TRUE(boundsOf(list).Contains(boundsOf(*list.Items().at(day - 1)).Center())) << day;
        if (day == 18) Shoot("sheet-of-a-month");
        // This tap succeeds only if the long list has left the button in reach.
        TapLabel("次へ");
        EXPECT_EQ(TextAt("Obtained/Window/Body/Item/Count"), std::to_string(day * 10));
    }
}

TEST_F(Home, EachButtonLeadsToItsSceneAndUnderTheLockOnlyTwoWait) {
    using enum ActivityScene;
    const std::pair<const char*, ActivityScene> ways[] = {
        {"Play", AlbumMusicSelect}, {"Albums/All", AlbumMusicSelect},    {"Places/Gacha", Jukebox},
        {"Places/Shop", Purchase},  {"Places/MusicPlayer", MusicPlayer}, {"Places/Lab", Lab},
        {"Shortcuts/Event", Event}};
    for (const auto& [button, scene] : ways) {
        // Opened anew in each round, because the tap before has led away from home.
        OpenQuietly();
        Tap(fmt::format("Canvas/{}", button));
        EXPECT_EQ(CurrentScene(), scene) << button;
    }
    // These two lead to the same scene and differ in the page that the command asks for.
    for (const auto& [label, page] :
         {std::pair("お知らせ", MenuType::Notice), {"プレゼント", MenuType::Present}}) {
        Open(Request::HomeCommand{});
        TapLabel(label);
        EXPECT_EQ(Arrival<Request::MenuCommand>().Mode, page);
    }

    Open(Request::HomeCommand{});
    // Held in an optional, so that the lock can be given back in the middle of the test.
    std::optional lock = Await(Find<ContextMutex>().Lock());
    Tap("Canvas/Places/Gacha");
    // Of the two taps under the lock, the one on the jukebox is lost, while this one waits and is
    // carried out after the release. The back key must not open the quit popup either.
    Tap("Canvas/Shortcuts/Friends");
    PressBack();
    EXPECT_FALSE(IsShown("Quit"));
    lock.reset();
    Settle();
    EXPECT_EQ(Arrival<Request::MenuCommand>().Mode, MenuType::Friend);
}

TEST_F(Home, WhileAFestivalIsKnownToBeHeldItsButtonStandsFromTheStart) {
    // The scene is not waited for: the button has to be there at once, and not pop up when the
    // festivals have been loaded again.
    BeginToOpen(Request::HomeCommand{});
    EXPECT_TRUE(IsShown("Canvas/Shortcuts/Event"));
}

TEST_F(Home, AnAlbumOpensFromItsCardAndFromTheBannerInTheMiddle) {
    OpenQuietly();
    Tap("Canvas/Albums/List/Viewport/Content/AlbumCard");
    // The card and, further down, the banner are both expected to lead to album 2.
    EXPECT_EQ(Arrival<Request::AlbumSelectCommand>().Gacha->Identifier, 2);

    // Removes what would light a dot: presents, unread news and tabs with changes. A hundred
    // article ids are marked as read, so the test need not know which ones are listed.
    ChangePlayer([](Server::Player& player) {
        player.presents.clear();
        for (int article = 0; article < 100; ++article) player.readNews.insert(article);
        player.changedMissionTabs.clear();
    });
    service.script.Answer("festival.GetFestivalList", "{}");
    Open(Request::HomeCommand{});
    EXPECT_FALSE(HasDot("Canvas/Shortcuts/Presents") || HasDot("Canvas/Shortcuts/Notices") ||
                 HasDot("Canvas/Shortcuts/Missions"));
    EXPECT_FALSE(IsShown("Canvas/Shortcuts/Event"));
    Resize();
    // Neither a tap near the right edge nor a drag to the left may open the album; a tap in the
    // middle does.
    Play(Hand().Tap({"Canvas/Pickup", {0.98f, 0.6f}}));
    Play(Hand().Drag({"Canvas/Pickup", {0.8f, 0.6f}}, {"Canvas/Pickup", {0.2f, 0.6f}}));
    Shoot("home-quiet-tall");
    Play(Hand().Tap("Canvas/Pickup"));
    EXPECT_EQ(Arrival<Request::AlbumSelectCommand>().Gacha->Identifier, 2);
}

// Follows two claims and the marks through all three tabs, with the daily mission worth 30 coins
// and the main one 100.
TEST_F(Home, MissionsAreMarkedSeenAndClaimed) {
    AchieveMissions();
    OpenQuietly();
    EXPECT_TRUE(HasDot("Canvas/Shortcuts/Missions"));
    const int coins = StoredPlayer().items[kFreeCoins];
    OpenMissions();
    // The daily tab has no news, so opening on it gives nothing to report as seen.
    EXPECT_THAT(service.script.Sent("mission.ChangeTagInfo"), SizeIs(0));
    Shoot("missions-daily");
    TapLabel("すべて受け取る");
    EXPECT_TRUE(Shows("×30") && Shows("受け取りました。"));
    Shoot("mission-reward");
    PressBack();
    EXPECT_FALSE(HasDot(Tab("Daily")));

    Tap(Tab("Main"));
    Shoot("missions-main");
    TapLabel("受け取る");
    PressBack();
    EXPECT_EQ(StoredPlayer().items[kFreeCoins], coins + 30 + 100);
    // A claimed main mission keeps its row, now with the face of one that is done.
    EXPECT_EQ(
        Find<MissionPanel>("Missions/Window/Body/Pages/Main/List/Viewport/Content/Mission").StatusButton(),
        MissionStatus::Acquired);
    Shoot("missions-claimed");

    EXPECT_TRUE(HasDot(Tab("Event")));
    Tap(Tab("Event"));
    Shoot("missions-event");
    Tap(Tab("Main"));
    // One report for the main tab and one for the event tab. Coming back to the main tab sends no
    // third, as its news has been seen.
    EXPECT_THAT(service.script.Sent("mission.ChangeTagInfo"), SizeIs(2));
    PressBack();
    EXPECT_FALSE(HasDot("Canvas/Shortcuts/Missions"));

    OpenMissions();
    // The popup was closed on the main tab, yet it opens on the daily missions again.
    EXPECT_TRUE(Shows("今日の三曲"));
}

// The scene is never left, so the list must notice the new day when the popup opens, and not at
// the next visit.
TEST_F(Home, AfterMidnightTheDailyMissionsAreThoseOfTheNewDay) {
    AchieveDailyMissions();
    OpenQuietly();
    OpenMissions();
    TapLabel("すべて受け取る");
    PressBack();
    EXPECT_EQ(FindAll<MissionPanel>().at(0)->StatusButton(), MissionStatus::Acquired);
    // The press before closed the reward; this one closes the missions themselves.
    PressBack();
    SkipTime(Server::kDay);
    OpenMissions();
    EXPECT_EQ(FindAll<MissionPanel>().at(0)->StatusButton(), MissionStatus::NotAchieved);
}

// Unclaimed daily missions lose their progress with the day, and the dot must go without the
// player opening the missions.
TEST_F(Home, TheMissionsDotGoesOutWithTheDay) {
    AchieveDailyMissions();
    OpenQuietly();
    EXPECT_TRUE(HasDot("Canvas/Shortcuts/Missions"));
    SkipTime(Server::kDay);
    Settle();
    EXPECT_TRUE(IsShown("Sheet"));
    EXPECT_FALSE(HasDot("Canvas/Shortcuts/Missions"));
}

TEST_F(Home, AnEventTellsItsTimeLeftInTheLargestUnitAndWithoutOneTheTabSaysSo) {
    // The seconds left and the words expected: one case for each unit, one for an end that has
    // passed and one beyond the greatest number of days. 24 hours less 100 seconds are 86300
    // seconds, or 23 whole hours.
    const std::pair<std::int64_t, const char*> cases[] = {{29 * 3600, "あと1日"},
                                                          {24 * 3600 - 100, "あと23時間"},
                                                          {3590, "あと59分"},
                                                          {-500, "あと0分"},
                                                          {40'000LL * 86'400, "あと36500日"}};
    OpenQuietly();
    const auto openWithSecondsLeft = [&](std::int64_t seconds) {
        // Event 6 is listed without a mission and so must get no header, which is why exactly one
        // is expected below.
        service.script.Answer(
            "mission.GetMissionInfo",
            fmt::format(
                R"({{"mission_list":[{{"id":1,"group_id":7,"tag_type":2}}],"event_list":[{{"group_id":6}},)"
                R"({{"group_id":7,"banner_id":5,"start_date":0,"end_date":{}}}]}})",
                service.clock.UtcNow().UnixSeconds() + seconds));
        Open(Request::HomeCommand{});
    };
    for (const auto& [seconds, text] : cases) {
        openWithSecondsLeft(seconds);
        ASSERT_THAT(FindAll<MissionEventPanel>(), SizeIs(1));
        EXPECT_EQ(Find<MissionEventPanel>().Remain(), text);
    }
    // Five hours less three would be two, but the moments spent on opening have passed too, so
    // just one whole hour is left.
    openWithSecondsLeft(5 * 3600);
    SkipTime(3 * 3600);
    OpenMissions();
    Tap(Tab("Event"));
    EXPECT_EQ(Find<MissionEventPanel>().Remain(), "あと1時間") << "of a scene that stayed open";
    PressBack();
    // Moves the server's time an hour ahead of the device's clock. Just under an hour remains by
    // it, where the device would still say one.
    Net::ServerTime::Update(service.clock.UtcNow().UnixSeconds() + 3600);
    OpenMissions();
    Tap(Tab("Event"));
    EXPECT_EQ(Find<MissionEventPanel>().Remain(), "あと59分")
        << "by the server's clock, when the device's is wrong";

    ListMissions(1000);
    Open(Request::HomeCommand{});
    OpenMissions();
    // Of a thousand missions fewer than twelve have a row object, because the list makes rows just
    // for what is near the screen.
    EXPECT_LT(FindAll<MissionPanel>().size(), 12u);
    Shoot("missions-long");
    Tap(Tab("Event"));
    // The scripted reply holds daily missions and no events, so the event tab has no rows.
    EXPECT_TRUE(Shows("開催中のイベントはありません"));
    Shoot("missions-no-event");
}

TEST_F(Home, AClaimThatFailsSaysWhyAndCanBeTriedAgain) {
    AchieveMissions();
    OpenQuietly();
    OpenMissions();
    // With the service stopped the claim cannot reach it; the message must speak of the reward,
    // and the row must stay claimable.
    service.Stop();
    TapLabel("受け取る");
    EXPECT_TRUE(Shows("報酬を受け取れませんでした"));
    PressBack();

    service.Restart();
    service.script.Refuse("mission.ReceiveMissionReward", Server::Refusals::kLimitReached);
    // Empties the log, so that the check below sees the requests of this one claim.
    service.TakeRequests();
    TapLabel("受け取る");
    EXPECT_TRUE(IsShown("Overlays/Error"));
    // A refusal shows that the game's picture is out of date, so the missions and the profile are
    // loaded again after it.
    EXPECT_THAT(service.TakeRequests(),
                ElementsAre("mission.ReceiveMissionReward", "mission.GetMissionInfo", "user.GetSelfProfile"));
    PressBack();

    service.script.Refuse("mission.ReceiveMissionReward", Server::Refusals::kMaintenance);
    TapLabel("受け取る");
    // Maintenance ends in a reboot, but after the player has read the message, so the loading sign
    // must not lie over it.
    EXPECT_FALSE(IsShown("Overlays/Loading"));
    TapLabel("OK");
    EXPECT_TRUE(HasRebooted());
    TakeErrors();
}

TEST_F(Home, AClaimIsToldAsWhatItWasAlsoWithoutTheServersWordsOrItsReply) {
    AchieveMissions();
    OpenQuietly();
    OpenMissions();
    // The mission leaves the list with its reward.
    service.script.Answer("mission.ReceiveMissionReward", "null");
    // Just the next reload is answered with nothing; the one by `Reset` below gets the true
    // missions again. The claim was scripted too, so the server has given no reward yet.
    service.script.Answer("mission.GetMissionInfo", "null", 1);
    TapLabel("受け取る");
    EXPECT_TRUE(IsShown("Received/Window/Body/Items"));
    TapLabel("OK");
    Await(MissionRecords::Reset());

    const int coins = StoredPlayer().items[kFreeCoins];
    // The server does carry out this claim, and the game does not hear of it. The coins in the
    // header must show the gain all the same.
    service.script.LoseReply("mission.ReceiveMissionReward");
    TapLabel("受け取る");
    EXPECT_TRUE(IsShown("Received/Window/Body/Items"));
    EXPECT_EQ(TextAt("Header/Bar/Coins/Count"), std::to_string(coins + 30));
    TapLabel("OK");
    // A claim in doubt must not leave the scene locked.
    EXPECT_FALSE(Find<ContextMutex>("Overlays").IsLocked());

    ChangePlayer([](Server::Player& player) { player.missions[102].isReceived = false; });
    TapLabel("受け取る");
    // The same mission has given its 30 coins twice by now, so an earlier claim must not make the
    // game take the new one for done.
    EXPECT_EQ(TextAt("Header/Bar/Coins/Count"), std::to_string(coins + 60)) << "a mission that starts anew";
}

TEST_F(Home, AfterAClaimInDoubtAllThatIsLeftCanBeClaimedAtOnceAndOnlyThatIsShown) {
    // Once with a claim for the first row and once with a claim for all.
    for (const bool wasForAll : {false, true}) {
        AchieveDailyMissions();
        OpenQuietly();
        OpenMissions();
        // The reply to the claim and the reload that would settle it are both lost, so the game
        // cannot know what the server did.
        for (const char* command : {"mission.ReceiveMissionReward", "mission.GetMissionInfo"})
            service.script.LoseReply(command);
        const Object& claim = *FindAll<MissionPanel>().at(0)->GetObject().Find("Get/Claim");
        Tap(wasForAll ? Labelled("すべて受け取る") : claim);
        EXPECT_TRUE(IsShown("Overlays/Error"));
        TapLabel("OK");
        for (const char* command : {"mission.ReceiveMissionReward", "mission.GetMissionInfo"})
            service.script.Restore(command);
        TapLabel("すべて受け取る");
        // After the single claim one mission is left, and the reward of the doubtful one is not
        // shown with it. After the claim for all, both rewards are still to be shown.
        EXPECT_THAT(FindAll<ItemCard>(), SizeIs(wasForAll ? 2 : 1));
        EXPECT_TRUE(StoredPlayer().missions[101].isReceived && StoredPlayer().missions[102].isReceived);
    }
}

TEST_F(Home, AMissionTakesATapRightAfterTheSameMissionsWereRefreshed) {
    AchieveMissions();
    OpenQuietly();
    OpenMissions();
    Await(MissionRecords::Reset());
    // The tap comes right after the reload. Rows that were built anew instead of kept could lose
    // it.
    Play(Hand().Tap(Labelled("受け取る")));
    EXPECT_TRUE(IsShown("Received"));
}

TEST_F(Home, ARewardThatTheMissionDidNotNameIsToldInTheServersWords) {
    // The mission names no reward, so the popup has no items to show and hides their place; the
    // description is all there is.
    service.script.Answer("mission.GetMissionInfo", R"({"mission_list":[{"id":1,"status":1,"tag_type":1}]})");
    service.script.Answer("mission.ReceiveMissionReward", R"({"description":"秘密の報酬です。"})");
    OpenQuietly();
    OpenMissions();
    TapLabel("受け取る");
    EXPECT_TRUE(Shows("秘密の報酬です。"));
    EXPECT_FALSE(IsShown("Received/Window/Body/Items"));
}

TEST_F(Home, ClaimsMadeAtOnceTakeTurnsAndNoneIsMadeTwice) {
    AchieveDailyMissions();
    OpenQuietly();
    OpenMissions();
    const auto rows = FindAll<MissionPanel>();
    // Three fingers in the same moment: one on each row and one on the button for all.
    Hand(1).Tap(*rows.at(0)->GetObject().Find("Get/Claim"));
    Hand(2).Tap(*rows.at(1)->GetObject().Find("Get/Claim"));
    Play(Hand(3).Tap("Missions/Window/Body/Pages/Daily/GetAll"));
    // The rewards come one after the other, each in its own popup that has to be closed before the
    // next.
    for (const char* reward : {"zBlock", "コイン"}) {
        EXPECT_TRUE(Shows(reward));
        TapLabel("OK");
    }
    EXPECT_FALSE(IsShown("Overlays/Error"));
    // Two claims for two missions: the tap on the button for all finds nothing left and sends
    // none, nor does it bring up an error.
    EXPECT_THAT(service.script.Sent("mission.ReceiveMissionReward"), SizeIs(2));
}

TEST_F(Home, FailedReloadsShareOneMessageAndOneTapRetriesEachOnce) {
    for (const char* command : {"user.SetLoginBonus", "mission.GetMissionInfo"})
        service.script.Refuse(command);
    // Missions have been asked for before this visit, so the test counts from here.
    const std::size_t before = service.script.Sent("mission.GetMissionInfo").size();
    Open(Request::HomeCommand{});
    Wait(3);
    Shoot("failure-over-shutter");
    TapLabel("OK");
    EXPECT_THAT(service.script.Sent("user.SetLoginBonus"), SizeIs(2));
    // Two more than before are the attempt at opening and one retry. A message for each failure
    // would have needed two taps.
    EXPECT_THAT(service.script.Sent("mission.GetMissionInfo"), SizeIs(before + 2));

    for (const char* command : {"user.SetLoginBonus", "mission.GetMissionInfo"})
        service.script.Restore(command);
    TapLabel("OK");
    EXPECT_TRUE(IsShown("Sheet"));
}

TEST_F(Home, AReloadThatCannotBeReadLeavesTheSceneAsItIs) {
    OpenQuietly();
    // Both replies carry a date that the game cannot read. Such a reply is to be dropped whole,
    // with no message and no change of scene.
    for (const auto& [command, reply] :
         {std::pair("festival.GetFestivalList", R"({"festival_list":[{"end_date":999999999999}]})"),
          {"mission.GetMissionInfo", R"({"event_list":[{"end_date":999999999999}]})"}})
        service.script.Answer(command, reply);
    Open(Request::HomeCommand{});
    EXPECT_FALSE(IsShown("Overlays/Error"));
    OpenMissions();
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
}

TEST_F(Home, MissionsThatCannotBeReadLeaveTheSceneAsItIsAlsoWhileATabHasNews) {
    // The daily tab has news, so opening the popup gives the game something to report on top of
    // the reload that fails.
    service.script.Answer("mission.GetMissionInfo", R"({"tag_list":[{"tag_type":1,"changed":1}]})");
    OpenQuietly();
    service.script.Answer("mission.GetMissionInfo", R"({"event_list":[{"end_date":999999999999}]})");
    OpenMissions();
    TapLabel("OK");
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);

    service.script.Restore("mission.GetMissionInfo");
    // No tap is needed: within these eleven seconds the game has asked again by itself.
    Wait(11);
    EXPECT_TRUE(Shows("今日の三曲")) << "the game connects again, as its message says";
}

TEST_F(Home, TheStampsOfADayWhoseReplyIsLostAreShownAllTheSame) {
    // The line was gone in the scene before, too.
    service.script.LeaveUnanswered("billing.GetPurchasedPackList");
    // Leaves a refresh waiting before the scene opens, so that the game already takes the line for
    // broken.
    Await(RefreshNowOrLater({PurchasedPackRecords::Reset}));
    service.script.LoseReply("user.SetLoginBonus");
    Open(Request::HomeCommand{});
    Wait(3);
    // The server has counted the day although its reply was lost.
    EXPECT_EQ(StoredPlayer().loginDays, 1);
    service.script.Restore("billing.GetPurchasedPackList");
    Wait(11);
    service.script.Restore("user.SetLoginBonus");
    TapLabel("OK");
    TakeBonus();
    // Asking again brought the stamps without counting the day a second time.
    EXPECT_EQ(StoredPlayer().loginDays, 1);
}

TEST_F(Home, ATabsMarkThatTheServerKeepsIsNotClearedForEver) {
    AchieveMissions();
    OpenQuietly();
    OpenMissions();
    service.script.Refuse("mission.ChangeTagInfo");
    Tap(Tab("Main"));
    Wait(3);
    EXPECT_FALSE(IsShown("Overlays/Error"));
    // The refused report is sent once and not repeated during the three seconds, and the player
    // hears nothing of it.
    EXPECT_THAT(service.script.Sent("mission.ChangeTagInfo"), SizeIs(1));
}

TEST_F(Home, AMessageLiesOverWhateverOpensAfterItAndTakesTheBackKey) {
    // The last argument limits the refusal to one request, so the reload after the message
    // succeeds.
    service.script.Refuse("mission.GetMissionInfo", Server::Refusals::kBroken, 1);
    Open(Request::HomeCommand{});
    PressBack();
    EXPECT_FALSE(IsShown("Overlays/Error"));
    // The back key went to the message alone: the sheet below is still open and has not moved on
    // to its item.
    EXPECT_TRUE(IsShown("Sheet") && !IsShown("Obtained"));

    // With both tutorials read and today's sheets due no more, the article is what opens under the
    // message.
    SceneTutorialRecords::Read(SceneTutorial::HomeFirst);
    SceneTutorialRecords::Read(SceneTutorial::HomeSecond);
    service.script.Refuse("mission.GetMissionInfo", Server::Refusals::kBroken, 1);
    Open(Request::HomeCommand{});
    Shoot("message-over-article");
    TapLabel("OK");
    EXPECT_FALSE(IsShown("Overlays/Error"));
    Shoot("article-after-message");
    // The article must still be there to be closed, so the tap on the message did not reach it.
    TapLabel("閉じる");
    EXPECT_FALSE(IsShown("Article"));
}

TEST_F(Home, AWaitingFriendRequestPutsADotOnItsTile) {
    OpenQuietly();
    EXPECT_FALSE(HasDot("Canvas/Shortcuts/Friends"));
    // Sent in the name of a second player, whose session goes with the command. The dot appears at
    // the next visit.
    service.Command("user.RequestFriend", {{"req_friend_player_id", PlayerId()}, {"response_flg", 1}},
                    AddPlayer("あおい").session);
    OpenQuietly();
    EXPECT_TRUE(HasDot("Canvas/Shortcuts/Friends"));
    Shoot("friend-request");
}

TEST_F(Home, AStartThatTheServiceBreaksOffShowsOneMessageAndRebootsOnce) {
    // An answer that cannot be read, a plain refusal, a refusal for maintenance, and maintenance
    // of the service as a whole. The last stands at the end because it affects all commands.
    const std::function<void()> faults[] = {
        [&] {
            service.script.Answer("user.GetLoginBonusInfo",
                                  R"({"login_bonus_info_list":[{"end_date":999999999999}]})");
        },
        [&] { service.script.Refuse("user.CheckLoginBonus"); },
        [&] { service.script.Refuse("user.CheckLoginBonus", Server::Refusals::kMaintenance); },
        [&] { service.SetFault(Server::Fault::Maintenance); }};
    for (const auto& strike : faults) {
        strike();
        Open(Request::HomeCommand{});
        TapLabel("OK");
        // One tap on the message leads to the entry scene once; a second reboot would show as
        // another visit.
        EXPECT_THAT(TakeVisits(), ElementsAre(ActivityScene::Entry));
    }
    // None of the starts got as far as asking for the day's stamps.
    EXPECT_THAT(service.script.Sent("user.SetLoginBonus"), SizeIs(0));
}

TEST_F(Home, ThePlusHomeLeadsToThreeScenesAndBothHomesAskBeforeTheyQuit) {
    for (const auto& [button, scene] : {std::pair("Canvas/Play", ActivityScene::MusicSelect),
                                        {"Canvas/Lab", ActivityScene::Lab},
                                        {"Canvas/Store", ActivityScene::Store}}) {
        Open(Request::HomePlusCommand{});
        Tap(button);
        // The mode is compared along with the scene, because the lab can be reached from both
        // homes.
        EXPECT_EQ(std::pair(CurrentScene(), SystemContext::CurrentMode()),
                  std::pair(scene, ActivityMode::Plus));
    }
    OpenQuietly();
    PressBack();
    Shoot("quit");
    // A second press takes the question back, and the player stays.
    PressBack();
    EXPECT_FALSE(IsShown("Quit"));

    Open(Request::HomePlusCommand{});
    Shoot("plus");
    PressBack();
    App().Tap(Labelled("はい"));
    // Agreeing must really end the application, which is waited for here.
    Until([] { return Application::Current().IsQuitting(); });
}

}  // namespace
}  // namespace Zentile
