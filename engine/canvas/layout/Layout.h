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

/// A component that sizes or places rects. All of them run at the start of the frame's picture step, from the
/// top of the tree down, widths first; but only when a size, a text or the tree has changed since they last
/// did.
class Layout : public Component {
public:
    /// Says that something which layouts read has changed.
    static void Invalidate();
    /// Runs all layouts now, if anything has changed. The frame calls this; so may code that cannot wait for
    /// it.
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
