/*
 * Filters lists of packs by ownership, genre and search text. Each filter returns a list of its
 * own and leaves the given one as it is, so they can be chained. Ownership is read from the
 * purchase records at each call, so a result doesn't follow later purchases.
 */
#include "scenes/store/packs/PackCatalogue.h"

#include <unordered_set>

#include "engine/locale/TextPattern.h"
#include "records/RecordCache.h"
#include "records/songs/MusicRecords.h"
#include "records/store/PurchasedPackRecords.h"
#include "ui/text/MusicSearchHelper.h"

namespace Zentile::PackCatalogue {

using namespace Engine;

namespace {

RecordList<MusicPack> ByOwnership(const RecordList<MusicPack>& packs, bool isOwned) {
    std::unordered_set<int> owned;
    // The ids go into a set once, so each pack costs one lookup. Without purchase records the set
    // stays empty: nothing is owned and everything is for sale.
    if (const auto& ids = PurchasedPackRecords::Packs()) owned.insert(ids->begin(), ids->end());
    // With pack 2 owned out of 1, 2 and 3, true gives 2 and false gives 1 and 3.
    return AllOf(packs, [&](const MusicPack& pack) { return owned.contains(pack.Identifier) == isOwned; });
}

bool HoldsMatchingSong(const MusicPack& pack, std::string_view text) {
    return !MusicSearchHelper::SearchMatchMusic(MusicRecords::GetAll(pack.Musics), text).empty();
}

}  // namespace

bool IsOwned(const MusicPack& pack) {
    const auto& ids = PurchasedPackRecords::Packs();
    return ids && std::ranges::count(*ids, pack.Identifier) > 0;
}

RecordList<MusicPack> Owned(const RecordList<MusicPack>& packs) {
    return ByOwnership(packs, true);
}

RecordList<MusicPack> ForSale(const RecordList<MusicPack>& packs) {
    return ByOwnership(packs, false);
}

RecordList<MusicPack> OfGenre(const RecordList<MusicPack>& packs, MusicPackGenre genre) {
    // `All` is a choice of the filter and is not looked for in a pack's categories.
    if (genre == MusicPackGenre::All) return packs;
    return AllOf(packs,
                 [&](const MusicPack& pack) { return std::ranges::count(pack.Categories, genre) > 0; });
}

std::optional<RecordList<MusicPack>> Search(const RecordList<MusicPack>& packs, std::string_view text) {
    if (text.empty()) return packs;
    const std::optional<TextPattern> pattern = TextPattern::Compile(text);
    if (!pattern) return std::nullopt;
    RecordList<MusicPack> found;
    for (const Record<MusicPack>& pack : packs) {
        const std::optional<bool> isNamed = pattern->OccursIn(pack->Name);
        // One name that can't be decided voids the whole search, and the packs found so far are
        // dropped. The caller can thus tell a failed search from an empty list, which means that
        // nothing matched.
        if (!isNamed) return std::nullopt;
        // The songs are searched only when the name doesn't match.
        if (*isNamed || HoldsMatchingSong(*pack, text)) found.push_back(pack);
    }
    return found;
}

}  // namespace Zentile::PackCatalogue
