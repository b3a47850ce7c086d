/*
 * Binds the item's parts, hands icon paths to the bundle image loader, and switches the caution
 * graphic with the overflow flag. Icon and count are otherwise written directly to their controls.
 */
#include "shared/results/rewards/GiftItem.h"

#include "engine/content/Registration.h"
#include "ui/mark/ShowGraphic.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<GiftItem> registration;
}

void GiftItem::Describe(Fields& fields) {
    fields.Optional("itemIcon", _itemIcon);
    fields.Optional("counter", _counter);
    fields.Optional("caution", _caution);
}

void GiftItem::LoadIcon(std::string path) {
    BundleImage::Show(_itemIcon, std::move(path));
}

void GiftItem::SetOverflow(bool overflow) {
    ShowGraphic(_caution, overflow);
}

}  // namespace Zentile
