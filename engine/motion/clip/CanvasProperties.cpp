/*
 * Finds components by class name and offers the properties of canvas components to clips.
 * `OfferCanvasProperties` tests which canvas types a component has and passes it to the function
 * for each, which binds names to getters and setters. These hold the component by reference, so
 * they are valid only as long as it lives.
 */
#include "engine/motion/clip/CanvasProperties.h"

#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

/// A vector of a rect, and each of its parts alone.
void OfferWithParts(Rect& rect, PropertyOffer& offer, std::array<std::string_view, 3> names,
                    Vector2 (Rect::*get)() const, void (Rect::*set)(Vector2)) {
    // Offers one axis of the vector. The setter reads the whole vector afresh, replaces its part
    // and writes it back, so clips may drive "x" and "y" separately: setting "x" to 5 on (1, 2)
    // gives (5, 2).
    const auto offerPart = [&](std::string_view name, Axis axis) {
        offer.Accessors(
            name, [&rect, get, axis] { return Along(axis, (rect.*get)()); },
            [&rect, get, set, axis](float part) {
                Vector2 whole = (rect.*get)();
                Along(axis, whole) = part;
                (rect.*set)(whole);
            });
    };
    offer.Methods(names[0], rect, get, set);
    offerPart(names[1], Axis::Horizontal);
    offerPart(names[2], Axis::Vertical);
}

void OfferRect(Rect& rect, PropertyOffer& offer) {
    OfferWithParts(rect, offer, {"position", "x", "y"}, &Rect::AnchoredPosition, &Rect::SetAnchoredPosition);
    OfferWithParts(rect, offer, {"size", "width", "height"}, &Rect::SizeOffset, &Rect::SetSizeOffset);
    offer.Methods("scale", rect, &Rect::Scale, &Rect::SetScale);
    offer.Methods("rotation", rect, &Rect::Rotation, &Rect::SetRotation);
    // Anchors can only be set as a pair here, so each setter passes on the present value of the
    // other.
    offer.Methods("anchorMin", rect, &Rect::AnchorMin,
                  [](Rect& own, Vector2 min) { own.SetAnchors(min, own.AnchorMax()); });
    offer.Methods("anchorMax", rect, &Rect::AnchorMax,
                  [](Rect& own, Vector2 max) { own.SetAnchors(own.AnchorMin(), max); });
}

void OfferGroup(Group& group, PropertyOffer& offer) {
    offer.Methods("alpha", group, &Group::Alpha, &Group::SetAlpha);
    offer.Methods("interactable", group, &Group::IsInteractable, &Group::SetInteractable);
    offer.Methods("takesTouches", group, &Group::TakesTouches, &Group::SetTakesTouches);
}

void OfferGraphic(Graphic& graphic, PropertyOffer& offer) {
    offer.Methods("color", graphic, &Graphic::GetColor, &Graphic::SetColor);
    offer.Methods("alpha", graphic, &Graphic::FadeAlpha, &Graphic::SetFadeAlpha);
}

void OfferImage(Image& image, PropertyOffer& offer) {
    offer.Methods("sprite", image, &Image::GetSprite, &Image::SetSprite);
    offer.Methods("fill", image, &Image::Fill, &Image::SetFill);
}

}  // namespace

Component* FindComponent(const Object& object, std::string_view className) {
    if (className == "Graphic") return object.Peek<Graphic>();
    if (className == "Image") return object.Peek<Image>();
    const RegisteredClass* registered = RegisteredClass::Find(className);
    for (Component* component : object.Components()) {
        // The type must match exactly, so a component of a derived class is not found under the
        // name of its base. An unregistered name matches nothing and ends in null.
        if (registered && typeid(*component) == registered->type) return component;
    }
    return nullptr;
}

// The tests do not exclude one another: a component that is both a graphic and an image offers the
// properties of both.
void OfferCanvasProperties(Component& component, PropertyOffer& offer) {
    if (auto* rect = dynamic_cast<Rect*>(&component)) OfferRect(*rect, offer);
    if (auto* group = dynamic_cast<Group*>(&component)) OfferGroup(*group, offer);
    if (auto* graphic = dynamic_cast<Graphic*>(&component)) OfferGraphic(*graphic, offer);
    if (auto* image = dynamic_cast<Image*>(&component)) OfferImage(*image, offer);
}

}  // namespace Engine
