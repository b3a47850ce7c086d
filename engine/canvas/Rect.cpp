/*
 * Turns the edges, lengths and named points of a content file into anchors, pivot, position and
 * size offset, and works out boxes and transforms from those on demand. `Describe` gathers one
 * `Wish` per axis and `Grant` resolves it. `Place` climbs by way of `ParentPlacement` to a
 * canvas's surface or a default placement, and `PlaceIn` then applies one rect after another on
 * the way back down. Changes of anchors, pivot or size offset are reported to `Layout`; moving,
 * turning and scaling are not.
 */
#include "engine/canvas/Rect.h"

#include "engine/base/Approximately.h"
#include "engine/canvas/Alignment.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Rect> registration;

/// A fraction of a box, by name or in numbers.
std::optional<Vector2> ReadPoint(Fields& fields, std::string_view name) {
    const auto value = fields.Find(name);
    if (!value || value->node.IsEmpty()) return std::nullopt;
    // A scalar that names no alignment falls through and is read as a `Vector2`.
    const auto named = value->node.IsScalar() ? ParseEnum<Alignment>(value->node.Text()) : std::nullopt;
    return named ? FractionOf(*named) : value->As<Vector2>();
}

std::optional<float> Along(Axis axis, const std::optional<Vector2>& vector) {
    return vector ? std::optional(Along(axis, *vector)) : std::nullopt;
}

}  // namespace

/// What a content file says about one axis.
struct Rect::Wish {
    // `low` and `high` are distances inwards from the parent's two edges, not coordinates. Where
    // the rect stretches, an unset one falls back to `inset`.
    std::optional<float> low;
    std::optional<float> high;
    std::optional<float> length;
    std::optional<float> anchor;
    std::optional<float> pivot;
    float inset = 0;
};

void Rect::Describe(Fields& fields) {
    std::optional<Vector2> size;
    Vector2 inset;
    fields.Optional("size", size);
    fields.Optional("inset", inset);
    fields.Optional("anchorMin", _anchorMin);
    fields.Optional("anchorMax", _anchorMax);
    fields.Optional("position", _position);
    fields.Optional("scale", _scale);
    fields.Optional("rotation", _rotation);
    const auto anchor = ReadPoint(fields, "anchor");
    const auto pivot = ReadPoint(fields, "pivot");

    // Anchors and position must have been read by now, since `Grant` interpolates between the
    // former and adds to the latter. A 'width' or 'height' replaces that axis of 'size'.
    const auto read = [&](Axis axis, std::string_view low, std::string_view high, std::string_view length) {
        Wish wish{.length = Along(axis, size),
                  .anchor = Along(axis, anchor),
                  .pivot = Along(axis, pivot),
                  .inset = Along(axis, inset)};
        fields.Optional(low, wish.low);
        fields.Optional(high, wish.high);
        fields.Optional(length, wish.length);
        Grant(axis, wish);
    };
    read(Axis::Horizontal, "left", "right", "width");
    read(Axis::Vertical, "bottom", "top", "height");
}

void Rect::Grant(Axis axis, const Wish& wish) {
    float& min = Along(axis, _anchorMin);
    float& max = Along(axis, _anchorMax);
    float& pivot = Along(axis, _pivot);
    float& position = Along(axis, _position);
    float& size = Along(axis, _sizeOffset);

    // Two edges beat a length, so that a template of a fixed size can be stretched where it is used.
    if (!wish.length || (wish.low && wish.high)) {
        const float low = wish.low.value_or(wish.inset);
        pivot = wish.pivot.value_or(wish.anchor.value_or(0.5f));
        // With left 10, right 30 and a pivot of 0.5, the size offset is -40 and the position moves
        // by 10 - 20 = -10. In a parent 400 wide the rect then runs from 10 to 370.
        size = -low - wish.high.value_or(wish.inset);
        position += low + size * pivot;
        return;
    }
    const float pin = wish.low ? 0 : wish.high ? 1 : wish.anchor.value_or(0.5f);
    // Both anchors collapse into one point, so the rect no longer stretches. Anchors of 0 and 0.5
    // with a right edge both become 0.5.
    min = max = std::lerp(min, max, pin);
    pivot = wish.pivot.value_or(pin);
    size = *wish.length;
    if (wish.low) position += *wish.low + size * pivot;
    // Right 20, width 100 and a pivot of 0.5 move the position by -(20 + 50) = -70, which leaves
    // the right side 20 short of the anchor.
    if (wish.high) position -= *wish.high + size * (1 - pivot);
}

void Rect::SetAnchors(Vector2 min, Vector2 max) {
    if (min == _anchorMin && max == _anchorMax) return;
    _anchorMin = min;
    _anchorMax = max;
    Layout::Invalidate(GetObject());
}

void Rect::SetPivot(Vector2 pivot) {
    if (std::exchange(_pivot, pivot) != pivot) Layout::Invalidate(GetObject());
}

void Rect::SetWorldPosition(Vector2 position) {
    // A parent flattened by a scale of 0 has no inverse, and then the rect stays where it is.
    if (const auto toParent = ParentPlacement().toWorld.Inverse()) SetLocalPosition(*toParent * position);
}

void Rect::SetSizeOffset(Vector2 offset) {
    if (std::exchange(_sizeOffset, offset) != offset) Layout::Invalidate(GetObject());
}

void Rect::SetSize(Axis axis, float length) {
    // Finding the parent's box takes a walk up the whole tree, which a pinned rect can do without.
    const float anchored =
        Stretches(axis) ? Along(axis, ParentPlacement().bounds.Size() * (_anchorMax - _anchorMin)) : 0;
    // `SetSizeOffset` compares exactly, so without this test a rounding difference would set the
    // layouts running.
    if (Approximately(anchored + Along(axis, _sizeOffset), length)) return;
    Vector2 offset = _sizeOffset;
    // A rect that fills a parent 400 wide gets an offset of -100 for a length of 300.
    Along(axis, offset) = length - anchored;
    SetSizeOffset(offset);
}

void Rect::SetSize(Vector2 size) {
    SetSize(Axis::Horizontal, size.x);
    SetSize(Axis::Vertical, size.y);
}

Vector2 Rect::WorldScale() const {
    const Rect* parent = Parent();
    // At the top of the chain the canvas's scale is read from its x axis and applied to both axes.
    return parent ? _scale * parent->WorldScale() : _scale * ParentPlacement().toWorld.xAxis.x;
}

float Rect::WorldRotation() const {
    const Rect* parent = Parent();
    return parent ? _rotation + parent->WorldRotation() : _rotation;
}

Box Rect::WorldBounds() const {
    const auto [bounds, toWorld] = Place();
    return toWorld.Around(bounds);
}

std::array<Vector2, 4> Rect::WorldCorners() const {
    const auto [bounds, toWorld] = Place();
    return {toWorld * bounds.min, toWorld * bounds.At({0, 1}), toWorld * bounds.max,
            toWorld * bounds.At({1, 0})};
}

Vector2 Rect::WorldToLocal(Vector2 point) const {
    const auto toLocal = Place().toWorld.Inverse();
    return toLocal ? *toLocal * point : Vector2{};
}

Rect* Rect::Parent() const {
    // An outermost canvas ends the chain even if a rect lies above it. A nested canvas is placed
    // like any other rect.
    if (const Canvas* canvas = GetObject().Peek<Canvas>(); canvas && canvas->IsOutermost()) return nullptr;
    for (const Object* above = GetObject().Parent(); above; above = above->Parent()) {
        if (Rect* rect = above->Peek<Rect>()) return rect;
    }
    return nullptr;
}

Placement Rect::PlaceIn(const Placement& parent) const {
    const Vector2 size = SizeIn(parent.bounds);
    // The pivot has to land on the origin: a size of 100 by 40 with pivot (0.5, 1) gives a box
    // from (-50, -40) to (50, 0).
    const Vector2 corner = -size * _pivot;
    return {{corner, corner + size},
            parent.toWorld * Affine::From(PositionIn(parent.bounds), _rotation, _scale)};
}

Placement Rect::ParentPlacement() const {
    if (const Rect* parent = Parent()) return parent->Place();
    const Canvas* canvas = GetObject().Peek<Canvas>();
    return canvas ? canvas->Surface() : Placement{};
}

void Rect::Enabled() {
    Layout::Invalidate(GetObject());
}

void Rect::HierarchyChanged() {
    Layout::Invalidate(GetObject());
}

}  // namespace Engine
