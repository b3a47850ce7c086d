/*
 * Fills an item's card from a packet: the count comes from the packet itself, the name and icon
 * from the records looked up by the item's id.
 */
#include "ui/card/ItemCard.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "records/store/ItemAttributeRecords.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ItemCard> registration;
}  // namespace

void ItemCard::Describe(Fields& fields) {
    fields.Required("name", _name);
    fields.Required("icon", _icon);
    fields.Required("count", _count);
}

void ItemCard::Show(const ItemPacket& packet) {
    // The format groups thousands, so 12000 reads "×12,000".
    _count->SetText(Formatter::Format("×{0:#,0}", packet.Count));
    const Record<ItemSpecification> item = ItemAttributeRecords::Get(packet.Item);
    // The count is set before this exit, so an item without a record still shows how many there
    // are.
    if (!item) return;
    _name->SetText(item->Name);
    BundleImage::Show(_icon, item->IconPath);
}

}  // namespace Zentile
