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

/// Chooses the song and the difficulty of the chart, and gives back the chart.
Record<FumenSpecification> ChooseSongOf(MusicSelectModel& model, const Record<FumenSpecification>& chart) {
    const Record<Music> song = IsValid(chart) ? MusicRecords::Get(chart->Music) : nullptr;
    if (!IsValid(song)) return nullptr;
    model.SetDifficulty(EnumExtend::ToDifficulty(chart->Kind));
    model.SetMusic(song);
    return chart;
}

/// Gives the chart that is to be chosen after the song; null to leave that to the list of charts.
Record<FumenSpecification> ChooseSong(MusicSelectModel& model, const Request::AlbumSelectCommand& command) {
    // Read at once: the cache follows the model.
    const Record<Music> lastSong = MusicRecords::Get(PlaySelectCache::CurrentMusicId());
    const Record<FumenSpecification> lastChart = FumenRecords::Get(PlaySelectCache::CurrentFumenId());
    const PlayDifficulty lastDifficulty = PlaySelectCache::CurrentDifficulty();

    if (const auto chart = PresentChart(command.Fumen); IsValid(chart)) return ChooseSongOf(model, chart);
    if (IsValid(command.Music)) {
        model.SetDifficulty(command.Difficulty);
        model.SetMusic(command.Music);
        return nullptr;
    }
    if (IsValid(lastChart)) return ChooseSongOf(model, lastChart);
    if (IsValid(lastSong)) {
        model.SetMusic(lastSong);
        model.SetDifficulty(lastDifficulty);
        return nullptr;
    }
    const Record<PlayStageRecord> lastPlay = PlayResultRecords::LatestResult();
    return lastPlay ? ChooseSongOf(model, FumenRecords::Get(lastPlay->Fumen)) : nullptr;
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
    const bool isAlbumAlone = IsValid(command.Gacha) && !Holds(*command.Gacha, command.Music);
    if (isAlbumAlone) model.SetDifficulty(command.Difficulty);
    const Record<FumenSpecification> chart = isAlbumAlone ? nullptr : ChooseSong(model, command);
    if (IsValid(command.Gacha)) {
        model.SetGachaSpecification(command.Gacha);
    } else {
        const Record<GachaSpecification> lastAlbum = LastAlbumIfItHolds(model.Music());
        model.SetGachaSpecification(lastAlbum ? lastAlbum : GachaRecords::Search(command.Fumen));
    }
    // The chart comes last. The song and the difficulty reset it, and its list can scroll to it only once the
    // album's songs have taken their room.
    if (chart) model.SetFumen(chart);
}

}  // namespace Zentile
