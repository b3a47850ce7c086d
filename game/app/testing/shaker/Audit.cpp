/*
 * Holds the running game's records against a stored player and collects a sentence for each
 * mismatch. Audit makes one Comparison and calls its parts in turn. Each part brings both sides
 * into the same shape, often a map or a set, and Compare adds to `differences` when they are
 * unequal. Labels and lists are read from the objects on the screen, and left out while they are
 * not shown.
 */
#include "app/testing/shaker/Audit.h"

#include <fmt/ranges.h>

#include "core/scene/SystemContext.h"
#include "engine/time/Time.h"
#include "records/community/FriendRecords.h"
#include "records/player/MissionRecords.h"
#include "records/player/PlayConfigProperty.h"
#include "records/player/PlayResultRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/player/PresentRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/ExchangeRecords.h"
#include "records/store/MusicPackRecords.h"
#include "records/store/PurchasedPackRecords.h"
#include "server/Search.h"
#include "server/rules/Inventory.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile::Shaker {
namespace {

using Server::Player;

/// Compares one subject after the other, and collects what differs.
class Comparison {
public:
    explicit Comparison(const Player& stored) : _stored(stored) {}

    void OfProfile();
    void OfRecords();
    void OfPresents();
    void OfMissions();
    void OfHeader();
    void OfLists();

    std::vector<std::string> differences;

private:
    // Both sides must have the same type T, which needs a comparison and a format. The maps and
    // sets get theirs from `fmt/ranges.h`.
    template <class T>
    void Compare(std::string_view subject, const T& inGame, const T& inService) {
        if (inGame != inService)
            differences.push_back(
                fmt::format("{}: the game has {}, the service {}", subject, inGame, inService));
    }
    void CompareLabel(std::string_view path, const std::string& expected);
    void CompareRows(std::string_view path, std::ptrdiff_t expected);

    // Only a reference, so the player must outlive the comparison.
    const Player& _stored;
};

template <class Range, class Projection>
auto SetOf(const Range& range, Projection projection) {
    // The element type is what the projection returns, without reference or const. `decltype` does
    // not evaluate its operand, so an empty range is fine here. Order and duplicates are lost in
    // the set, and so never count as a difference.
    std::set<std::remove_cvref_t<decltype(std::invoke(projection, *range.begin()))>> set;
    for (const auto& element : range) set.insert(std::invoke(projection, element));
    return set;
}

Server::Seconds Now() {
    return Engine::Time::UtcNow().UnixSeconds();
}

std::map<int, int> WithoutZeros(std::map<int, int> counts) {
    // An entry of zero and no entry mean the same: {1: 0, 2: 5} becomes {2: 5}. Without this, an
    // item that was used up could differ from one that was never owned.
    std::erase_if(counts, [](const auto& entry) { return entry.second == 0; });
    return counts;
}

std::map<int, int> ItemsInGame() {
    std::map<int, int> counts;
    // Adds up, since several packets may hold the same item: packets of 3 and 4 give 7.
    for (const ItemPacket& packet : PlayerProperty::Possessions()) counts[packet.Item] += packet.Count;
    return counts;
}

int StaminaNow(Server::Stamina stored) {
    // The stored points are those at `updatedAt`, so what has recovered since is added in whole
    // intervals. At 300 seconds each, 650 seconds give 2 points. The lower bound of 1 prevents a
    // division by zero.
    const int recovered =
        (Now() - stored.updatedAt) / std::max<int>(1, PlayerProperty::RecoveryInterval().count());
    // Recovery stops at the capacity but takes nothing away. With a capacity of 5, 4 stored points
    // and 2 recovered give 5, while 9 stored points stay 9.
    return std::max(stored.points, std::min(stored.points + recovered, PlayerProperty::StaminaCapacity()));
}

/// The best score of each song that was played, by its id.
std::map<int, std::int64_t> BestScoresInGame() {
    std::map<int, std::int64_t> best;
    for (const Record<Music>& song : MusicRecords::Musics()) {
        // A song without a result gets no entry, just as BestScoresOf has none for a song without
        // plays.
        if (const auto play = PlayResultRecords::Get(song)) best[song->Identifier] = play->Result.Score();
    }
    return best;
}

std::map<int, std::int64_t> BestScoresOf(const Player& stored) {
    std::map<int, std::int64_t> best;
    // The map starts a new song at 0, so its first play needs no special case. Plays of 700 + 50
    // and 720 + 10 leave 750.
    for (const Server::Play& play : stored.plays)
        best[play.song] = std::max<std::int64_t>(best[play.song], play.basicScore + play.bonusScore);
    return best;
}

std::string LatestPlayInGame() {
    const auto play = PlayResultRecords::LatestResult();
    return play ? play->Session.ToString() : "";
}

std::set<std::string> WonChartsInGame() {
    std::set<std::string> charts;
    for (const Record<Music>& song : MusicRecords::Musics()) {
        for (const auto [difficulty, access] : song->FumenAccessibility.AsEnumerable()) {
            const auto chart = FumenRecords::GetOfficialFumen(song->Identifier, difficulty);
            // The chart is tested first, because a difficulty without an official chart has no
            // identifier to read.
            if (chart && EnumExtend::Contains(access, ContentAccessibility::GachaUnlock))
                charts.insert(chart->Identifier);
        }
    }
    return charts;
}

std::set<int> BoughtSongsInGame() {
    std::set<int> songs;
    for (const Record<Music>& song : MusicRecords::Musics()) {
        for (const auto [difficulty, access] : song->FumenAccessibility.AsEnumerable()) {
            // One unlocked difficulty is enough, and the set keeps a song once however many of its
            // difficulties are unlocked. SongsOfPacks likewise gives a song once when two packs
            // contain it.
            if (EnumExtend::Contains(access, ContentAccessibility::StoreUnlock))
                songs.insert(song->Identifier);
        }
    }
    return songs;
}

std::set<int> SongsOfPacks(const std::set<int>& packs) {
    std::set<int> songs;
    for (const Record<MusicPack>& pack : MusicPackRecords::Packs()) {
        // The songs come from the game's own list of packs, so an id that is not in that list adds
        // none.
        if (packs.contains(pack->Identifier)) songs.insert(pack->Musics.begin(), pack->Musics.end());
    }
    return songs;
}

/// How often each limited offer was taken, by its id.
std::map<int, int> ExchangesInGame() {
    std::map<int, int> counts;
    for (const Record<ExchangeSpecification>& offer : ExchangeRecords::ExchangePacks()) {
        // The game keeps what is left, not what was taken: a capacity of 5 with 2 left means 3
        // exchanges. An offer that lacks either number is skipped.
        if (offer->WorkableCapacity && offer->WorkableCount)
            counts[offer->Identifier] = *offer->WorkableCapacity - *offer->WorkableCount;
    }
    return counts;
}

std::map<int, int> ExchangesOf(const Player& stored) {
    // Starts from the game's map for its keys alone, and then overwrites each count with the
    // stored one. An exchange of an offer without a limit would otherwise appear on the service's
    // side only.
    std::map<int, int> counts = ExchangesInGame();
    for (auto& [offer, count] : counts) count = Server::ValueIn(stored.exchangesMade, offer);
    return counts;
}

std::string Sum(const Player& stored, int item, int otherItem) {
    // The header shows free and paid units as one number, while the service stores them as two
    // items.
    return std::to_string(Server::ValueIn(stored.items, item) + Server::ValueIn(stored.items, otherItem));
}

/// The player's own timing is left out, since it belongs to the device.
std::map<std::string, int> SettingsInGame() {
    return {{"marker", PlayConfigProperty::Marker()},
            {"touch_range", PlayConfigProperty::TouchRangeLevel()},
            {"combo_visibility", static_cast<int>(PlayConfigProperty::ComboVisibility())},
            {"judge_errors_visibility", static_cast<int>(PlayConfigProperty::JudgeErrorsVisibility())},
            {"user_status_setting", PlayConfigProperty::IsDisclosuredAccount()}};
}

std::map<std::string, int> SettingsOf(const Player& stored) {
    std::map<std::string, int> settings = stored.settings;
    // The service stores the matching settings apart, but SettingsInGame mixes them with the
    // others. Should a name be in both maps, `insert` keeps the value from `settings`.
    settings.insert(stored.matchingSettings.begin(), stored.matchingSettings.end());
    std::erase_if(settings, [](const auto& setting) { return setting.first.ends_with("_offset"); });
    return settings;
}

bool IsInTheBox(const Server::Present& present) {
    // A present that expires in this very second no longer counts.
    return present.receivedAt == 0 && present.expiresAt > Now();
}

void Comparison::OfProfile() {
    Compare("name", PlayerProperty::Name(), _stored.name);
    Compare("items", WithoutZeros(ItemsInGame()), WithoutZeros(_stored.items));
    Compare("level", PlayerProperty::Level(), _stored.level);
    Compare("experience", PlayerProperty::Experience(), _stored.experience);
    Compare("stamina", PlayerProperty::Stamina(), StaminaNow(_stored.stamina));
}

void Comparison::OfRecords() {
    const auto identifier = [](const auto& record) { return record->Identifier; };
    const auto playerId = [](const auto& record) { return record->Identifier.ToString(); };
    const auto key = [](const auto& entry) { return entry.first; };

    Compare("settings", SettingsInGame(), SettingsOf(_stored));
    Compare("best scores", BestScoresInGame(), BestScoresOf(_stored));
    // Takes the last stored play for the latest, so it relies on `plays` being in the order of
    // time. `back` must not be called on an empty list, hence the test.
    Compare("latest play", LatestPlayInGame(), _stored.plays.empty() ? "" : _stored.plays.back().id);
    Compare("won charts", WonChartsInGame(), SetOf(_stored.wonCharts, key));
    Compare("packs", SetOf(PurchasedPackRecords::Packs().value(), std::identity()), _stored.packs);
    Compare("bought songs", BoughtSongsInGame(), SongsOfPacks(_stored.packs));
    Compare("exchanges", WithoutZeros(ExchangesInGame()), WithoutZeros(ExchangesOf(_stored)));
    // The game's list holds records and the service's is keyed by chart, so each side has its own
    // projection to the bare identifier.
    Compare("bookmarks", SetOf(FumenRecords::MyList().value(), identifier), SetOf(_stored.myList, key));
    Compare("friends", SetOf(FriendRecords::Friends(), playerId),
            SetOf(_stored.friends, &Server::Acquaintance::id));
}

void Comparison::CompareLabel(std::string_view path, const std::string& expected) {
    const Engine::Ref<Engine::Object> label = Engine::Scenes::FindObject(path);
    // A label that is missing or hidden is no difference, since many scenes may do without the
    // header.
    if (label && label->IsActiveInHierarchy()) Compare(path, label->Get<Engine::Text>()->GetText(), expected);
}

void Comparison::CompareRows(std::string_view path, std::ptrdiff_t expected) {
    const Engine::Ref<Engine::Object> list = Engine::Scenes::FindObject(path);
    if (!list || !list->IsActiveInHierarchy()) return;
    // The type is named because the list's `Count` may return another integer type than
    // `expected`, and T could then not be deduced.
    Compare<std::ptrdiff_t>(fmt::format("rows of {}", path), list->Get<ScrollableSelectableList>()->Count(),
                            expected);
}

void Comparison::OfHeader() {
    using namespace Server::Inventory;
    CompareLabel("Header/Bar/Player/Name", _stored.name);
    CompareLabel("Header/Bar/Player/Level/Count", std::to_string(_stored.level));
    CompareLabel("Header/Bar/Blocks/Count", Sum(_stored, kFreeBlock, kPaidBlock));
    CompareLabel("Header/Bar/Coins/Count", Sum(_stored, kFreeCoin, kPaidCoin));
}

void Comparison::OfLists() {
    using enum ActivityScene;
    // The paths belong to particular scenes, so the scene decides which are looked up. Of the
    // menu's pages, CompareRows then leaves out those that are not open.
    const ActivityScene scene = SystemContext::CurrentCommand().Scene();
    if (scene == Menu) {
        CompareRows("Canvas/Pages/Friend/Friends/List", std::ssize(_stored.friends));
        CompareRows("Canvas/Pages/Friend/Waiting/List", std::ssize(_stored.applicants));
        // Counts with the same rule as OfPresents, so expired and received presents are expected
        // in neither place.
        CompareRows("Canvas/Pages/Present/Waiting", std::ranges::count_if(_stored.presents, IsInTheBox));
    }
    if (scene == Store) CompareRows("Canvas/Owned/Rows", std::ssize(_stored.packs));
    if (scene == Lab) CompareRows("Canvas/Pages/Home/MyList", std::ssize(_stored.myList));
}

void Comparison::OfPresents() {
    Compare("presents", std::ssize(PresentRecords::Presents()),
            std::ranges::count_if(_stored.presents, IsInTheBox));
}

void Comparison::OfMissions() {
    for (const Record<MissionSpecification>& mission : MissionRecords::Missions()) {
        // These begin anew at midnight, which the game learns when it next shows them.
        if (mission->TagType == MissionTagType::Daily) continue;
        const Server::MissionProgress progress = Server::ValueIn(_stored.missions, mission->Identifier);
        const std::string subject = "mission " + mission->Title;
        Compare(subject, mission->Progress, progress.count);
        Compare(subject + " is received", mission->IsCompleted(), progress.isReceived);
    }
}

}  // namespace

std::vector<std::string> Audit(const Player& stored) {
    Comparison comparison(stored);
    comparison.OfProfile();
    comparison.OfRecords();
    comparison.OfHeader();
    comparison.OfLists();
    // The game fetches these whenever it comes home, and shows them nowhere else but on the presents' own
    // page, whose rows are compared above.
    if (SystemContext::CurrentCommand().Scene() == ActivityScene::Home) {
        comparison.OfPresents();
        comparison.OfMissions();
    }
    // A member is not moved implicitly on return, so without `std::move` the list would be copied.
    // The comparison ends here and needs it no more.
    return std::move(comparison.differences);
}

}  // namespace Zentile::Shaker
