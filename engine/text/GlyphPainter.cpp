#include "engine/text/GlyphPainter.h"

#include "engine/text/Font.h"

namespace Engine {
namespace {

/// The largest font size, in pixels, that is placed on parts of a pixel. Letters this small would look
/// unevenly spaced on whole pixels.
constexpr float kLargestFinelyPlaced = 32;
/// The underline's depth below the baseline and its thickness, in font sizes.
constexpr float kUnderlineDepth = 0.14f;
constexpr float kUnderlineThickness = 0.05f;

bool IsAtRest(const Painter& painter) {
    const Affine& toScreen = painter.ToScreen();
    const float scale = painter.CanvasScale();
    return (toScreen.xAxis - Vector2{scale, 0}).Length() + (toScreen.yAxis - Vector2{0, scale}).Length() <
           1e-4f;
}

/// Pixels to a unit at which glyphs are drawn. Text that is being scaled takes the nearest of a few steps,
/// else each frame of an animation would fill the atlas with glyphs that are used once.
float GlyphScale(const Painter& painter) {
    const float halfOctaves =
        std::ceil(2 * std::log2(painter.PixelsPerUnit() / painter.CanvasScale()) - 0.3f);
    return painter.CanvasScale() * std::exp2(halfOctaves / 2);
}

class GlyphPainter {
public:
    GlyphPainter(Painter& painter, Color color)
        : _painter(painter), _color(color), _scale(GlyphScale(painter)), _isAtRest(IsAtRest(painter)) {}

    void PaintLine(const TextLayout& layout, const TextLayout::Line& line) {
        const Vector2 origin = _painter.Bounds().min;
        const Box box{origin + line.box.min, origin + line.box.max};
        const float overhang = -line.size / 4;
        if (!_painter.MayShow(box.Inset({overhang, overhang, overhang, overhang}))) return;

        const auto glyphs = std::span(layout.Glyphs()).subspan(line.first, line.end - line.first);
        for (const auto& glyph : glyphs) {
            if (glyph.index) Paint(glyph, origin + glyph.pen);
        }
        for (const auto& glyph : glyphs) {
            if (glyph.style.link) Underline(glyph, origin + glyph.pen);
        }
    }

private:
    void Paint(const TextLayout::Glyph& glyph, Vector2 pen) {
        const float pixelSize = std::min(glyph.size * _scale, Font::kLargestGlyph);
        if (!(pixelSize >= 1)) return;
        const int phase = _isAtRest ? SnapToPixel(pen, pixelSize <= kLargestFinelyPlaced) : 0;
        auto [patch, box] = glyph.font->Glyph(*glyph.index, pixelSize, phase, _painter.GetRenderer());
        if (!patch) return;

        const float unitsPerPixel = glyph.size / pixelSize;
        UseColorOf(glyph);
        _painter.UsePatch(std::move(patch));
        _painter.Quad({pen + box.min * unitsPerPixel, pen + box.max * unitsPerPixel});
    }

    /// Moves the pen to the corner of a pixel and gives the phase that makes up for it.
    int SnapToPixel(Vector2& pen, bool isFine) const {
        const Vector2 onScreen = _painter.ToScreen() * pen;
        const float x = onScreen.x + (isFine ? 0.5f / Font::kPhases : 0.5f);
        const Vector2 corner{std::floor(x), std::round(onScreen.y)};
        pen += (corner - onScreen) / _scale;
        return isFine ? std::min(static_cast<int>((x - corner.x) * Font::kPhases), Font::kPhases - 1) : 0;
    }

    void Underline(const TextLayout::Glyph& glyph, Vector2 pen) {
        const float top = pen.y - kUnderlineDepth * glyph.size;
        const float thickness = std::max(kUnderlineThickness * glyph.size, 1 / _scale);
        UseColorOf(glyph);
        _painter.UsePatch(nullptr);
        _painter.Quad({{pen.x, top - thickness}, {pen.x + glyph.advance, top}});
    }

    void UseColorOf(const TextLayout::Glyph& glyph) {
        const std::optional<Color>& own = glyph.style.color;
        _painter.UseColor(own ? own->WithAlpha(own->a * _color.a) : _color);
    }

    Painter& _painter;
    Color _color;
    float _scale;
    bool _isAtRest;
};

}  // namespace

void PaintGlyphs(Painter& painter, const TextLayout& layout, Color color) {
    GlyphPainter glyphs(painter, color);
    for (const TextLayout::Line& line : layout.Lines()) glyphs.PaintLine(layout, line);
}

}  // namespace Engine
