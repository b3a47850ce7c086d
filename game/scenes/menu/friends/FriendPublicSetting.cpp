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
    _toggleOn->Changes().Subscribe(*this, [this](bool isOn) { _toggleOff->SetOn(!isOn); });
    _toggleOff->Changes().Subscribe(*this, [this](bool isOn) { _toggleOn->SetOn(!isOn); });
    CloseOn(_backButton);
    CloseOn(OnBack());
}

Task<bool> FriendPublicSetting::Open(bool isDisclosure) {
    _toggleOn->SetOn(isDisclosure);
    _toggleOff->SetOn(!isDisclosure);
    return Show();
}

}  // namespace Zentile
