#include "scenes/select/list/InitialListChoice.h"

#include "records/local/PlaySelectCache.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"
#include "scenes/select/model/Positions.h"

namespace Zentile {

using IdentifiableExtend::IsValid;

namespace {

Record<FumenSpecification> LatestPlayedFumen() {
    const Record<PlayStageRecord> latest = PlayResultRecords::LatestResult();
    return latest ? FumenRecords::Get(latest->Fumen) : nullptr;
}

Record<Music> SongIn(const RecordList<Music>& songs, int music) {
    return Positions::At(songs, Positions::Of(songs, music));
}

}  // namespace

InitialListChoice::InitialListChoice(Request::MusicSelectCommand command)
    : _command(std::move(command)),
      _cachedMusic(PlaySelectCache::CurrentMusicId()),
      _cachedDifficulty(PlaySelectCache::CurrentDifficulty()) {}

void InitialListChoice::ApplyTo(MusicSelector& selector) const {
    const auto isCandidate = [&](int music) { return IsValid(SongIn(selector.Candidates(), music)); };
    if (IsValid(_command.Fumen)) {
        selector.SetCurrentFumen(_command.Fumen);
    } else if (IsValid(_command.Music)) {
        selector.SetCurrentDifficulty(_command.Difficulty);
        selector.SetCurrentMusic(_command.Music);
    } else if (isCandidate(_cachedMusic)) {
        selector.SetCurrentDifficulty(_cachedDifficulty);
        // It may be a song of the other mode; then the list keeps what it has selected.
        selector.SetCurrentMusic(SongIn(selector.CurrentCandidateMusics().Collections, _cachedMusic));
    } else if (const auto played = LatestPlayedFumen(); IsValid(played) && isCandidate(played->Music)) {
        selector.SetCurrentFumen(played);
    }
}

}  // namespace Zentile
