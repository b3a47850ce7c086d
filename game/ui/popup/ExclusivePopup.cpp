/*
 * Passes the close requests of the control beside the popup on to `Close`, as long as the popup
 * has the focus.
 */
#include "ui/popup/ExclusivePopup.h"

#include "engine/content/Registration.h"
#include "ui/focus/ExclusiveControl.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ExclusivePopup> registration;
}

void ExclusivePopup::AddNeeded(Object& object) {
    Popup::AddNeeded(object);
    // `Start` relies on this control being there.
    object.GetOrAdd<ExclusiveControl>();
}

void ExclusivePopup::Start() {
    GetObject().Get<ExclusiveControl>()->OnRequestClose().Subscribe(*this, [this] {
        if (IsFocused()) Close();
    });
}

}  // namespace Zentile
