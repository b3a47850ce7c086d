#pragma once

#include "engine/canvas/ColorShift.h"

namespace Zentile {

/// Gives the `ColorShift` beside it one of a list of presets.
class ColorModiferSetControl final : public Engine::Component {
public:
    int Selected() const { return _selected; }
    /// Applies the preset at that index. An index without a preset brings back the shift that was there when
    /// this was last enabled.
    void SetSelected(int index);
    /// Applies the selection again.
    void Reset();

    void Describe(Engine::Fields& fields) override;

private:
    /// One preset: the shifts of hue, saturation and value, each from -0.5 to 0.5.
    struct Color {
        float Hue = 0;
        float Saturation = 0;
        float Value = 0;

        void Describe(Engine::Fields& fields);
    };

    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::ColorShift>(); }
    void Enabled() override;
    /// Applies a selection that content made, or that code made before the component was first enabled.
    void Start() override { Reset(); }

    Color _defaultColor;
    std::vector<Color> _colors;
    int _selected = -1;
    Engine::Ref<Engine::ColorShift> _modifier;
};

}  // namespace Zentile
