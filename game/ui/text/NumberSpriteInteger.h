#pragma once

#include <array>

#include "engine/canvas/Image.h"

namespace Zentile {

/// A whole number drawn with digit sprites. Its places are the images on its direct children, of which the
/// last shows the units. Place "Ui/Texts/Number.template".
class NumberSpriteInteger final : public Engine::Component {
public:
    int Value() const { return _value; }
    /// Draws the number. One that needs more places than there are shows all nines. A minus sign takes a
    /// place but has no sprite.
    void SetValue(int value);

    /// Whether the places that the number does not need show zeros, from the next value on.
    bool IsFilled() const { return _filled; }
    void SetFilled(bool filled) { _filled = filled; }

    int Capacity() const { return static_cast<int>(_numbers.size()); }
    /// Collects the places again and redraws.
    void Reset();

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override { Reset(); }

    void Show(int place, char digit, bool isActive) const;

    std::array<std::shared_ptr<Engine::Sprite>, 10> _digits;
    bool _filled = false;
    /// The images of the places, beginning with the units.
    std::vector<Engine::Ref<Engine::Image>> _numbers;
    int _value = 0;
};

}  // namespace Zentile
