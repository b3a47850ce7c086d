#pragma once

#include <optional>
#include <string_view>

#include "core/model/Music.h"
#include "core/model/store/MusicPack.h"

namespace Zentile::PackCatalogue {

// The rules by which the store chooses packs. Each keeps the order that it is given.

bool IsOwned(const MusicPack& pack);
RecordList<MusicPack> Owned(const RecordList<MusicPack>& packs);
RecordList<MusicPack> ForSale(const RecordList<MusicPack>& packs);
RecordList<MusicPack> OfGenre(const RecordList<MusicPack>& packs, MusicPackGenre genre);

/// The packs whose `Name` matches the text as a regular expression, or that hold a song which the song search
/// finds by it; all for an empty text. None when the text is no regular expression, or one that takes too
/// long.
std::optional<RecordList<MusicPack>> Search(const RecordList<MusicPack>& packs, std::string_view text);

}  // namespace Zentile::PackCatalogue
