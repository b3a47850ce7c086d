/*
 * Turns clicks on the save and home buttons into requests on two streams, and finds the save
 * button under the name given at construction.
 */
#include "scenes/settings/pages/SettingPage.h"

#include "engine/content/Fields.h"

namespace Zentile {

void SettingPage::Describe(Engine::Fields& fields) {
    fields.Optional(_saveField, _saveButton);
    fields.Optional("homeButton", _homeButton);
}

void SettingPage::Start() {
    _saveButton->OnActiveClick().Subscribe(*this, [this] { _onRequestSave.Emit(); });
    _homeButton->OnClick().Subscribe(*this, [this] { _onRequestHome.Emit(); });
}

}  // namespace Zentile
