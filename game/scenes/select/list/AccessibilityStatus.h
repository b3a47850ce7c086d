#pragma once

#include "core/model/Accessibility.h"
#include "engine/canvas/Group.h"

namespace Zentile {

/// An overlay that shows, by the group beside it, while something is locked.
class AccessibilityStatus final : public Engine::Component {
public:
    Zentile::Accessibility Accessibility() const { return _accessibility; }
    /// A number that is neither value leaves the overlay as it is.
    void SetAccessibility(Zentile::Accessibility accessibility);

private:
    void AddNeeded(Engine::Object& object) override { _group = object.GetOrAdd<Engine::Group>(); }

    Zentile::Accessibility _accessibility = Zentile::Accessibility::Playable;
    Engine::Ref<Engine::Group> _group;
};

}  // namespace Zentile
