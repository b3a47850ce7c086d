/*
 * Connects the menu bar's buttons to scene changes and popups. Describe binds the fields, Wake
 * hands the popups to ShareFocus, and Start subscribes to the mode, the tabs and the popup
 * buttons. A pressed tab and a choice made in a popup both end in ForwardIfUnlocked, so neither
 * changes the scene while it is locked.
 */
#include "ui/bar/MenuBar.h"

#include "engine/content/Registration.h"
#include "records/local/UserOptionContext.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/bar/ShareFocus.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<MenuBar> registration;

// A tab without a target takes the command that UserOptionContext publishes for the current mode,
// at Basic difficulty.
TransitionCommand CommandOf(std::optional<ActivityScene> target) {
    if (target) return ActivitySceneExtend::ToCommand(*target);
    return UserOptionContext::Publish(SystemContext::CurrentMode(), nullptr, nullptr, PlayDifficulty::Basic);
}

template <class Popup>
void DescribeChoice(Fields& fields, std::string_view buttonField, Ref<Button>& button,
                    std::string_view popupField, Ref<Popup>& popup) {
    fields.Optional(buttonField, button);
    fields.Optional(popupField, popup);
    // A button alone fails here, at loading, because pressing it would open a popup that is not
    // set. A popup without a button is accepted.
    if (button && !popup) fields.Fail(popupField, "is required by its button");
}

}  // namespace

void MenuBar::Describe(Fields& fields) {
    fields.Optional("mutex", _mutex);
    for (Tab& tab : _tabs) fields.Optional(tab.field, tab.button);
    DescribeChoice(fields, "settingButton", _settingButton, "settingPopup", _settingPopup);
    DescribeChoice(fields, "plusSettingButton", _plusSettingButton, "plusSettingPopup", _plusSettingPopup);
    DescribeChoice(fields, "menuButton", _menuButton, "menuPopup", _menuPopup);
    fields.Optional("normalModeObject", _normalModeObject);
    fields.Optional("plusModeObject", _plusModeObject);
    fields.Optional("errorMessagePopup", _errorMessagePopup);
    fields.Optional("modeHolder", _modeHolder);
}

void MenuBar::Wake() {
    ShareFocus(_mutex, {_settingPopup, _plusSettingPopup, _menuPopup});
}

void MenuBar::Start() {
    _modeHolder->OnChangeMode().Subscribe(*this, [this](ActivityMode mode) { ShowHalfOf(mode); });
    for (const Tab& tab : _tabs) {
        // The filter lets only the change to selected through, so the SetSelected(false) at the
        // end of Navigate does not start another navigation. The captured reference points into
        // the member _tabs and so outlives the loop.
        tab.button->OnChangeState().Filter(std::identity()).Subscribe(*this, [this, &tab] {
            return Navigate(tab);
        });
    }
    OfferChoice<Request::SettingCommand>(_settingButton, _settingPopup);
    OfferChoice<Request::SettingCommand>(_plusSettingButton, _plusSettingPopup);
    OfferChoice<Request::MenuCommand>(_menuButton, _menuPopup);
}

void MenuBar::ShowHalfOf(ActivityMode mode) {
    _normalModeObject->SetActive(mode == ActivityMode::Normal);
    _plusModeObject->SetActive(mode == ActivityMode::Plus);
}

// Takes the tab by value, so that the coroutine has its own copy after the wait.
Task<> MenuBar::Navigate(Tab tab) {
    co_await ForwardIfUnlocked(_mutex, CommandOf(tab.target), tab.options);
    // Where the scene has stayed, the tab must answer the next press.
    tab.button->SetSelected(false);
}

template <class Command, class Popup>
void MenuBar::OfferChoice(const Ref<Button>& button, Ref<Popup> popup) {
    TogglesOf(button, popup).Subscribe(*this, [this, popup](PopupToggle toggle) {
        return Choose<Command>(popup, toggle);
    });
}

template <class Command, class Popup>
Task<> MenuBar::Choose(Ref<Popup> popup, PopupToggle toggle) {
    // A press that asks to close ends here. Otherwise the coroutine waits for the popup's answer,
    // and a popup left without a choice changes nothing. The page that comes with a choice becomes
    // the command's mode, which need not be the current one.
    if (toggle == PopupToggle::Close) co_return popup->Close();
    const auto [selected, page] = co_await popup->Open();
    if (selected) co_await ForwardIfUnlocked(_mutex, Command{.Mode = page});
}

}  // namespace Zentile
