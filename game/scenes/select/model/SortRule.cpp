/*
 * Sorts songs in place with stable sorts and copies the result into a new list. Artists and levels
 * take two passes: `SortBy` puts the keys in order, then `SortGroupsByName` sorts by name among
 * the songs of one key. The second pass relies on the first, because groups keep the order in
 * which their keys first appear.
 */
#include "scenes/select/model/SortRule.h"

#include <map>

#include "engine/locale/Collation.h"

namespace Zentile {
namespace {

using Songs = std::span<const SongFacts*>;

template <class Less, class KeyOf>
void SortBy(Songs songs, SortOrder order, Less less, KeyOf keyOf) {
    const bool descends = order == SortOrder::Descending;
    // Descending swaps the arguments instead of reversing the result, so songs that compare equal
    // keep their order both ways.
    const auto precedes = [&](const auto& a, const auto& b) { return descends ? less(b, a) : less(a, b); };
    std::ranges::stable_sort(songs, precedes, keyOf);
}

void SortByName(Songs songs, SortOrder order) {
    SortBy(songs, order, Engine::Collation::Precedes,
           [](const SongFacts* song) { return std::string_view(song->music->NameKana); });
}

/// Gathers the songs with the very same key where the first of them stands, and sorts each group by name.
/// Keys that merely sort alike, such as one reading in two scripts, stay apart.
template <class KeyOf>
void SortGroupsByName(Songs songs, SortOrder order, KeyOf keyOf) {
    std::map<std::invoke_result_t<KeyOf, const SongFacts*>, std::size_t> groupOfKey;
    std::vector<SongFactsList> groups;
    for (const SongFacts* song : songs) {
        const auto [entry, isNew] = groupOfKey.try_emplace(keyOf(song), groups.size());
        if (isNew) groups.emplace_back();
        groups[entry->second].push_back(song);
    }
    auto next = songs.begin();
    // The groups hold copies of the pointers, so `songs` can be overwritten from the front while
    // they are read.
    for (SongFactsList& group : groups) {
        SortByName(group, order);
        next = std::ranges::copy(group, next).out;
    }
}

void SortByArtist(Songs songs, SortOrder order) {
    const auto artistOf = [](const SongFacts* song) { return std::string_view(song->music->ArtistKana); };
    SortBy(songs, order, Engine::Collation::Precedes, artistOf);
    // Readings that collate alike can still alternate, as in x, y, x; this gathers them into x, x,
    // y.
    SortGroupsByName(songs, order, artistOf);
}

std::optional<Fraction> OfficialLevelOf(const SongFacts& song, PlayDifficulty difficulty) {
    for (const Record<FumenSpecification>& chart : song.charts) {
        if (EnumExtend::IsOfficial(chart->Kind) && EnumExtend::ToDifficulty(chart->Kind) == difficulty)
            return chart->Level;
    }
    return std::nullopt;
}

void SortByLevel(Songs songs, SortOrder order, PlayDifficulty difficulty) {
    const auto hasLevel = [=](const SongFacts* song) {
        return OfficialLevelOf(*song, difficulty).has_value();
    };
    const auto levelOf = [=](const SongFacts* song) { return *OfficialLevelOf(*song, difficulty); };
    // Songs without the level move to the back, so `levelOf` can dereference its optional for the
    // rest.
    const Songs without = std::ranges::stable_partition(songs, hasLevel);
    const Songs with = songs.first(songs.size() - without.size());
    SortBy(with, order, std::less(), levelOf);
    // Ascending, B at 9/1, C at 8/1 and A at 9/1 become C, B, A by level, then C, A, B by name.
    SortGroupsByName(with, order, [=](const SongFacts* song) {
        const Fraction level = levelOf(song);
        return std::pair(level.Numerator, level.Denominator);
    });
    SortByName(without, order);
}

void SortByAcquiredDate(Songs songs, SortOrder order) {
    SortBy(songs, order, std::less(), [](const SongFacts* song) { return song->music->AcquiredDate; });
}

}  // namespace

RecordList<Music> SortRule::Sort(SongFactsList targets, PlayDifficulty difficulty) const {
    switch (method) {
        case SortMethod::Name: SortByName(targets, order); break;
        case SortMethod::Artist: SortByArtist(targets, order); break;
        case SortMethod::Level: SortByLevel(targets, order, difficulty); break;
        case SortMethod::AcquiredDate: SortByAcquiredDate(targets, order); break;
        // A method outside the enum sorts by name ascending, whatever `order` says.
        default: SortByName(targets, SortOrder::Ascending);
    }
    RecordList<Music> sorted(targets.size());
    std::ranges::transform(targets, sorted.begin(), &SongFacts::music);
    return sorted;
}

}  // namespace Zentile
