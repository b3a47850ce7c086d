/*
 * Fetches the Lab's chart lists and sends the small commands on published charts: likes, level
 * votes and bookmarks. The list readers share `ReadChartEntry` for the chart itself and add what
 * their list has besides, mostly the figures from `ReadEvaluation`. Both read the same flat JSON
 * object, so a chart and its figures lie side by side in one entry and not nested.
 */
#include "net/api/LabLists.h"

#include "net/api/Command.h"

namespace Zentile::GameRequest::Lab {
namespace {

Record<UserEvaluation> ReadEvaluation(Parser entry) {
    return MakeRecord<UserEvaluation>({
        .DownloadCount = entry.Int("download_cnt"),
        .FavoriteCount = entry.Int("like_cnt"),
        .PlayCount = entry.Int("play_cnt"),
        .UserLevel = entry.Tenths("eval_level"),
    });
}

EvaluatedFumen ReadEvaluated(Parser entry) {
    return {MakeRecord(ReadChartEntry(entry)), ReadEvaluation(entry)};
}

RankedFumen ReadRanked(Parser entry) {
    return {MakeRecord(ReadChartEntry(entry)), ReadEvaluation(entry), entry.Int("count")};
}

RecommendedFumen ReadRecommended(Parser entry) {
    // Takes only the likes, not the full set of figures that the other lists give.
    return {MakeRecord(ReadChartEntry(entry)), entry.Int("like_cnt")};
}

Record<FumenSpecification> ReadBookmarked(Parser entry) {
    FumenSpecification chart = ReadChartEntry(entry);
    // Set on the plain struct before it is moved into the record. The date belongs to the bookmark
    // and is separate from `UploadDate`, which `ReadChartEntry` has filled.
    chart.RegistDate = entry.Date("regist_date");
    return MakeRecord(std::move(chart));
}

std::optional<SearchResponse> ReadSearch(Parser result) {
    const auto page = ListIn(result, "fumen_list", ReadEvaluated);
    if (!page) return std::nullopt;
    // The hit count is a field of its own beside the page, so it need not equal the number of
    // charts in it.
    return SearchResponse{result.Int("hit_count"), *page};
}

std::optional<Record<EditorHomeSpecification>> ReadHome(Parser result) {
    // Tested first, so that a reply without the chart array gives no home at all, and not one with
    // an empty chart list.
    if (!result.HasArray("fumen_list")) return std::nullopt;
    return MakeRecord<EditorHomeSpecification>({
        .Author = result.OptionalText("player_id"),
        .AuthorName = result.Text("user_name"),
        .DownloadCount = result.Int("total_download_cnt"),
        .FavoriteCount = result.Int("total_like_cnt"),
        .PlayCount = result.Int("total_play_cnt"),
        .UploadCount = result.Int("upload_cnt"),
        .FumenList = result.Elements("fumen_list", ReadEvaluated),
    });
}

}  // namespace

Reply<std::vector<RankedFumen>> GetRankSeqInfo(RankingCategory category, DateRange dateRange) {
    return AskList("lab.GetRankSeqInfo", {{"rank", category}, {"term", dateRange}}, "fumen_rank_list",
                   ReadRanked);
}

Reply<SearchResponse> SearchSeqInfo(LabSearch search, const std::string& query, int index, int count) {
    // `index` and `count` choose the part of the hits to send, so a caller pages through a long
    // result with repeated calls.
    return AskIfAny<SearchResponse>("lab.SearchSeqInfo",
                                    {{"kind", search}, {"value", query}, {"from", index}, {"count", count}},
                                    ReadSearch);
}

Reply<std::vector<EvaluatedFumen>> GetSeqMusic(int music) {
    // Uses the same key as the ranking, but reads the entries with `ReadEvaluated`, so "count" is
    // left unread.
    return AskList("lab.GetSeqMusic", {{"music_id", music}}, "fumen_rank_list", ReadEvaluated);
}

Reply<std::vector<RecommendedFumen>> GetRecommendSeqRanking(int musicId) {
    return AskList("lab.GetRecommendSeqRanking", {{"music_id", musicId}}, "fumen_list", ReadRecommended);
}

Reply<Record<EditorHomeSpecification>> GetFumenData(const UserIdentifier& playerId) {
    return Ask<Record<EditorHomeSpecification>>("lab.GetFumenData", {{"player_id", playerId.ToString()}},
                                                ReadHome);
}

Reply<Record<UserEvaluation>> GetSeqInfo(const std::string& fumenIdentifier) {
    return Ask<Record<UserEvaluation>>("lab.GetSeqInfo", {{"fumen_id", fumenIdentifier}}, [](Parser result) {
        // Despite its name, "fumen_list" is a single object in this reply, where the other
        // commands have an array. Without it there is no evaluation.
        const Parser entry = result.Object("fumen_list");
        return entry ? std::optional(ReadEvaluation(entry)) : std::nullopt;
    });
}

Reply<> LikeSeq(const std::string& fumenIdentifier) {
    return Send("lab.LikeSeq", {{"fumen_id", fumenIdentifier}});
}

Reply<int> CheckLikeSeq(const std::string& fumenIdentifier) {
    // `Int("like")` makes the reader: the number is handed on as sent, and its meaning is left to
    // the caller.
    return AskIfAny<int>("lab.CheckLikeSeq", {{"fumen_id", fumenIdentifier}}, Int("like"));
}

Reply<> EvalLevelSeq(const std::string& fumenIdentifier, int level) {
    // The vote is sent just as given, with no conversion from tenths and no check of its range.
    return Send("lab.EvalLevelSeq", {{"fumen_id", fumenIdentifier}, {"level", level}});
}

Reply<int> CheckEvalLevelSeq(const std::string& fumenIdentifier) {
    // The server spells it so.
    return AskIfAny<int>("lab.CheckEvelLevelSeq", {{"fumen_id", fumenIdentifier}}, Int("eval_level"));
}

Reply<RecordList<FumenSpecification>> GetMyList() {
    // Each entry is a full chart with its bookmark date, so the list can be shown without fetching
    // the charts one by one.
    return AskList("lab.GetMyList", {}, "mylist", ReadBookmarked);
}

Reply<> SetMyList(const std::string& fumen) {
    return Send("lab.SetMyList", {{"fumen_id", fumen}});
}

Reply<> DeleteMyList(const std::string& fumenId) {
    return Send("lab.DeleteMyList", {{"fumen_id", fumenId}});
}

// The common part of every list entry in this file. The keys differ from those of a downloaded
// chart in `Lab.cpp`: the author is under "player_id" and not "user_id", the title under
// "fumen_name" and not "seq_name", so the two readers cannot be swapped.
FumenSpecification ReadChartEntry(Parser entry) {
    return {
        .Identifier = entry.Text("fumen_id"),
        .Music = entry.Int("music_id"),
        .Level = entry.Tenths("level"),
        .Author = entry.OptionalText("player_id"),
        .AuthorName = entry.Text("user_name"),
        .Quatable = entry.Int("copy_permit_flag") != 0,
        .Comment = entry.Text("comment"),
        .HasHoldNotes = entry.Int("long_notes_flg") == 1,
        .Kind = entry.Enum<FumenKind>("music_type"),
        .Title = entry.Text("fumen_name"),
        .Stamina = entry.Int("use_stamina"),
        .DisplayPriority = entry.Int("sort"),
        .Attribute = entry.Enum<FumenAttribute>("seq_kind"),
        .UploadDate = entry.Date("upload_date"),
    };
}

}  // namespace Zentile::GameRequest::Lab
