#pragma once

#include "engine/canvas/Rect.h"
#include "engine/controls/Draggable.h"

namespace Engine {

/// Moves "content" about in its parent, the viewport, by drags and the wheel. Content smaller than the
/// viewport rests where its pivot says. An optional "thumb", pinned to the top of its parent, shows the
/// vertical position.
class ScrollView : public Draggable, public WheelHandler {
public:
    /// What happens at the ends of the content.
    enum class Ends { Elastic, Hard, Open };

    /// Moves all running scroll views by their inertia and elasticity. The frame calls this.
    static void RunMotionStep();

    void Describe(Fields& fields) override;

    const Ref<Rect>& Content() const { return _content; }
    Ref<Rect> Viewport() const { return _content ? _content->Parent() : nullptr; }

    bool Scrolls(Axis axis) const { return axis == Axis::Horizontal ? _isHorizontal : _isVertical; }
    void SetScrolls(Axis axis, bool scrolls) {
        (axis == Axis::Horizontal ? _isHorizontal : _isVertical) = scrolls;
    }

    /// How far the view is scrolled, from 0 to 1: horizontally 0 is the left end, vertically 1 is the top.
    /// Content that fits reads as being at these two ends.
    float NormalizedPosition(Axis axis) const;
    /// The position is not clamped. Setting it stops the glide on that axis, and leaves content that fits at
    /// rest.
    void SetNormalizedPosition(Axis axis, float position);

    /// The content's velocity, in canvas units per second.
    Vector2 Velocity() const { return _velocity; }
    void StopMovement() { _velocity = {}; }
    bool IsDragged() const { return _contact.has_value(); }

    /// Emits the normalised position: at once whenever the view moves the content, and in the next motion
    /// step when other code has moved the content's rect.
    Stream<Vector2> Changes() const { return _changes.AsStream(); }
    /// Emits each turn of the wheel, after the view has acted on it.
    Stream<WheelEvent> OnWheel() const { return _onWheel.AsStream(); }

    void MayDrag(const PointerEvent& event) override;
    /// A second finger takes over from the first.
    void BeginDrag(const PointerEvent& event) override;
    void Drag(const PointerEvent& event) override;
    void EndDrag(const PointerEvent& event) override;
    bool IsRushing() const override;
    void Wheel(const WheelEvent& event) override;
    bool TakesSelection() const override { return false; }

protected:
    void Enabled() override;
    void Disabled() override;

private:
    struct Span;

    Span SpanOf(Axis axis) const;
    void Pull(Axis axis, float distance);
    void Glide(Axis axis, float seconds);
    void Place(Axis axis, float position);
    void Announce();
    void ShowThumb();

    Ref<Rect> _content;
    Ref<Rect> _thumb;
    bool _isHorizontal = false;
    bool _isVertical = true;
    bool _hasInertia = true;
    Ends _ends = Ends::Elastic;
    /// How far one notch of the wheel scrolls, in canvas units.
    float _wheelStep = 120;

    std::optional<ContactId> _contact;
    /// Where the dragging contact was last seen, in screen pixels.
    Vector2 _lastPoint;
    Vector2 _velocity;
    Vector2 _announcedPosition;
    Subject<Vector2> _changes{*this};
    Subject<WheelEvent> _onWheel{*this};
};

std::span<const EnumName<ScrollView::Ends>> NamesOf(ScrollView::Ends);

}  // namespace Engine
