/*
 * Keeps what is being played and turns it into a stored result. Begin sets the session, category,
 * chart and song; Register later builds a record from them, together with the result and
 * judgements held here.
 */
#include "shared/playing/flow/PlayContext.h"

#include "records/RefreshLater.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"

namespace Zentile {

using namespace Engine;

namespace {

// The Advance chart of the first song in the list whose source is Download, or null when there is
// no such song.
Record<FumenSpecification> DefaultChart() {
    const RecordList<Music>& songs = MusicRecords::Musics();
    const auto song = std::ranges::find(songs, SoundSourceKind::Download, &Music::SoundSourceMethod);
    if (song == songs.end()) return nullptr;
    return FumenRecords::GetOfficialFumen((*song)->Identifier, PlayDifficulty::Advance);
}

}  // namespace

void PlayContext::Begin(Record<FumenSpecification> chart, SerializableGuid playSession,
                        MusicPlayCategory category) {
    session = std::move(playSession);
    playMode = category;
    if (!chart) chart = DefaultChart();
    // With no chart at all, the earlier fumen and music stay, while session and playMode are
    // already the new ones.
    if (!chart) return;
    fumen = std::move(chart);
    // Looks the song up through fumen, because chart has been moved from.
    if (Record<Music> song = MusicRecords::Get(fumen->Music)) music = std::move(song);
}

void PlayContext::Register(DateTime playDate) const {
    PlayResultRecords::Register(MakeRecord<PlayStageRecord>({.Session = session,
                                                             .Fumen = fumen->Identifier,
                                                             .Music = fumen->Music,
                                                             .Result = playResult,
                                                             .PlayDate = playDate,
                                                             .Judgements = judgements}));
    // A reply without its data tells no date, but the player's latest play is found by it.
    if (playDate.UnixSeconds() == 0) RefreshNowOrLater({PlayResultRecords::Reset});
}

}  // namespace Zentile
