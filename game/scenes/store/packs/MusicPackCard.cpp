/*
 * Shows a pack's price, the kind of zBlock it takes and whether it is owned. Each setter keeps its
 * value in a field and updates the views from it, so the getters need not read the views back.
 * Only the buy button is required in the content.
 */
#include "scenes/store/packs/MusicPackCard.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MusicPackCard> registration;
}

void MusicPackCard::Describe(Fields& fields) {
    fields.Optional("titleLabel", _titleLabel);
    fields.Optional("zBlockPriceLabel", _zBlockPriceLabel);
    fields.Optional("premiumLimitationArea", _premiumLimitationArea);
    fields.Optional("freeLimitationArea", _freeLimitationArea);
    fields.Optional("jacket", _jacket);
    fields.Required("purchaseRequestButton", _purchaseRequestButton);
}

void MusicPackCard::SetVritualCoinPrice(int price) {
    _zBlockPrice = price;
    _zBlockPriceLabel->SetText(std::to_string(price));
}

void MusicPackCard::SetCompensation(MusicPackBuyZBlockType compensation) {
    _compensation = compensation;
    // At most one badge shows: each is set at every call, so the one of an earlier kind goes away,
    // and any other kind hides both.
    CanvasGroupExtension::SetVisible(_freeLimitationArea, compensation == MusicPackBuyZBlockType::ZBlockFree);
    CanvasGroupExtension::SetVisible(_premiumLimitationArea,
                                     compensation == MusicPackBuyZBlockType::ZBlockPaid);
}

void MusicPackCard::SetPurchased(bool purchased) {
    _isPurchased = purchased;
    // The button's state is the reverse of ownership. `OnRequestPurchase` passes on active clicks
    // only, so an owned pack can't be asked for again.
    _purchaseRequestButton->SetState(!purchased);
}

}  // namespace Zentile
