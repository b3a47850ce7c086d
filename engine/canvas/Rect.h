#pragma once

#include <array>

#include "engine/canvas/Affine.h"
#include "engine/canvas/Axis.h"
#include "engine/object/Object.h"

namespace Engine {

/// A box in a plane of its own, and the way from that plane to the screen.
struct Placement {
    Box bounds;
    Affine toWorld;
};

/// Where an object is and how large, told against the nearest rect above it or else its canvas. Lengths are
/// in canvas units and y grows upwards. A rect's own plane has its pivot at the origin; world positions are
/// screen pixels. Nothing is cached: every answer is right at once, and a rect at rest costs nothing.
///
/// Unless told otherwise it fills its parent. Content files tell it, for each axis, by edges and lengths:
///
///     {inset: 24}                                  fills, 24 inside each edge
///     {top: 0, height: 144}                        a bar along the top
///     {left: 40, right: 40, bottom: 64, height: 8} both edges stretch it; one edge and a length pin it
///     {size: [400, 112], position: [0, -200]}      a length alone is centred; `position` moves it
///     {anchor: TopRight, size: 88}                 pinned to a named point or to [x, y] in fractions
///     {anchorMin: [0, 0], anchorMax: [0.5, 1]}     edges count from these instead of the parent's
///
/// `pivot` lies where the rect is pinned unless it is set; `scale` and `rotation` act about it.
class Rect final : public Component {
public:
    void Describe(Fields& fields) override;

    /// The anchors, in fractions of the parent's box. Where the two differ on an axis, the rect stretches
    /// with its parent.
    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    /// The anchored position and the size offset stay, so the rect may move and change its size.
    void SetAnchors(Vector2 min, Vector2 max);
    bool Stretches(Axis axis) const { return Along(axis, _anchorMin) != Along(axis, _anchorMax); }

    /// The point about which the rect is scaled and turned, as a fraction of its own box.
    Vector2 Pivot() const { return _pivot; }
    void SetPivot(Vector2 pivot);

    /// The pivot's offset, in canvas units, from the point that lies between the anchors as the pivot lies in
    /// the rect.
    Vector2 AnchoredPosition() const { return _position; }
    void SetAnchoredPosition(Vector2 position) { _position = position; }
    /// The pivot's position in the parent's plane.
    Vector2 LocalPosition() const { return PositionIn(ParentPlacement().bounds); }
    void SetLocalPosition(Vector2 position) { _position += position - LocalPosition(); }
    Vector2 WorldPosition() const { return Place().toWorld.origin; }
    void SetWorldPosition(Vector2 position);

    /// How much larger it is than the box between its anchors: its size, where it does not stretch.
    Vector2 SizeOffset() const { return _sizeOffset; }
    void SetSizeOffset(Vector2 offset);
    Vector2 Size() const { return SizeIn(ParentPlacement().bounds); }
    /// These keep the anchors and the pivot, and leave a length alone that differs by rounding only.
    void SetSize(Axis axis, float length);
    void SetSize(Vector2 size);

    Vector2 Scale() const { return _scale; }
    void SetScale(Vector2 scale) { _scale = scale; }
    /// The product of its own scale, its ancestors' and its canvas's.
    Vector2 WorldScale() const;

    /// The rect's own rotation in degrees, anticlockwise.
    float Rotation() const { return _rotation; }
    void SetRotation(float degrees) { _rotation = degrees; }
    float WorldRotation() const;
    void SetWorldRotation(float degrees) { _rotation += degrees - WorldRotation(); }

    /// Its box in its own plane.
    Box Bounds() const { return Place().bounds; }
    /// The upright box around it on the screen.
    Box WorldBounds() const;
    /// The corners in screen pixels: bottom-left, top-left, top-right, bottom-right.
    std::array<Vector2, 4> WorldCorners() const;
    Vector2 LocalToWorld(Vector2 point) const { return Place().toWorld * point; }
    /// A screen point in its own plane; the origin while a scale of 0 has flattened it.
    Vector2 WorldToLocal(Vector2 point) const;

    /// The rect against which this one is placed; null for that of an outermost canvas.
    Rect* Parent() const;

    Placement Place() const { return PlaceIn(ParentPlacement()); }
    /// As `Place`, for walks down the tree, which know the parent's placement already.
    Placement PlaceIn(const Placement& parent) const;

private:
    struct Wish;

    void Enabled() override;
    void HierarchyChanged() override;

    void Grant(Axis axis, const Wish& wish);
    Placement ParentPlacement() const;
    Vector2 SizeIn(Box parent) const { return parent.Size() * (_anchorMax - _anchorMin) + _sizeOffset; }
    Vector2 PositionIn(Box parent) const {
        return parent.At(_anchorMin + (_anchorMax - _anchorMin) * _pivot) + _position;
    }

    Vector2 _anchorMin{0, 0};
    Vector2 _anchorMax{1, 1};
    Vector2 _pivot{0.5f, 0.5f};
    Vector2 _position;
    Vector2 _sizeOffset;
    Vector2 _scale{1, 1};
    float _rotation = 0;
};

}  // namespace Engine
