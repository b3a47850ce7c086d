#pragma once

#include "engine/object/Object.h"

namespace Engine {

/// Three settings that hold for an object and everything below it. They are independent: a group with alpha 0
/// still takes touches unless told not to. A disabled group has no effect.
class Group final : public Component {
public:
    /// True when every group on the object and above it is interactable.
    static bool AllowsInteraction(const Object& object);

    void Describe(Fields& fields) override;

    /// The group's opacity, from 0 to 1. It multiplies those of the groups below.
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);

    /// When false, controls are hit but do not act.
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool interactable);

    /// When false, pointers pass through to what lies behind.
    bool TakesTouches() const { return _takesTouches; }
    void SetTakesTouches(bool takesTouches) { _takesTouches = takesTouches; }

private:
    float _alpha = 1;
    bool _isInteractable = true;
    bool _takesTouches = true;
};

}  // namespace Engine
