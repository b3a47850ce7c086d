/*
 * Fills the game with as many songs, charts and plays as a test asks for, by scripting the
 * service's replies and letting the records load them in the usual way. The texts are long and the
 * numbers are derived from the song's id, so each run builds the same library. StockLibrary
 * replaces the songs, and OfferOneAlbum then sells whatever songs are loaded at that time.
 */
#include "scenes/select/testing/LargeLibrary.h"

#include <array>

#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"
#include "records/testing/SampleReplies.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;

// Unique while the kind is a single digit: song 12 with kind 3 gives 123.
int ChartNumber(int song, int kind) {
    return 10 * song + kind;
}

/// A reading of six syllables, which scatters neighbouring numbers over the alphabet.
std::string ReadingOf(unsigned number) {
    constexpr std::array kSyllables{"ア", "キ", "ス", "テ", "ノ", "ハ", "ミ", "ユ"};
    std::string reading;
    // The product wraps at 32 bits and the shift keeps its upper 24. Six syllables out of eight
    // use 18 of these, so 1 becomes キユハテテノ. Readings may repeat for large numbers.
    unsigned bits = number * 2'654'435'761u >> 8;
    for (int count = 0; count < 6; ++count) {
        reading += kSyllables[bits % kSyllables.size()];
        bits /= kSyllables.size();
    }
    return reading;
}

/// The table entry of a made-up song, which borrows the jacket and the sounds of `model`.
JsonObject SongEntry(int id, const Music& model, SoundSourceKind source) {
    // The id at the end keeps titles apart even where two readings are equal.
    const std::string title =
        fmt::format("{}と、どこまでも続く夜の庭で十六枚のタイルが見た夢 {:04}", ReadingOf(id), id);
    const std::string artist = ReadingOf(id % 97) + "交響楽団 feat. 真夜中のタイル職人組合と愉快な仲間たち";
    return {{"music_id", id},
            {"title", title},
            {"disp_title", title},
            {"title_kana", ReadingOf(id)},
            {"artist", artist},
            {"disp_artist", artist},
            {"artist_kana", ReadingOf(id % 97)},
            {"genre", JsonArray{1 + id % 7}},
            {"bpm", JsonArray{150, 280}},
            {"play_capability", 3},
            {"streaming_kind", static_cast<int>(source)},
            {"music_release", 1},
            {"bsc_release", 3},
            {"adv_release", 3},
            {"ext_release", 3},
            {"big_jacket", model.JacketPath},
            {"small_jacket", model.PreviewJacketPath},
            {"sound", model.SoundPath},
            {"preview_sound", model.PreviewSoundPath}};
}

// Levels run from 16 to 105: song 19 with kind 1 gives 35 - 19 = 16, and song 20 with kind 3 gives
// 105.
JsonObject ChartEntry(int song, int kind) {
    return {{"fumen_id", SampleGuid(ChartNumber(song, kind))},
            {"music_id", song},
            {"kind", kind},
            {"level", 35 * kind - song % 20},
            {"player_name", "Zentile"},
            {"long_flag", true}};
}

// Wraps the list twice, as in {\"music_info\": {\"music_info_list\": [...]}}.
void Answer(SceneRig& rig, std::string_view command, const std::string& key, JsonArray list) {
    const JsonObject result{{key, JsonObject{{key + "_list", std::move(list)}}}};
    rig.service.script.Answer(command, Json(result).ToText());
}

}  // namespace

void StockLibrary(SceneRig& rig, int songs, int plays, SoundSourceKind source) {
    // Taken before the reset, while the original songs are loaded. At least one is needed, since
    // the loop below divides by their number.
    const RecordList<Music> models = MusicRecords::Musics();
    JsonArray songList;
    JsonArray chartList;
    for (int id = 1; id <= songs; ++id) {
        songList.emplace_back(SongEntry(id, *models[(id - 1) % models.size()], source));
        for (const int kind : {1, 2, 3}) chartList.emplace_back(ChartEntry(id, kind));
    }
    // Both replies have to be scripted before the resets that fetch them.
    Answer(rig, "music.GetMusicInfo", "music_info", std::move(songList));
    Answer(rig, "music.GetFumenInfo", "fumen_info", std::move(chartList));
    rig.Await(MusicRecords::Reset());
    rig.Await(FumenRecords::Reset());

    for (int number = 0; number < plays; ++number) {
        // Deals the plays out to the songs in turn: with 100 songs, play number 250 goes to song
        // 51. Plays need at least one song.
        const int song = 1 + number % songs;
        PlayStageRecord play = SamplePlay(1'000'000 + number, ChartNumber(song, 1), 700'000 + number, 0);
        play.Music = song;
        PlayResultRecords::Register(MakeRecord(std::move(play)));
    }
}

Record<GachaSpecification> OfferOneAlbum(SceneRig& rig) {
    JsonArray songs;
    for (const Record<Music>& song : MusicRecords::Musics()) songs.emplace_back(song->Identifier);
    JsonArray albums;
    albums.emplace_back(JsonObject{
        {"gacha_id", 1},
        {"disp_name", "とてもとても長い名前をもつ、夜明けから終電までの果てしない物語のための組曲"},
        {"accessibility", 1},
        {"music_list", std::move(songs)}});
    // Scripted before the reset, which loads the album so that it can be found under its id 1.
    rig.service.script.Answer("gacha.GachaList", Json(JsonObject{{"gacha_info_list", albums}}).ToText());
    rig.Await(GachaRecords::Reset());
    return GachaRecords::Get(1);
}

}  // namespace Zentile::Testing
