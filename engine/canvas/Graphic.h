#pragma once

#include "engine/base/Color.h"
#include "engine/canvas/Rect.h"

namespace Engine {

class Painter;

/// Something that is drawn in its object's rect, and that pointers may hit. An object has one at most;
/// disabling it takes it out of both. Derive from it and override `Paint` to draw triangles of your own.
class Graphic : public Component {
public:
    void Describe(Fields& fields) override;

    Rect& GetRect() const { return *GetObject().Get<Rect>(); }

    /// The colour that multiplies whatever the graphic paints.
    Color GetColor() const { return _color; }
    void SetColor(Color color) { _color = color; }
    /// A second alpha, for fading without touching the colour. Unlike a group's it does not reach the
    /// children.
    float FadeAlpha() const { return _fadeAlpha; }
    void SetFadeAlpha(float alpha) { _fadeAlpha = alpha; }
    /// Whether the graphic adds its light to what lies behind instead of covering it.
    bool IsAdditive() const { return _isAdditive; }
    void SetAdditive(bool additive) { _isAdditive = additive; }

    /// Whether pointers can hit the graphic. By default images catch them and other graphics do not.
    bool CatchesPointers() const { return _catchesPointers; }
    void SetCatchesPointers(bool catches) { _catchesPointers = catches; }
    /// The padding narrows the area in which the graphic is hit; negative sides widen it.
    Insets Padding() const { return _padding; }
    void SetPadding(Insets padding) { _padding = padding; }

    /// Called for each picture in which it may be seen. It must not change the tree.
    virtual void Paint(Painter&) {}

protected:
    void AddNeeded(Object& object) override { object.GetOrAdd<Rect>(); }

private:
    Color _color;
    float _fadeAlpha = 1;
    bool _isAdditive = false;
    bool _catchesPointers = false;
    Insets _padding;
};

}  // namespace Engine
