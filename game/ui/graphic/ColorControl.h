#pragma once

#include "engine/canvas/Graphic.h"

namespace Zentile {

/// Paints the graphic beside it in one of a list of colours. No scene places it yet.
class ColorControl final : public Engine::Component {
public:
    std::span<const Engine::Color> Colors() const { return _colors; }

    int CurrentIndex() const { return _index; }
    /// Paints the graphic in the colour at that index. An index at which there is no colour becomes -1.
    void SetCurrentIndex(int index);
    /// The colour at the current index; transparent black while that index has none.
    Engine::Color CurrentColor() const;

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override { Paint(); }

    bool HasColorAt(int index) const { return index >= 0 && index < std::ssize(_colors); }
    void Paint() const { _target->SetColor(CurrentColor()); }

    Engine::Ref<Engine::Graphic> _target;
    std::vector<Engine::Color> _colors;
    int _index = 0;
};

}  // namespace Zentile
