#pragma once

#include "engine/canvas/Rect.h"

namespace Engine {

/// A component that knows how much room its content would like: a text, or a layout of children.
class Measurable {
public:
    /// A height is asked for only after the widths have been settled.
    virtual float PreferredLength(Axis axis) const = 0;

protected:
    ~Measurable() = default;
};

/// A component that sizes or places rects. Layouts run at the start of the frame's picture step, from the top
/// of the tree down, widths first; but only those that a changed size, text or hierarchy can reach.
class Layout : public Component {
public:
    /// Says that the object's size, text or children have changed.
    static void Invalidate(const Object& changed);
    /// Says that the screen's size has changed.
    static void InvalidateAll();
    /// Runs the layouts that the changes so far reach. The frame calls this; so may code that cannot wait.
    static void Settle();

protected:
    Rect& GetRect() const { return *GetObject().Get<Rect>(); }

    void AddNeeded(Object& object) override { object.GetOrAdd<Rect>(); }
    void Enabled() override;
    void Disabled() override;

private:
    virtual void Apply(Axis axis) = 0;
    /// Whether the layout sizes its own rect. One that does runs before one that arranges the children in it.
    virtual bool SizesItself() const { return false; }
};

}  // namespace Engine
