/*
 * Registers a component and reads its two fields, both of them optional, so content may leave
 * either out.
 */
#include "ui/card/AccountStatusView.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<AccountStatusView> registration;
}  // namespace

void AccountStatusView::Describe(Fields& fields) {
    fields.Optional("playerName", _playerName);
    fields.Optional("playerIdentifier", _playerIdentifier);
}

}  // namespace Zentile
