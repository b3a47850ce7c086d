#pragma once

#include <memory>
#include <optional>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Sprite.h"

namespace Engine {

/// A sprite stretched over its rect, or plain colour without one. A sprite with a border keeps its corners.
class Image : public Graphic {
public:
    enum class Side { Left, Bottom, Right, Top };

    Image() { SetCatchesPointers(true); }

    void Describe(Fields& fields) override;

    const std::shared_ptr<Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<Sprite> sprite) { _sprite = std::move(sprite); }

    /// The sprite keeps its shape, centred and as large as fits.
    void SetKeepsAspect(bool keeps) { _keepsAspect = keeps; }

    /// How wide the sprite's widest border is drawn; unset, as many units as it has pixels. Where there is no
    /// room for that the corners shrink, so a rounded sprite becomes a pill.
    void SetCorner(std::optional<float> corner) { _corner = corner; }

    /// The part that is shown, from 0 to 1, counted from the side "fillFrom". The rest is cut off.
    float Fill() const { return _fill; }
    void SetFill(float fill) { _fill = fill; }

    void Paint(Painter& painter) override;

private:
    Box Fitted(Box bounds) const;
    Box Filled(Box box) const;
    void PaintSliced(Painter& painter, Box box) const;

    std::shared_ptr<Sprite> _sprite;
    bool _keepsAspect = false;
    std::optional<float> _corner;
    float _fill = 1;
    Side _fillFrom = Side::Left;
};

std::span<const EnumName<Image::Side>> NamesOf(Image::Side);

}  // namespace Engine
