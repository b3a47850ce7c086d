/*
 * Closes the menu with the setting page that belongs to the pressed button. Each answer has
 * `Selected` set to true, which tells a choice apart from a closing without one. In that case the
 * page is merely left over: after Judge was chosen, the next closing without a choice gives false
 * with Judge.
 */
#include "ui/popup/message/SettingOptionPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SettingOptionPopup> registration;
}

void SettingOptionPopup::Describe(Fields& fields) {
    ChoicePopup::Describe(fields);
    fields.Optional("markerSettingButton", _markerSettingButton);
    fields.Optional("judgeSettingButton", _judgeSettingButton);
    fields.Optional("touchSettingButton", _touchSettingButton);
    fields.Optional("displaySettingButton", _displaySettingButton);
    fields.Optional("volumeSettingButton", _volumeSettingButton);
}

void SettingOptionPopup::Start() {
    CloseOn(_markerSettingButton, {true, SettingType::Marker});
    CloseOn(_judgeSettingButton, {true, SettingType::Judge});
    CloseOn(_touchSettingButton, {true, SettingType::Touch});
    CloseOn(_displaySettingButton, {true, SettingType::Display});
    CloseOn(_volumeSettingButton, {true, SettingType::Volume});
}

}  // namespace Zentile
