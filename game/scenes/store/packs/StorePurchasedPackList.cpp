/*
 * Blanks the price labels and the zBlock kind and hides the zBlock icon on a card of an owned
 * pack, which has nothing left to pay.
 */
#include "scenes/store/packs/StorePurchasedPackList.h"

#include "engine/content/Registration.h"
#include "ui/mark/ShowGraphic.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<StorePurchasedPackList> registration;
}

void StorePurchasedPackList::ShowPrice(StorePackCard& card, const MusicPack&) const {
    card.Price()->SetText("");
    card.ZBPrice()->SetText("");
    card.ZBlockKind()->SetText("");
    ShowGraphic(card.ZBlockImage(), false);
}

}  // namespace Zentile
