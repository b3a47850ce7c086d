#include "scenes/select/album/InitialAlbumChoice.h"

#include "records/local/PlaySelectCache.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"
#include "scenes/select/model/Positions.h"
#include "scenes/select/model/PresentChart.h"

namespace Zentile {

using namespace Engine;

using IdentifiableExtend::IsValid;

namespace {

/// Chooses the chart with its song and difficulty. The chart comes last, since each of the other two resets
/// it.
void ChooseChart(MusicSelectModel& model, const Record<FumenSpecification>& chart) {
    const Record<Music> song = IsValid(chart) ? MusicRecords::Get(chart->Music) : nullptr;
    if (!IsValid(song)) return;
    model.SetDifficulty(EnumExtend::ToDifficulty(chart->Kind));
    model.SetMusic(song);
    model.SetFumen(chart);
}

void ChooseSong(MusicSelectModel& model, const Request::AlbumSelectCommand& command) {
    // Read at once: the cache follows the model.
    const Record<Music> lastSong = MusicRecords::Get(PlaySelectCache::CurrentMusicId());
    const Record<FumenSpecification> lastChart = FumenRecords::Get(PlaySelectCache::CurrentFumenId());
    const PlayDifficulty lastDifficulty = PlaySelectCache::CurrentDifficulty();

    if (const auto chart = PresentChart(command.Fumen); IsValid(chart)) {
        ChooseChart(model, chart);
    } else if (IsValid(command.Music)) {
        model.SetDifficulty(command.Difficulty);
        model.SetMusic(command.Music);
    } else if (IsValid(lastChart)) {
        ChooseChart(model, lastChart);
    } else if (IsValid(lastSong)) {
        model.SetMusic(lastSong);
        model.SetDifficulty(lastDifficulty);
    } else if (const Record<PlayStageRecord> lastPlay = PlayResultRecords::LatestResult()) {
        ChooseChart(model, FumenRecords::Get(lastPlay->Fumen));
    }
}

bool Holds(const GachaSpecification& album, const Record<Music>& song) {
    return IsValid(song) && std::ranges::count(album.MusicList, song->Identifier) > 0;
}

Record<GachaSpecification> LastAlbumIfItHolds(const Record<Music>& song) {
    const RecordList<GachaSpecification> albums = GachaRecords::Products();
    const Record<GachaSpecification> album =
        Positions::At(albums, Positions::Of(albums, PlaySelectCache::CurrentAlbum()));
    return Holds(*album, song) ? album : nullptr;
}

}  // namespace

void MakeInitialAlbumChoice(MusicSelectModel& model, const Request::AlbumSelectCommand& command) {
    if (IsValid(command.Gacha)) {
        if (Holds(*command.Gacha, command.Music)) ChooseSong(model, command);
        return model.SetGachaSpecification(command.Gacha);
    }
    ChooseSong(model, command);
    const Record<GachaSpecification> lastAlbum = LastAlbumIfItHolds(model.Music());
    model.SetGachaSpecification(lastAlbum ? lastAlbum : GachaRecords::Search(command.Fumen));
}

}  // namespace Zentile
