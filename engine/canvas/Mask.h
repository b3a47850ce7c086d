#pragma once

#include "engine/canvas/Rect.h"

namespace Engine {

/// Cuts what lies below its object to its rect, for the eye and for pointers. The cut is always upright on
/// the screen.
class Mask final : public Component {
public:
    void Describe(Fields& fields) override;

    Insets Padding() const { return _padding; }

    /// The box that the mask leaves open when its rect has this placement, in screen pixels.
    Box Opening(const Placement& placement) const;

private:
    void AddNeeded(Object& object) override { object.GetOrAdd<Rect>(); }

    Insets _padding;
};

}  // namespace Engine
