/*
 * Fetches the albums of the music player, the state of the player's access to it, and the address
 * from which a song is streamed. The album reply is nested, with tracks inside albums, and is
 * flattened into two lists. An album keeps the ids of its songs, by which its tracks can be found
 * in the second list.
 */
#include "net/api/MusicPlayer.h"

#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::Music {
namespace {

// `MusicList` takes just the ids out of "music_list". `ReadAlbums` goes through the same array
// again for the full tracks, so both follow the same order.
Record<MusicPlayerSpecification> ReadAlbum(Parser entry) {
    return MakeRecord<MusicPlayerSpecification>({
        .Identifier = entry.Int("album_id"),
        .Title = entry.Text("album_title"),
        .TitleKana = entry.Text("album_title_kana"),
        .DisplayOrientedTitle = entry.Text("disp_album_title"),
        .JacketPath = entry.Text("big_jacket"),
        .SmallJacketPath = entry.Text("small_jacket"),
        .MusicList = entry.Elements("music_list", Int("music_id")),
    });
}

Record<SoundSpecification> ReadTrack(Parser entry) {
    return MakeRecord<SoundSpecification>({
        .Identifier = entry.Int("music_id"),
        .Title = entry.Text("music_title"),
        .TitleKana = entry.Text("music_title_kana"),
        .Artists = entry.Text("artist"),
        .ArtistsKana = entry.Text("artist_kana"),
        .DataPath = entry.Text("sound"),
        .Genre = entry.Enum<GenreCategory>("genre"),
        .DisplayOrientedArtist = entry.Text("disp_artist"),
        .DisplayOrientedTitle = entry.Text("disp_music_title"),
    });
}

// Gives nothing at all, instead of a partly filled result, when the value under the list's key
// cannot pass for a list.
std::optional<MusicPlayerInfo> ReadAlbums(Parser result) {
    constexpr auto kList = "music_player_info_list";
    const Parser parent = ObjectIn(result, "music_player_info");
    if (!MayBeList(parent, kList)) return std::nullopt;
    MusicPlayerInfo info;
    for (const Parser album : parent.Array(kList)) {
        info.albums.push_back(ReadAlbum(album));
        // Tracks are appended without a check for duplicates. Two albums of three and two songs
        // give five tracks, the first three from the first album, even if a song is in both.
        for (const Parser track : album.Array("music_list")) info.tracks.push_back(ReadTrack(track));
    }
    return info;
}

}  // namespace

Reply<MusicPlayerInfo> GetMusicPlayerInfo() {
    return AskIfAny<MusicPlayerInfo>("music.GetMusicPlayerInfo", {}, ReadAlbums);
}

Reply<MusicPlayerStatus> CheckMusicPlayerStatus() {
    return AskIfAny<MusicPlayerStatus>("music.CheckMusicPlayerStatus", {}, [](Parser result) {
        return MusicPlayerStatus{result.Enum<MusicPlayerStatusCode>("status"), result.Int("days")};
    });
}

Reply<StreamAddress> GetMusicURL(int music, SoundKind kind) {
    const auto read = [](Parser result) {
        return StreamAddress{result.Text("signedManiURL"), result.Text("token")};
    };
    // The platform goes along with the song and the kind of sound, so the address that comes back
    // answers for this platform.
    return Ask<StreamAddress>("music.GetMusicURLNew",
                              {{"music_id", music}, {"sound_kind", kind}, {"platform", PlatformParam()}},
                              read);
}

}  // namespace Zentile::GameRequest::Music
