#include "net/api/User.h"
#include "net/api/UserHistory.h"
#include "net/api/UserSettings.h"
#include "net/api/tests/GoldenPieces.h"

namespace Zentile::GameRequest::Golden {
namespace {

// What several commands share. What a piece becomes when it is read has its name with "Read".

const std::string kProfile =
    R"("player_id": "P7", "name": "Aoi", "comment": "hi", "lv": 2, "cap_lv": 99, "own_exp": 30,
       "max_exp": 400, "regist_time": 1001, "last_login_time": 1002, "last_comment_time": 1003)";
const std::string kProfileRead =
    R"({"Identifier": "P7", "Name": "Aoi", "Comment": "hi", "Level": 2, "LevelCapacity": 99,
        "Experience": 30, "ExperienceCapacity": 400, "RegistedDate": "@1001", "LastLoginDate": "@1002",
        "LastCommentDate": "@1003"})";
const std::string kStamina =
    R"("stamina": 8, "max_stamina": 25, "stamina_updated_time": 1000, "stamina_recovery_time": 1300)";
const std::string kStaminaRead = R"({"Current": 8, "Capacity": 25, "UpdatedDate": "@1000", "Latency": 300})";
const std::string kOwned =
    R"("item_list": [{"item_id": 3, "count": 50, "deadline": 2000},
                     {"item_id": 4, "count": 6, "deadline": -1}])";
const std::string kOwnedRead = R"([{"Item": 3, "Count": 50, "Deadline": "@2000"}, {"Item": 4, "Count": 6}])";
const std::string kMarker =
    R"([{"marker_id": 48, "title": "T", "comment": "C", "open_flg": 1, "accessibility": 2, "priority": 5,
         "start_date": 1001, "end_date": -1}])";
const std::string kMarkerRead =
    R"([{"Identifier": 48, "Title": "T", "Comment": "C", "Accessibility": 1, "Visibility": 2,
         "Priority": 5, "StartDateTime": "@1001", "EndDateTime": "@-1"}])";

}  // namespace

std::vector<Case> UserCases() {
    return {
        // User: profile, stamina, possessions
        {.command = "user.GetSelfProfile",
         .call = User::GetSelfProfile,
         .reply = "{" + kProfile + ", " + kStamina + ", " + kOwned + "}",
         .contents = R"({"account": )" + kProfileRead + R"(, "stamina": )" + kStaminaRead + R"(, "items": )" +
                     kOwnedRead + "}",
         .failure = R"({"account": {}, "stamina": {}})",
         .rules = {{"item_list", NoDataIfUnusable}}},
        {.command = "user.GetProfile",
         .call = [] { return User::GetProfile({}); },
         .params = R"({"player_id": ""})",
         .reply = R"({"user_data": {)" + kProfile + "}}",
         .contents = kProfileRead,
         .failure = "{}",
         .rules = {{"user_data", FailsIfAbsent | NoDataIfUnusable}}},
        {.command = "user.GetStaminaData",
         .call = User::GetStaminaData,
         .reply = "{" + kStamina + "}",
         .contents = kStaminaRead,
         .failure = "{}",
         .variants = {Replacing("1300", "940").Changes("300", "-60")}},
        {.command = "user.RecoveryStamina",
         .call = [] { return User::RecoveryStamina(200, User::ItemKind::Id); },
         .params = R"({"value": 200, "item_kind": 1})",
         .reply = R"({"recovery_stamina": 9})",
         .contents = "9",
         .failure = "0"},
        {.command = "user.SetUserName",
         .call = [] { return User::SetUserName("あおい"); },
         .params = R"({"name": "あおい"})"},
        {.command = "user.GetUserItemData",
         .call = User::GetUserItemData,
         .reply = "{" + kOwned + "}",
         .contents = kOwnedRead,
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"item_list", NoDataIfUnusable | MayBeLeftOut}},
         .variants = {Replacing("2000", "0").Changes("@2000", "@0")}},
        {.command = "user.GetMarker",
         .call = User::GetMarker,
         .reply = R"({"marker_info_list": )" + kMarker + R"(, "long_marker_info_list": )" + kMarker + "}",
         .contents = R"({"markers": )" + kMarkerRead + R"(, "holdMarkers": )" + kMarkerRead + "}",
         .failure = "{}",
         .rules = {{"marker_info_list", NoDataIfUnusable}, {"long_marker_info_list", NoDataIfUnusable}},
         .variants = {Replacing(R"({"marker_info_list": [{"marker_id": 48)",
                                R"({"marker_info_list": [{"marker_id": 3)")
                          .Changes(R"({"markers": [{"Identifier": 48)", R"({"markers": [{"Identifier": 3)")}},
        {.command = "user.ExchangeItem",
         .call = [] { return User::ExchangeItem(5, 2); },
         .params = R"({"convert_id": 5, "count": 2})",
         .reply = R"({"exchange_item_list": [{"item_id": 3, "count": 50, "deadline": 2000}]})",
         .contents = R"([{"Item": 3, "Count": 50}])",
         .rules = {{"exchange_item_list", NoDataIfUnusable}, {"deadline", Ignored}}},
        {.command = "user.ExchangeCoinDetail",
         .call = [] { return User::ExchangeCoinDetail(5); },
         .params = R"({"convert_id": 5})",
         .reply =
             R"({"cost_zBlock": 1, "zBlock_record_point": 2, "zBlock_free_point": 3, "convert_coin": 4,
                 "coin_record_point": 5, "coin_free_point": 6})",
         .contents =
             R"({"AllBlock": 1, "PaidBlock": 2, "FreeBlock": 3, "AllCoin": 4, "CoinPaid": 5, "CoinFree": 6})"},
        {.command = "user.CheckStamina",
         .call = [] { return User::CheckStamina("F1"); },
         .params = R"({"fumen_id": "F1"})",
         .reply = R"({"play_flg": 1, "shortage_stamina": 3})",
         .contents = R"({"IsSufficient": true, "Shortage": 3})",
         .failure = "{}",
         .rules = {{"play_flg", TrueIfOne}}},
        {.command = "user.CheckRandomMatchingStamina",
         .call = [] { return User::CheckRandomMatchingStamina(4); },
         .params = R"({"random_matching_id": 4})",
         .reply = R"({"play_flg": 1, "shortage_stamina": 3})",
         .contents = R"({"IsSufficient": true, "Shortage": 3})",
         .failure = "{}",
         .rules = {{"play_flg", TrueIfOne}}},

        // User: settings
        {.command = "user.GetPlayTiming",
         .call = [] { return User::GetPlayTiming("model"); },
         .params = R"({"device_type": "model"})",
         .reply =
             R"({"streaming_play_timing": 1, "download_play_timing": 2, "streaming_display_timing": 3,
                 "download_display_timing": -4})",
         .contents =
             R"({"JudgeOffsetStreaming": 1, "JudgeOffsetDownload": 2, "DrawOffsetStreaming": 3,
                 "DrawOffsetDownload": -4})",
         .mayHaveNothing = true},
        {.command = "user.GetSettings",
         .call = User::GetSettings,
         .reply =
             R"({"setting_bgm": "B",
                 "setting_info_list": [{"key": "judge_errors_visibility", "value": 8},
                                       {"key": "streaming_draw_offset", "value": 2},
                                       {"key": "download_draw_offset", "value": 3},
                                       {"key": "streaming_judge_offset", "value": -4},
                                       {"key": "download_judge_offset", "value": 5},
                                       {"key": "marker", "value": 48}, {"key": "touch_range", "value": 6},
                                       {"key": "combo_visibility", "value": 1}]})",
         .contents =
             R"({"SettingBgm": "B", "JudgeErrors": 8, "DrawOffsetStreaming": 2, "DrawOffsetDownload": 3,
                 "JudgeOffsetStreaming": -4, "JudgeOffsetDownload": 5, "Marker": 48, "TouchRange": 6,
                 "ComboCount": 1})",
         .failure = "{}",
         .rules = {{"setting_info_list", NoDataIfUnusable}},
         .variants = {Replacing("}]", R"(}, {"key": "touch_range", "value": 7}])")
                          .Changes(R"("TouchRange": 6)", R"("TouchRange": 7)"),
                      Replacing(R"("marker")", R"("Marker")").Changes(R"("Marker": 48, )", "")}},
        {.command = "user.SetSettings",
         .call =
             [] {
                 return User::SetSettings({.JudgeOffsetStreaming = -4,
                                           .JudgeOffsetDownload = 5,
                                           .DrawOffsetStreaming = 2,
                                           .DrawOffsetDownload = 3,
                                           .Marker = 48,
                                           .TouchRange = 6,
                                           .SettingBgm = "B",
                                           .JudgeErrors = Visibility::Invisible});
             },
         .params =
             R"({"setting_list": [{"key": "streaming_draw_offset", "value": 2},
                                  {"key": "download_draw_offset", "value": 3},
                                  {"key": "streaming_judge_offset", "value": -4},
                                  {"key": "download_judge_offset", "value": 5},
                                  {"key": "combo_visibility", "value": 0}, {"key": "marker", "value": 48},
                                  {"key": "touch_range", "value": 6},
                                  {"key": "judge_errors_visibility", "value": 1}]})"},
        {.command = "user.GetMatchingSettings",
         .call = User::GetMatchingSettings,
         .reply = R"({"matching_setting_info_list": [{"key": "user_status_setting", "value": 1}]})",
         .contents = R"({"DisclosureStatus": 1})",
         .failure = "{}",
         .rules = {{"matching_setting_info_list", NoDataIfUnusable}}},
        {.command = "user.SetMatchingSettings",
         .call = [] { return User::SetMatchingSettings({1}); },
         .params = R"({"matching_setting_list": [{"key": "user_status_setting", "value": 1}]})"},

        // User: login bonuses and past plays
        {.command = "user.GetLoginBonusInfo",
         .call = User::GetLoginBonusInfo,
         .reply =
             R"({"login_bonus_info_list": [{"login_bonus_id": 1, "login_bonus_title": "T",
                                            "design_path": "D",
                                            "login_bonus_detail": [{"detail_id": 2, "item_id": 3,
                                                                    "num": 4}], "start_date": 1001,
                                            "end_date": 1002}]})",
         .contents =
             R"([{"Identifier": 1, "Title": "T", "DesignPath": "D",
                  "Items": [{"Identifier": 2, "ItemId": 3, "ItemCount": 4}], "BeginDateTime": "@1001",
                  "EndDateTime": "@1002"}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"login_bonus_info_list", NoDataIfUnusable | MayBeLeftOut}}},
        {.command = "user.CheckLoginBonus",
         .call = User::CheckLoginBonus,
         .reply = R"({"login_bonus_get_flg": 1})",
         .contents = "true",
         .failure = "false",
         .rules = {{"login_bonus_get_flg", TrueIfOne}}},
        {.command = "user.SetLoginBonus",
         .call = User::SetLoginBonus,
         .reply = R"({"step_list": [{"login_bonus_id": 1, "step": 2}]})",
         .contents = R"([{"Identifier": 1, "ItemId": 2}])",
         .mayHaveNothing = true,
         .rules = {{"step_list", NoDataIfUnusable | MayBeLeftOut}}},
        {.command = "user.GetRecitalIdList",
         .call = User::GetRecitalIdList,
         .reply = R"({"recital_id_list": [)" + kLooseGuid + R"(, "", 12]})",
         .contents = "[" + kLooseGuid + R"(, "12"])",
         .mayHaveNothing = true,
         .rules = {{"recital_id_list", NoDataIfUnusable | NullIfLeftOut}}},
        {.command = "user.GetRecitalDataList",
         .call = [] { return User::GetRecitalDataList(std::vector{Session(), SerializableGuid("")}); },
         .params = R"({"recital_id_list": [{"recital_id": )" + kGuid + R"(}, {"recital_id": ""}]})",
         .reply = R"({"recital_data_list": [{"recital_id": "AS-SENT", "fumen_id": )" + kLooseGuid +
                  R"(, "music_id": 7, "basic_score": 800000, "bonus_score": 50000, "rating": 6,
                     "clear": true, "combo": 321, "fullcombo": true, "play_date": 1001,
                     "judgements": [{"note": 12, "index": 1, "lane": 9, "timing": 5000, "judge": 6,
                                     "difference": 40, "judge_point_timing": 5040}]}]})",
         .contents = R"([{"Session": "AS-SENT", "Fumen": )" + kGuid +
                     R"(, "Music": 7, "PlayDate": "@1001",
                        "Result": {"BasicScore": 800000, "BonusScore": 50000, "Rating": 6, "IsClear": true,
                                   "Combo": 321, "IsFullCombo": true},
                        "Judgements": [{"Note": 12, "PointIndex": 1, "Lane": 9, "Position": 5000,
                                        "Result": {"Judgement": 6, "JudgeError": 40,
                                                   "JudgePosition": 5040}}]}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"recital_data_list", NoDataIfUnusable | MayBeLeftOut}},
         .variants = {Replacing(kLooseGuid, R"("no guid")").Changes(kGuid, kZeroGuid),
                      Replacing(R"("clear": true)", R"("clear": false)").Changes(R"("IsClear": true,)", "")}},
    };
}

}  // namespace Zentile::GameRequest::Golden
