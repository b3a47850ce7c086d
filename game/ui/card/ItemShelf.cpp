/*
 * Lays out received items as cards, first merging packets of one kind and then dealing the kinds
 * into rows made from prefabs. Each call builds the shelf anew.
 */
#include "ui/card/ItemShelf.h"

#include "engine/content/Registration.h"
#include "ui/card/ItemCard.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ItemShelf> registration;

constexpr int kColumns = 3;

// Divides and rounds up, for numbers from 0: 10 by 3 gives (10 + 2) / 3 = 4, and 0 gives 0.
int DividedUp(int number, int divisor) {
    return (number + divisor - 1) / divisor;
}
}  // namespace

void ItemShelf::Describe(Fields& fields) {
    fields.Required("row", _row);
    fields.Required("card", _card);
    fields.Required("content", _content);
}

void ItemShelf::Show(std::span<const ItemPacket> items) {
    const std::vector<ItemPacket> kinds = PossesionSupport::Summarize(items);
    GetObject().SetActive(!kinds.empty());
    _content->DestroyChildren();
    std::span<const ItemPacket> left = kinds;
    for (int rows = DividedUp(std::ssize(left), kColumns); rows > 0; --rows) {
        // Dividing what is left by the rows still to come keeps lengths within one of each other.
        // Ten kinds need 4 rows: 10 / 4 gives 3, 7 / 3 gives 3, 4 / 2 gives 2, and the last row
        // takes 2.
        const int length = DividedUp(std::ssize(left), rows);
        Object& row = _row.Instantiate(*_content);
        for (const ItemPacket& kind : left.first(length)) _card.Instantiate(row).Get<ItemCard>()->Show(kind);
        left = left.subspan(length);
    }
}

}  // namespace Zentile
