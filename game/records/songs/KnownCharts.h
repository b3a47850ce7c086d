#pragma once

#include <algorithm>

#include "core/model/Music.h"
#include "records/songs/FumenRecords.h"

namespace Zentile {

/// A song's official and bookmarked charts, in the order in which a player is offered them. Only bookmarks
/// have a date, so they come first, the newest on top.
inline RecordList<FumenSpecification> KnownChartsOf(const Music& music) {
    RecordList<FumenSpecification> charts = FumenRecords::GetMusicFumens(music.Identifier);
    std::ranges::stable_sort(charts, [](const auto& a, const auto& b) {
        if (a->RegistDate != b->RegistDate) return a->RegistDate > b->RegistDate;
        return a->DisplayPriority < b->DisplayPriority;
    });
    return charts;
}

}  // namespace Zentile
