#pragma once

#include <memory>
#include <span>

#include "engine/base/Color.h"
#include "engine/canvas/Canvas.h"

namespace Engine {

class ColorShift;
class DrawList;
class Renderer;
class Sprite;
struct Patch;

/// What a graphic paints with, in the plane of its own rect. The graphic's colour, its fade, the groups'
/// alpha and the masks are applied here.
class Painter {
public:
    struct Point {
        Vector2 position;
        /// (0, 0) is the sprite's top-left corner, (1, 1) its bottom-right one.
        Vector2 uv;
        Color color;
    };

    /// The coordinates of a whole sprite, for the bottom-left and the top-right corner of a quad.
    static constexpr Box kWholeSprite{{0, 1}, {1, 0}};

    Painter(Renderer& renderer, DrawList& list, const Graphic& graphic, const Appearance& appearance);

    /// The graphic's rect.
    Box Bounds() const { return _appearance.placement.bounds; }
    const Affine& ToScreen() const { return _appearance.placement.toWorld; }
    /// Screen pixels to a unit, along the axis that is enlarged more.
    float PixelsPerUnit() const;
    /// Screen pixels to a unit where no rect is scaled.
    float CanvasScale() const { return _appearance.canvasScale; }
    /// False when nothing inside `box` would be seen, so that painting it may be skipped.
    bool MayShow(Box box) const;

    /// What follows shows this sprite, each of its pixels about `unitsPerPixel` large, or plain colour when
    /// it is null, as at first.
    void UseSprite(const Sprite* sprite, float unitsPerPixel = 1);
    /// As `UseSprite`, for a picture that is no sprite.
    void UsePatch(std::shared_ptr<const Patch> patch);
    Renderer& GetRenderer() const { return _renderer; }
    /// Takes the place of the graphic's colour for what follows.
    void UseColor(Color color);

    void Quad(Box box, Box uv = kWholeSprite, Color color = {});
    /// Paints triangles of three indices each, which may face either way.
    void Triangles(std::span<const Point> points, std::span<const int> indices);

private:
    Renderer& _renderer;
    DrawList& _list;
    const Graphic& _graphic;
    const Appearance& _appearance;
    ColorShift* _shift;
    Color _tint;
    std::shared_ptr<const Patch> _patch;
    bool _hasLostSprite = false;
};

}  // namespace Engine
