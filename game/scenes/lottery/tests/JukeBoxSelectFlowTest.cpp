/*
 * Plays the lottery's album scene from the list of albums through the choice of a draw and its
 * payment to the arrival in the result scene. Tests set the player's purse through the rig and
 * make the service's script refuse, lose or replace replies. They then compare what the player is
 * shown with the coins and charts that the service has stored, since a draw must be paid once
 * however the connection behaves. Taps by two hands stand for two fingers that press different
 * things almost together.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "records/local/UserOptionContext.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"
#include "scenes/lottery/JukeBoxSelectFlow.h"
#include "scenes/lottery/albums/JukeBoxMusicCard.h"
#include "scenes/lottery/draw/JukeBoxPickupMusicCard.h"
#include "scenes/lottery/testing/LotteryRig.h"
#include "startup/testing/Outage.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Zentile::Testing;
using Request::JukeboxCommand;
using testing::ElementsAre;
using testing::IsEmpty;

// The check is sent when a draw button is tapped and the draw itself when its payment is
// confirmed. A pick-up sends its own command after the chart is confirmed.
constexpr std::string_view kCheck = "gacha.CheckCoin";
constexpr std::string_view kDraw = "gacha.Exec";
constexpr std::string_view kPickup = "gacha.UsePickupGachaTicket";
// The scene's own message for a check or a draw that failed. A failed pick-up shows the message of
// the failure itself instead.
constexpr std::string_view kOwnText = "抽選を確認できませんでした";

std::vector<std::string> DrawsOffered() {
    std::vector<std::string> offered;
    // The order is fixed, so lists to compare with must name the draws as One, Ten, Pickup.
    for (const std::string draw : {"One", "Ten", "Pickup"}) {
        if (Screen::IsShown("Album/Window/Draws/" + draw)) offered.push_back(draw);
    }
    return offered;
}

TEST(JukeBoxSelectFlowTest, TheTipsPlayOnlyAtTheFirstVisit) {
    // The plain rig is used here because LotteryRig marks the tips as read in its constructor.
    SceneRig rig;
    rig.Open(JukeboxCommand{});
    for (int tip = 1; tip <= 3; ++tip) {
        rig.Shoot(fmt::format("tip-{}", tip));
        rig.Tap("Tips");
    }
    EXPECT_FALSE(rig.Shows("星まつり 前夜祭")) << "a closed album is not listed";
    rig.Shoot("albums");
    rig.Tap("Canvas/Heading/Terms");
    rig.Shoot("terms");
    rig.PressBack();
    rig.Tap("Canvas/Heading/Help");
    rig.Shoot("information");
    rig.TapLabel("閉じる");
    rig.PressBack();
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);

    // That the tips were seen must outlast a restart of the app.
    rig.Restart();
    rig.Open(JukeboxCommand{});
    EXPECT_FALSE(rig.IsShown("Tips"));
}

TEST(JukeBoxSelectFlowTest, AnAlbumOffersTheDrawsThatMakeSenseAndPlaysItsSongs) {
    LotteryRig rig({{LotteryRig::kPickupTicket, 1}});
    rig.Open(JukeboxCommand{});
    // What is expected follows from IsOffered with one pick-up ticket. The first album is complete
    // and offers nothing. The festival has 3 charts left, too few for a draw of ten. The workshop
    // allows no draw but the pick-up, and the journey with its 21 charts offers all three.
    const std::pair<std::string, std::vector<std::string>> albums[] = {
        {"はじまりの庭", {}},
        {"星まつり", {"One", "Pickup"}},
        {"タイル工房", {"Pickup"}},
        {"七つの旅路", {"One", "Ten", "Pickup"}}};
    for (const auto& [name, draws] : albums) {
        rig.TapLabel(name);
        EXPECT_EQ(DrawsOffered(), draws) << name;
        EXPECT_EQ(rig.IsShown("Album/Window/Complete"), draws.empty());
        rig.Tap("Canvas/Back");
    }

    rig.TapLabel("七つの旅路");
    EXPECT_EQ(rig.Find<JukeBoxMusicCard>().Title(), "朝市のポルカ");
    rig.TapLabel("硝子のオートマタ");
    rig.Until([&] { return rig.Find<PreviewClipPlayer>().IsPlaying(); });
    rig.Shoot("album");
    rig.Resize(2400);
    rig.Settle();
    rig.Shoot("album-tall");
    rig.PressBack();
    EXPECT_FALSE(rig.Find<PreviewClipPlayer>().IsPlaying());
    EXPECT_FALSE(rig.IsShown("Canvas/Back"));

    // The album has been closed by now, but the select button must still hand over the one that
    // was open last. With this style it does so by an AlbumSelectCommand.
    UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::CasualSelect);
    rig.Tap("Canvas/Select");
    EXPECT_EQ(rig.Arrival<Request::AlbumSelectCommand>().Gacha->Identifier, LotteryRig::kJourney);
}

TEST(JukeBoxSelectFlowTest, TheCommandOpensTheAlbumOfAChartASongOrAnId) {
    LotteryRig rig;
    struct Case {
        JukeboxCommand::Argument argument;
        std::string album;
        bool hasBackButton;
    };
    // Whether an album opens and whether the back button shows are separate outcomes. Song 6 opens
    // no album and shows no button, while an album numbered 77 opens nothing either but still
    // shows the button.
    const Case cases[] = {
        {JukeboxCommand::Fumen{FumenRecords::GetOfficialFumen(5, PlayDifficulty::Basic)}, "星まつり", true},
        {JukeboxCommand::MusicInfo{MusicRecords::Get(14)}, "タイル工房", true},
        {JukeboxCommand::MusicInfo{MusicRecords::Get(6)}, "", false},
        {JukeboxCommand::Gacha{MakeRecord<GachaSpecification>({.Identifier = 77})}, "", true},
        {JukeboxCommand::Gacha{}, "", false}};
    for (const auto& [argument, album, hasBackButton] : cases) {
        rig.Open(JukeboxCommand{argument});
        // A hidden album counts as an empty title, which is how the cases without one are written.
        EXPECT_EQ(rig.IsShown("Album") ? rig.TextAt("Album/Window/Title") : "", album);
        EXPECT_EQ(rig.IsShown("Canvas/Back"), hasBackButton) << album;
    }
}

TEST(JukeBoxSelectFlowTest, WhoComesBackFindsTheAlbumThatHeLeftOpen) {
    LotteryRig rig;
    rig.OpenAlbum(LotteryRig::kFestival);
    // Leaves for the settings, comes back and tells which album is open then, or gives an empty
    // text if none is.
    const auto titleAfterVisit = [&] {
        rig.PassThrough(Request::SettingCommand{});
        rig.Await(SystemContext::Back());
        rig.Settle();
        return rig.IsShown("Album") ? rig.TextAt("Album/Window/Title") : "";
    };
    // An album that was closed before the visit must stay closed, so that only one that was left
    // open is found again.
    rig.PressBack();
    EXPECT_EQ(titleAfterVisit(), "");
    rig.TapLabel("タイル工房");
    EXPECT_EQ(titleAfterVisit(), "タイル工房");
}

TEST(JukeBoxSelectFlowTest, APlayerShortOfCoinsVisitsTheExchangeAndFindsTheDrawWaiting) {
    // A single draw costs 100 coins, and the one ticket pays for ten draws. Neither can pay here,
    // so both taps below must send nothing to the service.
    LotteryRig rig({{LotteryRig::kCoin, 40}, {LotteryRig::kTicketOfTen, 1}});
    rig.OpenAlbum(LotteryRig::kFestival);
    rig.TapLabel("Pocket Comet");
    const Ref<PreviewClipPlayer> preview = rig.Find<PreviewClipPlayer>();
    rig.Until([&] { return preview->IsPlaying(); });
    rig.TapLabel("1回まわす");
    rig.TapLabel("コインでまわす");
    rig.TapLabel("チケットでまわす");
    EXPECT_THAT(rig.service.script.Sent(kDraw), IsEmpty());
    rig.Shoot("cost-short");

    // Two fingers tap the exchange, which must be entered once.
    Hand(1).Tap("Exchange/Button");
    rig.Play(Hand(2).Tap("Exchange/Button"));
    EXPECT_THAT(rig.TakeVisits(), ElementsAre(ActivityScene::Purchase));
    // The preview falls silent during the visit and goes on after the return.
    EXPECT_FALSE(preview->IsPlaying());
    rig.ChangePlayer([](Server::Player& player) { player.items[LotteryRig::kCoin] = 140; });
    rig.Await(SystemContext::Back());
    rig.Settle();
    EXPECT_TRUE(preview->IsPlaying());

    // The choice of payment is still open after the visit, so it can be tapped without choosing
    // the draw again.
    rig.TapLabel("コインでまわす");
    EXPECT_EQ(rig.Won().at(0).first->Identifier, 5);
    // 140 coins less the price of 100.
    EXPECT_EQ(rig.StoredPlayer().items[LotteryRig::kCoin], 40);
}

TEST(JukeBoxSelectFlowTest, TicketsFromTheExchangePayForTheDrawThatWasLeftOpen) {
    LotteryRig rig({});
    // Puts one ticket into the purse on the service while the player is at the exchange. The scene
    // has to notice it on the return, as nothing is opened anew.
    const auto buy = [&](int ticket) {
        rig.Tap("Exchange/Button");
        rig.ChangePlayer([&](Server::Player& player) { player.items[ticket] = 1; });
        rig.Await(SystemContext::Back());
        rig.Settle();
    };
    rig.OpenAlbum(LotteryRig::kJourney);
    // The choice of payment opens even with an empty purse, which is what lets the player go and
    // fetch a ticket from there.
    rig.TapLabel("10回まわす");
    buy(LotteryRig::kTicketOfTen);
    rig.TapLabel("チケットでまわす");
    EXPECT_EQ(rig.Won().size(), 10u);

    // This album can only be won by pick-ups. Without a ticket it offers no draw and says what is
    // needed, and the hint must go once a ticket is there.
    rig.OpenAlbum(LotteryRig::kWorkshop);
    EXPECT_TRUE(rig.Shows("ピックアップチケットが必要です"));
    rig.Shoot("album-without-draw");
    buy(LotteryRig::kPickupTicket);
    EXPECT_FALSE(rig.Shows("ピックアップチケットが必要です"));
    rig.TapLabel("ピックアップ");
    EXPECT_TRUE(rig.IsShown("Pickup"));
}

TEST(JukeBoxSelectFlowTest, AnOpenAlbumStaysWhereItWasScrolledWhenThePurseIsRefreshed) {
    LotteryRig rig;
    rig.OpenAlbum(LotteryRig::kJourney);
    // The song's height on the screen serves as the measure of how far the album is scrolled.
    const auto heightOfSong = [&] { return Spot(rig.Labelled("硝子のオートマタ")).position.y; };
    const float atFirst = heightOfSong();
    rig.Play(Hand().Drag(Vector2{540, 800}, Vector2{540, 1000}));
    const float scrolled = heightOfSong();
    // Without this the test could pass on a list that did not move, since its height would then be
    // the same before and after the refresh.
    ASSERT_GT(scrolled, atFirst + 50);
    rig.ChangePlayer([](Server::Player& player) { player.items[LotteryRig::kPickupTicket] = 1; });
    rig.Settle();
    // The new button proves that the refresh has reached the open album before the height is
    // compared.
    EXPECT_TRUE(rig.IsShown("Album/Window/Draws/Pickup"));
    EXPECT_EQ(heightOfSong(), scrolled);
}

TEST(JukeBoxSelectFlowTest, OfTheExchangeAndAnotherWayOutOnlyTheFirstIsTaken) {
    LotteryRig rig;
    UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::ListSelect);
    // Both orders are tried, because with one alone a scene that prefers a certain button would
    // pass as well.
    const std::tuple<std::string_view, std::string_view, ActivityScene> cases[] = {
        {"Exchange/Button", "Canvas/Select", ActivityScene::Purchase},
        {"Canvas/Select", "Exchange/Button", ActivityScene::MusicSelect}};
    for (const auto& [first, second, scene] : cases) {
        rig.PassThrough(Request::HomeCommand{});
        rig.Open(JukeboxCommand{});
        Hand(1).Tap(rig.ObjectAt(first));
        rig.Play(Hand(2).Tap(rig.ObjectAt(second)));
        EXPECT_THAT(rig.TakeVisits(), ElementsAre(scene));
    }
}

TEST(JukeBoxSelectFlowTest, AResultWaitsForAPlayerWhoWentToTheExchangeWhilePaying) {
    LotteryRig rig;
    rig.OpenAlbum(LotteryRig::kFestival);
    rig.TapLabel("1回まわす");
    // The payment is tapped first and the exchange right after it, so the draw is under way when
    // the player leaves.
    Hand(1).Tap(rig.Labelled("コインでまわす"));
    rig.Play(Hand(2).Tap("Exchange/Button"));
    ASSERT_EQ(rig.CurrentScene(), ActivityScene::Purchase);
    // The draw is paid during the visit: 5000 coins less 100. The result must not pull the player
    // out of the exchange.
    EXPECT_EQ(PlayerProperty::Count(LotteryRig::kCoin), 4900)
        << "the exchange knows that the coins are spent";

    rig.Await(SystemContext::Back());
    rig.Settle();
    // Now that the player is back, the result that waited opens by itself.
    EXPECT_EQ(rig.Won().size(), 1u);
    EXPECT_EQ(rig.StoredPlayer().items[LotteryRig::kCoin], 4900);
}

TEST(JukeBoxSelectFlowTest, APlayerWhoGoesElsewhereWhilePayingSeesWhatItHasCost) {
    constexpr std::string_view kAlbums = "music.GetHeadlineList";
    LotteryRig rig;
    rig.OpenAlbum(LotteryRig::kFestival);
    rig.TapLabel("1回まわす");
    // The list of songs by headline stays unanswered, so the refresh that follows the draw cannot
    // finish while the player is still around.
    rig.service.script.LeaveUnanswered(kAlbums);
    Hand(1).Tap(rig.Labelled("コインでまわす"));
    rig.Play(Hand(2).Tap("Exchange/Button"));
    rig.PassThrough(Request::MenuCommand{});
    rig.service.script.Restore(kAlbums);
    rig.Wait(11);
    // PlayerProperty is what the app itself believes, not the service's store. It must learn the
    // price even though the player has left the lottery for the menu.
    EXPECT_EQ(PlayerProperty::Count(LotteryRig::kCoin), 4900);
}

TEST(JukeBoxSelectFlowTest, ADrawWhoseReplyIsLostIsPaidOnceAndShown) {
    // The last two draws are alike. The second must count as a new draw and not as the first one
    // tried again, or only three charts would be won.
    const std::pair<std::string_view, std::vector<std::string>> draws[] = {
        {kPickup, {"ピックアップ", "蒼穹ランナー", "チケットを使う"}},
        {kDraw, {"1回まわす", "チケットでまわす"}},
        {kDraw, {"1回まわす", "コインでまわす"}},
        {kDraw, {"1回まわす", "コインでまわす"}}};
    // Exactly enough for the four draws: two by coins at 100 each, one by a ticket and one
    // pick-up. A draw paid twice would leave too little for a later one.
    LotteryRig rig({{LotteryRig::kCoin, 200}, {LotteryRig::kTicketOfOne, 1}, {LotteryRig::kPickupTicket, 1}});
    // What can never be refreshed must not make one draw of two.
    rig.service.script.Refuse("music.GetHeadlineList");
    const std::size_t before = rig.StoredPlayer().wonCharts.size();
    for (const auto& [command, taps] : draws) {
        rig.OpenAlbum(LotteryRig::kJourney);
        // The service carries out the command but its reply does not arrive, so the app must find
        // out what was won without paying again.
        rig.service.script.LoseReply(command);
        for (const std::string& tap : taps) rig.TapLabel(tap);
        EXPECT_EQ(rig.Won().size(), 1u);
    }
    EXPECT_EQ(rig.StoredPlayer().wonCharts.size(), before + 4);
}

TEST(JukeBoxSelectFlowTest, ADrawThatIsTriedAgainAfterAnOutageIsPaidOnce) {
    constexpr std::string_view kSongs = "music.GetMusicInfo";
    LotteryRig rig;
    rig.OpenAlbum(LotteryRig::kFestival);
    rig.service.script.LoseReply(kDraw);
    // With the songs unanswered too, the app cannot learn by any refresh what the draw gave. It
    // has to report a failure although the service has charged for it.
    rig.service.script.LeaveUnanswered(kSongs);
    rig.TapLabel("1回まわす");
    rig.TapLabel("コインでまわす");
    EXPECT_TRUE(rig.Shows(kOwnText));
    rig.Shoot("draw-reply-lost");
    rig.TapLabel("OK");
    EXPECT_EQ(rig.StoredPlayer().items[LotteryRig::kCoin], 4900) << "repeated attempts pay once";

    rig.service.script.Restore(kDraw);
    rig.service.script.Restore(kSongs);
    // The player tries the same draw again. It must yield the chart already paid for, so the coins
    // stay at 4900 and do not fall to 4800.
    rig.TapLabel("1回まわす");
    rig.TapLabel("コインでまわす");
    EXPECT_EQ(rig.Won().size(), 1u);
    EXPECT_EQ(rig.StoredPlayer().items[LotteryRig::kCoin], 4900);
}

TEST(JukeBoxSelectFlowTest, ATicketPaysForTheDrawThatItNames) {
    LotteryRig rig({{LotteryRig::kCoin, 900}, {LotteryRig::kTicketOfOne, 1}, {LotteryRig::kTicketOfTen, 2}});
    // Together the two draws take 11 of the album's 21 charts, so ten are still left for the
    // second one.
    for (const auto& [button, count] : {std::pair{"1回まわす", 1u}, {"10回まわす", 10u}}) {
        rig.OpenAlbum(LotteryRig::kJourney);
        rig.TapLabel(button);
        rig.Shoot("cost");
        rig.TapLabel("チケットでまわす");
        EXPECT_EQ(rig.Won().size(), count);
    }
    // The ticket for one draw is used up and gone from the list, one of the two for ten is left,
    // and the coins are untouched.
    EXPECT_EQ(rig.StoredPlayer().items,
              (std::map<int, int>{{LotteryRig::kCoin, 900}, {LotteryRig::kTicketOfTen, 1}}));
}

TEST(JukeBoxSelectFlowTest, APickupTakesTheChartThatWasConfirmedLast) {
    LotteryRig rig({{LotteryRig::kPickupTicket, 1}});
    rig.OpenAlbum(LotteryRig::kJourney);
    rig.TapLabel("ピックアップ");
    rig.Shoot("pickup-list");
    const auto row = [&](int index) -> Object& {
        return *rig.Find<ScrollableSelectableList>("Pickup/Window/List/Window/Body/Well/Charts")
                    .Items()
                    .at(index)
                    .item;
    };
    rig.Tap(row(0));
    // The first press closes the confirmation and the second the list, with nothing taken.
    rig.PressBack();
    rig.PressBack();
    EXPECT_TRUE(IsFree(rig));

    rig.TapLabel("ピックアップ");
    // Two fingers tap two rows. The rows go by song and then by difficulty, three to a song, so
    // row 5 is the third difficulty of the second song: 5 = 3 + 2. The confirmation must name that
    // one and not row 1.
    Hand(1).Tap(row(1));
    rig.Play(Hand(2).Tap(row(5)));
    EXPECT_EQ(rig.TextAt("Pickup/Window/Confirm/Window/Body/Title"), "蒼穹ランナー");
    rig.Shoot("pickup-confirm");
    rig.TapLabel("チケットを使う");
    EXPECT_THAT(rig.Won(), ElementsAre(Lottery::Chart(MusicRecords::Get(8), PlayDifficulty::Extreme)));
    // The command must carry the chart that was shown in the confirmation. The 3 in music_type is
    // the Extreme difficulty here.
    EXPECT_THAT(rig.service.script.Sent(kPickup),
                ElementsAre(R"({"gacha_id":3,"music_id":8,"music_type":3})"));
}

TEST(JukeBoxSelectFlowTest, EachFailedRequestSaysSoAndCostsNothing) {
    // Enough for one draw and one pick-up, so a failed request that charged anything would show in
    // the comparison at the end.
    const std::map<int, int> items = {{LotteryRig::kCoin, 100}, {LotteryRig::kPickupTicket, 1}};
    LotteryRig rig(items);
    const std::pair<std::string_view, std::vector<std::string>> requests[] = {
        {kCheck, {"1回まわす"}},
        {kDraw, {"1回まわす", "コインでまわす"}},
        {kPickup, {"ピックアップ", "Pocket Comet", "チケットを使う"}}};
    for (const auto& [command, taps] : requests) {
        rig.OpenAlbum(LotteryRig::kFestival);
        for (const Outage outage : kOutages) {
            SCOPED_TRACE(fmt::format("{} {}", command, static_cast<int>(outage)));
            // The taps before the last are made while the service still answers, so that the
            // outage hits the command under test and not an earlier one.
            for (std::size_t tap = 0; tap + 1 < taps.size(); ++tap) rig.TapLabel(taps[tap]);
            During(rig, outage, command, [&, last = taps.back()] { rig.TapLabel(last); });
            // A failed pick-up and a maintenance show their own message, the latter for whichever
            // command. Other failures of the check and the draw are covered by the scene's text.
            const bool passesOn = command == kPickup || outage == Outage::Maintenance;
            EXPECT_TRUE(rig.Shows(passesOn ? MessageOf(outage, "") : kOwnText));
            rig.TapLabel("OK");
            // Closing the message of a maintenance starts the app again. After the others the
            // scene must take input as before.
            EXPECT_TRUE(outage == Outage::Maintenance ? rig.HasRebooted() : IsFree(rig));
        }
    }
    EXPECT_EQ(rig.StoredPlayer().items, items);
}

TEST(JukeBoxSelectFlowTest, AnUnreadableReplyIsAFailureButAPaidDrawOutlastsFailedRefreshes) {
    LotteryRig rig;
    rig.OpenAlbum(LotteryRig::kFestival);
    // The reply arrives and is valid JSON, but holds nothing to read, and must be treated like a
    // failed check.
    rig.service.script.Answer(kCheck, "null", 1);
    rig.TapLabel("1回まわす");
    EXPECT_TRUE(rig.Shows(kOwnText));
    rig.TapLabel("OK");

    // The difficulty of the prize cannot be read. This reply comes from the script and no coins
    // are taken, as the count at the end shows.
    rig.service.script.Answer(kDraw, R"({"result": {"reward_list": [{"music_id": 5, "music_type": "?"}]}})",
                              1);
    rig.TapLabel("1回まわす");
    rig.TapLabel("コインでまわす");
    EXPECT_TRUE(rig.Shows(kOwnText));
    rig.TapLabel("OK");
    EXPECT_TRUE(IsFree(rig));

    // Two refreshes in a row fail after a draw that is paid, each with its own message. Closing
    // the second lets the third attempt through, and the prize is shown.
    rig.service.script.Refuse("music.GetMusicInfo", Server::Refusals::kBroken, 2);
    rig.TapLabel("1回まわす");
    rig.TapLabel("コインでまわす");
    for (int failure = 0; failure < 2; ++failure) {
        EXPECT_TRUE(rig.Shows("データを更新できませんでした"));
        rig.TapLabel("OK");
    }
    EXPECT_EQ(rig.Won().size(), 1u);
    EXPECT_EQ(rig.StoredPlayer().items[LotteryRig::kCoin], 4900);
}

TEST(JukeBoxSelectFlowTest, TheTestDisplayShowsItsOwnResultAndSpendsNothing) {
    LotteryRig rig;
    // A small scene written out here, as the flow has its test display switched on in it. Its
    // prizes are set to song 999, which the records lack, and song 8.
    rig.OpenText(R"(
- {name: Overlays, template: Ui/Overlays.template}
- name: Flow
  ActivityModeHolder:
  JukeBoxSelectFlow:
    {dispTest: true, testTargetInfo: [{Music: 999}, {Music: 8, Difficulty: Extreme}],
     mutex: Overlays, modeHolder: Flow, albumList: Canvas/Albums, panel: Album, musicList: Album/Window/Songs,
     consumePopup: Consume, pickupSelectPopup: Pickup, policyPopup: Terms, termsButton: Canvas/Terms,
     jukeboxTutorial: Tips, loadingPopup: Overlays/Loading, errorMessagePopup: Overlays/Error,
     shutterPopup: Overlays/Shutter, failedGachaResultMessage: &failed Lottery/Draw/FailedDraw.asset,
     failedGetRecordMessage: *failed, failedPlayPreviewMessage: *failed}
- name: Canvas
  Canvas:
  children:
    - {name: Terms, template: Ui/IconButton.template, Rect: {bottom: 0}}
    - name: Albums
      template: Ui/Lists/ScrollableSelectableList.template
      ScrollableSelectableList: {panelPrefab: Lottery/Albums/Card.template, stride: 304}
      JukeBoxAlbumList:
- {name: Album, template: Lottery/Albums/Album.template}
- {name: Consume, template: Lottery/Draw/Consume.template}
- {name: Pickup, template: Lottery/Draw/Pickup.template}
- {name: Terms, template: Ui/Popups/Simple.template}
- {name: Tips, template: Ui/Motion/Tips.template})",
                 {"lottery_draw", "scene_jukebox"});
    for (const char* label : {"星まつり", "1回まわす", "コインでまわす"}) rig.TapLabel(label);
    // The unknown song is left out of the result, and the draw has run through the usual taps
    // without a command to the service.
    EXPECT_THAT(rig.Won(), ElementsAre(Lottery::Chart(MusicRecords::Get(8), PlayDifficulty::Extreme)));
    EXPECT_THAT(rig.service.script.Sent(kDraw), IsEmpty());
}

TEST(JukeBoxSelectFlowTest, LongNamesFitOnATallScreen) {
    const std::string name = "とても長い名前の、四季をめぐる夜の庭のスペシャルセレクション 第二集";
    LotteryRig rig({{LotteryRig::kPickupTicket, 1}});
    const std::string session = rig.AddPlayer("見本").session;
    // The service's true replies are taken and only their names are changed, so that the rest of
    // the data still fits together. A player added for this gives the session to ask with.
    nlohmann::json songs = rig.service.Command("music.GetMusicInfo", nlohmann::json::object(), session);
    for (auto& song : songs["music_info"]["music_info_list"]) song["disp_title"] = song["disp_artist"] = name;
    nlohmann::json albums = rig.service.Command("gacha.GachaList", nlohmann::json::object(), session);
    for (auto& album : albums["gacha_info_list"]) album["disp_name"] = name;
    rig.service.script.Answer("music.GetMusicInfo", songs.dump());
    rig.service.script.Answer("gacha.GachaList", albums.dump());
    // The rig has read its records already, so the long names only appear after they are read
    // again.
    rig.RefreshRecords();
    rig.Resize(2400);

    rig.Open(JukeboxCommand{});
    rig.Shoot("long-albums");
    rig.OpenAlbum(LotteryRig::kJourney);
    EXPECT_EQ(rig.TextAt("Album/Window/Title"), name);
    rig.Shoot("long-album");
    rig.TapLabel("ピックアップ");
    rig.Shoot("long-pickup-list");
    rig.Tap(rig.Find<JukeBoxPickupMusicCard>().GetObject());
    rig.Shoot("long-pickup-confirm");
    rig.TapLabel("チケットを使う");
    // Spins the cube with a flick of 300 pixels from the centre, to reach the reveal and then the
    // won chart.
    rig.Play(Hand().Flick(Vector2{540, 960}, Vector2{840, 960}));
    rig.Shoot("long-reveal");
    rig.Tap("Canvas/Result/Reveal");
    rig.Shoot("long-won");
}

TEST(JukeBoxSelectFlowTest, ThePopupsThatNoSceneOpensWork) {
    // The two counts differ from each other and from the cost and the gain below, so each number
    // found among the texts can have only one source.
    LotteryRig rig({{1, 30}, {2, 12}});
    rig.OpenText(R"(
- {name: Overlays, template: Ui/Overlays.template}
- {name: Convert, template: Lottery/Draw/Convert.template}
- {name: Alert, template: Lottery/Draw/Alert.template, AlertPopup: {focusHierarchy: Overlays}})",
                 {"lottery_draw"});
    // The task is kept and not awaited at once, because it ends only when the popup is answered by
    // the tap below.
    const Task<bool> convert = rig.Find<ConfirmConvertPopup>().Open({.CostNum = 10, .ConvertNum = 100});
    rig.Settle();
    EXPECT_THAT(rig.Texts(), testing::IsSupersetOf({"10", "30", "12", "100"}));
    rig.Shoot("convert");
    rig.TapLabel("交換する");
    EXPECT_TRUE(rig.Await(convert));

    const Task<bool> alert = rig.Find<AlertPopup>().Open();
    rig.Settle();
    rig.Shoot("alert");
    rig.PressBack();
    // Leaving by the back key answers false, while the button of the popup before it answered
    // true.
    EXPECT_FALSE(rig.Await(alert));
}

}  // namespace
}  // namespace Zentile
