#pragma once

#include "engine/data/Node.h"
#include "engine/motion/clip/Animatable.h"
#include "engine/motion/clip/Curve.h"
#include "engine/object/Object.h"

namespace Engine {

/// One property of a living object or component. Once that is destroyed, writing does nothing.
class Property {
public:
    /// `path` leads from `base`: "Window/Rect.scale", "Group.alpha", "Badge/active". Throws `ContentError` at
    /// `where` when there is no such object, component or property.
    static Property Find(Object& base, std::string_view path, const Location& where);

    /// Throws `ContentError` at `where` unless it can take the curve's values.
    void Check(const Curve& curve, const Location& where) const;

    /// Writes the value to the property. The first write after a `Release` remembers what it replaces.
    void Drive(const AnimatedValue& value);
    /// Puts back what it had before it was driven.
    void Release();

private:
    Property(Lifetime& owner, PropertyOffer offer) : _owner(owner), _access(std::move(offer)) {}

    Ref<Lifetime> _owner;
    PropertyOffer _access;
    std::optional<AnimatedValue> _undriven;
};

}  // namespace Engine
