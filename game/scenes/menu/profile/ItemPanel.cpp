/*
 * Registers the cell's component and names its parts, while the deadline label describes its own
 * fields.
 */
#include "scenes/menu/profile/ItemPanel.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ItemPanel> registration;
}

void ItemPanel::Describe(Fields& fields) {
    fields.Optional("icon", _icon);
    fields.Optional("count", _count);
    fields.Optional("button", _button);
    _deadline.Describe(fields);
}

}  // namespace Zentile
