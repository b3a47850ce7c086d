#pragma once

#include "scenes/select/model/FilterRules.h"
#include "scenes/select/model/SortRule.h"

namespace Zentile {

/// The filtered and sorted songs of both play categories, for each difficulty.
struct SortedLists {
    DifficultyElements<RecordList<Music>> sortedArchadeBuffer;
    DifficultyElements<RecordList<Music>> sortedUnlimitedBuffer;
};

/// All that a rebuild of the song lists reads, copied on the main thread for a worker to own.
struct ListSnapshot {
    /// The facts of the songs on offer; never null. They never change, so snapshots share them.
    std::shared_ptr<const std::vector<SongFacts>> candidates;
    FilterRules filter;
    SortRule sorter;

    SortedLists Build() const {
        return {ListsFor(PlayCapability::Arcade), ListsFor(PlayCapability::Unlimited)};
    }

private:
    DifficultyElements<RecordList<Music>> ListsFor(PlayCapability capability) const {
        const SongFactsList shown = filter.Filter(*candidates, capability);
        return {sorter.Sort(shown, PlayDifficulty::Basic), sorter.Sort(shown, PlayDifficulty::Advance),
                sorter.Sort(shown, PlayDifficulty::Extreme)};
    }
};

}  // namespace Zentile
