/*
 * Finds the song and chart that the list starts with, in two steps. The constructor copies the
 * cached choice, and `ApplyTo` later tries one source after another until one holds. It then
 * compares the song asked for with the one that the selector has really taken.
 */
#include "scenes/select/list/InitialListChoice.h"

#include "records/local/PlaySelectCache.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"
#include "scenes/select/model/Positions.h"
#include "scenes/select/model/PresentChart.h"

namespace Zentile {

using IdentifiableExtend::IsValid;

namespace {

Record<FumenSpecification> LatestPlayedFumen() {
    const Record<PlayStageRecord> latest = PlayResultRecords::LatestResult();
    // Without any result this is null, which the validity check in `Choose` turns away.
    return latest ? FumenRecords::Get(latest->Fumen) : nullptr;
}

Record<Music> SongIn(const RecordList<Music>& songs, int music) {
    return Positions::At(songs, Positions::Of(songs, music));
}

}  // namespace

InitialListChoice::InitialListChoice(Request::MusicSelectCommand command)
    : _command(std::move(command)),
      _cachedMusic(PlaySelectCache::CurrentMusicId()),
      _cachedFumen(PlaySelectCache::CurrentFumenId()),
      _cachedDifficulty(PlaySelectCache::CurrentDifficulty()) {}

bool InitialListChoice::IsWonButHidden(const MusicSelector& selector) const {
    // Looks in the list as it is shown now, where a missing song has a negative position.
    return _command.IsWon && Positions::Of(selector.CurrentCandidateMusics().Collections, _command.Music) < 0;
}

bool InitialListChoice::ApplyTo(MusicSelector& selector) const {
    const int asked = Choose(selector);
    // If song 7 was asked for and the list stays at song 3, this is false. A 0 ends the test
    // before the current song is read.
    return asked != 0 && selector.CurrentMusic()->Identifier == asked;
}

/// Gives the id of the song that the list should select; 0 for none.
int InitialListChoice::Choose(MusicSelector& selector) const {
    const auto isCandidate = [&](int music) { return IsValid(SongIn(selector.Candidates(), music)); };
    // A chart names its own song and so needs nothing else from the command.
    if (const auto chart = PresentChart(_command.Fumen); IsValid(chart)) {
        selector.SetCurrentFumen(chart);
        return chart->Music;
    }
    if (IsValid(_command.Music)) {
        selector.SetCurrentDifficulty(_command.Difficulty);
        selector.SetCurrentMusic(_command.Music);
        return _command.Music->Identifier;
    }
    if (isCandidate(_cachedMusic)) {
        selector.SetCurrentDifficulty(_cachedDifficulty);
        // It may be a song of the other mode; then the list keeps what it has selected.
        selector.SetCurrentMusic(SongIn(selector.CurrentCandidateMusics().Collections, _cachedMusic));
        selector.SetCurrentFumen(FumenRecords::Get(_cachedFumen));
        return _cachedMusic;
    }
    // The last play counts only while its song is still among the candidates.
    if (const auto played = LatestPlayedFumen(); IsValid(played) && isCandidate(played->Music)) {
        selector.SetCurrentFumen(played);
        return played->Music;
    }
    return 0;
}

}  // namespace Zentile
