/*
 * Keeps the play history as one list, with a set of sessions against duplicates and two indexes by
 * song and chart; `Add` and `KeepOnly` change them all together. `Start` loads the files,
 * `Register` adds a play and writes it, and `Reset` brings memory and files in line with the
 * server's list. Look-ups take the plays from an index and then pick or sum up the best of them.
 */
#include "records/player/PlayResultRecords.h"

#include "engine/content/Registration.h"
#include "net/account/AccountFile.h"
#include "net/api/UserHistory.h"
#include "records/player/PlayResultFile.h"
#include "records/songs/FumenRecords.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PlayResultRecords> registration;

/// A play is some 80 kB of JSON, and of a chart with as many notes as there may be 2 MB. A new device of a
/// keen player lacks thousands. A reply is read within one frame, which takes some 3 ms a play, and may not
/// be longer than 64 MB.
constexpr std::size_t kPlaysInOneRequest = 5;

template <class Key>
Record<PlayStageRecord> Greatest(const RecordList<PlayStageRecord>& plays, Key key) {
    // An empty list is handled first, since its end iterator must not be dereferenced.
    return plays.empty() ? nullptr : *std::ranges::max_element(plays, {}, key);
}

Record<PlayStageRecord> Best(const RecordList<PlayStageRecord>& plays) {
    return Greatest(plays, [](const auto& play) { return play->Result.Score(); });
}

std::optional<PlayResultAchievement> AchievementOf(const RecordList<PlayStageRecord>& plays) {
    const Record<PlayStageRecord> best = Best(plays);
    if (!best) return std::nullopt;
    PlayResultAchievement achievement{.BestScore = best->Result.Score(),
                                      .BestRating = best->Result.Rating,
                                      .PlayOutline = best->Judgements};
    // The score, rating and outline come from one play, but the rest from all of them. A play with
    // score 900 and combo 50 and another with 800 and 70 give a best score of 900 and a best combo
    // of 70.
    for (const Record<PlayStageRecord>& play : plays) {
        achievement.BestCombo = std::max(achievement.BestCombo, play->Result.Combo);
        achievement.IsCleared |= play->Result.IsClear;
        achievement.IsAchievedFullCombo |= play->Result.IsFullCombo;
    }
    return achievement;
}

template <class Index>
RecordList<PlayStageRecord> PlaysUnder(const Index& index, const typename Index::key_type& id) {
    // `find` is used because `[]` would add an empty entry for each id that was never played.
    const auto found = index.find(id);
    return found == index.end() ? RecordList<PlayStageRecord>() : found->second;
}

}  // namespace

bool PlayResultRecords::Register(Record<PlayStageRecord> play) {
    if (!play) throw MissingArgumentError("there is no play to register");
    // The play goes into memory first, so a duplicate is turned away before it can overwrite the
    // file of the same session.
    if (!Instance()->Add(play)) {
        Debug::LogAssertion(play->Session.ToString() + " has already been registered");
        return false;
    }
    PlayResultFile::Save(*play);
    return true;
}

Task<bool> PlayResultRecords::Reset() {
    co_await InProcessHome();
    std::vector<SerializableGuid> missing;
    const auto compare = [&](const std::optional<std::vector<SerializableGuid>>& listed) {
        // No list and an empty list differ: the first keeps every play and fetches nothing, the
        // second drops them all.
        if (listed) missing = Instance()->KeepOnly(*listed);
    };
    if (!co_await Refresh(GameRequest::User::GetRecitalIdList(), compare)) co_return false;

    const auto store = [](const Plays& plays) { std::ranges::for_each(plays, Register); };
    // Twelve missing plays are fetched in requests of 5, 5 and 2. Each batch is stored before the
    // next is asked for, so a later try needs only what is still lacking. The span points into
    // `missing`, which must not change during the loop.
    for (std::span<const SerializableGuid> rest = missing; !rest.empty();) {
        const auto batch = rest.first(std::min(rest.size(), kPlaysInOneRequest));
        if (!co_await Refresh(GameRequest::User::GetRecitalDataList(batch), store)) co_return false;
        rest = rest.subspan(batch.size());
    }
    co_return true;
}

Record<PlayStageRecord> PlayResultRecords::LatestResult() {
    return Greatest(Instance()->_plays, [](const auto& play) { return play->PlayDate; });
}

Record<PlayStageRecord> PlayResultRecords::Get(const Record<Music>& music) {
    return Best(PlaysOf(music));
}

Record<PlayStageRecord> PlayResultRecords::Get(const Record<FumenSpecification>& fumen) {
    return Best(PlaysOf(fumen));
}

std::optional<PlayResultAchievement> PlayResultRecords::GetAchievement(
    const Record<FumenSpecification>& fumen) {
    return AchievementOf(PlaysOf(fumen));
}

std::optional<PlayResultAchievement> PlayResultRecords::GetAchievement(const Record<Music>& music,
                                                                       PlayDifficulty difficulty) {
    return AchievementOf(AllOf(PlaysOf(music), [difficulty](const PlayStageRecord& play) {
        const Record<FumenSpecification> fumen = FumenRecords::Get(play.Fumen);
        return fumen && EnumExtend::ToDifficulty(fumen->Kind) == difficulty;
    }));
}

PlayResultRecords::Plays PlayResultRecords::PlaysOf(const Record<Music>& music) {
    if (!IdentifiableExtend::IsValid(music)) return {};
    return PlaysUnder(Instance()->_byMusic, music->Identifier);
}

PlayResultRecords::Plays PlayResultRecords::PlaysOf(const Record<FumenSpecification>& fumen) {
    if (!IdentifiableExtend::IsValid(fumen)) return {};
    return PlaysUnder(Instance()->_byFumen, fumen->Identifier);
}

void PlayResultRecords::Start() {
    // `Add` is used and not `Register`, which would write each file again just after it was read.
    for (const Record<PlayStageRecord>& play : PlayResultFile::LoadAll()) Add(play);
    // Should the server name no list, these must not pass for the plays of another player.
    Net::AccountFile::OnChange().Subscribe(
        *this, [this, player = Net::AccountFile::PlayerIdentifier()](const auto& account) mutable {
            // The closure remembers the last player id, so a change that leaves the id the same
            // drops nothing. For a new id, the empty list makes `KeepOnly` delete all plays, files
            // included.
            if (std::exchange(player, account.id) != account.id) KeepOnly({});
        });
}

bool PlayResultRecords::Add(const Record<PlayStageRecord>& play) {
    // The set decides before anything else is touched, so a refused play leaves the list and the
    // indexes as they were.
    if (!_sessions.insert(play->Session).second) return false;
    _plays.push_back(play);
    Index(play);
    return true;
}

void PlayResultRecords::Index(const Record<PlayStageRecord>& play) {
    _byMusic[play->Music].push_back(play);
    _byFumen[play->Fumen].push_back(play);
}

std::vector<SerializableGuid> PlayResultRecords::KeepOnly(const std::vector<SerializableGuid>& listed) {
    // This is a copy because the last loop erases from it.
    std::set<SerializableGuid> known(listed.begin(), listed.end());
    // A result that was answered without data leaves a play without its date, which the server can tell.
    const auto isOutdated = [&](const Record<PlayStageRecord>& play) {
        return !known.contains(play->Session) || play->PlayDate.UnixSeconds() == 0;
    };
    // The files and sessions go first, as they are found through the list that is shortened next.
    for (const Record<PlayStageRecord>& play : _plays) {
        if (!isOutdated(play)) continue;
        PlayResultFile::Remove(play->Session);
        _sessions.erase(play->Session);
    }
    std::erase_if(_plays, isOutdated);
    // The indexes share the records of `_plays`, so without this rebuilding look-ups would still
    // find dropped plays.
    _byMusic.clear();
    _byFumen.clear();
    for (const Record<PlayStageRecord>& play : _plays) Index(play);

    std::vector<SerializableGuid> missing;
    for (const SerializableGuid& session : listed) {
        // `erase` succeeds only the first time an id is met, so a list of A, B, A with B held
        // gives A once. Plays without a date have left `_sessions` above and, if listed, count as
        // missing and are fetched again.
        if (known.erase(session) && !_sessions.contains(session)) missing.push_back(session);
    }
    return missing;
}

}  // namespace Zentile
