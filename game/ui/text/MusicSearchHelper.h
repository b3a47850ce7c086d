#pragma once

#include "core/model/Music.h"

/// The matching behind every song search box: `SearchMatchMusic(songs, EliminateEmoji(input))`.
namespace Zentile::MusicSearchHelper {

/// Returns the text without the characters beyond the Basic Multilingual Plane, which the fonts cannot show.
std::string EliminateEmoji(std::string_view inputText);

/// The songs, in their order, whose title, artist or reading of either contains the text; all for an empty
/// one. Letter case does not count, nor whether the text, a title or an artist is in hiragana or katakana.
/// Readings are expected in katakana.
RecordList<Music> SearchMatchMusic(RecordList<Music> source, std::string_view text);

}  // namespace Zentile::MusicSearchHelper
