/*
 * Builds the Lab's lists: rankings, search, the charts of a song or an author, and the caller's
 * bookmarks. Nearly all follow one path: EntriesWhere picks charts and turns them into reply
 * entries, newest first, then Top orders them by a key or Page cuts out a part. Since Top leaves
 * equal entries in their order, the newest stays ahead among equals. Nothing in the world is
 * changed here; values such as "count" are added to the reply entries only.
 */
#include "engine/base/Strings.h"
#include "server/commands/Commands.h"
#include "server/commands/Entries.h"
#include "server/rules/Residents.h"

namespace Server {
namespace {

constexpr int kLongestList = 100;
constexpr int kMostRecommended = 3;

enum class Ranking { New = 1, Downloads = 2, Plays = 3, Likes = 4 };
enum class SearchBy { ChartId = 1, Title = 10, AuthorId = 100, AuthorName = 1000, Level = 10000 };

/// The entries of the Lab's charts that fit, the newest first.
template <class Fits>
Json EntriesWhere(const Call& call, Fits fits) {
    Json entries = ArrayOf(call.world.lab, [&](const LabChart& chart) {
        return fits(chart) ? LabEntry(call.master, chart) : Json();
    });
    // Uploads are appended to the Lab, so turning the list round puts the newest first.
    std::reverse(entries.begin(), entries.end());
    return entries;
}

// Both ends are held to the size of the list. Of 97 entries, a page of 10 from 95 has two, and one
// from 200 has none.
Json Page(const Json& entries, std::size_t from, std::size_t count) {
    const auto at = [&](std::size_t index) { return entries.begin() + std::min(index, entries.size()); };
    return Json(at(from), at(from + count));
}

/// The first `count` by a key's value, from the highest down; equal ones keep their order.
Json Top(const Json& entries, const char* key, int count) {
    std::multimap<Seconds, const Json*, std::greater<>> ranked;
    // The map holds pointers, so `entries` must stay unchanged until the result is built. Each
    // entry must have the key already, as reading a missing one from a constant object is
    // undefined.
    for (const Json& entry : entries) ranked.emplace(entry[key], &entry);
    return Page(ArrayOf(ranked, [](const auto& place) { return *place.second; }), 0, count);
}

// Joins the start of a span with the field that holds the residents' count for the same span, so
// the two can't be mixed up.
struct Term {
    Seconds start;
    int RecentCounts::* ofAudience;
};

// Adds up what players did since the term began and what the residents contribute for that term.
// Downloads and likes are kept by player, so each player counts once; plays are a plain list of
// times, so each play counts.
std::ptrdiff_t CountWithin(const Call& call, const LabChart& chart, Ranking ranking, Term term) {
    using std::ranges::count_if;
    const auto isRecent = [&](Seconds instant) { return instant >= term.start; };
    constexpr auto kWhen = &std::pair<const std::string, Seconds>::second;
    const auto [downloads, plays, likes] = Residents::AudienceOf(call.master, chart);
    switch (ranking) {
        case Ranking::Downloads:
            return count_if(chart.downloads, isRecent, kWhen) + downloads.*term.ofAudience;
        case Ranking::Likes: return count_if(chart.likes, isRecent, kWhen) + likes.*term.ofAudience;
        case Ranking::Plays: return count_if(chart.plays, isRecent) + plays.*term.ofAudience;
        // Gives 1 or 0, so every chart uploaded within the term ranks equal and the order by age
        // remains.
        case Ranking::New: return isRecent(chart.uploadedAt);
    }
    return 0;
}

Json GetRankSeqInfo(const Call& call) {
    // Today begins at midnight. A month is the last 30 days, since each first of a month would have no
    // charts.
    const Term terms[] = {{call.now - 30 * kDay, &RecentCounts::month},
                          {call.now - 7 * kDay, &RecentCounts::week},
                          {StartOf(DayOf(call.now)), &RecentCounts::day}};
    const auto ranking = static_cast<Ranking>(call.params.Int("rank", 1, 4));
    // The request counts terms from 1: term 2 is terms[1], the week. The range given to Int keeps
    // the index within the array.
    const Term term = terms[call.params.Int("term", 1, 3) - 1];
    const auto count = [&](const LabChart& chart) { return CountWithin(call, chart, ranking, term); };
    Json entries = EntriesWhere(call, [&](const LabChart& chart) { return count(chart) > 0; });
    // Top ranks by "count", so it has to be written into the entries first. An entry holds only
    // the chart's id, hence the search for the chart itself.
    for (Json& entry : entries)
        entry["count"] = count(Existing(call.world.lab, entry["fumen_id"].get<std::string>()));
    return {{"fumen_rank_list", Top(entries, "count", kLongestList)}};
}

bool Matches(const Chart& chart, SearchBy kind, const std::string& value) {
    const auto holdsValue = [&](std::string_view text) {
        return Engine::ToLower(text).find(Engine::ToLower(value)) != std::string::npos;
    };
    switch (kind) {
        // Only the searched value is put into lower case, so this relies on stored ids being in
        // lower case.
        case SearchBy::ChartId: return chart.id == Engine::ToLower(value);
        case SearchBy::Title: return holdsValue(chart.title);
        // The digits alone tell players apart. The rest of an id is its printed form.
        case SearchBy::AuthorId: return Engine::DigitsIn(chart.author) == Engine::DigitsIn(value);
        case SearchBy::AuthorName: return holdsValue(chart.authorName);
        // Stored levels are in tens: a chart at 70 is found by 7.
        case SearchBy::Level: return Engine::ParseNumber<int>(value) == chart.level / 10;
    }
    return false;
}

Json SearchSeqInfo(const Call& call) {
    // The kind isn't limited to the known values. An unknown one fits no chart and gives an empty
    // list.
    const auto kind = static_cast<SearchBy>(call.params.Int("kind"));
    const std::string value = call.params.Text("value");
    // All hits are gathered before the page is cut, so "hit_count" tells the full number and not
    // that of the page.
    const Json hits = EntriesWhere(call, [&](const Chart& chart) { return Matches(chart, kind, value); });
    const int from = call.params.Int("from", 0, std::numeric_limits<int>::max());
    return {{"fumen_list", Page(hits, from, call.params.Int("count", 0, kLongestList))},
            {"hit_count", hits.size()}};
}

Json EntriesOfSong(const Call& call) {
    return EntriesWhere(
        call, [song = call.params.Int("music_id")](const Chart& chart) { return chart.song == song; });
}

Json GetSeqMusic(const Call& call) {
    return {{"fumen_rank_list", Top(EntriesOfSong(call), "play_cnt", kLongestList)}};
}

Json GetRecommendSeqRanking(const Call& call) {
    return {{"fumen_list", Top(EntriesOfSong(call), "like_cnt", kMostRecommended)}};
}

Json GetFumenData(const Call& call) {
    const Player& author =
        Existing(call.world.players, call.params.Text("player_id"), Refusals::kNoSuchPlayer);
    const Json entries = EntriesWhere(call, [&](const Chart& chart) { return chart.author == author.id; });
    // Sums a figure over the entries that are sent along, so the totals agree with the list.
    const auto total = [&](const char* key) {
        int sum = 0;
        for (const Json& entry : entries) sum += entry[key].get<int>();
        return sum;
    };
    return {{"player_id", author.id},
            {"user_name", author.name},
            {"total_download_cnt", total("download_cnt")},
            {"total_like_cnt", total("like_cnt")},
            {"total_play_cnt", total("play_cnt")},
            {"upload_cnt", entries.size()},
            {"fumen_list", entries}};
}

/// The bookmark that was set last comes first.
Json GetMyList(const Call& call) {
    const auto& bookmarks = call.Me().myList;
    Json entries = EntriesWhere(call, [&](const Chart& chart) { return bookmarks.contains(chart.id); });
    // The lookup can't fail, since only bookmarked charts got into `entries`.
    for (Json& entry : entries) entry["regist_date"] = bookmarks.at(entry["fumen_id"]);
    // Asks for as many entries as there are, so Top merely sorts here.
    return {{"mylist", Top(entries, "regist_date", entries.size())}};
}

}  // namespace

Commands LabListCommands() {
    return {
        {"lab.GetRankSeqInfo", GetRankSeqInfo}, {"lab.SearchSeqInfo", SearchSeqInfo},
        {"lab.GetSeqMusic", GetSeqMusic},       {"lab.GetRecommendSeqRanking", GetRecommendSeqRanking},
        {"lab.GetFumenData", GetFumenData},     {"lab.GetMyList", GetMyList},
    };
}

}  // namespace Server
