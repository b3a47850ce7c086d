/*
 * Shows whether the setting is public on a pair of toggles, and closes on its button or on the
 * back event.
 */
#include "scenes/menu/friends/FriendPublicSetting.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FriendPublicSetting> registration;
}

void FriendPublicSetting::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("toggleOn", _toggleOn);
    fields.Required("toggleOff", _toggleOff);
    fields.Required("backButton", _backButton);
}

void FriendPublicSetting::Start() {
    CloseOn(_backButton);
    CloseOn(OnBack());
}

// Switches on just the toggle that matches, before the popup is shown: true takes `_toggleOn`,
// false `_toggleOff`. The other one is not set here.
Task<bool> FriendPublicSetting::Open(bool isDisclosure) {
    (isDisclosure ? _toggleOn : _toggleOff)->SetOn(true);
    return Show();
}

}  // namespace Zentile
