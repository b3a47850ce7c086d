#pragma once

#include <set>

#include "scenes/select/model/SongFacts.h"

namespace Zentile {

/// The values that the player has switched off. A song is hidden when any one rule hides it. It is a plain
/// value, so a worker may filter by a copy.
struct FilterRules {
    /// The chart levels that are switched off, as whole numbers.
    std::set<int> levels;
    std::set<GenreCategory> category;
    std::set<ScoreRank> rating;
    std::set<Accessibility> accessibility;
    std::set<FestivalStatus> festival;

    /// The songs that allow the capability and that no rule hides, in their order.
    SongFactsList Filter(std::span<const SongFacts> songs, PlayCapability capability) const;
    /// Whether a rule hides the song. This does not check that the song allows the capability.
    bool IsFiltered(const SongFacts& song, PlayCapability capability) const;

    /// Whether the levels hide the song. One chart of an enabled level keeps it, whatever its difficulty.
    bool IsFilteredLevels(const SongFacts& song) const;
    /// Whether the genres hide the song. One enabled genre keeps it, so a song without any is always hidden.
    bool IsFilteredCategories(const SongFacts& song) const;
    bool IsFilteredEvents(const SongFacts& song) const { return festival.contains(song.festival); }
    /// Whether the rule on locks hides the song, which counts as playable when any of its charts is unlocked
    /// for the capability.
    bool IsFilteredAccessibility(const SongFacts& song, PlayCapability capability) const;
    bool IsFilteredRatings(const SongFacts& song) const { return rating.contains(song.bestRank); }
};

}  // namespace Zentile
