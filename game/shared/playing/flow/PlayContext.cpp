#include "shared/playing/flow/PlayContext.h"

#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"

namespace Zentile {
namespace {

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
    if (!chart) return;
    fumen = std::move(chart);
    if (Record<Music> song = MusicRecords::Get(fumen->Music)) music = std::move(song);
}

}  // namespace Zentile
