#pragma once

#include "core/chart/ScoreRank.h"
#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"

namespace Zentile {

/// Whether the player takes part in a running festival with a song.
enum class FestivalStatus { NotJoin = 0, Join = 1 };

/// A song with all that filters and sorts ask about it. The record caches belong to the main thread; these
/// copies never change, so a worker may read them.
struct SongFacts {
    Record<Music> music;
    /// The official charts and the player's bookmarks.
    RecordList<FumenSpecification> charts;
    /// The rank of the player's best play on any of the song's charts.
    ScoreRank bestRank = ScoreRank::None;
    FestivalStatus festival = FestivalStatus::NotJoin;

    /// Gathers the songs' facts as the record caches have them now. Main thread only. Throws
    /// `MissingArgumentError` for a null song.
    static std::vector<SongFacts> Gather(const RecordList<Music>& musics);
};

/// Songs that are picked from gathered facts, which must outlive the list.
using SongFactsList = std::vector<const SongFacts*>;

}  // namespace Zentile
