/*
 * Turns what a graphic paints in its own plane into premultiplied screen vertices in the DrawList.
 * UseColor, UseSprite and UsePatch set the tint and the patch that later Quad and Triangles calls
 * apply, so the order of calls matters.
 */
#include "engine/canvas/Painter.h"

#include "engine/canvas/Atlas.h"
#include "engine/canvas/ColorShift.h"
#include "engine/canvas/DrawList.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Sprite.h"

namespace Engine {

Painter::Painter(Renderer& renderer, DrawList& list, const Graphic& graphic, const Appearance& appearance)
    : _renderer(renderer),
      _list(list),
      _graphic(graphic),
      _appearance(appearance),
      _shift(graphic.GetObject().Peek<ColorShift>()) {
    // A shift without effect is dropped, so that later code need only test the pointer; UseColor
    // just below already does.
    if (_shift && !_shift->HasEffect()) _shift = nullptr;
    UseColor(graphic.GetColor());
}

float Painter::PixelsPerUnit() const {
    return std::max(ToScreen().xAxis.Length(), ToScreen().yAxis.Length());
}

bool Painter::MayShow(Box box) const {
    return !ToScreen().Around(box).Intersection(_appearance.clip).IsEmpty();
}

void Painter::UseSprite(const Sprite* sprite, float unitsPerPixel) {
    if (sprite && _shift && !sprite->IsReleased()) {
        // The shifted copy already contains the graphic's colour, so the tint keeps only its
        // alpha; otherwise the colour would count twice.
        sprite = &_shift->Apply(*sprite, _graphic.GetColor());
        _tint = Color{}.WithAlpha(_tint.a);
    }
    _patch = sprite ? sprite->PatchAt(unitsPerPixel * PixelsPerUnit(), _renderer) : nullptr;
    // A sprite that yields no patch makes Triangles paint nothing, where a null sprite means plain
    // colour.
    _hasLostSprite = sprite && !_patch;
}

void Painter::UsePatch(std::shared_ptr<const Patch> patch) {
    _patch = std::move(patch);
    _hasLostSprite = false;
}

void Painter::UseColor(Color color) {
    _tint = _shift ? _shift->Apply(color) : color;
    // The alphas multiply: 0.5 in the colour, 0.5 of fade and 0.8 from the groups leave 0.2.
    _tint.a *= _graphic.FadeAlpha() * _appearance.alpha;
}

void Painter::Quad(Box box, Box uv, Color color) {
    // Cut from top left to bottom right: only then does the software renderer know it for a rectangle, and
    // copy it.
    static constexpr int kIndices[] = {0, 1, 3, 1, 2, 3};
    const Point corners[] = {{box.min, uv.min, color},
                             {{box.min.x, box.max.y}, {uv.min.x, uv.max.y}, color},
                             {box.max, uv.max, color},
                             {{box.max.x, box.min.y}, {uv.max.x, uv.min.y}, color}};
    Triangles(corners, kIndices);
}

void Painter::Triangles(std::span<const Point> points, std::span<const int> indices) {
    if (_hasLostSprite || indices.empty()) return;
    static const Patch kPlainColor;
    const auto& [texture, uv] = _patch ? *_patch : kPlainColor;
    const std::span<Vertex> vertices = _list.Add(texture, _appearance.clip, points.size(), indices);
    for (std::size_t i = 0; i < points.size(); ++i) {
        Pixel color = Premultiplied(points[i].color * _tint);
        // The colour has already been multiplied by its alpha, so fading still dims it; alpha 0
        // then keeps it from covering what lies behind.
        if (_graphic.IsAdditive()) color.a = 0;
        vertices[i] = {ToScreen() * points[i].position, color, uv.At(points[i].uv)};
    }
}

}  // namespace Engine
