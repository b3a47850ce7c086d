/*
 * Checks the rules of the game by sending commands as players do: stamina and plays, payments, the
 * lottery, missions and bonuses, presents, published charts, rankings and rooms. The tests share
 * the Desk fixture, whose clock they move by hand; it starts 15 hours before the service's
 * midnight. Alter sets up a player's state, Do and Refused send the commands, and StaminaOf, Held,
 * PlayerOf and State show the outcome. Many of the expected numbers follow from the master data,
 * so a change of a price or a limit there has to be followed here.
 */
#include <fmt/core.h>
#include <gmock/gmock.h>

#include "engine/base/Files.h"
#include "engine/base/Utf8.h"
#include "server/rules/Inventory.h"
#include "server/tests/Desk.h"

namespace Server {
namespace {

using namespace Inventory;
using namespace Refusals;
using enum ChartKind;

// Locked for a new player; the draws of lottery 2 give its charts.
constexpr int kLotterySong = 5;
constexpr int kPackSong = 6;

// The parameters for publishing a chart. The text is that of song 1's official Basic chart, so an
// upload is refused only for what a test changes in it.
Json Upload(const Master& master, const char* title, bool isQuotable = false, Json cited = nullptr) {
    return {{"music_id", 1},
            {"level", 4},
            {"seq_name", title},
            {"comment", ""},
            {"seq_kind", 1},
            {"cited_fumen_id", cited},
            {"copy_permit_flag", Bit(isQuotable)},
            {"zcfData", master.chartTexts.at(OfficialChartId(1, Basic))}};
}

TEST_F(Desk, StaminaComesBackByThePointUpToItsCapacity) {
    clock.Advance(1000);  // Time at full stamina is not saved up.
    // An Extreme play costs 10 of the 50 points. Cancelling closes the play and does not give the
    // price back.
    Do(me, "stage.Cancel", Start(me, Stage(1, Extreme)));
    EXPECT_EQ(StaminaOf(me), 40);
    // At one point a minute, 90 seconds bring 40 to 41 with half a minute left over. The Basic
    // play then takes 5, which leaves 36.
    clock.Advance(90);
    Start(me, Stage(1, Basic));
    EXPECT_EQ(StaminaOf(me), 36);
    clock.Advance(29);
    EXPECT_EQ(StaminaOf(me), 36);
    clock.Advance(1);  // The half point survived the payment.
    EXPECT_EQ(StaminaOf(me), 37);
    // Set back by a day, the clock stands before the last payment. The time since then counts as
    // zero and not as negative, so the 36 points left by the payment remain.
    clock.Advance(-kDay);
    EXPECT_EQ(StaminaOf(me), 36);
    clock.Advance(9 * kDay);
    EXPECT_EQ(StaminaOf(me), 50);
    // A refill adds 20 even above the capacity. The surplus is neither cut nor added to by the day
    // that follows: 50 + 20 = 70.
    Do(me, "user.RecoveryStamina", {{"value", 5}, {"item_kind", 1}});
    clock.Advance(kDay);
    EXPECT_EQ(StaminaOf(me), 70);
}

TEST_F(Desk, APlayNeedsItsStaminaAndItsChart) {
    EXPECT_TRUE(Refused(kLocked, me, "stage.StartStage", Stage(kLotterySong, Basic)));
    EXPECT_TRUE(Refused(kLocked, me, "stage.StartStage", Stage(3, Basic, PlayMode::Unlimited)));
    EXPECT_TRUE(Refused(kLocked, me, "stage.StartStage", Stage(1, Basic, PlayMode::Tutorial)));
    EXPECT_TRUE(Refused(kLocked, me, "matching.CreateFriendRoom", Stage(kLotterySong, Basic)));
    // Extreme costs 10, so 7 points are 3 short.
    Alter(me, [](Player& player) { player.stamina.points = 7; });
    EXPECT_EQ(Do(me, "user.CheckStamina", Stage(1, Extreme)),
              (Json{{"play_flg", 0}, {"shortage_stamina", 3}}));
    EXPECT_TRUE(Refused(kShortOfStamina, me, "stage.StartStage", Stage(1, Extreme)));

    // Unlimited and tutorial plays cost no stamina and earn no rewards, so the 7 points must still
    // be there afterwards.
    for (const Json& stage :
         {Stage(1, Extreme, PlayMode::Unlimited), Stage(master.tutorialSong, Basic, PlayMode::Tutorial)})
        EXPECT_EQ(Do(me, "stage.Result", Start(me, stage))["reward_list"], Json::array());
    EXPECT_EQ(StaminaOf(me), 7);
}

TEST_F(Desk, AStartThatIsAskedForAgainGivesTheSamePlayAndCostsNothing) {
    Json match = Stage(1, Basic);
    // The start of a match needs the number of a room, so one is opened first.
    match["room_id"] = Do(me, "matching.CreateFriendRoom", match)["room_id"];
    for (const auto& [command, stage] :
         {std::pair("stage.StartMultiStage", match), {"stage.StartStage", Stage(1, Basic)}}) {
        const int before = StaminaOf(me);
        const Json play = Do(me, command, stage);
        const int after = StaminaOf(me);
        EXPECT_LT(after, before) << command;
        EXPECT_EQ(Do(me, command, stage), play) << command;
        EXPECT_EQ(StaminaOf(me), after) << command;
        // Closes the play, so that the second kind of start has to pay for a new one and is not
        // taken for a repeat of the first.
        Do(me, "stage.Cancel", play);
    }
}

TEST_F(Desk, APlayThatWasNeverEnteredGivesItsPriceBackToTheNext) {
    const auto startMatch = [&](const char* seat, const char* start, Json stage) {
        const Json room = Do(me, seat, stage);
        // A room may already have its chart, and then the player has to start that one. An empty
        // fumen_id leaves the player's own choice in place.
        if (room["fumen_id"] != "") stage.update(room);
        stage["room_id"] = room["room_id"];
        Do(me, start, stage);
    };
    Json stage = Stage(1, Basic);
    stage["music_type"] = 2;
    // Each start replaces a play that was not entered: its price comes back before the new one is
    // taken. The stamina thus stays at 50 less one price, 45 for Basic, however many rounds are
    // made.
    for (int time = 0; time < 3; ++time) {
        startMatch("matching.JoinRandomRoom", "stage.StartMultiStage", stage);
        EXPECT_EQ(StaminaOf(me), 45);
        startMatch("matching.CreateFriendRoom", "stage.StartMultiStage", stage);
        EXPECT_EQ(StaminaOf(me), 45);
        startMatch("matching.JoinMusicRandomRoom", "stage.StartRandomMultiStage", stage);
        EXPECT_EQ(StaminaOf(me), 50 - master.matchingBands[1].stamina);
    }
    // Without an open play there is nothing to give back, so the 10 points are all that the next
    // start has.
    Alter(me, [](Player& player) {
        player.openPlay = {};
        player.stamina.points = 10;
    });
    Start(me, Stage(1, Extreme));
    EXPECT_EQ(StaminaOf(me), 0);
    // The check counts the price that would come back: 0 points and the 10 of the open play are
    // enough for another Extreme.
    EXPECT_EQ(Do(me, "user.CheckStamina", Stage(2, Extreme))["play_flg"], 1);
    const Json second = Start(me, Stage(2, Extreme));
    // Cancelling makes the price final. Nothing comes back any more, so the full 10 are short and
    // the start is refused.
    Do(me, "stage.Cancel", second);
    EXPECT_EQ(Do(me, "user.CheckStamina", Stage(2, Extreme))["shortage_stamina"], 10);
    EXPECT_TRUE(Refused(kShortOfStamina, me, "stage.StartStage", Stage(1, Extreme)));
}

TEST_F(Desk, APriceComesBackOnlyOnce) {
    const Json replaced = Start(me, Stage(1, Extreme));
    // The skip replaces the Extreme play: 40 + 10 - 5 = 45. The replaced play is closed by this,
    // and its result is refused.
    Do(me, "stage.UseSkipTicket", Stage(1, Basic));
    EXPECT_EQ(StaminaOf(me), 45);
    EXPECT_TRUE(Refused(kNoOpenPlay, me, "stage.Result", replaced));
    Start(me, Stage(1, Basic));
    EXPECT_EQ(StaminaOf(me), 40);
    // The bonus of kind 3 brings back the 5 of the open Basic play. The start after it pays in
    // full, 45 - 5 = 40; a second return of the same price would leave 45.
    Do(me, "video.GetChanceTimeBonus", {{"kind", 3}, {"target_data", OfficialChartId(1, Basic)}});
    EXPECT_EQ(StaminaOf(me), 45);
    Start(me, Stage(2, Basic));
    EXPECT_EQ(StaminaOf(me), 40);
}

TEST_F(Desk, APriceThatComesBackNeitherLosesNorGainsStamina) {
    // Without the play there would be 48 points at first, the capacity of 50 two minutes later, and 70 after
    // a refill.
    Alter(me, [](Player& player) { player.stamina.points = 48; });
    Start(me, Stage(1, Extreme));
    clock.Advance(5 * kMinute);
    EXPECT_EQ(StaminaOf(me), 43);
    Do(me, "user.RecoveryStamina", {{"value", 5}, {"item_kind", 1}});
    EXPECT_EQ(StaminaOf(me), 63);
    // Giving back the whole 10 would make 73, more than the player could have had without the
    // play. Just 7 come back, up to 70, before the 5 of the new play are taken.
    Do(me, "stage.Cancel", Start(me, Stage(2, Basic)));
    EXPECT_EQ(StaminaOf(me), 70 - 5);
}

TEST_F(Desk, AnEditorsTemplateEarnsNothingWhereLockedChartsMayBePlayed) {
    // The room is opened with a chart that the player may play, so the refusals below are down to
    // the template put in its place.
    Json stage = Stage(1, ChartKind::EditBase);
    stage["room_id"] = Do(me, "matching.CreateFriendRoom", Stage(1, Basic))["room_id"];
    EXPECT_TRUE(Refused(kLocked, me, "stage.StartMultiStage", stage));
    EXPECT_TRUE(
        Refused(kLocked, me, "video.GetChanceTimeBonus", {{"kind", 3}, {"target_data", stage["fumen_id"]}}));
}

TEST_F(Desk, AResultIsRewardedOnceHoweverOftenItIsSent) {
    const Json result = Start(me, Stage(1, Basic));
    const Json reward = Do(me, "stage.Result", result);
    const Json cancelled = Start(me, Stage(2, Basic));
    Do(me, "stage.Cancel", cancelled);
    // The time that passes makes this more than a request sent again within a moment: the play
    // itself has to be recognised as already rewarded. The old reward is shown and nothing in the
    // state may change.
    clock.Advance(500);
    const World before = State();
    EXPECT_EQ(Do(me, "stage.Result", result), reward);
    EXPECT_EQ(State(), before);
    EXPECT_TRUE(Refused(kNoOpenPlay, me, "stage.Result", cancelled));
}

TEST_F(Desk, AListIsNoLongerThanAPlayCouldMakeIt) {
    Json play = Start(me, Stage(1, Basic));
    const Json point = {{"note", 0}, {"index", 0}, {"judge_point", 0}, {"timing", 0}, {"judge", 0}};
    // One more than the limit of 20,000. Erasing a single entry below makes the same result
    // acceptable.
    play["judgements"] = Json(20'001, point);
    EXPECT_TRUE(Refused(kMalformed, me, "stage.Result", play));
    play["judgements"].erase(0);
    Do(me, "stage.Result", play);
    // The same play is asked for a hundred times and comes back once, so a short request cannot
    // demand a hundred copies of a long list.
    const Json plays = Do(me, "user.GetRecitalDataList", {{"recital_id_list", Json(100, play)}});
    ASSERT_EQ(plays["recital_data_list"].size(), 1u);
    EXPECT_EQ(plays["recital_data_list"][0]["judgements"].size(), 20'000u);
}

TEST_F(Desk, ExperienceCarriesOverLevelsAndStopsAtTheLast) {
    Alter(me, [](Player& player) { player.experience = 99; });
    const Json reward = Do(me, "stage.Result", Start(me, Stage(1, Extreme)));
    EXPECT_EQ(reward["up_lv"], 1);
    // The first level needs 100 points, of which 99 were there: one point of the reward completes
    // it and the rest carries over.
    EXPECT_EQ(PlayerOf(me).experience, reward["get_exp"].get<int>() - 1);
    // The level-up adds the full 50 to the 40 left after the price, above the capacity.
    EXPECT_EQ(StaminaOf(me), 40 + 50);

    Alter(me, [&](Player& player) {
        // Levels count from 1, so the number of entries is the highest level. Its bar is full and
        // must stay at that value instead of growing or starting anew.
        player.level = master.levels.size();
        player.experience = master.levels.back();
    });
    EXPECT_EQ(Do(me, "stage.Result", Start(me, Stage(1, Extreme)))["up_lv"], 0);
    EXPECT_EQ(PlayerOf(me).experience, master.levels.back());
}

TEST_F(Desk, ASkipAndTheHighestLevelLeaveTheExperienceTicketToThePlaysThatCanUseIt) {
    // Static because operator[] takes the key by reference, which a lambda without captures could
    // not do with a plain local constant.
    static constexpr int kExperienceTicket = 11;
    Alter(me, [](Player& player) { player.items[kExperienceTicket] = 1; });
    Do(me, "stage.UseSkipTicket", Stage(1, Basic));
    EXPECT_EQ(Held(me, kExperienceTicket), 1);
    // At the highest level the ticket would bring nothing, so it is kept. The play at level 1
    // below is the one that uses it up.
    Alter(me, [&](Player& player) { player.level = master.levels.size(); });
    Do(me, "stage.Result", Start(me, Stage(1, Basic)));
    EXPECT_EQ(Held(me, kExperienceTicket), 1);
    Alter(me, [](Player& player) { player.level = 1; });
    Do(me, "stage.Result", Start(me, Stage(1, Basic)));
    EXPECT_EQ(Held(me, kExperienceTicket), 0);
}

TEST_F(Desk, AnUnfinishedPlayIsOfferedToItsOwnDeviceOnly) {
    const auto ask = [&](const char* device) {
        // Asked without a session, by player and device alone, as this command is answered before
        // the sign-in.
        const Json told = Do({}, "stage.GetUnfinishedStage", {{"player_id", me.id}, {"device_id", device}});
        return Json::array({told["continue_flg"], told.value("recital_id", "")});
    };
    EXPECT_EQ(ask("phone"), Json::array({1, ""}));
    const Json play = Start(me, Stage(1, Basic))["recital_id"];
    // Signing in again on the same device must not lose the open play.
    SignIn(me);
    EXPECT_EQ(ask("phone"), Json::array({1, play}));
    // The flag is 0 for a device on which the player has not signed in. After the move to the
    // tablet the phone keeps its 1, but the play is no longer offered.
    EXPECT_EQ(ask("tablet"), Json::array({0, ""}));
    me = SignIn(me, "tablet");
    EXPECT_EQ(ask("tablet"), Json::array({1, ""}));

    const Json chart = Do(me, "lab.UploadSeq", Upload(master, "Mine"))["edit_fumen_id"];
    Start(me, {{"music_id", 1}, {"fumen_id", chart}, {"game_mode", 0}});
    // The chart goes while a play of it is open. Such a play could not be continued, so neither
    // device is offered it.
    Do(me, "lab.DeleteSeq", {{"fumen_id", chart}});
    for (const char* device : {"tablet", "phone"}) EXPECT_EQ(ask(device), Json::array({1, ""})) << device;

    Start(me, Stage(1, Basic));
    Alter(me, [](Player& player) { player.openPlay.chart.song = 99; });
    EXPECT_EQ(ask("tablet"), Json::array({1, ""})) << "the service no longer has the song";
}

TEST_F(Desk, AnotherPlayersThingsCannotBeTouched) {
    const Json chart = {{"fumen_id", Do(me, "lab.UploadSeq", Upload(master, "Mine"))["edit_fumen_id"]}};
    const Json finished = Start(me, Stage(1, Basic));
    Do(me, "stage.Result", finished);
    const Json room = Do(me, "matching.CreateFriendRoom", Stage(1, Basic));
    Json open = Stage(1, Basic);
    open.update(room);
    // The room's reply can carry a fumen_id of its own, empty where no chart is set, so the chart
    // is put back before the start.
    open["fumen_id"] = OfficialChartId(1, Basic);
    open.update(Do(me, "stage.StartMultiStage", open));
    // Taken after all the preparations, so that the comparison at the end covers whatever the
    // other player's commands might have touched.
    const Player before = PlayerOf(me);

    const User thief = SignUp();
    Json stolen = finished;
    // The request names the owner as its player. The session must decide whose play it is, not
    // this field.
    stolen["player_id"] = me.id;
    EXPECT_TRUE(Refused(kNoOpenPlay, thief, "stage.Result", stolen));
    stolen["recital_id"] = open["recital_id"];
    EXPECT_TRUE(Refused(kNoOpenPlay, thief, "stage.Result", stolen));
    // A cancel of a play that is not open for the sender passes without a refusal, so just the
    // final comparison can show that the owner's play survived.
    Do(thief, "stage.Cancel", stolen);
    EXPECT_EQ(Do(thief, "user.GetRecitalDataList",
                 {{"recital_id_list", Json::array({finished})}})["recital_data_list"],
              Json::array());
    EXPECT_TRUE(Refused(kNotYours, thief, "lab.DeleteSeq", chart));
    EXPECT_TRUE(
        Refused(kNotQuotable, thief, "lab.UploadSeq", Upload(master, "Copy", false, chart["fumen_id"])));
    EXPECT_TRUE(Refused(kRoomClosed, thief, "matching.JoinFriendRoom", room));
    EXPECT_TRUE(Refused(kRoomClosed, thief, "stage.StartMultiStage", open));
    EXPECT_TRUE(Refused(kNotAcquainted, thief, "user.AllowFriend",
                        {{"req_friend_player_id", me.id}, {"response_flg", 1}}));
    EXPECT_TRUE(Refused(kBadCode, thief, "transit.CompleteVarnexId", {{"code", ""}, {"player_id", me.id}}));
    EXPECT_EQ(PlayerOf(me), before);
}

TEST_F(Desk, FreeCurrencyIsSpentFirstAndCoinsKeepTheShareThatWasPaidFor) {
    Alter(me, [](Player& player) { player.items = {{kFreeBlock, 3}, {kPaidBlock, 20}}; });
    const Json exchange = {{"convert_id", 1}, {"count", 1}};
    // The price of 10 takes the 3 free blocks first and then 7 paid ones. The 100 coins are split
    // in the same proportion, 30 free and 70 paid.
    EXPECT_EQ(Do(me, "user.ExchangeCoinDetail", exchange), (Json{{"cost_zBlock", 10},
                                                                 {"zBlock_free_point", 3},
                                                                 {"zBlock_record_point", 7},
                                                                 {"convert_coin", 100},
                                                                 {"coin_free_point", 30},
                                                                 {"coin_record_point", 70}}));
    Do(me, "user.ExchangeItem", exchange);
    // An item that is used up leaves the map altogether, so there is no entry of 0 for the free
    // blocks. The 13 paid blocks left do not cover the 20 of the next exchange.
    EXPECT_EQ(PlayerOf(me).items, (std::map<int, int>{{kPaidBlock, 13}, {kPaidCoin, 70}, {kFreeCoin, 30}}));
    EXPECT_TRUE(Refused(kShortOfItems, me, "user.ExchangeItem", {{"convert_id", 1}, {"count", 2}}));
    // A negative count would turn the payment round and hand out what should be paid.
    EXPECT_TRUE(Refused(kMalformed, me, "user.ExchangeItem", {{"convert_id", 1}, {"count", -1}}));
}

TEST_F(Desk, TheStoreKeepsItsLimitsAndPrices) {
    EXPECT_TRUE(Refused(kLimitReached, me, "user.ExchangeItem", {{"convert_id", 5}, {"count", 3}}));
    // The price in the request has to match the pack's, here 100, so a player does not pay an
    // amount other than the one shown.
    EXPECT_TRUE(Refused(kPriceChanged, me, "billing.BuyzBlockPack", {{"pack_id", 3}, {"price", 1}}));
    EXPECT_TRUE(Refused(kShortOfItems, me, "billing.BuyzBlockPack", {{"pack_id", 2}, {"price", 200}}));
    Do(me, "billing.BuyzBlockPack", {{"pack_id", 3}, {"price", 100}});
    EXPECT_EQ(Held(me, kFreeBlock), 50);
    EXPECT_TRUE(Refused(kAlreadyOwned, me, "billing.BuyzBlockPack", {{"pack_id", 3}, {"price", 100}}));
    // The pack opens the Extreme chart for unlimited play, while an ordinary play of the Basic
    // chart remains locked.
    Start(me, Stage(kPackSong, Extreme, PlayMode::Unlimited));
    EXPECT_TRUE(Refused(kLocked, me, "stage.StartStage", Stage(kPackSong, Basic)));
}

TEST_F(Desk, ASongThatWasJustBoughtIsTheLatestAcquired) {
    // One second later the purchase has a later date than the songs that the player had from the
    // beginning.
    clock.Advance(1);
    Do(me, "billing.BuyzBlockPack", {{"pack_id", 3}, {"price", 100}});
    std::map<Seconds, int> songs;
    const Json reply = Do(me, "music.GetMusicInfo");
    for (const Json& song : reply["music_info"]["music_info_list"])
        songs.emplace(song["playable_date"], song["music_id"]);
    EXPECT_EQ(songs.rbegin()->second, kPackSong);
}

TEST_F(Desk, APackIsPaidOnlyInItsKindOfBlocks) {
    const Json freeOnly = {{"pack_id", 4}, {"price", 150}};
    const Json paidOnly = {{"pack_id", 5}, {"price", 250}};
    // Each kind is one block short for its pack, while both together would cover either price. One
    // kind must not make up for the other.
    Alter(me, [](Player& player) { player.items = {{kFreeBlock, 149}, {kPaidBlock, 249}}; });
    EXPECT_TRUE(Refused(kShortOfItems, me, "billing.BuyzBlockPack", freeOnly));
    EXPECT_TRUE(Refused(kShortOfItems, me, "billing.BuyzBlockPack", paidOnly));
    // The prices are 150 free and 250 paid blocks, which leaves 1 and 2.
    Alter(me, [](Player& player) { player.items = {{kFreeBlock, 151}, {kPaidBlock, 252}}; });
    Do(me, "billing.BuyzBlockPack", paidOnly);
    Do(me, "billing.BuyzBlockPack", freeOnly);
    EXPECT_EQ(PlayerOf(me).items, (std::map<int, int>{{kFreeBlock, 1}, {kPaidBlock, 2}}));
}

TEST_F(Desk, ADrawThatIsSwitchedOffOrOfAClosedAlbumIsRefused) {
    for (const auto& [album, draw] : {std::pair{4, 1}, {4, 2}, {5, 1}}) {
        const Json params = {{"gacha_id", album}, {"buy_gacha_type", draw}, {"type", 1}};
        EXPECT_TRUE(Refused(kNotOffered, me, "gacha.Exec", params)) << params;
    }
}

TEST_F(Desk, TheLotteryDrawsEachChartOnceAndChargesOnlyForWhatItGives) {
    Alter(me, [](Player& player) { player.items = {{kFreeCoin, 1000}}; });
    const auto draw = [](int type, int means) {
        return Json{{"gacha_id", 2}, {"buy_gacha_type", type}, {"type", means}};
    };
    EXPECT_TRUE(Refused(kShortOfItems, me, "gacha.Exec", draw(1, 2)));
    // A multiset, so that a chart drawn twice would show as a duplicate.
    std::multiset<Json> won;
    for (const int type : {1, 2}) {
        const Json result = Do(me, "gacha.Exec", draw(type, 1));
        for (const Json& prize : result["result"]["reward_list"]) won.insert(prize["music_type"]);
    }
    EXPECT_EQ(won, (std::multiset<Json>{Json("bsc"), Json("adv"), Json("ext")}));
    // Three charts at 100 coins each are charged: 1000 - 300 = 700. The second draw pays just for
    // the charts that were still to be won.
    EXPECT_EQ(Held(me, kFreeCoin), 700);
    EXPECT_TRUE(Refused(kAlreadyOwned, me, "gacha.Exec", draw(1, 1)));
    Start(me, Stage(kLotterySong, Extreme));
}

TEST_F(Desk, ADayEndsAtMidnightInTheServicesZone) {
    const Json daily = {{"id_list", {{{"mission_id", 102}}}}};
    EXPECT_TRUE(Refused(kNothingToReceive, me, "mission.ReceiveMissionReward", daily));
    for (int day = 0; day < 8; ++day) {
        // A sheet has seven stamps, so the eighth day begins again with stamp 1.
        EXPECT_EQ(Do(me, "user.SetLoginBonus")["step_list"][0]["step"], day % 7 + 1);
        Do(me, "stage.Result", Start(me, Stage(1, Basic)));
        Do(me, "mission.ReceiveMissionReward", daily);

        // Goes to the last second of the service's day: 15 hours less a second on the first day
        // and a day less a second on the others. The single second at the end of the loop crosses
        // midnight.
        clock.Advance(day == 0 ? 15 * 3600 - 1 : kDay - 1);
        EXPECT_EQ(Do(me, "user.SetLoginBonus")["step_list"], Json::array());
        Do(me, "stage.Result", Start(me, Stage(1, Basic)));
        EXPECT_TRUE(Refused(kNothingToReceive, me, "mission.ReceiveMissionReward", daily));
        clock.Advance(1);
    }
}

TEST_F(Desk, AMissionsRewardThatWasNotFetchedInTimeLiesInThePresentBoxOnce) {
    // Counts by title all the presents kept for the player, those already out of date included, so
    // a reward that is sent twice cannot hide.
    const auto sent = [&](int mission) {
        return std::ranges::count(PlayerOf(me).presents, Existing(master.missions, mission).title,
                                  &Present::title);
    };
    // Leaves the event's mission short of its goal by no more than the plays that follow.
    Alter(me, [](Player& player) { player.missions[201].count = 15; });
    Do(me, "stage.Result", Start(me, Stage(1, Basic)));
    // Started before midnight and finished after it. The result closes the old day, which sends
    // its unfetched reward, and counts as a play of the new one.
    const Json playOverMidnight = Start(me, Stage(1, Basic));
    clock.Advance(kDay);
    Do(me, "stage.Result", playOverMidnight);
    EXPECT_EQ(sent(102), 1);
    EXPECT_EQ(sent(201), 0) << "its event goes on";

    // The first present is now past its 30 days. The other two were earned before the absence but
    // are dated when they reach the box, or they would have expired before the player saw them.
    clock.Advance(31 * kDay);
    const Json waiting = Do(me, "present.GetPresentList")["present_list"];
    EXPECT_EQ(waiting.size(), 2u) << "yesterday's and the event's, though the player was away for a month";
    // Asking for the missions must not send the rewards again, as the counts below show.
    const Json missions = Do(me, "mission.GetMissionInfo");
    for (const Json& tab : missions["tag_list"])
        EXPECT_EQ(tab["changed"], tab["tag_type"] == Json(MissionTab::Main) ? 1 : 0) << tab;
    EXPECT_EQ(sent(102), 2);
    EXPECT_EQ(sent(201), 1);
}

TEST_F(Desk, ALoginBonusThatBeginsLaterBeginsAtItsFirstDayAndOneFromBeforeGoesOn) {
    const auto steps = [&](const User& user) {
        const Json stamps = Do(user, "user.SetLoginBonus")["step_list"];
        std::vector<int> taken;
        for (const Json& stamp : stamps) taken.push_back(stamp["step"]);
        return taken;
    };
    Master later = master;
    // The second sheet now starts tomorrow, so today's stamp is on the first sheet alone. Tomorrow
    // the first goes on to 2 while the second begins at 1, not at the player's day.
    later.loginBonuses.at(1).period->start = clock.UtcNow().AddSeconds(kDay).UnixSeconds();
    dispatcher.emplace(later, *store, site, clock);
    EXPECT_THAT(steps(me), testing::ElementsAre(1));
    clock.Advance(kDay);
    EXPECT_THAT(steps(me), testing::ElementsAre(2, 1));

    const User old = SignUp();
    EXPECT_THAT(steps(old), testing::ElementsAre(1, 1));
    // Without stamps the player still counts as one who has begun both sheets: the next day gives
    // 2 and 2, not 1 and 1.
    Alter(old, [](Player& player) { player.loginStamps.clear(); });
    clock.Advance(kDay);
    EXPECT_THAT(steps(old), testing::ElementsAre(2, 2));
    EXPECT_THAT(steps(me), testing::ElementsAre(3, 2));

    Master nextYears = later;
    // The id tells sheets apart, not the title, so the same sheet under a new id begins at stamp
    // 1.
    nextYears.loginBonuses.at(1).id = 77;
    dispatcher.emplace(nextYears, *store, site, clock);
    clock.Advance(kDay);
    EXPECT_THAT(steps(me), testing::ElementsAre(4, 1)) << "another sheet of the same title";
}

TEST_F(Desk, AClockThatWasAheadHoldsNothingUp) {
    const Json daily = {{"id_list", {{{"mission_id", 102}}}}};
    const Json advert = {{"kind", 1}, {"target_data", ""}};
    const auto playToday = [&] {
        EXPECT_FALSE(Do(me, "user.SetLoginBonus")["step_list"].empty());
        Do(me, "stage.Result", Start(me, Stage(1, Basic)));
        Do(me, "mission.ReceiveMissionReward", daily);
        for (int time = 0; time < 3; ++time) Do(me, "video.GetChanceTimeBonus", advert);
        // Leaves stamina to be recovered whose time lies in the future once the clock is set back.
        Alter(me, [](Player& player) { player.stamina.points = 10; });
    };
    clock.Advance(1000 * kDay);
    playToday();
    clock.Advance(-1000 * kDay);
    // The stored time is ahead of the clock, so nothing is recovered yet and nothing is taken away
    // either.
    EXPECT_EQ(StaminaOf(me), 10);
    Restart();
    clock.Advance(kDay);
    EXPECT_EQ(StaminaOf(me), 50);
    // The stamp, the daily mission and the three adverts were all used up under a date 1000 days
    // ahead. They must be available again today and not just when that date comes.
    playToday();
}

TEST_F(Desk, WhatWasDoneWhileTheClockWasAheadGrowsOldAsUsual) {
    const User other = SignUp();
    Json chart = Stage(1, Basic);
    chart["fumen_id"] = Do(me, "lab.UploadSeq", Upload(master, "Mine"))["edit_fumen_id"];
    clock.Advance(1000 * kDay);
    Do(me, "user.RequestFriend", {{"req_friend_player_id", other.id}});
    Do(other, "lab.DownloadSeq", chart);
    Do(other, "lab.LikeSeq", chart);
    Do(other, "stage.Result", Start(other, chart));
    Do(other, "user.SetLoginBonus");
    const Json bonus = Do(other, "present.GetPresentList")["present_list"];
    Do(other, "present.ReceivePresent", {{"present_id_list", bonus}});
    const Json room = Do(other, "matching.JoinRandomRoom", chart);

    clock.Advance(-1000 * kDay);
    // One command is carried out while the clock is back, which gives the service the occasion to
    // see that stored times lie ahead of it. The 31 days count from here.
    Do(me, "user.GetStaminaData");
    clock.Advance(31 * kDay);
    // Room, friend request, receipts and the day's rankings must all have run out. Had they kept
    // their dates 1000 days ahead, they would still look new.
    EXPECT_NE(Do(me, "matching.JoinRandomRoom", chart)["room_id"], room["room_id"]);
    EXPECT_EQ(Do(other, "user.GetFriendList")["unapproved_list"], Json::array());
    EXPECT_EQ(Do(other, "present.GetHistory")["receive_list"], Json::array());
    for (const int rank : {2, 3, 4})
        EXPECT_EQ(Do(me, "lab.GetRankSeqInfo", {{"rank", rank}, {"term", 1}})["fumen_rank_list"],
                  Json::array())
            << rank;
}

TEST_F(Desk, APresentIsReceivedOnceAndOnlyInTime) {
    const auto present = [](int id) { return Json{{"present_id", id}}; };
    // The same present stands twice in one request and must be given once.
    Do(me, "present.ReceivePresent", {{"present_id_list", {present(1), present(1)}}});
    EXPECT_EQ(Held(me, master.newPlayer.presents[0].content.item), 1);
    // After 30 days a present is neither listed nor handed out.
    clock.Advance(30 * kDay);
    EXPECT_EQ(Do(me, "present.GetPresentList")["present_list"], Json::array());
    EXPECT_TRUE(Refused(kNothingToReceive, me, "present.ReceivePresent",
                        {{"present_id_list", Json::array({present(2)})}}));
}

TEST_F(Desk, TheLatestReceiptOpensTheHistoryOfPresents) {
    // Received in an order that differs from that of the ids, a second apart, so sorting by id
    // would not give the expected 3, 1, 2.
    for (const int id : {2, 1, 3}) {
        Do(me, "present.ReceivePresent", {{"present_id_list", {{{"present_id", id}}}}});
        clock.Advance(1);
    }
    const Json history = Do(me, "present.GetHistory");
    std::vector<int> ids;
    for (const Json& receipt : history["receive_list"]) ids.push_back(receipt["present_id"]);
    EXPECT_THAT(ids, testing::ElementsAre(3, 1, 2));
}

TEST_F(Desk, WhatOthersWillSeeIsChecked) {
    // Texts that show nothing: blanks, a zero-width space, a soft hyphen with a word joiner, the
    // Hangul filler, an accent without a letter and the empty Braille pattern.
    constexpr const char* kUnseen[] = {"",       "  ",     "　　",  "\u200B", "\u00AD\u2060",
                                       "\u3164", "\u0301", "\u2800"};
    for (const char* text : kUnseen) {
        EXPECT_TRUE(Refused(kBadName, me, "user.SetUserName", {{"name", text}})) << text;
        EXPECT_TRUE(Refused(kBadChart, me, "lab.UploadSeq", Upload(master, text))) << text;
    }
    // A line break is refused, and so are eleven characters, one more than the limit of ten.
    for (const char* name : {"a\nb", "十一文字もある長い名前"})
        EXPECT_TRUE(Refused(kBadName, me, "user.SetUserName", {{"name", name}})) << name;
    // Joiners and combining marks are allowed beside something visible. The length counts
    // characters, not bytes: ten Japanese ones take 30 bytes in UTF-8.
    for (const char* name : {"ちょうど十文字の名前", "　ゆ き　", "か\u3099", "👩\u200D🚀"})
        Do(me, "user.SetUserName", {{"name", name}});
    // In turn: no text, no note, no end, a lane beyond 15 and a time that is not a number.
    for (const char* text : {"", "0,END,0", "0,PLAY,3", "0,PLAY,16\n9,END,0", "x,PLAY,1\n9,END,0"}) {
        Json upload = Upload(master, "Bad");
        upload["zcfData"] = text;
        EXPECT_TRUE(Refused(kBadChart, me, "lab.UploadSeq", upload)) << text;
    }
}

TEST_F(Desk, AChartThatNobodyCouldPlayIsNotPublished) {
    const auto upload = [&](const std::string& text) {
        Json params = Upload(master, "Edge");
        params["zcfData"] = text;
        return params;
    };
    // The largest chart allowed: the end, 10,000 notes and 9,999 beats make 20,000 lines. One more
    // line of either sort is refused below.
    std::string fullest = "900,END,0\r\n";
    for (int note = 0; note < 10'000; ++note) fullest += "0,PLAY,1\r\n";
    for (int beat = 0; beat < 9'999; ++beat) fullest += "0,HAKU,0\r\n";
    // Times in a chart count 300 ticks a second, so milliseconds are multiplied by 3/10. The 9000
    // ticks added below are 30 seconds, the longest that a chart may run on after its song.
    const int songEnd = Existing(master.songs, 1).lengthMs * 3 / 10;
    Do(me, "lab.UploadSeq", upload(fullest));
    Do(me, "lab.UploadSeq", upload(fmt::format("0,PLAY,1\n{},END,0", songEnd + 9000)));

    // Besides charts that are too full or too long, these have a note after the end, a hold of
    // 65,535 ticks from the song's end, empty lines and a carriage return inside a line.
    for (const std::string& text : std::vector<std::string>{
             fullest + "0,PLAY,1", fullest + "0,HAKU,0", fmt::format("0,PLAY,1\n{},END,0", songEnd + 9002),
             "0,PLAY,1\n2147483647,END,0", "2147483647,PLAY,1\n900,END,0",
             fmt::format("{0},LONG,{1}\n{0},END,0", songEnd, 0xffff10), "\n0,PLAY,1\n900,END,0",
             "0,PLAY,1\n900,END,0\n\n", "0,PLAY\r,1\n900,END,0"}) {
        EXPECT_TRUE(Refused(kBadChart, me, "lab.UploadSeq", upload(text))) << text.substr(0, 40);
    }
}

/// The number of a hold of 90 ticks in the chart's text.
constexpr int Hold(int lane, int direction, int distance) {
    // The lane takes bits 0 to 3, the direction 4 and 5, the distance 6 and 7, and the length the
    // bits from 8 up. Lane 5, direction 2 and distance 1 give 23040 + 64 + 32 + 5 = 23141.
    return 90 << 8 | distance << 6 | direction << 4 | lane;
}

TEST_F(Desk, ADamagedFileCostsOnlyWhatItHeld) {
    const Json played = Start(me, Stage(1, Basic));
    const Json upload = Upload(master, "Mine");
    const Json chart = {
        {"music_id", 1}, {"fumen_id", Do(me, "lab.UploadSeq", upload)["edit_fumen_id"]}, {"game_mode", 0}};
    Do(me, "stage.Result", played);
    const auto write = [&](const char* shelf, const Json& id, std::string_view text) {
        ASSERT_TRUE(Engine::Files::Write(folder / shelf / id.get<std::string>(), Engine::AsBytes(text)));
    };
    // An empty file, a cut one, JSON of the wrong shape and bytes that are not UTF-8 are all to be
    // treated alike.
    for (const char* damaged : {"", "{\"judgements\": [", "[]", "{\"judgements\": 7}", "\xff\xfe"}) {
        write("plays", played["recital_id"], damaged);
        write("charts", chart["fumen_id"], damaged);
        const Json plays = Do(me, "user.GetRecitalDataList", {{"recital_id_list", Json::array({played})}});
        // The score outlives the file because it is not kept there; just the list of judgements is
        // lost. What cannot do without the file is refused as not found.
        EXPECT_EQ(plays["recital_data_list"][0]["basic_score"], 900'000) << damaged;
        EXPECT_EQ(plays["recital_data_list"][0]["judgements"], Json::array()) << damaged;
        EXPECT_TRUE(Refused(kNotFound, me, "stage.Result", played)) << damaged;
        EXPECT_TRUE(Refused(kNotFound, me, "lab.DownloadSeq", chart)) << damaged;
        EXPECT_TRUE(Refused(kNotFound, me, "stage.StartStage", chart)) << damaged;
    }
    // One bad byte costs no more than its own line: it is replaced by the sign U+FFFD and the
    // other lines stay as they were.
    write("charts", chart["fumen_id"], "0,PL\xC1Y,1\n0,PLAY,2\n900,END,0");
    EXPECT_EQ(Do(me, "lab.DownloadSeq", chart)["fumen_data"], "0,PL\uFFFDY,1\n0,PLAY,2\n900,END,0");
}

TEST_F(Desk, NotesThatNobodyCanPlayAreRefusedAndLeftOutOfOlderCharts) {
    // The order matters, as the values 0 to 3 are the direction's bits in a hold.
    enum { Up, Down, Left, Right };
    // Both holds go exactly to a limit. From lane 12 three rows up is lane 0, and a hold of 90
    // ticks from 810 ends at 900 together with the chart.
    const std::string sound = fmt::format("0,PLAY,1\r\n0,LONG,{}\r\n810,LONG,{}\r\n900,END,0\r\n",
                                          Hold(12, Up, 3), Hold(5, Left, 1));
    Json params = Upload(master, "Edge");
    params["zcfData"] = sound;
    const Json chart = {{"fumen_id", Do(me, "lab.UploadSeq", params)["edit_fumen_id"]}};
    const auto file = folder / "charts" / chart["fumen_id"].get<std::string>();
    // Notes before the start or after the end, a hold that ends at 901, one of no distance and
    // four that leave the field: from lane 5, in the second column, two to the left is outside.
    for (const std::string& note :
         {std::string("-1,PLAY,1"), std::string("-2147483648,PLAY,1"), std::string("901,PLAY,1"),
          fmt::format("811,LONG,{}", Hold(5, Left, 1)), fmt::format("0,LONG,{}", Hold(5, Left, 0)),
          fmt::format("0,LONG,{}", Hold(5, Left, 2)), fmt::format("0,LONG,{}", Hold(6, Right, 2)),
          fmt::format("0,LONG,{}", Hold(4, Up, 2)), fmt::format("0,LONG,{}", Hold(8, Down, 2))}) {
        params["zcfData"] = note + "\r\n" + sound;
        EXPECT_TRUE(Refused(kBadChart, me, "lab.UploadSeq", params)) << note;
        // Written past the upload's check, as in a chart stored under earlier rules. The download
        // must drop this one line and give the rest unchanged.
        ASSERT_TRUE(Engine::Files::Write(file, Engine::AsBytes(note + "\r\n" + sound)));
        EXPECT_EQ(Do(me, "lab.DownloadSeq", chart)["fumen_data"], sound) << note;
    }
}

TEST_F(Desk, WhatACutOffWriteLeftIsRemovedAtTheNextStart) {
    // A name of this form belongs to a write that did not finish. No chart refers to it, so
    // without the clean-up such files would pile up.
    ASSERT_TRUE(Engine::Files::Write(folder / "charts/.unfinished-a1b2c3", Engine::AsBytes("half")));
    Restart();
    EXPECT_TRUE(std::filesystem::is_empty(folder / "charts"));
}

TEST_F(Desk, APlayersIdHasThePrintedForm) {
    EXPECT_THAT(me.id, testing::MatchesRegex("ZADE(-[0-9]{3}){3}"));
}

TEST_F(Desk, EveryReadingIsInKatakana) {
    const auto isKatakana = [](char32_t each) { return each >= U'ァ' && each <= U'ー'; };
    int readings = 0;
    for (const char* command : {"music.GetMusicInfo", "music.GetMusicPlayerInfo"}) {
        // Flattening gives each value its full path as key, so readings are found at whatever
        // depth they lie.
        const Json values = Do(me, command).flatten();
        for (const auto& value : values.items()) {
            if (!value.key().ends_with("_kana")) continue;
            const std::u32string kana = Engine::Utf8::Decode(value.value().get<std::string>());
            EXPECT_TRUE(!kana.empty() && std::ranges::all_of(kana, isKatakana)) << value.value();
            ++readings;
        }
    }
    // Makes sure that readings were found at all: more than one for each song in each of the two
    // replies.
    EXPECT_GT(readings, 2 * std::ssize(master.songs));
}

TEST_F(Desk, AnAuthorIsFoundByThePresentNameAndByTheDigitsOfTheId) {
    const auto hits = [&](int kind, const std::string& value) {
        const Json params = {{"kind", kind}, {"value", value}, {"from", 0}, {"count", 100}};
        return Do(me, "lab.SearchSeqInfo", params)["fumen_list"].size();
    };
    constexpr int kById = 100, kByName = 1000;
    Do(me, "user.SetUserName", {{"name", "ゼン"}});
    const Json upload = Upload(master, "A");
    const Json chart = Do(me, "lab.UploadSeq", upload);
    Do(me, "user.SetUserName", {{"name", "ゆき"}});
    // A chart is found by the name that its author has now, so the old name finds nothing after
    // the change.
    EXPECT_EQ(hits(kByName, "ゼン"), 0u);
    EXPECT_EQ(hits(kByName, "ゆき"), 1u);
    // The same upload gives the same id again, and no second copy of the chart appears in the
    // searches below.
    EXPECT_EQ(Do(me, "lab.UploadSeq", upload), chart) << "published a second time";

    // Drops the letters and hyphens of the id, which leaves its nine digits.
    std::string digits = me.id.substr(me.id.find('-'));
    std::erase(digits, '-');
    EXPECT_EQ(hits(kById, me.id), 1u);
    EXPECT_EQ(hits(kById, digits), 1u);
    std::u32string wide = Engine::Utf8::Decode(digits);
    for (char32_t& digit : wide) digit += U'０' - U'0';
    EXPECT_EQ(hits(kById, Engine::Utf8::Encode(wide)), 1u);
    // Part of an id must find nothing, and an empty value must not match all the charts.
    EXPECT_EQ(hits(kById, digits.substr(1)), 0u);
    EXPECT_EQ(hits(kById, ""), 0u);
}

TEST_F(Desk, TheMyListBeginsWithTheNewestBookmark) {
    std::vector<Json> charts;
    for (const char* title : {"A", "B", "C", "D", "E", "F"})
        charts.push_back(Do(me, "lab.UploadSeq", Upload(master, title))["edit_fumen_id"]);
    for (const Json& chart : charts) {
        // Gives each bookmark a time of its own. With six charts, an unrelated order would agree
        // by chance in just one of 720 cases.
        clock.Advance(1);
        Do(me, "lab.SetMyList", {{"fumen_id", chart}});
    }
    std::string titles;
    const Json result = Do(me, "lab.GetMyList");
    for (const Json& entry : result["mylist"]) titles += entry["fumen_name"];
    EXPECT_EQ(titles, "FEDCBA");
}

TEST_F(Desk, RankingsCountWithinTheirTerm) {
    const auto upload = [&](const char* title) {
        return Json{{"fumen_id", Do(me, "lab.UploadSeq", Upload(master, title))["edit_fumen_id"]}};
    };
    const auto titles = [&](int rank, int term) {
        std::string joined;
        const Json result = Do(me, "lab.GetRankSeqInfo", {{"rank", rank}, {"term", term}});
        for (const Json& entry : result["fumen_rank_list"]) joined += entry["fumen_name"];
        return joined;
    };
    const Json a = upload("A"), b = upload("B");
    upload("C");
    Do(me, "lab.LikeSeq", a);
    Do(SignUp(), "lab.LikeSeq", a);
    clock.Advance(2 * kDay);
    // This player liked A two days ago. The second like adds nothing today, which is why the day's
    // ranking below holds B alone, while A still leads the longer term.
    Do(me, "lab.LikeSeq", a);
    Do(me, "lab.LikeSeq", b);
    upload("D");
    // The first three charts were uploaded at the same moment, and the later upload still comes
    // first.
    EXPECT_EQ(titles(1, 2), "DCBA");
    EXPECT_EQ(titles(1, 3), "D");
    EXPECT_EQ(titles(4, 2), "AB");
    EXPECT_EQ(titles(4, 3), "B");
    // Two whole days have passed since the start, so midnight is again 15 hours away. The day's
    // ranking empties with the service's date and not 24 hours after the like.
    clock.Advance(15 * 3600 - 1);
    EXPECT_EQ(titles(4, 3), "B");
    clock.Advance(1);
    EXPECT_EQ(titles(4, 3), "") << "the service's day has ended";
    EXPECT_EQ(titles(4, 2), "AB");
}

TEST_F(Desk, AVotedLevelIsRoundedToATenth) {
    const Json chart = {{"fumen_id", Do(me, "lab.UploadSeq", Upload(master, "A"))["edit_fumen_id"]}};
    for (const int level : {50, 60, 60}) {
        Json vote = chart;
        vote["level"] = level;
        Do(SignUp(), "lab.EvalLevelSeq", vote);
    }
    // Levels are in tenths: the mean of 50, 60 and 60 is 56.67, which becomes 57, or level 5.7.
    EXPECT_EQ(Do(me, "lab.GetSeqInfo", chart)["fumen_list"]["eval_level"], 57);
}

TEST_F(Desk, StrangersShareARoomUntilItIsFullOrOld) {
    const auto join = [&](const User& user) {
        return Do(user, "matching.JoinMusicRandomRoom", {{"music_type", 2}});
    };
    const Json room = join(me);
    // A room has four seats. These three join the first player, and the fifth stranger gets a new
    // room.
    for (int seat = 1; seat < 4; ++seat) EXPECT_EQ(join(SignUp()), room);
    const Json second = join(SignUp());
    EXPECT_NE(second["room_id"], room["room_id"]);
    // The second room still has free seats but is a minute old, and so takes nobody in any more.
    clock.Advance(kMinute);
    EXPECT_NE(join(SignUp())["room_id"], second["room_id"]);
}

TEST_F(Desk, AnAdvertBonusIsGivenThreeTimesADay) {
    const Json bonus = {{"kind", 1}, {"target_data", ""}};
    // Uses up the day's three bonuses. The fourth request is refused, and a day later the bonus is
    // offered again.
    for (int time = 0; time < 3; ++time) Do(me, "video.GetChanceTimeBonus", bonus);
    EXPECT_TRUE(Refused(kNotOffered, me, "video.GetChanceTimeBonus", bonus));
    clock.Advance(kDay);
    EXPECT_EQ(Do(me, "video.CheckVideoTerm", bonus)["1"]["disp_flg"], 1);
}

}  // namespace
}  // namespace Server
