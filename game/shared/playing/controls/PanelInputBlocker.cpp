/*
 * Both ways of switching the layer end in SetBlocking; SetOpen also tells the animator, when there
 * is one.
 */
#include "shared/playing/controls/PanelInputBlocker.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PanelInputBlocker> registration;
}

void PanelInputBlocker::Describe(Fields& fields) {
    fields.Beside("animator", _animator);
    fields.Beside("area", _area);
}

void PanelInputBlocker::SetOpen(bool isOpen) {
    if (_animator) _animator->SetBool("Play", isOpen);
    SetBlocking(isOpen);
}

// Start calls this directly instead of SetOpen, so the closed beginning leaves the animator's
// "Play" flag untouched.
void PanelInputBlocker::SetBlocking(bool isBlocking) {
    if (_animator) {
        CanvasGroupExtension::SetInteractable(_area, isBlocking);
    } else {
        CanvasGroupExtension::SetVisible(_area, isBlocking);
    }
}

}  // namespace Zentile
