#pragma once

#include <optional>
#include <set>
#include <unordered_map>

#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "core/model/player/PlayResultAchievement.h"
#include "core/model/player/PlayStageRecord.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The player's finished plays, mirrored on the device; the server's list is the true one. Of equal plays,
/// look-ups give the one that was added first.
class PlayResultRecords final : public SingletonMonoBehaviour<PlayResultRecords> {
public:
    /// Adds a play and stores it; false when its session is there already. A play whose file cannot be
    /// written is kept for this run, and fetched again by a later one.
    static bool Register(Record<PlayStageRecord> play);

    /// Deletes the plays that the server does not list and those without a date, then fetches those that the
    /// device lacks. What was done before a failure stays, and so does all when the server names no list.
    static Engine::Task<bool> Reset();

    static Record<PlayStageRecord> LatestResult();
    /// The play of that song or chart with the best score.
    static Record<PlayStageRecord> Get(const Record<Music>& music);
    static Record<PlayStageRecord> Get(const Record<FumenSpecification>& fumen);

    /// The best of the chart's plays; none when it was never played.
    static std::optional<PlayResultAchievement> GetAchievement(const Record<FumenSpecification>& fumen);
    /// The best of the plays of the song's charts of that difficulty, as far as the `FumenRecords` know them.
    static std::optional<PlayResultAchievement> GetAchievement(const Record<Music>& music,
                                                               PlayDifficulty difficulty);

private:
    using Plays = RecordList<PlayStageRecord>;

    static Plays PlaysOf(const Record<Music>& music);
    static Plays PlaysOf(const Record<FumenSpecification>& fumen);

    void Start() override;
    bool Add(const Record<PlayStageRecord>& play);
    void Index(const Record<PlayStageRecord>& play);
    /// Drops the plays that are not listed or have no date, and gives the listed sessions that are not held.
    std::vector<SerializableGuid> KeepOnly(const std::vector<SerializableGuid>& listed);

    Plays _plays;
    std::set<SerializableGuid> _sessions;
    /// The same plays by the ids of their song and of their chart, each list in the order of `_plays`.
    std::unordered_map<int, Plays> _byMusic;
    std::unordered_map<std::string, Plays> _byFumen;
};

}  // namespace Zentile
