#pragma once

#include <memory>

#include "engine/base/Color.h"
#include "engine/object/Object.h"

namespace Engine {

class Sprite;

/// Shifts the hue, saturation and value of the graphic beside it. Each is added, from -0.5 to 0.5; the hue
/// goes round once in 1. A sprite is shifted pixel by pixel whenever something changes: it is meant for
/// presets, not for animating large pictures.
class ColorShift final : public Component {
public:
    struct Amounts {
        float hue = 0;
        float saturation = 0;
        float value = 0;

        bool operator==(const Amounts&) const = default;
    };

    void Describe(Fields& fields) override;

    Amounts GetAmounts() const { return _amounts; }
    void SetAmounts(Amounts amounts) { _amounts = amounts; }
    bool HasEffect() const { return IsEnabled() && _amounts != Amounts{}; }

    Color Apply(Color color) const;
    /// The sprite as it looks under `tint`, shifted. It holds until the next call.
    const Sprite& Apply(const Sprite& sprite, Color tint);

private:
    struct Shifted {
        std::weak_ptr<const Sprite> source;
        Color tint;
        Amounts amounts;
        std::shared_ptr<Sprite> sprite;
    };

    Amounts _amounts;
    Shifted _last;
};

}  // namespace Engine
