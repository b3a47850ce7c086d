/*
 * Resolves a text path to one property of a living object, then lets an animation write it and
 * later undo that. Find splits the path and has the object or component offer its properties to a
 * PropertyOffer made for the wanted name; a getter in that offer means a match. Drive saves the
 * value that it is about to replace, and Release writes it back, so the saved value spans all
 * writes between two releases.
 */
#include "engine/motion/clip/Property.h"

#include "engine/motion/clip/CanvasProperties.h"

namespace Engine {
namespace {

Object& FindObject(Object& base, std::string_view path, const Location& where) {
    Object* object = path.empty() ? &base : base.Find(path).Get();
    if (!object) where.Fail(fmt::format("\"{}\" has no object \"{}\"", base.Path(), path));
    return *object;
}

void OfferAll(Component& component, PropertyOffer& offer) {
    offer.Methods("enabled", component, &Component::IsEnabled, &Component::SetEnabled);
    OfferCanvasProperties(component, offer);
    // Animatable is a separate base, so a component adds properties of its own by inheriting it
    // beside Component.
    if (auto* animatable = dynamic_cast<Animatable*>(&component)) animatable->Offer(offer);
}

/// The text before and after the last separator; without one, all of it comes after.
std::pair<std::string_view, std::string_view> SplitAtLast(std::string_view text, char separator) {
    const std::size_t at = text.rfind(separator);
    if (at == text.npos) return {{}, text};
    return {text.substr(0, at), text.substr(at + 1)};
}

}  // namespace

Property Property::Find(Object& base, std::string_view path, const Location& where) {
    // "Window/Rect.scale" gives "Window", "Rect" and "scale". "Badge/active" has no dot, so its
    // class name is empty and the property belongs to the object itself.
    const auto [objectPath, member] = SplitAtLast(path, '/');
    const auto [className, name] = SplitAtLast(member, '.');
    Object& object = FindObject(base, objectPath, where);
    PropertyOffer offer(name);

    if (className.empty()) {
        offer.Methods("active", object, &Object::IsActive, &Object::SetActive);
        if (!offer._get) where.Fail(fmt::format("\"{}\" is neither \"active\" nor Component.property", name));
        return Property(object, std::move(offer));
    }

    Component* component = FindComponent(object, className);
    if (!component) where.Fail(fmt::format("\"{}\" has no {}", object.Path(), className));
    OfferAll(*component, offer);
    if (!offer._get)
        where.Fail(fmt::format("{} has no property \"{}\", only {}", className, name, offer._others));
    return Property(*component, std::move(offer));
}

void Property::Check(const Curve& curve, const Location& where) const {
    for (const Curve::Key& key : curve.Keys()) {
        if (_access._fits(key.value)) continue;
        // Two values of the same kind can still fail to fit, and "takes X, not X" would explain
        // nothing, hence the other message.
        const std::string_view wanted = KindOf(_access._get()), given = KindOf(key.value);
        where.Fail(wanted == given ? "the property takes another type of asset"
                                   : fmt::format("the property takes {}, not {}", wanted, given));
    }
}

void Property::Drive(const AnimatedValue& value) {
    if (!_owner) return;
    // Only the first write saves; a later one would save an animated value as the original.
    if (!_undriven) _undriven = _access._get();
    _access._set(value);
}

void Property::Release() {
    // Emptied before the write, so a Release called from within the setter finds nothing left to
    // do.
    const auto value = std::exchange(_undriven, std::nullopt);
    if (value && _owner) _access._set(*value);
}

}  // namespace Engine
