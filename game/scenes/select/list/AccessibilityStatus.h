#pragma once

#include "core/model/Accessibility.h"
#include "engine/canvas/Group.h"

namespace Zentile {

/// An overlay that shows while something is locked. It is shown and hidden through the `Group` beside it.
class AccessibilityStatus final : public Engine::Component {
public:
    Zentile::Accessibility Accessibility() const { return _accessibility; }
    /// Shows or hides the overlay. A number that is neither value leaves it as it is.
    void SetAccessibility(Zentile::Accessibility accessibility);

private:
    void AddNeeded(Engine::Object& object) override { _group = object.GetOrAdd<Engine::Group>(); }

    Zentile::Accessibility _accessibility = Zentile::Accessibility::Playable;
    Engine::Ref<Engine::Group> _group;
};

}  // namespace Zentile
