#pragma once

#include <functional>
#include <vector>

#include "engine/canvas/Rect.h"

namespace Engine {

class Graphic;

/// How a graphic stands on its canvas, with all that it inherits from above.
struct Appearance {
    Placement placement;
    /// The part of the screen, in pixels, to which the masks and the canvas confine the graphic.
    Box clip;
    /// Screen pixels to a unit of the canvas itself.
    float canvasScale = 1;
    /// The product of the alphas of the groups on the graphic's object and above it.
    float alpha = 1;
    bool takesTouches = true;
};

/// The top of a tree of graphics. Disabling it hides the tree and takes it from the pointers, while
/// everything in it goes on running.
///
/// An outermost canvas is 1080 units wide and, by the screen's shape, 1920 to 2400 high, centred and as large
/// as fits. A canvas inside another only gives its subtree an order of its own and frees it from the masks
/// above.
class Canvas : public Component {
public:
    static constexpr Vector2 kReferenceSize{1080, 1920};
    static constexpr float kGreatestHeight = 2400;

    /// The canvases on the screen now, back to front: by order, then in the order in which they woke.
    static std::vector<Canvas*> Shown();

    void Describe(Fields& fields) override;

    int Order() const { return _order; }
    void SetOrder(int order) { _order = order; }

    /// Screen pixels to a canvas unit.
    float ScaleFactor() const { return Surface().toWorld.xAxis.x; }
    /// The placement that takes the part of a parent for the rect of an outermost canvas.
    virtual Placement Surface() const;
    virtual bool IsOutermost() const { return !Outer(); }
    /// Whether this canvas is running, and so is every canvas around it.
    virtual bool IsShown() const;

    /// Its graphics that take a pointer at this screen point, topmost first: running, catching, hit inside
    /// their padding and their masks, with every group above them taking touches. Alpha plays no part.
    std::vector<Graphic*> GraphicsAt(Vector2 point) const;

    /// What `Walk` may pass over, with everything below it.
    enum class Skip { Invisible, Untouchable };
    using Visitor = std::function<void(Graphic&, const Appearance&)>;
    /// Visits its running graphics back to front. The visitor must not change the tree.
    void Walk(Skip skip, const Visitor& visit) const;

protected:
    void AddNeeded(Object& object) override { object.GetOrAdd<Rect>(); }
    void Wake() override;
    void Enabled() override { GetObject().MarkAppeared(); }
    void Destroyed() override;

private:
    const Canvas* Outer() const;
    Appearance Inherited() const;

    int _order = 0;
};

}  // namespace Engine
