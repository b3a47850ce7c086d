/*
 * Turns a lock state into the opacity of the overlay's group: 1 when locked, 0 when playable.
 */
#include "scenes/select/list/AccessibilityStatus.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

namespace {
const Engine::Registration<AccessibilityStatus> registration;
}

void AccessibilityStatus::SetAccessibility(Zentile::Accessibility accessibility) {
    _accessibility = accessibility;
    switch (accessibility) {
        case Zentile::Accessibility::Lock: return _group->SetAlpha(1);
        case Zentile::Accessibility::Playable: return _group->SetAlpha(0);
    }
    // Both known values have returned above. Another number is logged, and `Accessibility` still
    // gives it.
    Debug::LogAssertion("{0} is not implemented!", static_cast<int>(accessibility));
}

}  // namespace Zentile
