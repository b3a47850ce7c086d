/*
 * Decides which songs the switched-off values hide. `Filter` first drops songs that do not allow
 * the capability and then asks `IsFiltered`, which joins the separate rules so that one is enough
 * to hide a song.
 */
#include "scenes/select/model/FilterRules.h"

#include <cmath>

namespace Zentile {
namespace {

// Rounds down, so 10.5 counts as 10. A zero denominator counts as level 0, which avoids dividing
// by it.
int WholeLevelOf(const FumenSpecification& chart) {
    return chart.Level.Denominator == 0 ? 0 : static_cast<int>(std::floor(static_cast<double>(chart.Level)));
}

// Expects a single capability; a combination of both matches neither case and gives `Lock`.
ContentAccessibility UnlockFlagOf(PlayCapability capability) {
    switch (capability) {
        case PlayCapability::Arcade: return ContentAccessibility::GachaUnlock;
        case PlayCapability::Unlimited: return ContentAccessibility::StoreUnlock;
        default: return ContentAccessibility::Lock;
    }
}

}  // namespace

// Returns pointers into `songs`, so the caller has to keep that storage in place while it uses the
// result.
SongFactsList FilterRules::Filter(std::span<const SongFacts> songs, PlayCapability capability) const {
    SongFactsList kept;
    for (const SongFacts& song : songs) {
        if (EnumExtend::Contains(song.music->PlayCapability, capability) && !IsFiltered(song, capability))
            kept.push_back(&song);
    }
    return kept;
}

bool FilterRules::IsFiltered(const SongFacts& song, PlayCapability capability) const {
    return IsFilteredLevels(song) || IsFilteredCategories(song) || IsFilteredEvents(song) ||
           IsFilteredAccessibility(song, capability) || IsFilteredRatings(song);
}

bool FilterRules::IsFilteredLevels(const SongFacts& song) const {
    const auto isDisabled = [this](const auto& chart) { return levels.contains(WholeLevelOf(*chart)); };
    // `all_of` is true for a song without charts, so without the first test such a song would be
    // hidden even with no level switched off.
    return !levels.empty() && std::ranges::all_of(song.charts, isDisabled);
}

bool FilterRules::IsFilteredCategories(const SongFacts& song) const {
    return std::ranges::all_of(song.music->Categories,
                               [this](GenreCategory genre) { return category.contains(genre); });
}

bool FilterRules::IsFilteredAccessibility(const SongFacts& song, PlayCapability capability) const {
    const auto isUnlocked = [flag = UnlockFlagOf(capability)](ContentAccessibility chart) {
        return EnumExtend::Contains(chart, flag);
    };
    const bool isPlayable = std::ranges::any_of(song.music->FumenAccessibility.Values(), isUnlocked);
    // A song has exactly one of the two values, so switching off both hides every song.
    return accessibility.contains(isPlayable ? Accessibility::Playable : Accessibility::Lock);
}

}  // namespace Zentile
