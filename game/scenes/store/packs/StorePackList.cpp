/*
 * Keeps the packs for sale in two stages. `_candidates` holds them before the genre's filter, and
 * new packs as well as a new genre run it through `PackCatalogue::OfGenre` into the base's
 * `Display`, so neither choice undoes the other. The prices are written card by card in
 * `ShowPrice`, which overrides the base's hook.
 */
#include "scenes/store/packs/StorePackList.h"

#include "engine/content/Registration.h"
#include "records/store/MusicPackRecords.h"
#include "scenes/store/packs/PackCatalogue.h"
#include "ui/mark/ShowGraphic.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<StorePackList> registration;

// The index is the option's number in the dropdown, so the order here must match the options
// there: option 4 is Classic.
constexpr MusicPackGenre kDropdownGenreTable[] = {
    MusicPackGenre::All,     MusicPackGenre::Pops,     MusicPackGenre::Anime, MusicPackGenre::Game,
    MusicPackGenre::Classic, MusicPackGenre::Vocaloid, MusicPackGenre::Toho,  MusicPackGenre::Original};

}  // namespace

void StorePackList::Describe(Fields& fields) {
    PackListBase::Describe(fields);
    fields.Optional("dropdown", _dropdown);
    fields.Optional("soldOut", _soldOut);
}

void StorePackList::Start() {
    PackListBase::Start();
    _dropdown->Changes().Subscribe(*this, [this](int option) { ChooseGenre(option); });
}

void StorePackList::SetItems(RecordList<MusicPack> packs) {
    _candidates = std::move(packs);
    Display(PackCatalogue::OfGenre(_candidates, _genre));
    // This asks all packs in the records and not the given ones, so a selection that came out
    // empty is not taken for a sold-out store.
    const bool isSoldOut = PackCatalogue::ForSale(MusicPackRecords::Packs()).empty();
    _soldOut->SetActive(isSoldOut);
    _emptyContentArea->GetObject().SetActive(!isSoldOut);
}

void StorePackList::ChooseGenre(int option) {
    if (option < 0 || option >= std::ssize(kDropdownGenreTable)) return;
    _genre = kDropdownGenreTable[option];
    Display(PackCatalogue::OfGenre(_candidates, _genre));
    // The old position belonged to other rows, so a new genre begins at its first pack.
    ScrollToTop();
}

void StorePackList::ShowPrice(StorePackCard& card, const MusicPack& pack) const {
    using enum MusicPackBuyZBlockType;
    const MusicPackBuyZBlockType type = pack.BuyZBlockType;
    if (type == None) return;
    card.Price()->SetText("");
    card.ZBPrice()->SetText(std::to_string(pack.Price));
    // A pack that takes both kinds gets an empty label, which also wipes what the card showed
    // before.
    card.ZBlockKind()->SetText(type == ZBlockPaid ? _paidText : type == ZBlockFree ? _freeText : "");
    ShowGraphic(card.ZBlockImage(), true);
}

}  // namespace Zentile
