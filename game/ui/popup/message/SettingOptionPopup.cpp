#include "ui/popup/message/SettingOptionPopup.h"

#include "engine/content/Registration.h"
#include "ui/focus/ExclusiveControl.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SettingOptionPopup> registration;
}

void SettingOptionPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("markerSettingButton", _markerSettingButton);
    fields.Optional("judgeSettingButton", _judgeSettingButton);
    fields.Optional("touchSettingButton", _touchSettingButton);
    fields.Optional("displaySettingButton", _displaySettingButton);
    fields.Optional("volumeSettingButton", _volumeSettingButton);
}

void SettingOptionPopup::AddNeeded(Object& object) {
    PopupFrame::AddNeeded(object);
    object.GetOrAdd<ExclusiveControl>();
}

void SettingOptionPopup::Wake() {
    // Before the answer, whose receiver may open it again.
    GetAnimator().OnEntered("End").Subscribe(*this, [this] { _isOpen = false; });
    PopupFrame::Wake();
}

void SettingOptionPopup::Start() {
    CloseOn(_markerSettingButton, {true, SettingType::Marker});
    CloseOn(_judgeSettingButton, {true, SettingType::Judge});
    CloseOn(_touchSettingButton, {true, SettingType::Touch});
    CloseOn(_displaySettingButton, {true, SettingType::Display});
    CloseOn(_volumeSettingButton, {true, SettingType::Volume});
    GetObject().Get<ExclusiveControl>()->OnRequestClose().Subscribe(*this, [this] { CloseWith(NoChoice()); });
}

Task<SettingChoice> SettingOptionPopup::Open() {
    // A choice that the caller dropped must not come back when the caller closes the popup.
    SetAnswer(NoChoice());
    GetObject().Get<ExclusiveControl>()->Lock();
    _isOpen = true;
    return Show();
}

}  // namespace Zentile
