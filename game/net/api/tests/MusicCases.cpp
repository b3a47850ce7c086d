/*
 * Tables the music commands in the same manner: the request, a sample reply and the contents it
 * should be read into, written as Show would print them. Replies often wrap their list in one or
 * two named objects, and the expected contents are the bare list. Sample values mostly differ from
 * field to field, so that two fields read into each other's place would change the result. The
 * variants then cover input at the edges, such as lists that are empty, too short or too long, and
 * flags that are off. The chart and identifier texts come from GoldenPieces.h.
 */
#include "net/api/Music.h"
#include "net/api/MusicPlayer.h"
#include "net/api/tests/GoldenPieces.h"

namespace Zentile::GameRequest::Golden {

// Requests without arguments are passed as plain functions, and the others are wrapped in a lambda
// that fixes their arguments. The text a variant changes should point to one place in the
// contents: "180" occurs there only as the Max of Bpm, and "}]" only at the very end, which is
// where ExternalAdvertiseService is added. That flag runs the other way round from its source:
// disp_plimvaro 1 gives zero, which Show leaves out, and 0 gives 1. An empty genre list merely
// drops Categories, but an empty bpm list fails the reading, as does 120.5.
std::vector<Case> MusicCases() {
    // A single bpm of 120 serves as both Min and Max, and a third value is ignored. In
    // music.GetFumenInfo an identifier is brought into the form of kGuid, "../x" becomes kZeroGuid
    // and an empty one is left out, whereas music.GetEditSourceInfo keeps the text as it came. The
    // resource sizes, such as 5000000001, lie above 4294967295, so reading them into 32 bits would
    // change them. Music 5 is on two albums and appears twice among the tracks, the second time
    // with just its identifier, because tracks are listed per album and not merged.
    return {
        // Music
        {.command = "music.GetMusicInfo",
         .call = Music::GetMusicInfo,
         .reply =
             R"({"music_info": {"music_info_list": [
                    {"music_id": 70, "title": "T", "title_kana": "TK", "artist": "A", "artist_kana": "AK",
                     "genre": [7, 2, 7], "bpm": [120, 180], "music_release": 1, "edit_release": 3,
                     "edit_pack_release": 4, "bsc_release": 5, "adv_release": 6, "ext_release": 7,
                     "music_disable": 8, "play_capability": 2, "playable_date": 1001, "start_date": 1002,
                     "end_date": 1003, "copyright": "R", "big_jacket": "BJ", "small_jacket": "SJ",
                     "disp_title": "DT", "disp_artist": "DA", "sound": "S", "preview_sound": "PS",
                     "streaming_kind": 9, "disp_plimvaro": 1, "jacket_disable": 1}]}})",
         .contents =
             R"([{"Identifier": 70, "Name": "T", "NameKana": "TK", "Artist": "A", "ArtistKana": "AK",
                  "Categories": [7, 2, 7], "Bpm": {"Min": 120, "Max": 180}, "MusicAccessibility": 1,
                  "EditAccessibility": 3, "EditStoreAccessibility": 4,
                  "FumenAccessibility": {"Basic": 5, "Advance": 6, "Extreme": 7}, "Disable": 8,
                  "PlayCapability": 2, "AcquiredDate": "@1001", "OpenDate": "@1002", "CloseDate": "@1003",
                  "Copyright": "R", "JacketPath": "BJ", "PreviewJacketPath": "SJ",
                  "DisplayOrientedTitle": "DT", "DisplayOrientedArtist": "DA", "SoundPath": "S",
                  "PreviewSoundPath": "PS", "SoundSourceMethod": 9}])",
         .failure = "[]",
         .rules = {{"music_info", NoDataIfUnusable},
                   {"music_info_list", NoDataIfUnusable},
                   {"genre", FailsIfUnusable | FailsAtStrays},
                   {"bpm", FailsIfUnusable | FailsAtStrays},
                   {"disp_plimvaro", TrueIfOne},
                   {"jacket_disable", Ignored}},
         .variants = {Replacing("[120, 180]", "[120]").Changes("180", "120"),
                      Replacing("[120, 180]", "[120, 180, 200]").ChangesNothing(),
                      Replacing("[120, 180]", "[]").Fails(), Replacing("[120, 180]", "[120.5]").Fails(),
                      Replacing("[7, 2, 7]", "[]").Changes(R"("Categories": [7, 2, 7],)", ""),
                      Replacing(R"("disp_plimvaro": 1)", R"("disp_plimvaro": 0)")
                          .Changes("}]", R"(, "ExternalAdvertiseService": 1}])")}},
        {.command = "music.GetFumenInfo",
         .call = Music::GetFumenInfo,
         .reply = R"({"fumen_info": {"fumen_info_list": [{"fumen_id": )" + kLooseGuid +
                  R"(, "music_id": 7, "level": 100, "kind": 3, "long_flag": true, "quatable": true,
                     "player_id": "P2", "player_name": "Ren", "title": "T", "comment": "C",
                     "use_stamina": 5, "sort": 4, "seq_kind": 2}]}})",
         .contents = R"([{"Identifier": )" + kGuid +
                     R"(, "Music": 7, "Level": "100/10", "Kind": 3, "HasHoldNotes": true, "Quatable": true,
                        "Author": "P2", "AuthorName": "Ren", "Title": "T", "Comment": "C", "Stamina": 5,
                        "DisplayPriority": 4, "Attribute": 2}])",
         .failure = "[]",
         .rules = {{"fumen_info", NoDataIfUnusable}, {"fumen_info_list", NoDataIfUnusable}},
         .variants = {Replacing(kLooseGuid, R"("../x")").Changes(kGuid, kZeroGuid),
                      Replacing(kLooseGuid, R"("")").Changes(R"("Identifier": )" + kGuid + ",", ""),
                      Replacing(R"("long_flag": true)", R"("long_flag": false)")
                          .Changes(R"("HasHoldNotes": true,)", "")}},
        {.command = "music.GetOfficialFumenData",
         .call = [] { return Music::GetOfficialFumenData("F1"); },
         .params = R"({"fumen_id": "F1"})",
         .reply = R"({"official_fumen_data": )" + kChartText + "}",
         .contents = R"("end 900, tap 300, hold 600, sign 0, tempo 10")",
         .rules = {{"official_fumen_data", FailsIfUnusable}},
         .variants = {Replacing("300,PLAY", "soon,PLAY").Fails()}},
        {.command = "music.GetEditSourceInfo",
         .call = Music::GetEditSourceInfo,
         .reply = R"({"edit_source_info": {"edit_source_info_list": [{"fumen_id": )" + kLooseGuid +
                  R"(, "music_id": 7, "kind": 100}]}})",
         .contents = R"([{"Identifier": )" + kLooseGuid + R"(, "Music": 7, "Kind": 100}])",
         .failure = "[]",
         .rules = {{"edit_source_info", NoDataIfUnusable}, {"edit_source_info_list", NoDataIfUnusable}}},
        {.command = "music.GetHeadlineList",
         .call = Music::GetHeadlineList,
         .reply =
             R"({"headline_info_list": [{"headline_id": 5, "headline_name": "N", "gacha_id_list": [8, 7],
                                         "recommended_flg": 1}]})",
         .contents = R"([{"Identifier": 5, "Name": "N", "Albums": [8, 7], "IsRecommend": true}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"headline_info_list", NoDataIfUnusable | MayBeLeftOut | FailsAtStrays},
                   {"gacha_id_list", FailsIfUnusable | MayBeLeftOut | FailsAtStrays},
                   {"recommended_flg", TrueIfOne}}},
        {.command = "music.GetMusicResourceCatalog",
         .call = Music::GetMusicResourceCatalog,
         .reply =
             R"({"records": [{"music_id": 7, "playable_resource_size": 5000000001,
                              "playable_resource_hash": "H1", "preview_resource_size": 5000000002,
                              "preview_resource_hash": "H2"}]})",
         .contents =
             R"([{"Identifier": 7, "PlayableSize": 5000000001, "PlayableResourceHash": "H1",
                  "PreviewSize": 5000000002, "PreviewResourceHash": "H2"}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"records", NoDataIfUnusable | MayBeLeftOut}}},
        {.command = "music.GetMusicPlayerInfo",
         .call = Music::GetMusicPlayerInfo,
         .reply =
             R"({"music_player_info": {"music_player_info_list": [
                    {"album_id": 1, "album_title": "AT", "album_title_kana": "ATK",
                     "disp_album_title": "DAT", "big_jacket": "BJ", "small_jacket": "SJ",
                     "music_list": [{"music_id": 5, "music_title": "T", "music_title_kana": "TK",
                                     "disp_music_title": "DT", "artist": "A", "artist_kana": "AK",
                                     "disp_artist": "DA", "sound": "S", "genre": 7}]},
                    {"album_id": 2, "music_list": [{"music_id": 6}, {"music_id": 5}]}]}})",
         .contents =
             R"({"albums": [{"Identifier": 1, "Title": "AT", "TitleKana": "ATK",
                             "DisplayOrientedTitle": "DAT", "JacketPath": "BJ", "SmallJacketPath": "SJ",
                             "MusicList": [5]}, {"Identifier": 2, "MusicList": [6, 5]}],
                 "tracks": [{"Identifier": 5, "Title": "T", "TitleKana": "TK",
                             "DisplayOrientedTitle": "DT", "Artists": "A", "ArtistsKana": "AK",
                             "DisplayOrientedArtist": "DA", "DataPath": "S", "Genre": 7},
                            {"Identifier": 6}, {"Identifier": 5}]})",
         .failure = "{}",
         .mayHaveNothing = true,
         .rules = {{"music_player_info", NoDataIfUnusable | MayBeLeftOut},
                   {"music_player_info_list", NoDataIfUnusable | MayBeLeftOut | KeepsStrays},
                   {"music_list", KeepsStrays}}},
        {.command = "music.CheckMusicPlayerStatus",
         .call = Music::CheckMusicPlayerStatus,
         .reply = R"({"status": 1, "days": 30})",
         .contents = R"({"status": 1, "days": 30})",
         .failure = "{}",
         .mayHaveNothing = true},
        {.command = "music.GetMusicURLNew",
         .call = [] { return Music::GetMusicURL(7, Music::SoundKind::Preview); },
         .params = R"({"music_id": 7, "sound_kind": 1, "platform": 2})",
         .reply = R"({"signedManiURL": "U", "token": "K"})",
         .contents = R"({"signedManiURL": "U", "token": "K"})",
         .failure = "{}"},
    };
}

}  // namespace Zentile::GameRequest::Golden
