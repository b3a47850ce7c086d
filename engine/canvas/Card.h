#pragma once

#include "engine/base/Bytes.h"
#include "engine/canvas/Canvas.h"

namespace Engine {

/// A canvas that is never on the screen: a picture to be saved or shared, one pixel to a unit. Wherever its
/// object stands, it inherits nothing from above.
class Card final : public Canvas {
public:
    void Describe(Fields& fields) override;

    /// Lays the card out, draws it on black and gives an 8-bit RGB file. Its object must be active.
    Bytes ToPng() const;

    Placement Surface() const override;
    bool IsOutermost() const override { return true; }
    bool IsShown() const override { return false; }

private:
    int _width = 1200;
    int _height = 630;
};

}  // namespace Engine
