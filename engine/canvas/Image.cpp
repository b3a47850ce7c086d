/*
 * Paints a sprite or plain colour as one quad, or as up to nine when the sprite has a border.
 * Paint first fits the box to the sprite's shape if asked, then each quad goes through PaintPart
 * with the box that Filled leaves, so a partial fill cuts the picture instead of squeezing it.
 */
#include "engine/canvas/Image.h"

#include "engine/canvas/Painter.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Image> registration;

/// Paints what lies inside `shown` of a quad.
void PaintPart(Painter& painter, Box box, Box uv, Box shown) {
    const Box part = box.Intersection(shown);
    if (part.IsEmpty()) return;
    // Gives a point the same place in the sprite as it has in the box: 50 units into a box 200
    // wide is a quarter of the way along u.
    const auto uvAt = [&](Vector2 point) {
        return uv.At({(point.x - box.min.x) / box.Width(), (point.y - box.min.y) / box.Height()});
    };
    painter.Quad(part, {uvAt(part.min), uvAt(part.max)});
}

}  // namespace

std::span<const EnumName<Image::Side>> NamesOf(Image::Side) {
    using enum Image::Side;
    static constexpr EnumName<Image::Side> kNames[] = {
        {Left, "Left"}, {Bottom, "Bottom"}, {Right, "Right"}, {Top, "Top"}};
    return kNames;
}

void Image::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Optional("sprite", _sprite);
    fields.Optional("keepAspect", _keepsAspect);
    fields.Optional("corner", _corner);
    fields.Optional("fill", _fill);
    fields.Optional("fillFrom", _fillFrom);
}

void Image::Paint(Painter& painter) {
    const Box box = Fitted(painter.Bounds());
    if (box.IsEmpty() || !painter.MayShow(box)) return;
    if (_sprite && _sprite->Border() != Insets{}) return PaintSliced(painter, box);
    if (_sprite) {
        // The axis that is stretched more decides: a 50 by 50 sprite on 200 by 100 passes 4, not
        // 2.
        painter.UseSprite(_sprite.get(),
                          std::max(box.Width() / _sprite->Size().x, box.Height() / _sprite->Size().y));
    }
    PaintPart(painter, box, Painter::kWholeSprite, Filled(box));
}

Box Image::Fitted(Box bounds) const {
    if (!_keepsAspect || !_sprite) return bounds;
    const Vector2 size = _sprite->Size();
    // A 100 by 50 sprite in 200 by 200 is scaled by min(2, 4) = 2 and becomes 200 by 100.
    const Vector2 half = size * std::min(bounds.Width() / size.x, bounds.Height() / size.y) / 2;
    return {bounds.Center() - half, bounds.Center() + half};
}

Box Image::Filled(Box box) const {
    // At fill 0.25 a width of 200 loses 150, on the side opposite to the one it fills from.
    const Vector2 cut = box.Size() * (1 - _fill);
    switch (_fillFrom) {
        case Side::Left: return box.Inset({.right = cut.x});
        case Side::Bottom: return box.Inset({.top = cut.y});
        case Side::Right: return box.Inset({.left = cut.x});
        case Side::Top: return box.Inset({.bottom = cut.y});
    }
    return box;
}

void Image::PaintSliced(Painter& painter, Box box) const {
    const Insets border = _sprite->Border();
    const Vector2 size = _sprite->Size();
    // The widest border sets the scale: a corner of 24 over a border of 12 gives 2.
    float scale = _corner ? *_corner / std::max({border.left, border.bottom, border.right, border.top}) : 1;
    // Opposite borders must fit together: two of 12 at scale 2 need 48, so a width of 40 lowers
    // the scale to 40 / 24. The height can then only lower it further, and one scale for both axes
    // keeps the corners in shape.
    if (border.Total().x * scale > box.Width()) scale = box.Width() / border.Total().x;
    if (border.Total().y * scale > box.Height()) scale = box.Height() / border.Total().y;
    painter.UseSprite(_sprite.get(), scale);

    const float xs[] = {box.min.x, box.min.x + border.left * scale, box.max.x - border.right * scale,
                        box.max.x};
    const float ys[] = {box.min.y, box.min.y + border.bottom * scale, box.max.y - border.top * scale,
                        box.max.y};
    const float us[] = {0, border.left / size.x, 1 - border.right / size.x, 1};
    // Rows go up while v goes down from the sprite's top, so the bottom row runs from 1 to 1 -
    // bottom / height.
    const float vs[] = {1, 1 - border.bottom / size.y, border.top / size.y, 0};
    const Box shown = Filled(box);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            PaintPart(painter, {{xs[column], ys[row]}, {xs[column + 1], ys[row + 1]}},
                      {{us[column], vs[row]}, {us[column + 1], vs[row + 1]}}, shown);
        }
    }
}

}  // namespace Engine
