/*
 * Filters songs by text. Query and fields are brought to one form, katakana with folded case, and
 * then compared as plain substrings.
 */
#include "ui/text/MusicSearchHelper.h"

#include "engine/base/Utf8.h"
#include "engine/locale/CaseFolding.h"

namespace Zentile::MusicSearchHelper {

using namespace Engine;

namespace {

constexpr char32_t kLastOfBasicPlane = 0xFFFF;

std::string ConvertHiraganaToKatakana(std::string_view hiragana) {
    std::u32string characters = Utf8::Decode(hiragana);
    for (char32_t& character : characters) {
        // The two blocks run parallel, 0x60 apart, so か (U+304B) becomes カ (U+30AB).
        if (character >= U'ぁ' && character <= U'ゖ') character += U'ァ' - U'ぁ';
    }
    return Utf8::Encode(characters);
}

bool Matches(const Music& music, std::string_view foldedQuery) {
    const auto isIn = [&](std::string_view field) {
        return FoldCase(field).find(foldedQuery) != std::string::npos;
    };
    // The readings skip the conversion, so one stored in hiragana would not match.
    return isIn(ConvertHiraganaToKatakana(music.Name)) || isIn(ConvertHiraganaToKatakana(music.Artist)) ||
           isIn(music.NameKana) || isIn(music.ArtistKana);
}

}  // namespace

std::string EliminateEmoji(std::string_view inputText) {
    std::u32string characters = Utf8::Decode(inputText);
    std::erase_if(characters, [](char32_t character) { return character > kLastOfBasicPlane; });
    return Utf8::Encode(characters);
}

RecordList<Music> SearchMatchMusic(RecordList<Music> source, std::string_view text) {
    if (text.empty()) return source;
    const std::string query = FoldCase(ConvertHiraganaToKatakana(text));
    // Empty records are dropped here, whereas an empty text returns the list untouched, with any
    // it holds.
    std::erase_if(source, [&](const Record<Music>& music) { return !music || !Matches(*music, query); });
    return source;
}

}  // namespace Zentile::MusicSearchHelper
