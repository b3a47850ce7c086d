/*
 * Picks lotteries out of the one list that `Held` gives. Both `Search` methods check their
 * argument and reduce it to a song id for `Holding`, which looks only among the lotteries on
 * offer, while `AlbumsOf` goes through `Get` and so finds locked ones too.
 */
#include "records/store/GachaRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Gacha.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<GachaRecords> registration;

}  // namespace

RecordList<GachaSpecification> GachaRecords::Products() {
    return AllOf(Held().Get(), [](const GachaSpecification& gacha) {
        return gacha.Accessibility == Accessibility::Playable;
    });
}

RecordList<GachaSpecification> GachaRecords::AlbumsOf(const AlbumGroupSpecification& group) {
    RecordList<GachaSpecification> albums;
    for (const int id : group.Albums) {
        if (const Record<GachaSpecification> album = Get(id)) albums.push_back(album);
    }
    return albums;
}

Record<GachaSpecification> GachaRecords::Search(const Record<Music>& music, int preferred) {
    return IdentifiableExtend::IsValid(music) ? Holding(music->Identifier, preferred) : nullptr;
}

Record<GachaSpecification> GachaRecords::Search(const Record<FumenSpecification>& fumen) {
    return IdentifiableExtend::IsValid(fumen) ? Holding(fumen->Music) : nullptr;
}

Record<GachaSpecification> GachaRecords::Holding(int music, int preferred) {
    const RecordList<GachaSpecification> holders = AllOf(
        Products(),
        [music](const GachaSpecification& gacha) { return std::ranges::count(gacha.MusicList, music) > 0; });
    // If lotteries 4 and 7 hold the song, in that order, a `preferred` of 7 gives 7, while 9
    // matches neither and gives 4.
    if (const Record<GachaSpecification> gacha = FirstWithId(holders, preferred)) return gacha;
    return holders.empty() ? nullptr : holders.front();
}

Task<bool> GachaRecords::Reset() {
    return ResetFrom(GameRequest::Gacha::GachaList());
}

}  // namespace Zentile
