/*
 * Writes the player id into the label once at start and again at each change that the account file
 * reports, under a subscription tied to this component.
 */
#include "scenes/entry/widgets/TitleTop.h"

#include "engine/content/Registration.h"
#include "net/account/AccountFile.h"

namespace Zentile {

using namespace Engine;
using Net::AccountFile;

namespace {
const Registration<TitleTop> registration;
}

void TitleTop::Describe(Fields& fields) {
    fields.Optional("playerIdentifier", _playerIdentifier);
}

void TitleTop::Start() {
    _playerIdentifier->SetText(AccountFile::PlayerIdentifier());
    AccountFile::OnChange().Subscribe(
        *this, [this](const AccountFile::Change& account) { _playerIdentifier->SetText(account.id); });
}

}  // namespace Zentile
