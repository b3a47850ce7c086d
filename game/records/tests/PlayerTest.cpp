/*
 * Follows the player's own state from the server's replies to what the game reads: stamina that
 * goes on recovering between replies, possessions, the level table and the play options. The tests
 * script the replies, set the clock by hand and step frames, since recovery is credited as frames
 * run.
 */
#include "records/local/CacheAssets.h"
#include "records/player/PlayConfigProperty.h"
#include "records/player/PlayerLevelRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/store/ItemAttributeRecords.h"
#include "records/tests/RecordsFixture.h"

using namespace Engine;
using testing::ElementsAre;

namespace Zentile::Testing {
namespace {

/// The sample player has 5 of 10 points of stamina when the clock starts, and gains one a minute.
using Player = RecordsFixture;

TEST_F(Player, ARefreshPublishesAccountStaminaAndPossessionsInThisOrder) {
    std::vector<std::string> heard;
    // Subscribed in the reverse of the expected order, so the order heard comes from the refresh
    // and not from the subscriptions.
    PlayerProperty::OnChangePossesions().Subscribe(Process(), [&] { heard.push_back("items"); });
    PlayerProperty::OnChangeStamina().Subscribe(
        Process(), [&](int stamina) { heard.push_back(std::to_string(stamina)); });
    PlayerProperty::OnChangeProperty().Subscribe(
        Process(), [&](const auto& account) { heard.push_back(account->Name); });
    // The item catalogue comes first because counting by ability depends on it.
    ASSERT_TRUE(Await(ItemAttributeRecords::Reset()) && Await(PlayerProperty::Reset()));
    EXPECT_THAT(heard, ElementsAre("ゼン", "5", "items"));

    EXPECT_EQ(PlayerProperty::Count(5), 3);
    EXPECT_EQ(PlayerProperty::Count(ItemAbility::Recovery), 7);
    EXPECT_EQ(PlayerProperty::Count(EmbeddedItemCode::Coin), 16);
    EXPECT_EQ(PlayerProperty::Count(ItemAbility::Coin), 0) << "the catalogue does not list that item";
}

TEST_F(Player, StaminaComesBackForAllTheTimeThatPassedAndNoMore) {
    const DateTime start = DateTime::FromUnixSeconds(1'767'225'600);
    const auto staminaAt = [&](double seconds, int frames) {
        App().clock.SetUtcNow(start.AddSeconds(seconds));
        for (int frame = 0; frame < frames; ++frame) App().Step(0);
        return PlayerProperty::Stamina();
    };
    ASSERT_TRUE(Await(PlayerProperty::Reset()));
    std::vector<int> heard;
    PlayerProperty::OnChangeStamina().Subscribe(Process(), [&](int stamina) { heard.push_back(stamina); });

    EXPECT_EQ(staminaAt(59.9, 9), 5);
    EXPECT_EQ(staminaAt(60, 9), 6);
    EXPECT_EQ(staminaAt(-3600, 9), 6) << "the device's clock was set back";
    // Points fell due at 120 and 180 seconds. The single frame credits the first and the next nine
    // add the other.
    EXPECT_EQ(staminaAt(230, 1), 7) << "one point a frame";
    EXPECT_EQ(staminaAt(230, 9), 8);
    // The recovery time moves on by whole minutes, to 180 and not to 230. The 50 seconds left over
    // count towards the next point, which is why 240 is enough for 9.
    EXPECT_EQ(PlayerProperty::LastSelfRecovery(), start.AddSeconds(180));
    EXPECT_EQ(staminaAt(240, 9), 9) << "the pause cost nothing";
    EXPECT_EQ(staminaAt(9999, 9), 10);
    EXPECT_THAT(heard, ElementsAre(6, 7, 8, 9, 10));

    // A refresh takes the server's figure even when it is lower than the 10 reached here.
    staminaAt(0, 0);
    ASSERT_TRUE(Await(PlayerProperty::Reset()));
    EXPECT_EQ(PlayerProperty::Stamina(), 5);
}

TEST_F(Player, AWrongClockAndAGameHiddenDuringTheRequestNeitherAddNorCostStamina) {
    constexpr std::int64_t kReplied = 1'767'225'600;
    // The next point is 10 seconds away.
    Server().AnswerWhole("user.GetSelfProfile", fmt::format(R"({{"timestamp": {}, "result": {{"stamina": 3,
        "max_stamina": 99, "item_list": [], "stamina_updated_time": {}, "stamina_recovery_time": {}}}}})",
                                                            kReplied, kReplied - 50, kReplied + 10));
    // The device's clock may be far off, so the wait has to be taken from the reply's own
    // timestamp, 10 seconds before the recovery time.
    for (const double error : {0, 40'000, -40'000}) {
        for (const int minutesHidden : {0, 10}) {
            SCOPED_TRACE(fmt::format("{} s off, {} min hidden", error, minutesHidden));
            App().clock.SetUtcNow(DateTime::FromUnixSeconds(kReplied).AddSeconds(error));
            const Task<bool> refresh = PlayerProperty::Reset();
            App().clock.Advance(60 * minutesHidden);
            ASSERT_TRUE(Await(refresh));
            App().clock.Advance(5);
            for (int frame = 0; frame < 20; ++frame) App().Step(0);
            // With 10 minutes hidden, 605 seconds have passed since the request. Points at 10, 70
            // and so on up to 550 make 10, so 3 becomes 13. The 6 seconds below pass the next
            // mark, at 610.
            EXPECT_EQ(PlayerProperty::Stamina(), 3 + minutesHidden);
            App().Step(6);
            EXPECT_EQ(PlayerProperty::Stamina(), 4 + minutesHidden);
        }
    }
}

TEST_F(Player, StaminaIgnoresZonesAndDaylightSavingWhileDatesFollowThem) {
    // In New York the clocks leap from 2:00 to 3:00 half a minute later.
    const DateTime start = DateTime::FromCivil({2026, 3, 8, 6, 59, 30}, 0);
    Server().Answer("user.GetSelfProfile", fmt::format(R"({{"stamina": 0, "max_stamina": 99, "item_list": [],
        "stamina_updated_time": {}, "stamina_recovery_time": {}}})",
                                                       start.UnixSeconds(), start.UnixSeconds() + 60));
    for (const auto& [zone, hour] :
         {std::pair{"Asia/Tokyo", 15}, {"Asia/Kolkata", 12}, {"America/New_York", 1}}) {
        App().clock.SetLocalZone(TimeZone(zone));
        App().clock.SetUtcNow(start);
        ASSERT_TRUE(Await(PlayerProperty::Reset()));
        EXPECT_EQ(PlayerProperty::LastSelfRecovery().Civil().hour, hour) << zone;
        // Points fall due after 60 and 120 seconds. Reckoning in New York's civil time would add
        // the skipped hour, 60 points too many.
        App().clock.Advance(130);
        App().StepFrames(9);
        EXPECT_EQ(PlayerProperty::Stamina(), 2) << zone;
    }
}

TEST_F(Player, ARecoveryGivesItsAmountWhetherOrNotTheStaminaCanBeFetched) {
    const auto recover = [&] {
        return Await(PlayerProperty::Recovery(5, GameRequest::User::ItemKind::Id)).Contents;
    };
    ASSERT_TRUE(Await(PlayerProperty::Reset()));
    Server().Refuse("user.RecoveryStamina", 500);
    EXPECT_EQ(recover(), 0);

    Server().Answer("user.RecoveryStamina", R"({"recovery_stamina": 10})");
    // The first reply has no result and the second lacks the stamina fields. Either way the
    // recovery itself succeeded, so its 10 is reported and the known stamina stays 5.
    for (const char* reply : {R"({"resultCode": 200})", R"({"resultCode": 200, "result": {"ssid": "s"}})"}) {
        Server().AnswerWhole("user.GetStaminaData", reply);
        EXPECT_EQ(recover(), 10);
        EXPECT_EQ(PlayerProperty::Stamina(), 5) << reply;
    }

    Server().Answer("user.GetStaminaData", R"({"stamina": 15, "max_stamina": 10})");
    EXPECT_EQ(recover(), 10);
    // Stamina above the maximum stays as it is; the frames neither cut it to 10 nor add to it.
    App().StepFrames(9);
    EXPECT_EQ(PlayerProperty::Stamina(), 15);
}

TEST_F(Player, PredictionsWalkTheLevelTable) {
    ASSERT_TRUE(Await(PlayerLevelRecords::Reset()));
    // The sample's levels take 100, 200 and 300 points. Taking 250 from level 3 with 10 leaves
    // -240; level 2 gives back 200 and level 1 another 100, which makes 60. Below level 1 the debt
    // is kept, and a level far past the table drops to the last one, 300 - 1 = 299.
    const std::tuple<LevelProperty, int, LevelProperty> cases[] = {
        {{3, 10}, -10, {3, 0}},
        {{3, 10}, -30, {2, 180}},
        {{3, 10}, -250, {1, 60}},
        {{1, 5}, -30, {0, -25}},
        {{1, 100}, 0, {1, 100}},
        {{1, 90}, 215, {3, 5}},
        {{2'000'000'000, 0}, -1, {3, 299}},
    };
    for (const auto& [status, experience, expected] : cases)
        EXPECT_EQ(PlayerLevelRecords::Predict(status, experience), expected) << experience;
    EXPECT_EQ(PlayerLevelRecords::Get(4), 0);
}

using Config = PlayConfigProperty;

TEST_F(Player, TheServersOptionsJoinTheDevicesOwnTiming) {
    Config::SetDisplayJudgeOffsetLevel(-3);
    Config::SetDisplayDrawOffsetLevel(-101);
    ASSERT_TRUE(Await(Config::Reset()));
    EXPECT_EQ(CacheAssets::Load("Play/Config"),
              R"({"draw_offset_level":-100,"judge_offset_level":-3,"default_draw_offset_level":6,)"
              R"("default_judge_offset_level":5,"touch_range":100,"combo_visibility":1,)"
              R"("judge_errors_visibility":0,"marker":9,"matching_disclosure_setting":1})");

    Restart();
    // Both offsets are four times the sum of the device's level and the server's default: (-3 + 5)
    // * 4 = 8 and, with -101 limited to -100, (-100 + 6) * 4 = -376.
    EXPECT_EQ(Config::JudgeOffset(), 8);
    EXPECT_EQ(Config::DrawOffset(), -376);
    EXPECT_EQ(Config::TouchExpansion(), 336);
    EXPECT_EQ(Config::Marker(), 9);
    EXPECT_EQ(Config::ComboVisibility(), Visibility::Invisible);
    EXPECT_EQ(Config::JudgeErrorsVisibility(), Visibility::Visible);
    EXPECT_TRUE(Config::IsDisclosuredAccount());
}

TEST_F(Player, OptionsReachTheFileOnlyAfterTheServerTookThemAll) {
    Config::SetDisplayJudgeOffsetLevel(7);
    Config::SetIsDisclosuredAccount(true);
    Server().Answer("user.SetSettings");
    Server().Refuse("user.SetMatchingSettings", 500);
    // The first command is accepted and the second refused, so the file must stay unwritten
    // although the server has already taken part of the options.
    EXPECT_FALSE(Await(Config::Save(true)));
    EXPECT_EQ(CacheAssets::Load("Play/Config"), "");
    EXPECT_THAT(Json(Server().Exchanges()[0].Params()).ToText(),
                testing::HasSubstr(R"("streaming_judge_offset","value":7)"));
    EXPECT_THAT(Json(Server().Exchanges()[1].Params()).ToText(), testing::HasSubstr(R"("value":1)"));

    Server().Answer("user.SetMatchingSettings");
    EXPECT_TRUE(Await(Config::Save(true)));
    EXPECT_NE(CacheAssets::Load("Play/Config"), "");
    BlockWrites("Play/Config");
    // Result is read without waiting: Save(false) is finished at once, and a file that cannot be
    // written makes it fail.
    EXPECT_FALSE(Config::Save(false).Result());
}

TEST_F(Player, ARefreshThatIsUnderWayDoesNotUndoWhatIsSaved) {
    for (const char* command : {"user.SetSettings", "user.SetMatchingSettings"}) Server().Answer(command);
    // Starts as a failure so that the test cannot pass if the script below does not run.
    Task<bool> save = Done(false);
    // The player's change and its save happen while the refresh waits for this reply, which still
    // carries the old value 1. The refresh must leave the newer 0 alone.
    Server().Script("user.GetMatchingSettings", [&](const JsonObject&) {
        Config::SetIsDisclosuredAccount(false);
        save = Config::Save(true);
        return Net::Testing::ScriptedServer::Success(
            R"({"matching_setting_info_list": [{"key": "user_status_setting", "value": 1}]})");
    });
    ASSERT_TRUE(Await(Config::Reset()));
    EXPECT_TRUE(Await(save));
    EXPECT_THAT(Json(Server().Exchanges().back().Params()).ToText(), testing::HasSubstr(R"("value":0)"));
    EXPECT_FALSE(Config::IsDisclosuredAccount());
}

}  // namespace
}  // namespace Zentile::Testing
