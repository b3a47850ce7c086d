/*
 * Tables what the lab and festival commands should send, a sample reply for those that read one,
 * and the contents expected from it, as JSON text. Small pieces come first: a chart's evaluation
 * as the reply has it and as it is read, joined with the chart pieces from GoldenPieces.h. The
 * cases splice these into whole replies and contents, so the two forms of a piece must be changed
 * together. The festival lists take one more step, because their requests hand back raw JSON
 * entries that ReadEach turns into records. Expected contents follow Show, which drops plain
 * fields that are zero, false or empty.
 */
#include "net/api/Festival.h"
#include "net/api/Lab.h"
#include "net/api/LabLists.h"
#include "net/api/tests/GoldenPieces.h"
#include "play/testing/ChartBuilder.h"

namespace Zentile::GameRequest::Golden {
namespace {

// What several commands share. What a piece becomes when it is read has its name with "Read".

const std::string kEvaluation = R"("download_cnt": 11, "like_cnt": 12, "play_cnt": 13, "eval_level": 90)";
// UserLevel is a fraction over ten and is expected unreduced, so an eval_level of 90 gives "90/10"
// and not "9"; like_cnt ends up in FavoriteCount. Unlike kEvaluation, this text has braces of its
// own, because it stands as a whole value: after "evaluation" in a list entry, and alone as the
// contents of lab.GetSeqInfo. The reply form goes without them so that it can sit among other
// fields.
const std::string kEvaluationRead =
    R"({"DownloadCount": 11, "FavoriteCount": 12, "PlayCount": 13, "UserLevel": "90/10"})";
// In a reply the chart and evaluation fields lie side by side, while the record read from them
// keeps the two apart under "spec" and "evaluation". Neither string has outer braces: each case
// adds them, and can put more fields before the closing one, as lab.GetRankSeqInfo does with
// "count". These must stay below kEvaluation and kEvaluationRead, since strings at namespace scope
// are built in the order of their definitions within a file.
const std::string kLabEntry = kChart + ", " + kEvaluation;
const std::string kLabEntryRead = R"("spec": {)" + kChartRead + R"(}, "evaluation": )" + kEvaluationRead;

// Puts one copy in front of the result for count - 1, so Repeat(", 0", 2) gives ", 0, 0" and a
// count of 0 gives an empty string. The count must not be negative, as the recursion ends only at
// exactly 0. In the first upload case 118 copies follow "[0, 1", which makes a music_bar of 120
// numbers.
std::string Repeat(const std::string& text, int count) {
    return count == 0 ? "" : text + Repeat(text, count - 1);
}

/// The two festival lists come unread, and are read here as their cache does.
template <class Read>
Reply<std::vector<std::invoke_result_t<Read, Parser>>> ReadEach(Reply<Engine::JsonArray> reply, Read read) {
    // Both parameters are taken by value because this is a coroutine: they live in its frame
    // across the wait. With references, the temporary reply that a case's lambda passes in could
    // be gone by the time the wait ends.
    const auto raw = co_await reply;
    // The typed response starts from the result and message of the raw one, so a failed request
    // still reports its own failure after the conversion. Its element type is whatever read
    // returns for a Parser, which lets one template serve both festival lists.
    Net::Response<std::vector<std::invoke_result_t<Read, Parser>>> records(
        Net::Response<>{raw.Result, raw.Message});
    // Only the result and message went into the construction above, so this flag has to be carried
    // over by hand. An empty list and a reply without data both leave Contents empty, and the flag
    // is what tells them apart. The loop below keeps the order of the entries and does nothing for
    // an empty list.
    records.HasData = raw.HasData;
    for (const Json& entry : raw.Contents) records.Contents.push_back(read(entry));
    co_return records;
}

// ReadEach needs a function that makes a record from a parser, but SetDetails fills in a record
// that already exists, so this starts from a default one. Whatever SetDetails leaves alone keeps
// its default, and the contents expected in festival.FumenCreateGetDetails are just TargetMusics
// and IsEntry. Content::Read already has the right form and is passed as it is.
Zentile::Festival::FumenCreateContent ReadDetail(Parser detail) {
    Zentile::Festival::FumenCreateContent festival;
    festival.SetDetails(detail);
    return festival;
}

}  // namespace

// Each call is a function or a lambda, so building the table sends nothing; a request is made only
// when a case's call is run. A command may appear twice, as lab.UploadSeq does, so it is no unique
// key. A variant pairs an edit of the reply with the edit it causes in the contents. Its text has
// to match the case's own letter by letter, and a field that vanishes is removed with its comma,
// as in "Quatable": true, so that the rest is still valid JSON.
std::vector<Case> LabCases() {
    // Some contents come from the call and not from the reply. The first upload gets its
    // identifier, kind, stamina and priority from the reply, but its music, level, author and
    // title from the arguments; "P1" and the hold flag are not even among the params.
    // lab.DownloadSeq keeps the identifier asked for, "AS-ASKED", over the "other" in the reply,
    // while lab.GetFumenData asks for "P3" and takes "P4" from the reply. Without a start_date a
    // festival begins at "@0", Unix second 0, and the field is still shown, since Show leaves out
    // only a default DateTime.
    return {
        // Lab: one chart there and back
        {.command = "lab.UploadSeq",
         .call =
             [] {
                 const FumenData chart = ChartBuilder(1200).Tap(15, 5).Build();
                 const SequenceGraph graph(chart);
                 return Lab::UploadSeq({.music = 7,
                                        .level = 9,
                                        .citedFumenIdentifier = "F0",
                                        .authorName = "Aoi",
                                        .authorIdentifier = "P1",
                                        .hold = true,
                                        .title = "T",
                                        .comment = "C",
                                        .quatable = true,
                                        .attribute = FumenAttribute::TechnicalPattern},
                                       chart, &graph);
             },
         .params =
             R"({"music_id": 7, "level": 9, "cited_fumen_id": "F0", "user_name": "Aoi", "seq_name": "T",
                 "comment": "C", "copy_permit_flag": 1, "seq_kind": 2,
                 "zcfData": "      15,PLAY    ,       5\r\n    1200,END     ,       0\r\n",
                 "music_bar": [0, 1)" +
             Repeat(", 0", 118) + "]}",
         .reply =
             R"({"edit_fumen_id": )" + kLooseGuid + R"(, "music_type": 103, "use_stamina": 5, "sort": 4})",
         .contents = R"({"Identifier": )" + kLooseGuid +
                     R"(, "Kind": 103, "Stamina": 5, "DisplayPriority": 4, "Music": 7, "Level": "9",
                        "HasHoldNotes": true, "Quatable": true, "Author": "P1", "AuthorName": "Aoi",
                        "Title": "T", "Comment": "C", "Attribute": 2})"},
        {.command = "lab.UploadSeq",
         .call = [] { return Lab::UploadSeq({.hold = true}, ChartBuilder(9).Build(), nullptr); },
         .params =
             R"({"music_id": 0, "level": 0, "cited_fumen_id": null, "user_name": "", "seq_name": "",
                 "comment": "", "copy_permit_flag": 0, "seq_kind": 0,
                 "zcfData": "       9,END     ,       0\r\n", "music_bar": []})",
         .reply = "{}",
         .contents = R"({"Level": "0", "HasHoldNotes": true})"},
        {.command = "lab.DownloadSeq",
         .call = [] { return Lab::DownloadSeq("AS-ASKED"); },
         .params = R"({"fumen_id": "AS-ASKED"})",
         .reply =
             R"({"fumen_id": "other", "copy_permit_flag": true, "music_id": 7, "level": 105,
                 "music_type": 102, "seq_name": "T", "comment": "C", "long_notes_flg": 1, "user_id": "P2",
                 "user_name": "Ren", "use_stamina": 5, "seq_kind": 2, "sort": 4, "fumen_data": )" +
             kChartText + "}",
         .contents =
             R"({"spec": {"Identifier": "AS-ASKED", "Quatable": true, "Level": "105/10", "Kind": 102,
                          "Title": "T", "Comment": "C", "HasHoldNotes": true, "Author": "P2",
                          "AuthorName": "Ren", "Stamina": 5, "Attribute": 2, "DisplayPriority": 4,
                          "Music": 7}, "sequence": "end 900, tap 300, hold 600, sign 0, tempo 77"})",
         .failure = "{}",
         .rules = {{"fumen_id", Ignored}, {"long_notes_flg", TrueIfOne}, {"fumen_data", FailsIfUnusable}},
         .variants = {Replacing(R"("music_id": 7)", R"("music_id": 8)")
                          .Changes(R"(7}, "sequence": "end 900, tap 300, hold 600, sign 0, tempo 77")",
                                   R"(8}, "sequence": "end 900, tap 300, hold 600, sign 0")"),
                      Replacing("300,PLAY", "soon,PLAY").Fails()}},
        {.command = "lab.DeleteSeq",
         .call = [] { return Lab::DeleteSeq("F1"); },
         .params = R"({"fumen_id": "F1"})"},
        {.command = "lab.CountUpSoundPlay",
         .call = [] { return Lab::CountUpSoundPlay(7); },
         .params = R"({"music_id": 7})"},

        // Lab: lists and votes
        {.command = "lab.GetRankSeqInfo",
         .call = [] { return Lab::GetRankSeqInfo(RankingCategory::FavoriteCount, DateRange::Weekly); },
         .params = R"({"rank": 4, "term": 2})",
         .reply = R"({"fumen_rank_list": [{)" + kLabEntry + R"(, "count": 14, "regist_date": 1002}]})",
         .contents = "[{" + kLabEntryRead + R"(, "count": 14}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules =
             WithChartFlags({{"fumen_rank_list", NoDataIfUnusable | MayBeLeftOut}, {"regist_date", Ignored}}),
         .variants = {Replacing(R"("eval_level": 90)", R"("eval_level": 0)").Changes("90/10", "0/10"),
                      Replacing(R"("copy_permit_flag": 1)", R"("copy_permit_flag": 0)")
                          .Changes(R"("Quatable": true,)", "")}},
        {.command = "lab.SearchSeqInfo",
         .call = [] { return Lab::SearchSeqInfo(LabSearch::Level, "9", 100, 50); },
         .params = R"({"kind": 10000, "value": "9", "from": 100, "count": 50})",
         .reply = R"({"hit_count": 230, "fumen_list": [{)" + kLabEntry + "}]}",
         .contents = R"({"HitCount": 230, "Contents": [{)" + kLabEntryRead + "}]}",
         .failure = "{}",
         .mayHaveNothing = true,
         .rules = WithChartFlags({{"fumen_list", NoDataIfUnusable | MayBeLeftOut}})},
        {.command = "lab.GetSeqMusic",
         .call = [] { return Lab::GetSeqMusic(7); },
         .params = R"({"music_id": 7})",
         .reply = R"({"fumen_rank_list": [{)" + kLabEntry + "}]}",
         .contents = "[{" + kLabEntryRead + "}]",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = WithChartFlags({{"fumen_rank_list", NoDataIfUnusable | MayBeLeftOut}})},
        {.command = "lab.GetFumenData",
         .call = [] { return Lab::GetFumenData("P3"); },
         .params = R"({"player_id": "P3"})",
         .reply =
             R"({"player_id": "P4", "user_name": "Sora", "total_download_cnt": 21, "total_like_cnt": 22,
                 "total_play_cnt": 23, "upload_cnt": 24, "fumen_list": [{)" +
             kLabEntry + "}]}",
         .contents =
             R"({"Author": "P4", "AuthorName": "Sora", "DownloadCount": 21, "FavoriteCount": 22,
                 "PlayCount": 23, "UploadCount": 24, "FumenList": [{)" +
             kLabEntryRead + "}]}",
         .rules = WithChartFlags({{"fumen_list", NoDataIfUnusable | KeepsStrays}})},
        {.command = "lab.GetRecommendSeqRanking",
         .call = [] { return Lab::GetRecommendSeqRanking(7); },
         .params = R"({"music_id": 7})",
         .reply = R"({"fumen_list": [{)" + kChart + R"(, "like_cnt": 12}]})",
         .contents = R"([{"spec": {)" + kChartRead + R"(}, "likes": 12}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = WithChartFlags({{"fumen_list", NoDataIfUnusable | MayBeLeftOut}})},
        {.command = "lab.GetMyList",
         .call = Lab::GetMyList,
         .reply = R"({"mylist": [{)" + kChart + R"(, "regist_date": 1002}]})",
         .contents = "[{" + kChartRead + R"(, "RegistDate": "@1002"}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = WithChartFlags({{"mylist", NoDataIfUnusable | MayBeLeftOut}})},
        {.command = "lab.GetSeqInfo",
         .call = [] { return Lab::GetSeqInfo("F1"); },
         .params = R"({"fumen_id": "F1"})",
         .reply = R"({"fumen_list": {)" + kEvaluation + "}}",
         .contents = kEvaluationRead,
         .rules = {{"fumen_list", NoDataIfUnusable}}},
        {.command = "lab.LikeSeq",
         .call = [] { return Lab::LikeSeq("F1"); },
         .params = R"({"fumen_id": "F1"})"},
        {.command = "lab.CheckLikeSeq",
         .call = [] { return Lab::CheckLikeSeq("F1"); },
         .params = R"({"fumen_id": "F1"})",
         .reply = R"({"like": 2})",
         .contents = "2",
         .failure = "0",
         .mayHaveNothing = true},
        {.command = "lab.EvalLevelSeq",
         .call = [] { return Lab::EvalLevelSeq("F1", 90); },
         .params = R"({"fumen_id": "F1", "level": 90})"},
        {.command = "lab.CheckEvelLevelSeq",
         .call = [] { return Lab::CheckEvalLevelSeq("F1"); },
         .params = R"({"fumen_id": "F1"})",
         .reply = R"({"eval_level": 90})",
         .contents = "90",
         .failure = "0",
         .mayHaveNothing = true},
        {.command = "lab.SetMyList",
         .call = [] { return Lab::SetMyList("F1"); },
         .params = R"({"fumen_id": "F1"})"},
        {.command = "lab.DeleteMyList",
         .call = [] { return Lab::DeleteMyList("F1"); },
         .params = R"({"fumen_id": "F1"})"},

        // Festival
        {.command = "festival.GetFestivalList",
         .call = [] { return ReadEach(Festival::GetFestivalList(), Zentile::Festival::Content::Read); },
         .reply =
             R"({"festival_list": [{"festival_id": 5, "festival_kind": 1, "title": "T", "comments": "C",
                                    "banner_path": "B", "festival_status": 2, "start_date": 1001,
                                    "end_date": 1002}]})",
         .contents =
             R"([{"Identifier": 5, "FestivalKind": 1, "Title": "T", "Comments": "C", "BannerPath": "B",
                  "HoldStatus": 2, "BeginDateTime": "@1001", "EndDateTime": "@1002"}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"festival_list", KeepsStrays}},
         .variants = {Replacing(R"("start_date": 1001,)", "").Changes("@1001", "@0")}},
        {.command = "festival.FumenCreateGetDetails",
         .call = [] { return ReadEach(Festival::FumenCreateGetDetails(), ReadDetail); },
         .reply = R"({"fumne_festival_data": [{"music_list": [{"music_id": 7}], "entry": 1}]})",
         .contents = R"([{"TargetMusics": [7], "IsEntry": true}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"fumne_festival_data", NoDataIfUnusable | MayBeLeftOut | FailsAtStrays},
                   {"music_list", FailsIfUnusable | MayBeLeftOut | KeepsStrays},
                   {"entry", TrueIfPositive}}},
        {.command = "festival.FumenCreateEntry",
         .call = [] { return Festival::EntryFumenCreateFestival(5); },
         .params = R"({"festival_id": 5})"},
    };
}

}  // namespace Zentile::GameRequest::Golden
