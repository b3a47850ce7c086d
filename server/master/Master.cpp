/*
 * Loads the service's data from YAML files into one `Master` and throws when its parts do not fit
 * together. The `Describe` and `WordsOf` overloads tell which keys and words each type accepts,
 * and `Entry` picks them by argument type, going down into lists and nested structs.
 * `Master::Load` fills the struct from the files first, then moves relative dates to the calendar,
 * checks ids and rules, and derives what the files leave out. These steps share nothing but the
 * `Master`, and some rely on the ones before them.
 */
#include "server/master/Master.h"

#include <fmt/core.h>

#include "engine/base/Files.h"
#include "server/Search.h"
#include "server/master/Entry.h"
#include "server/master/Recordings.h"

using namespace Engine;

namespace Server {

// `Entry` finds these by their arguments, which it could not in an unnamed namespace.

static std::map<std::string, Ability> WordsOf(Ability) {
    using enum Ability;
    // The parameter has no name because only its type counts: it selects this table, whatever
    // value the field holds at that moment.
    return {{"block", Block},
            {"coin", Coin},
            {"recovery", Recovery},
            {"ratioRecovery", RatioRecovery},
            {"lotteryTicket", LotteryTicket},
            {"pickupTicket", PickupTicket},
            {"skipTicket", SkipTicket},
            {"experienceTicket", ExperienceTicket},
            {"musicPlayerTicket", MusicPlayerTicket}};
}

static std::map<std::string, Deed> WordsOf(Deed) {
    using enum Deed;
    return {{"play", Play}, {"clear", Clear}, {"fullCombo", FullCombo}, {"draw", Draw}, {"upload", Upload}};
}

static std::map<std::string, MissionTab> WordsOf(MissionTab) {
    return {{"main", MissionTab::Main}, {"daily", MissionTab::Daily}, {"event", MissionTab::Event}};
}

// Only the three official difficulties have a word. The kinds of the Lab cannot be written in the
// data; a resident's chart gets its kind from its level instead.
static std::map<std::string, ChartKind> WordsOf(ChartKind) {
    return {{"basic", ChartKind::Basic}, {"advance", ChartKind::Advance}, {"extreme", ChartKind::Extreme}};
}

static std::map<std::string, Blocks> WordsOf(Blocks) {
    return {{"paid", Blocks::Paid}, {"free", Blocks::Free}, {"any", Blocks::Any}};
}

static void Describe(Entry& entry, ItemCount& items) {
    entry.Need("item", items.item).Need("count", items.count);
}

/// Periods and articles count from 0 until `DateEvents` moves them.
static void Describe(Entry& entry, Period& period) {
    int daysAgo = 0, daysLeft = 0;
    entry.Need("daysAgo", daysAgo).Need("daysLeft", daysLeft);
    // The start is negated because the file counts backwards: 3 days ago and 10 days left give -3
    // * kDay and 10 * kDay. With 0 days left the period ends where today starts.
    period = {.start = -daysAgo * kDay, .end = daysLeft * kDay};
}

static void Describe(Entry& entry, Item& item) {
    // The value is optional, so an item without one keeps what the struct starts with. The same
    // holds for each `May` below.
    entry.Need("id", item.id).Need("ability", item.ability).May("value", item.value);
    entry.Need("name", item.name).Need("comment", item.comment).Need("icon", item.icon);
}

static void Describe(Entry& entry, Exchange& exchange) {
    entry.Need("id", exchange.id).Need("name", exchange.name).Need("comment", exchange.comment);
    entry.Need("cost", exchange.cost).Need("gives", exchange.gives).May("limit", exchange.limit);
}

static void Describe(Entry& entry, Artist& artist) {
    entry.Need("name", artist.name).Need("reading", artist.reading);
}

static void Describe(Entry& entry, Song& song) {
    entry.Need("id", song.id).Need("genre", song.genre).Need("jacket", song.jacket).Need("date", song.date);
    // A song plays its own recording unless the file names another. This has to stand between the
    // two reads: earlier the id is not known yet, later it would overwrite the file's choice.
    song.recording = song.id;
    entry.May("recording", song.recording).May("hidden", song.isHidden).May("linked", song.isLinked);
}

static void Describe(Entry& entry, Skin& skin) {
    entry.Need("id", skin.id).Need("title", skin.title).Need("comment", skin.comment);
}

static void Describe(Entry& entry, Lottery& lottery) {
    entry.Need("id", lottery.id).Need("name", lottery.name).Need("reading", lottery.reading);
    entry.Need("comment", lottery.comment).Need("art", lottery.art).Need("songs", lottery.songs);
    entry.Need("price", lottery.price).Need("priceOfTen", lottery.priceOfTen);
    entry.May("one", lottery.offersOne).May("ten", lottery.offersTen).May("open", lottery.isOpen);
}

static void Describe(Entry& entry, Headline& headline) {
    entry.Need("id", headline.id).Need("name", headline.name).Need("lotteries", headline.lotteries);
    entry.May("recommended", headline.isRecommended);
}

static void Describe(Entry& entry, Pack& pack) {
    entry.Need("id", pack.id).Need("name", pack.name).Need("comment", pack.comment).Need("art", pack.art);
    entry.Need("songs", pack.songs).Need("price", pack.price).May("new", pack.isNew);
    entry.May("searchName", pack.searchName).May("blocks", pack.blocks);
}

static void Describe(Entry& entry, Mission& mission) {
    // The event is optional because only missions of the event tab refer to one. `CheckReferences`
    // looks it up for those.
    entry.Need("id", mission.id).Need("tab", mission.tab).May("event", mission.event);
    entry.Need("title", mission.title).Need("comment", mission.comment);
    entry.Need("deed", mission.deed).Need("quota", mission.quota).Need("reward", mission.reward);
}

static void Describe(Entry& entry, MissionEvent& event) {
    entry.Need("id", event.id).Need("banner", event.banner).Need("period", event.period);
}

static void Describe(Entry& entry, LoginBonus& bonus) {
    entry.Need("id", bonus.id).Need("title", bonus.title).Need("art", bonus.art).Need("days", bonus.days);
    // A bonus may do without a period, and `DateEvents` then has nothing to move.
    entry.May("period", bonus.period);
}

static void Describe(Entry& entry, Festival& festival) {
    entry.Need("id", festival.id).Need("title", festival.title).Need("comment", festival.comment);
    entry.Need("banner", festival.banner).Need("period", festival.period).Need("songs", festival.songs);
}

static void Describe(Entry& entry, Article& article) {
    int daysAgo = 0;
    entry.Need("id", article.id).Need("title", article.title).Need("daysAgo", daysAgo);
    entry.Need("category", article.category).Need("page", article.page).May("pickedUp", article.isPickedUp);
    // An article of 2 days ago holds -2 * kDay until then, one of today holds 0.
    article.date = -daysAgo * kDay;
}

static void Describe(Entry& entry, PersonalMessage& message) {
    entry.Need("id", message.id).Need("title", message.title).Need("text", message.text);
}

static void Describe(Entry& entry, MatchingBand& band) {
    entry.Need("id", band.id).Need("title", band.title).Need("stamina", band.stamina);
    entry.Need("lowest", band.lowestLevel).Need("highest", band.highestLevel);
}

static void Describe(Entry& entry, Gift& gift) {
    entry.Need("title", gift.title).Need("description", gift.description).Need("content", gift.content);
}

static void Describe(Entry& entry, Resident& resident) {
    entry.Need("id", resident.id).Need("name", resident.name).Need("level", resident.level);
}

static void Describe(Entry& entry, RecentCounts& counts) {
    entry.Need("day", counts.day).Need("week", counts.week).Need("month", counts.month);
}

static void Describe(Entry& entry, ResidentChart& chart) {
    // The file gives a plain number and a whole level, from which the id, the kind and the level
    // in tenths are derived below. The author's name and the stamina need other parts of the data,
    // so `CompleteResidentCharts` adds them.
    int number = 0, level = 0;
    entry.Need("number", number).Need("author", chart.author).Need("song", chart.song);
    entry.Need("from", chart.source).Need("level", level).Need("vote", chart.vote);
    entry.Need("pattern", chart.pattern).Need("holds", chart.hasHolds).Need("quotable", chart.isQuotable);
    entry.Need("title", chart.title).Need("comment", chart.comment);
    entry.Need("downloads", chart.audience.downloads).Need("plays", chart.audience.plays);
    entry.Need("likes", chart.audience.likes);
    // The song goes in as eight hexadecimal digits, the number as twelve decimal ones: song 26 and
    // number 7 give "0000001a", the mark, then "000000000007". Two charts of one song therefore
    // need different numbers.
    chart.id = fmt::format("{:08x}{}{:012}", chart.song, ResidentChart::kMark, number);
    // `KindOfLevel` expects the whole level, not tenths. Level 5 becomes `EditAdvance` and is
    // stored as 50; passing 50 would have made it `EditExtreme`.
    chart.kind = KindOfLevel(level);
    chart.level = level * 10;
}

static void Describe(Entry& entry, NewPlayer& player) {
    // Songs, packs, items and presents are ids that belong to other files, so they can be checked
    // only after everything is read.
    entry.Need("name", player.name).Need("songs", player.songs).Need("packs", player.packs);
    entry.Need("items", player.items).Need("presents", player.presents);
    entry.Need("settings", player.settings).Need("matchingSettings", player.matchingSettings);
    entry.Need("musicPlayerDays", player.musicPlayerDays);
}

static void Describe(Entry& entry, StaminaRules& rules) {
    entry.Need("capacity", rules.capacity).Need("capacityPerLevel", rules.capacityPerLevel);
    entry.Need("secondsPerPoint", rules.secondsPerPoint).Need("blocksPerRefill", rules.blocksPerRefill);
    // The costs stand in the order of the difficulties, basic first, since `CostOf` finds them by
    // position.
    entry.Need("costs", rules.costs);
}

static void Describe(Entry& entry, FriendRules& rules) {
    entry.Need("most", rules.most).Need("mostRequests", rules.mostRequests);
}

static void Describe(Entry& entry, MatchRules& rules) {
    entry.Need("randomWait", rules.randomWait).Need("friendWait", rules.friendWait);
    entry.Need("arrivalWait", rules.arrivalWait).Need("closingGrace", rules.closingGrace);
    entry.Need("startWait", rules.startWait);
    entry.Need("resultWait", rules.resultWait).Need("pointsPerBonus", rules.pointsPerBonus);
    entry.Need("bonusesPerRarity", rules.bonusesPerRarity).Need("coinsPerBonus", rules.coinsPerBonus);
}

namespace {

void ReadFiles(Master& master, const std::filesystem::path& folder) {
    // `Entry` keeps only a reference to the parsed node, so parsing and reading share one
    // statement, which keeps the temporaries alive until the description has run. The path is
    // passed on to the parser to name the source of the text.
    const auto read = [&](const char* name, auto describe) {
        Entry::ReadKeys(Node::Parse(AsText(*Files::Read(folder / name)), (folder / name).string()), describe);
    };
    // Every section of these files is needed, so a list without entries must still be written out.
    // A section that stands in the wrong file is refused as an unknown key.
    read("songs.yaml", [&](Entry& file) {
        file.Need("artists", master.artists)
            .Need("songs", master.songs)
            .Need("tutorialSong", master.tutorialSong);
        file.Need("skins", master.skins).Need("holdSkins", master.holdSkins);
    });
    read("store.yaml", [&](Entry& file) {
        file.Need("items", master.items).Need("exchanges", master.exchanges).Need("packs", master.packs);
        file.Need("lotteries", master.lotteries).Need("headlines", master.headlines);
    });
    read("events.yaml", [&](Entry& file) {
        file.Need("missions", master.missions).Need("missionEvents", master.missionEvents);
        file.Need("loginBonuses", master.loginBonuses).Need("festivals", master.festivals);
        file.Need("news", master.news).Need("messages", master.messages);
    });
    read("lab.yaml",
         [&](Entry& file) { file.Need("authors", master.residents).Need("charts", master.residentCharts); });
    read("rules.yaml", [&](Entry& file) {
        file.Need("newPlayer", master.newPlayer)
            .Need("stamina", master.stamina)
            .Need("levels", master.levels);
        file.Need("policyRevisions", master.policyRevisions).Need("matchingBands", master.matchingBands);
        file.Need("match", master.match).Need("friends", master.friends);
    });
}

// Throws at the first id that the list lacks; `what` only words the message, as in "name song 12,
// which is unknown". No ids at all pass, and so do repeated ones.
template <class List>
void CheckIds(const List& list, std::string_view what, const std::vector<int>& ids) {
    for (const int id : ids) {
        if (!FindById(list, id))
            throw Error(fmt::format("the service's data name {} {}, which is unknown", what, id));
    }
}

void CheckItems(const Master& master) {
    // Wraps the one id in a list, so that costs, rewards and presents go through the same check as
    // lists of songs.
    const auto check = [&](const ItemCount& items) { CheckIds(master.items, "item", {items.item}); };
    for (const Exchange& exchange : master.exchanges) {
        check(exchange.cost);
        check(exchange.gives);
    }
    for (const Mission& mission : master.missions) check(mission.reward);
    for (const LoginBonus& bonus : master.loginBonuses) std::ranges::for_each(bonus.days, check);
    for (const Gift& gift : master.newPlayer.presents) check(gift.content);
    std::ranges::for_each(master.newPlayer.items, check);
}

// The ids cross file borders: lotteries in store.yaml name songs of songs.yaml, and the new player
// in rules.yaml owns packs of store.yaml. That is why no `Describe` checks them and this waits
// until all files are read.
void CheckReferences(const Master& master) {
    CheckItems(master);
    for (const Lottery& lottery : master.lotteries) CheckIds(master.songs, "song", lottery.songs);
    for (const Pack& pack : master.packs) CheckIds(master.songs, "song", pack.songs);
    for (const Festival& festival : master.festivals) CheckIds(master.songs, "song", festival.songs);
    for (const Headline& headline : master.headlines)
        CheckIds(master.lotteries, "lottery", headline.lotteries);
    for (const Mission& mission : master.missions) {
        // On the other tabs `event` may be left out, so looking it up there would refuse good
        // missions.
        if (mission.tab == MissionTab::Event) CheckIds(master.missionEvents, "event", {mission.event});
    }
    CheckIds(master.songs, "song", {master.tutorialSong});
    CheckIds(master.songs, "song", master.newPlayer.songs);
    CheckIds(master.packs, "pack", master.newPlayer.packs);
}

// Fills in what a resident's chart takes from other lists. It needs the kind that `Describe`
// derived, and costs that `CheckRules` has counted, because `CostOf` picks one of them by
// position.
void CompleteResidentCharts(Master& master) {
    for (ResidentChart& chart : master.residentCharts) {
        CheckIds(master.songs, "song", {chart.song});
        // The lookup gives a pointer because the name is needed too, not just the proof that the
        // author exists.
        const Resident* author = FindById(master.residents, chart.author);
        if (!author) throw Error(fmt::format("the author {} is no resident", chart.author));
        chart.authorName = author->name;
        chart.stamina = master.stamina.CostOf(chart.kind);
    }
}

void CheckRules(const Master& master) {
    // Three costs are required, one for each difficulty, so that `CostOf` finds an entry for
    // basic, advance and extreme alike. A recovery time below one second per point is refused.
    if (master.levels.empty() || master.stamina.secondsPerPoint < 1 ||
        master.stamina.costs.size() != std::size(kDifficulties))
        throw Error("the service's rules need levels, a recovery time and three stamina costs");
    if (std::ranges::any_of(master.loginBonuses, [](const LoginBonus& bonus) { return bonus.days.empty(); }))
        throw Error("a login bonus needs days");
    const MatchRules& match = master.match;
    // Both divisions of a match result into steps start at 1, so 0 and negative numbers are
    // refused. The coins need exactly one entry per rarity.
    if (match.pointsPerBonus < 1 || match.bonusesPerRarity < 1 ||
        match.coinsPerBonus.size() != MatchRules::kRarities)
        throw Error("a match needs points for a bonus, bonuses for a rarity and coins for six rarities");
}

// Adds the start of today to every relative date, so it must run exactly once on freshly read
// data; a second run would shift everything again. A period from -3 * kDay to 10 * kDay then
// starts three days before today and ends ten days after today's start.
void DateEvents(Master& master, Seconds today) {
    const auto date = [today](Period& period) { period = {period.start + today, period.end + today}; };
    for (MissionEvent& event : master.missionEvents) date(event.period);
    for (Festival& festival : master.festivals) date(festival.period);
    for (LoginBonus& bonus : master.loginBonuses) {
        // A bonus without a period stays without one, rather than getting one that starts and ends
        // today.
        if (bonus.period) date(*bonus.period);
    }
    for (Article& article : master.news) article.date += today;
}

}  // namespace

int StaminaRules::CostOf(ChartKind kind) const {
    // The remainder by 100 makes a chart of the Lab cost as much as an official one of its
    // difficulty: `EditAdvance`, 102, and `Advance`, 2, both give 2 and so `costs[1]`.
    const int difficulty = static_cast<int>(kind) % static_cast<int>(ChartKind::EditBase);
    // A remainder of 0, as `EditBase` or an unset kind has, names no difficulty and costs nothing.
    // A remainder beyond the list makes `at` throw.
    return difficulty == 0 ? 0 : costs.at(difficulty - 1);
}

// The order matters: nothing can be dated or checked before it is read, and the rules are checked
// before the residents' charts take their stamina from them. The recordings come last, when the
// songs are complete and their ids checked. A failure in any step throws, so the caller never gets
// a half-filled `Master`.
Master Master::Load(const std::filesystem::path& contentFolder, Seconds now) {
    Master master;
    ReadFiles(master, contentFolder / "service");
    // Cutting `now` to the start of its day gives the same dates at whatever hour of that day the
    // data is loaded.
    DateEvents(master, StartOf(DayOf(now)));
    CheckReferences(master);
    CheckRules(master);
    CompleteResidentCharts(master);
    AddRecordings(master, contentFolder / "served");
    return master;
}

}  // namespace Server
