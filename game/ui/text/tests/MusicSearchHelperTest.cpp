/*
 * Checks the song search against four small records, and the filter that strips characters from a
 * text.
 */
#include "ui/text/MusicSearchHelper.h"

#include <gmock/gmock.h>

namespace Zentile::MusicSearchHelper {
namespace {

TEST(MusicSearchHelper, FindsSongsByTitleArtistOrReadingInEitherScriptAndCase) {
    const RecordList<Music> songs = {
        MakeRecord<Music>({.Identifier = 1, .Name = "風車まつり", .NameKana = "カザグルママツリ"}),
        MakeRecord<Music>({.Identifier = 2, .Name = "Étoile (β?)", .Artist = "ゆきゝ"}),
        MakeRecord<Music>({.Identifier = 3, .Name = "ファンファーレ", .Artist = "ＮＥＯＮ"}),
        MakeRecord<Music>({.Identifier = 4, .NameKana = "ひらがな", .ArtistKana = "ユキ"}),
    };
    // An empty query finds all four songs, and signs such as "(" and "?" are plain characters, not
    // a pattern. The last case finds nothing: song 4 has its reading stored in hiragana, and is
    // not found even by the same text.
    const std::pair<std::string_view, std::vector<int>> cases[] = {
        {"", {1, 2, 3, 4}}, {"かざぐるま", {1}}, {"車マツ", {1}},   {"ふぁん", {3}},  {"ゆき", {2, 4}},
        {"éTOILE", {2}},    {"Β", {2}},          {"ｎｅｏｎ", {3}}, {"(", {2}},       {"?", {2}},
        {" ", {2}},         {".", {}},           {"ヽ", {}},        {"ひらがな", {}},
    };
    for (const auto& [query, expected] : cases) {
        std::vector<int> found;
        for (const auto& music : SearchMatchMusic(songs, query)) found.push_back(music->Identifier);
        EXPECT_EQ(found, expected) << query;
    }
}

TEST(MusicSearchHelper, DropsOnlyWhatLiesBeyondTheBasicPlane) {
    // The note and 𠮷 need more than 16 bits and go; ★ and the full-width ！ stay.
    EXPECT_EQ(EliminateEmoji("星🎵★a𠮷！"), "星★a！");
}

}  // namespace
}  // namespace Zentile::MusicSearchHelper
