/*
 * Binds the icon, the counter and the animator; the group comes from AddNeeded instead.
 */
#include "shared/results/rewards/CoinboxPanel.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<CoinboxPanel> registration;
}

void CoinboxPanel::Describe(Fields& fields) {
    fields.Optional("icon", _icon);
    fields.Optional("counter", _counter);
    fields.Beside("animator", _animator);
}

}  // namespace Zentile
