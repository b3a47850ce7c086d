/*
 * Fills the popup with one item and then hands over to the frame's `Show`, whose answer `Open`
 * returns. The amount and the texts are written first, and the icon is awaited before anything
 * appears. The close button and the back action both lead to `Close`, which locks the button until
 * the next `Open` frees it.
 */
#include "scenes/menu/profile/ItemDetailPopup.h"

#include "engine/content/Registration.h"
#include "records/player/PlayerProperty.h"
#include "ui/focus/FocusHierarchyContext.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ItemDetailPopup> registration;
}

void ItemDetailPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("iconImage", _iconImage);
    fields.Optional("nameText", _nameText);
    fields.Optional("commentText", _commentText);
    fields.Optional("normalArea", _normalArea);
    fields.Optional("countText", _countText);
    fields.Optional("chargeArea", _chargeArea);
    fields.Optional("chargeText", _chargeText);
    fields.Optional("freeText", _freeText);
    fields.Required("closeButton", _closeButton);
}

void ItemDetailPopup::Start() {
    Merge(_closeButton->OnPointerClick().WithoutValues(), OnBack()).Subscribe(*this, [this] { Close(); });
}

Task<bool> ItemDetailPopup::Open(Record<ItemSpecification> item, int count, std::optional<DateTime>) {
    if (FocusHierarchy()) FocusHierarchy()->Push(GetObject());
    ShowAmount(item->Ability, count);
    _nameText->SetText(item->Name);
    _commentText->SetText(item->Comment);
    co_await BundleImage::Show(_iconImage, item->IconPath);
    // The popup can end while the icon loads, so this is asked before any member is touched again.
    if (HasEnded()) co_return false;
    _closeButton->SetInteractable(true);
    co_return co_await Show();
}

void ItemDetailPopup::Close() {
    _closeButton->SetInteractable(false);
    PopupFrame::Close();
}

// Exactly one of the two areas is active. For `Coin`, `count` is ignored: holdings of 300 paid and
// 20 free appear as "300" and "20", without a sum. Any other item shows `count` as it was passed.
void ItemDetailPopup::ShowAmount(ItemAbility ability, int count) {
    const bool isCurrency = ability == ItemAbility::ZBlock || ability == ItemAbility::Coin;
    _chargeArea->SetActive(isCurrency);
    _normalArea->SetActive(!isCurrency);
    if (ability == ItemAbility::ZBlock)
        return ShowHoldings(EmbeddedItemCode::zBlock, EmbeddedItemCode::zBlockFree);
    if (ability == ItemAbility::Coin) return ShowHoldings(EmbeddedItemCode::Coin, EmbeddedItemCode::CoinFree);
    _countText->SetText(std::to_string(count));
}

void ItemDetailPopup::ShowHoldings(EmbeddedItemCode paid, EmbeddedItemCode free) {
    _chargeText->SetText(std::to_string(PlayerProperty::Count(paid)));
    _freeText->SetText(std::to_string(PlayerProperty::Count(free)));
}

}  // namespace Zentile
