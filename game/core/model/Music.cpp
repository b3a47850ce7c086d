/*
 * Tells which songs can be played or downloaded, and filters and sorts lists of them.
 */
#include "core/model/Music.h"

#include <algorithm>
#include <functional>

#include "engine/locale/Collation.h"

namespace Zentile::MusicSupport {

bool IsPlayable(const Record<Music>& music, PlayCapability capability) {
    // Validity is tested first, so no field of an invalid record decides the answer.
    return IdentifiableExtend::IsValid(music) && EnumExtend::Contains(music->PlayCapability, capability);
}

bool IsDownloadable(const Record<Music>& music) {
    // The Basic chart alone stands for the whole song.
    return IdentifiableExtend::IsValid(music) &&
           EnumExtend::Contains(music->FumenAccessibility.Basic, ContentAccessibility::StoreUnlock);
}

RecordList<Music> Downloadables(RecordList<Music> musics) {
    std::erase_if(musics, std::not_fn(IsDownloadable));
    return musics;
}

RecordList<Music> SortByName(RecordList<Music> musics) {
    // The sort is stable: songs with equal kana names keep their order.
    std::ranges::stable_sort(musics, Engine::Collation::Precedes, &Music::NameKana);
    return musics;
}

}  // namespace Zentile::MusicSupport
