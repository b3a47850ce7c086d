/*
 * Publishes, hands out and deletes the charts that players make, and records what other players do
 * with them. A chart's description and its downloads, likes and votes live in `world.lab`, while
 * its note text is kept in the store under the same id. UploadSeq reads and checks the text,
 * describes the chart, checks the rights, and only then stores anything. Several handlers are
 * written so that sending a request again does no harm, because a reply may have been lost.
 */
#include "server/Secrets.h"
#include "server/commands/Commands.h"
#include "server/commands/Entries.h"
#include "server/master/ChartNotes.h"
#include "server/rules/Missions.h"
#include "server/rules/Names.h"
#include "server/rules/Unlocks.h"

namespace Server {
namespace {

constexpr std::size_t kLongestTitle = 64;
constexpr std::size_t kLongestComment = 256;
constexpr std::size_t kMostBookmarks = 200;
/// How far a chart may go on after its song has ended.
constexpr int kLongestOverhangMs = 30'000;

// Gives the stored chart itself, so likes, votes and downloads written through it last.
LabChart& ChartOf(const Call& call) {
    return Existing(call.world.lab, call.params.Text("fumen_id"));
}

/// The author is the caller, whatever name the request gives.
Chart DescribeUpload(const Call& call, const ChartNotes& notes) {
    // The request counts levels from 1 to 10, while charts are kept in tens: level 7 is stored as
    // 70. Kind and stamina follow from the level as sent.
    const int level = call.params.Int("level", 1, 10);
    return {.id = Secrets::NewGuid(),
            .song = Existing(call.master.songs, call.params.Int("music_id")).id,
            .kind = KindOfLevel(level),
            .level = level * 10,
            .stamina = call.master.stamina.CostOf(KindOfLevel(level)),
            .hasHolds = notes.hasHolds,
            .pattern = call.params.Int("seq_kind", 0, 3),
            .title = call.params.Text("seq_name"),
            .comment = call.params.TextOrNone("comment"),
            .author = call.Me().id,
            .authorName = call.Me().name,
            .isQuotable = call.params.Int("copy_permit_flag") != 0,
            .uploadedAt = call.now};
}

/// A quoted chart that was deleted since the draft was begun does not stand in the way.
void CheckRights(const Call& call, const Chart& chart) {
    const Player& me = call.Me();
    Require(Unlocks::HasSong(call.master, me, chart.song), Refusals::kLocked);
    const LabChart* quoted = FindById(call.world.lab, call.params.TextOrNone("cited_fumen_id"));
    Require(!quoted || quoted->isQuotable || quoted->author == me.id, Refusals::kNotQuotable);
}

/// The same chart, if its author has published it before. Whoever missed the reply to an upload sends it
/// again.
const LabChart* FindPublished(const Call& call, Chart chart, std::string_view text) {
    // The id and the time of upload are new with each attempt, so they are taken from the
    // candidate before comparing. That is why `chart` is passed by value. The note text is fetched
    // only if all else agrees.
    for (const LabChart& each : call.world.lab) {
        chart.id = each.id;
        chart.uploadedAt = each.uploadedAt;
        if (chart == each && call.TextOf(each) == text) return &each;
    }
    return nullptr;
}

Json UploadSeq(const Call& call) {
    const std::string text = call.params.Text("zcfData");
    const std::optional<ChartNotes> notes = ChartNotes::Read(text);
    // The text must be readable, contain notes, and consist of its playable part alone; anything
    // beyond that part gets the whole upload refused.
    Require(notes && !notes->lanes.empty() && PlayablePart(text) == text, Refusals::kBadChart);
    Chart chart = DescribeUpload(call, *notes);
    Require(IsName(chart.title, kLongestTitle) && IsRemark(chart.comment, kLongestComment),
            Refusals::kBadChart);
    // A song of 120,000 ms allows a chart of up to 150,000 ms.
    Require(notes->lengthMs <= Existing(call.master.songs, chart.song).lengthMs + kLongestOverhangMs,
            Refusals::kBadChart);
    CheckRights(call, chart);
    // A repeated upload answers with the id of the first one. It stores nothing and doesn't count
    // for missions again.
    if (const LabChart* published = FindPublished(call, chart, text)) {
        chart.id = published->id;
    } else {
        call.store.Keep(Store::Shelf::Charts, chart.id, text);
        // New charts go to the end. The lists of the Lab reverse this order to show the newest
        // first, so it must be kept.
        call.world.lab.push_back({chart});
        Missions::Count(call.master, call.Me(), Deed::Upload, call.now);
    }
    return {{"edit_fumen_id", chart.id},
            {"music_type", chart.kind},
            {"use_stamina", chart.stamina},
            {"sort", chart.kind}};
}

/// Here alone, three keys have other names or types.
Json DownloadSeq(const Call& call) {
    LabChart& chart = ChartOf(call);
    const std::optional<std::string> text = call.TextOf(chart);
    Require(text.has_value(), Refusals::kNotFound);
    // Authors don't count as downloaders of their own charts. For others the time of the first
    // download stays, however often they fetch the chart.
    if (chart.author != call.Me().id) chart.downloads.try_emplace(call.Me().id, call.now);
    Json result = ChartEntry(chart);
    result.update({{"copy_permit_flag", chart.isQuotable},
                   {"seq_name", chart.title},
                   {"user_id", chart.author},
                   {"fumen_data", *text}});
    return result;
}

/// A chart that is gone counts as deleted: whoever missed the reply to a deletion asks for it again.
Json DeleteSeq(const Call& call) {
    const std::string id = call.params.Text("fumen_id");
    const LabChart* found = FindById(call.world.lab, id);
    Require(!found || found->author == call.Me().id, Refusals::kNotYours);
    std::erase_if(call.world.lab, [&](const LabChart& chart) { return chart.id == id; });
    // Bookmarks name charts by id, so the id is taken out of every player's list along with the
    // chart.
    for (Player& player : call.world.players) player.myList.erase(id);
    return {};
}

Json GetSeqInfo(const Call& call) {
    return {{"fumen_list", LabEntry(call.master, ChartOf(call))}};
}

Json LikeSeq(const Call& call) {
    // A second like changes nothing, not even the time, which the rankings by term go by.
    ChartOf(call).likes.try_emplace(call.Me().id, call.now);
    return {};
}

Json CheckLikeSeq(const Call& call) {
    return {{"like", Bit(ChartOf(call).likes.contains(call.Me().id))}};
}

Json EvalLevelSeq(const Call& call) {
    // Unlike a like, a later vote replaces the player's earlier one. The range is that of the
    // stored levels, 10 to 100.
    ChartOf(call).votes[call.Me().id] = call.params.Int("level", 10, 100);
    return {};
}

Json CheckEvelLevelSeq(const Call& call) {
    return {{"eval_level", ValueIn(ChartOf(call).votes, call.Me().id)}};
}

Json SetMyList(const Call& call) {
    call.Me().myList.try_emplace(ChartOf(call).id, call.now);
    Require(call.Me().myList.size() <= kMostBookmarks, Refusals::kLimitReached);
    return {};
}

Json DeleteMyList(const Call& call) {
    call.Me().myList.erase(call.params.Text("fumen_id"));
    return {};
}

}  // namespace

Commands LabCommands() {
    // Uploads and downloads can bear being carried out twice: FindPublished recognizes the chart,
    // and a download is entered once per player.
    return {
        {"lab.UploadSeq", UploadSeq, Access::SignedIn, Repetition::IsCarriedOut},
        {"lab.DownloadSeq", DownloadSeq, Access::SignedIn, Repetition::IsCarriedOut},
        {"lab.DeleteSeq", DeleteSeq},
        {"lab.CountUpSoundPlay", Acknowledge},
        {"lab.GetSeqInfo", GetSeqInfo},
        {"lab.LikeSeq", LikeSeq},
        {"lab.CheckLikeSeq", CheckLikeSeq},
        {"lab.EvalLevelSeq", EvalLevelSeq},
        {"lab.CheckEvelLevelSeq", CheckEvelLevelSeq},
        {"lab.SetMyList", SetMyList},
        {"lab.DeleteMyList", DeleteMyList},
    };
}

}  // namespace Server
