#pragma once

#include <array>

#include "engine/canvas/Image.h"

namespace Zentile {

/// One column of a bar graph, from 0 to 8 steps high, in the image beside it ("Ui/Gauges/Column.template").
/// No scene places it yet.
class GraphComlumn final : public Engine::Component {
public:
    int Count() const { return _count; }
    /// Sets the column's height in steps, clamped to the range from 0 to 8.
    void SetCount(int count);

    Engine::Color Color() const { return _target->GetColor(); }
    void SetColor(Engine::Color color) { _target->SetColor(color); }

    void Describe(Engine::Fields& fields) override;

private:
    static constexpr int kHighest = 8;

    void AddNeeded(Engine::Object& object) override { _target = object.GetOrAdd<Engine::Image>(); }

    /// The column's pictures, indexed by its height in steps.
    std::array<std::shared_ptr<Engine::Sprite>, kHighest + 1> _sprites;
    int _count = 0;
    Engine::Ref<Engine::Image> _target;
};

}  // namespace Zentile
