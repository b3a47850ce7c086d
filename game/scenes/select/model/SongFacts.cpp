/*
 * Reads the record caches for each song and copies what filters and sorts need, so that the later
 * work can do without the caches.
 */
#include "scenes/select/model/SongFacts.h"

#include <unordered_set>

#include "engine/base/Errors.h"
#include "records/community/FestivalRecords.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"

namespace Zentile {
namespace {

std::unordered_set<int> SongsOfEnteredFestivals() {
    std::unordered_set<int> songs;
    for (const auto& festival : FestivalRecords::FumenCreateContents()) {
        if (festival->Common->IsHolding() && festival->IsEntry)
            songs.insert(festival->TargetMusics.begin(), festival->TargetMusics.end());
    }
    return songs;
}

ScoreRank BestRankOf(const Record<Music>& music) {
    const Record<PlayStageRecord> best = PlayResultRecords::Get(music);
    // A song without a play record has no best result and gets `None`.
    return best ? best->Result.Rating : ScoreRank::None;
}

}  // namespace

std::vector<SongFacts> SongFacts::Gather(const RecordList<Music>& musics) {
    // Collected once for the whole run, so each song costs one lookup instead of a walk over the
    // festivals.
    const std::unordered_set<int> entered = SongsOfEnteredFestivals();
    std::vector<SongFacts> facts;
    facts.reserve(musics.size());
    for (const Record<Music>& music : musics) {
        // Checked before the first use, since the lines below read through the record.
        if (!music) throw Engine::MissingArgumentError("a song is missing");
        facts.push_back({
            .music = music,
            .charts = FumenRecords::GetMusicFumens(music->Identifier),
            .bestRank = BestRankOf(music),
            .festival = entered.contains(music->Identifier) ? FestivalStatus::Join : FestivalStatus::NotJoin,
        });
    }
    return facts;
}

}  // namespace Zentile
