#include "net/api/Matching.h"
#include "net/api/Stage.h"
#include "net/api/Video.h"
#include "net/api/tests/GoldenPieces.h"

namespace Zentile::GameRequest::Golden {
namespace {

// What several commands share. What a piece becomes when it is read has its name with "Read".

const std::string kReward =
    R"("get_exp": 120, "up_lv": 2, "result_time": 1001, "review_flag": 1,
       "reward_list": [{"id": 4, "count": 30, "method": 1, "limit_flg": 5, "box_type": 3}],
       "mission_list": [{"id": 9, "title": "M", "progress": 6, "quota": 7, "status": 1, "tag_type": 2,
                         "new_flag": 1}])";
const std::string kRewardRead =
    R"("AcquisitionGrowth": {"Experience": 120, "Level": 2}, "PlayDate": "@1001",
       "IsDisplayableReview": true,
       "UpdatedMissions": [{"Identifier": 9, "Title": "M", "Progress": 6, "Quota": 7, "Status": 1,
                            "TagType": 2, "IsNew": true}])";
const std::string kBoxesRead =
    R"([{"AcquisitionPacket": {"Item": 4, "Count": 30, "Acquisition": 1}, "OverflowCount": 5, "Rarity": 3}])";
const std::string kRoom =
    R"("container_address": "hub:5000", "container_port": 12345, "elb_url": "front", "room_id": "R1")";
const std::string kRoomRead =
    R"("ContainerEntryPoint": "hub:5000", "ServerEntryPoint": "front", "SecureConnection": true)";
const std::string kPlay =
    R"({"recital_id": )" + kGuid +
    R"(, "player_id": "P1", "music_id": 7, "fumen_id": "F1", "basic_score": 800000, "bonus_score": 50000,
       "rating": 6, "clearFlg": true, "combo": 321, "fullComboFlg": false,
       "judgements": [{"note": 12, "index": 1, "judge": 6, "judge_point": 5000000000,
                       "timing": 5000000040}]})";

const Rules kRewardFlags{{"review_flag", TrueIfPositive}, {"new_flag", TrueIfPositive}};

template <class Submit>
auto SubmitPlay(Submit submit) {
    const JudgedPlayPoint point{.Note = 12,
                                .Lane = Lane::Lane9,
                                .PointIndex = 1,
                                .Position = 5'000'000'000,
                                .Result = {Judgement::LateGreat, 40, 5'000'000'040}};
    return submit(Session(), {.Identifier = "F1", .Music = 7},
                  PlayResult(800'000, 50'000, ScoreRank::S, true, 321, false), std::span(&point, 1));
}

}  // namespace

std::vector<Case> StageCases() {
    return {
        // Stage
        {.command = "stage.StartStage",
         .call = [] { return Stage::StartStage(7, "F1", PlayEntryMode::Tutorial); },
         .params = R"({"music_id": 7, "fumen_id": "F1", "game_mode": 2})",
         .reply = R"({"recital_id": "AS-SENT"})",
         .contents = R"("AS-SENT")",
         .failure = R"("")"},
        {.command = "stage.StartMultiStage",
         .call = [] { return Stage::StartMultiStage(7, "F1", "R1", PlayEntryMode::Free); },
         .params = R"({"music_id": 7, "fumen_id": "F1", "room_id": "R1", "game_mode": 1})",
         .reply = R"({"recital_id": "AS-SENT"})",
         .contents = R"("AS-SENT")",
         .failure = R"("")"},
        {.command = "stage.StartRandomMultiStage",
         .call = [] { return Stage::StartRandomMultiStage(7, "F1", "R1"); },
         .params = R"({"music_id": 7, "fumen_id": "F1", "room_id": "R1"})",
         .reply = R"({"recital_id": "AS-SENT"})",
         .contents = R"("AS-SENT")",
         .failure = R"("")"},
        {.command = "stage.Result",
         .call = [] { return SubmitPlay(Stage::Result); },
         .params = kPlay,
         .reply = "{" + kReward + "}",
         .contents = "{" + kRewardRead + R"(, "ItemDrops": )" + kBoxesRead + "}",
         .rules = kRewardFlags},
        {.command = "stage.ResultMulti",
         .call = [] { return SubmitPlay(Stage::ResultMulti); },
         .params = kPlay,
         .reply = "{" + kReward + R"(, "multi_reward_list": [{"id": 3, "count": 40, "grade": 5}]})",
         .contents = "{" + kRewardRead + R"(, "Rewards": )" + kBoxesRead +
                     R"(,
                        "CooperationBonusRewards": [{"AcquisitionPacket": {"Item": 3, "Count": 40},
                                                     "Rarity": 5}]})",
         .rules = kRewardFlags},
        {.command = "stage.UseSkipTicket",
         .call = [] { return Stage::UseSkipTicket(7, "F1"); },
         .params = R"({"music_id": 7, "fumen_id": "F1"})",
         .reply = "{" + kReward + "}",
         .contents = "{" + kRewardRead + R"(, "ItemDrops": )" + kBoxesRead + "}",
         .rules = kRewardFlags},
        {.command = "stage.Cancel",
         .call = [] { return Stage::Cancel(SerializableGuid("no guid")); },
         .params = R"({"recital_id": )" + kZeroGuid + "}"},
        {.command = "stage.GetUnfinishedStage",
         .call = Stage::GetUnfinishedStage,
         .params = R"({"player_id": "P1", "device_id": "D1"})",
         .reply = R"({"continue_flg": 1, "recital_id": "AS-SENT", "game_mode": 3, )" + kChart + "}",
         .contents =
             R"({"continuable": true, "session": "AS-SENT", "entryMode": 3, "fumen": {)" + kChartRead + "}}",
         .failure = "{}",
         .rules = WithChartFlags({{"continue_flg", TrueIfOne}})},
        {.command = "stage.SetReview",
         .call = [] { return Stage::SetReview(Stage::ReviewKind::Contact); },
         .params = R"({"push_kind": 2})"},

        // Matching
        {.command = "matching.CreateFriendRoom",
         .call = [] { return Matching::CreateFriendRoom(7, "F1"); },
         .params = R"({"music_id": 7, "fumen_id": "F1"})",
         .reply = "{" + kRoom + "}",
         .contents = "{" + kRoomRead + R"(, "Identifier": "R1"})",
         .rules = {{"container_port", Ignored}}},
        {.command = "matching.JoinFriendRoom",
         .call = [] { return Matching::JoinFriendRoom("R9", 7); },
         .params = R"({"room_id": "R9", "music_id": 7})",
         .reply = "{" + kRoom + "}",
         .contents = "{" + kRoomRead + R"(, "Identifier": "R9"})",
         .rules = {{"container_port", Ignored}, {"room_id", Ignored}}},
        {.command = "matching.JoinRandomRoom",
         .call = [] { return Matching::JoinRandomRoom(7); },
         .params = R"({"music_id": 7})",
         .reply = "{" + kRoom + "}",
         .contents = "{" + kRoomRead + R"(, "Identifier": "R1"})",
         .rules = {{"container_port", Ignored}}},
        {.command = "matching.JoinMusicRandomRoom",
         .call = [] { return Matching::JoinMusicRandomRoom(4); },
         .params = R"({"music_type": 4})",
         .reply = "{" + kRoom + R"(, "fumen_id": "F1", "music_id": 7})",
         .contents = R"({"Room": {)" + kRoomRead + R"(, "Identifier": "R1"}, "Fumen": "F1", "Music": 7})",
         .rules = {{"container_port", Ignored}}},
        {.command = "matching.GetRandomMatchingInfo",
         .call = Matching::GetRandomMatchingInfo,
         .reply =
             R"({"random_matching_info": [{"random_matching_id": 4, "random_matching_contents": "T",
                                           "use_stamina": 5}]})",
         .contents = R"([{"Identifier": 4, "Title": "T", "ConsumedStamina": 5}])",
         .mayHaveNothing = true,
         .rules = {{"random_matching_info", NoDataIfUnusable | MayBeLeftOut}}},

        // Video
        {.command = "video.CheckVideoTerm",
         .call = [] { return Video::CheckVideoTerm({}); },
         .params = R"({"target_data": null})",
         .reply = R"({"1": {"kind": 3, "disp_flg": 1}})",
         .contents = R"({"IsValidFreePlay": true})",
         .failure = "{}",
         .rules = {{"disp_flg", TrueIfOne}},
         .variants = {Replacing(R"("kind": 3)", R"("kind": 1)").Changes("FreePlay", "Recovery"),
                      Replacing(R"("1")", R"(" +12 ")").ChangesNothing(),
                      Replacing(R"("1")", R"("-1")").ChangesNothing(),
                      Replacing(R"("1")", R"("status")").Changes(R"("IsValidFreePlay": true)", ""),
                      Replacing(R"("1")", R"("2147483648")").Changes(R"("IsValidFreePlay": true)", ""),
                      Replacing("}}", R"(}, "2": {"kind": 3, "disp_flg": 0}})").Fails()}},
        {.command = "video.CheckVideoTerm",
         .call = [] { return Video::CheckVideoTerm(Session()); },
         .params = R"({"target_data": )" + kGuid + "}",
         .reply = R"({"0": {"kind": 2, "disp_flg": 1}, "1": {"kind": 1, "disp_flg": 1}})",
         .contents = R"({"IsValidPromoteReward": true, "IsValidRecovery": true})",
         .failure = "{}"},
        {.command = "video.GetChanceTimeBonus",
         .call = Video::GetRecoveryStaminaBonus,
         .params = R"({"kind": 1, "target_data": ""})",
         .reply = R"({"recovery_stamina": 9})",
         .contents = "9",
         .failure = "0"},
        {.command = "video.GetChanceTimeBonus",
         .call = [] { return Video::GetRewardsBonus(Session()); },
         .params = R"({"kind": 2, "target_data": )" + kGuid + "}"},
        {.command = "video.GetChanceTimeBonus",
         .call = [] { return Video::GetFreePlayBonus("F1"); },
         .params = R"({"kind": 3, "target_data": "F1"})",
         .reply = R"({"recital_id": "AS-SENT"})",
         .contents = R"("AS-SENT")",
         .failure = R"("")"},
        {.command = "video.GetAdList",
         .call = [] { return Video::GetAdList(AdvertiseMode::LockPlay); },
         .params = R"({"ad_kind": 102})",
         .reply = R"({"ad_identifier": "unit", "ad_url": "movie"})",
         .contents = R"({"Mode": 102, "AdmobIdentifier": "unit", "EnterpriseSource": "movie"})"},
        {.command = "video.GetVideoURL",
         .call = [] { return Video::GetVideoURL(5); },
         .params = R"({"video_id": "samples"})",
         .reply = R"({"signedManifesto": "M", "token": "K"})",
         .contents = R"({"signedManifesto": "M", "token": "K"})",
         .failure = "{}"},
    };
}

}  // namespace Zentile::GameRequest::Golden
