#pragma once

#include "scenes/select/model/SongFacts.h"

namespace Zentile {

enum class SortMethod { Name = 1, Artist = 2, Level = 3, AcquiredDate = 4 };
enum class SortOrder { Ascending = 1, Descending = 2 };

/// An order of songs. It is a plain value, so a worker may sort by a copy.
struct SortRule {
    SortMethod method = SortMethod::Name;
    SortOrder order = SortOrder::Ascending;

    /// Sorts the songs; those of one artist or level go by their names. Songs that are still equal keep their
    /// order in both directions. The level is that of the official chart of `difficulty`; songs without one
    /// come last.
    RecordList<Music> Sort(SongFactsList targets, PlayDifficulty difficulty) const;

    bool operator==(const SortRule&) const = default;
};

}  // namespace Zentile
