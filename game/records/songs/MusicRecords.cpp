/*
 * Keeps the song list in the server's order together with an index by id. The stored table fills
 * both at start, and `Reset` replaces them from the server and writes the table again. Both ways
 * go through `Replace`, so that the index matches the list.
 */
#include "records/songs/MusicRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Music.h"
#include "records/local/RecordFile.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<MusicRecords> registration;

constexpr std::string_view kTablePath = "Play/MusicList";

/// Rounds a tempo towards zero. The server's integers can be too large to convert back from a float.
int WholeTempo(float bpm) {
    // Casting a float outside the range of `int` is undefined, so the clamp has to come first:
    // 179.9 gives 179, and 3e9 gives 1000000000.
    return static_cast<int>(std::clamp(bpm, -1e9f, 1e9f));
}

// `Start` reads this back with `GameRequest::Music::ReadMusic`, so keys and shapes must suit that
// reader. The tempo is stored as a pair, the lower one first, such as 120 and 180, and the dates
// as Unix seconds.
JsonObject WriteMusic(const Music& music) {
    return {
        {"music_id", music.Identifier},
        {"title", music.Name},
        {"title_kana", music.NameKana},
        {"artist", music.Artist},
        {"artist_kana", music.ArtistKana},
        {"bpm", JsonArray{WholeTempo(music.Bpm.Min), WholeTempo(music.Bpm.Max)}},
        {"bsc_release", music.FumenAccessibility.Basic},
        {"adv_release", music.FumenAccessibility.Advance},
        {"ext_release", music.FumenAccessibility.Extreme},
        {"genre", JsonArray(music.Categories.begin(), music.Categories.end())},
        {"music_release", music.MusicAccessibility},
        {"edit_release", music.EditAccessibility},
        {"edit_pack_release", music.EditStoreAccessibility},
        {"music_disable", music.Disable},
        {"copyright", music.Copyright},
        {"big_jacket", music.JacketPath},
        {"small_jacket", music.PreviewJacketPath},
        {"disp_title", music.DisplayOrientedTitle},
        {"disp_artist", music.DisplayOrientedArtist},
        {"preview_sound", music.PreviewSoundPath},
        {"sound", music.SoundPath},
        {"streaming_kind", music.SoundSourceMethod},
        {"play_capability", music.PlayCapability},
        {"disp_plimvaro", music.ExternalAdvertiseService == Visibility::Visible ? 1 : 0},
        {"playable_date", music.AcquiredDate.UnixSeconds()},
        {"start_date", music.OpenDate.UnixSeconds()},
        {"end_date", music.CloseDate.UnixSeconds()},
    };
}

}  // namespace

RecordList<Music> MusicRecords::PlayableMusics() {
    return AllOf(Musics(), [](const Music& music) {
        // `Disable` holds a `Visibility`, not a flag: `Visible` in it means that the song is
        // shown.
        return music.Disable == Visibility::Visible && music.MusicAccessibility == Accessibility::Playable;
    });
}

Record<Music> MusicRecords::Get(int id) {
    const auto& byId = Instance()->_byId;
    const auto found = byId.find(id);
    return found == byId.end() ? nullptr : found->second;
}

RecordList<Music> MusicRecords::GetAll(const std::vector<int>& ids) {
    RecordList<Music> songs;
    for (const int id : ids) {
        // An id that is given twice yields its song twice: 1, 99, 1 without a song 99 gives song 1
        // two times.
        if (Record<Music> song = Get(id); IdentifiableExtend::IsValid(song)) songs.push_back(std::move(song));
    }
    return songs;
}

Task<bool> MusicRecords::Reset() {
    return Refresh(GameRequest::Music::GetMusicInfo(), [](RecordList<Music> musics) {
        Instance()->Replace(std::move(musics));
        // `musics` has been moved away by now, so the table is written from the list that took it
        // over.
        RecordFile::Save(kTablePath, RecordFile::ArrayOf(Musics(), WriteMusic));
    });
}

void MusicRecords::Start() {
    RecordFile::ReadArray(kTablePath, [this](auto entries) {
        Replace(Parser::Objects(entries, GameRequest::Music::ReadMusic));
    });
}

void MusicRecords::Replace(RecordList<Music> musics) {
    _musics = std::move(musics);
    // `try_emplace` leaves existing entries alone, so without this the old records would stay in
    // the index for every id that is still in use.
    _byId.clear();
    for (const Record<Music>& music : _musics) _byId.try_emplace(music->Identifier, music);
}

}  // namespace Zentile
