#include "engine/controls/ScrollView.h"

#include <algorithm>
#include "engine/content/Registration.h"
#include "engine/controls/ScrollPhysics.h"
#include "engine/lifetime/Services.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

const Registration<ScrollView> registration;

constexpr Axis kAxes[] = {Axis::Horizontal, Axis::Vertical};
constexpr float kShortestThumb = 64;
/// In canvas units per second. Until a finger has followed the eye, content that is faster has moved on by
/// more than a row.
constexpr float kRushingSpeed = 1000;

struct RunningViews {
    std::vector<ScrollView*> views;
};

}  // namespace

std::span<const EnumName<ScrollView::Ends>> NamesOf(ScrollView::Ends) {
    using enum ScrollView::Ends;
    static constexpr EnumName<ScrollView::Ends> kNames[] = {
        {Elastic, "Elastic"}, {Hard, "Hard"}, {Open, "Open"}};
    return kNames;
}

/// One axis, in terms of the content's anchored position.
struct ScrollView::Span {
    float position = 0;
    /// At `least` the content's right or top edge meets the viewport's, at `most` its left or bottom edge
    /// does.
    float least = 0;
    float most = 0;
    float viewLength = 0;

    float Travel() const { return most - least; }
    float Clamp(float wanted) const { return std::clamp(wanted, least, most); }
};

void ScrollView::RunMotionStep() {
    const std::vector<ScrollView*> views = Services::State<RunningViews>().views;
    for (ScrollView* view : views) {
        if (!view->IsRunning() || !view->_content) continue;
        for (const Axis axis : kAxes) {
            if (view->Scrolls(axis) && !view->IsDragged()) view->Glide(axis, Time::Step());
        }
        view->Announce();
    }
}

void ScrollView::Describe(Fields& fields) {
    Draggable::Describe(fields);
    fields.Required("content", _content);
    fields.Optional("thumb", _thumb);
    fields.Optional("horizontal", _isHorizontal);
    fields.Optional("vertical", _isVertical);
    fields.Optional("inertia", _hasInertia);
    fields.Optional("ends", _ends);
    fields.Optional("wheelStep", _wheelStep);
}

float ScrollView::NormalizedPosition(Axis axis) const {
    const Span span = SpanOf(axis);
    if (span.Travel() == 0) return axis == Axis::Vertical ? 1 : 0;
    return (span.most - span.position) / span.Travel();
}

void ScrollView::SetNormalizedPosition(Axis axis, float position) {
    if (!std::isfinite(position)) return;
    const Span span = SpanOf(axis);
    Along(axis, _velocity) = 0;
    Place(axis, std::lerp(span.most, span.least, position));
    Announce();
}

void ScrollView::MayDrag(const PointerEvent&) {
    StopMovement();
}

void ScrollView::BeginDrag(const PointerEvent& event) {
    if (IsInteractable()) _contact = event.contact;
    _lastPoint = event.pressPosition;
    Draggable::BeginDrag(event);
}

void ScrollView::Drag(const PointerEvent& event) {
    if (event.contact == _contact) {
        const Ref<Rect> viewport = Viewport();
        const Vector2 from = viewport->WorldToLocal(std::exchange(_lastPoint, event.position));
        const Vector2 way = viewport->WorldToLocal(event.position) - from;
        for (const Axis axis : kAxes) {
            if (Scrolls(axis)) Pull(axis, Along(axis, way));
        }
        Announce();
    }
    Draggable::Drag(event);
}

void ScrollView::EndDrag(const PointerEvent& event) {
    if (event.contact == _contact) {
        _contact.reset();
        const Vector2 thrown = Viewport()->WorldToLocal(event.velocity) - Viewport()->WorldToLocal({});
        for (const Axis axis : kAxes)
            Along(axis, _velocity) = _hasInertia && Scrolls(axis) ? Along(axis, thrown) : 0;
    }
    Draggable::EndDrag(event);
}

bool ScrollView::IsRushing() const {
    return _velocity.Length() > kRushingSpeed;
}

void ScrollView::Wheel(const WheelEvent& event) {
    if (IsInteractable()) {
        // Most mice have one wheel, which then serves whichever way the view scrolls.
        const Vector2 notches = _isVertical ? event.delta : Vector2{event.delta.x - event.delta.y, 0};
        StopMovement();
        for (const Axis axis : kAxes) {
            if (!Scrolls(axis)) continue;
            const Span span = SpanOf(axis);
            const float wanted = span.position - Along(axis, notches) * _wheelStep;
            Place(axis, _ends == Ends::Open ? wanted : span.Clamp(wanted));
        }
        Announce();
    }
    _onWheel.Emit(event);
}

void ScrollView::Enabled() {
    Services::State<RunningViews>().views.push_back(this);
    _announcedPosition = _content->AnchoredPosition();
}

void ScrollView::Disabled() {
    Draggable::Disabled();
    std::erase(Services::State<RunningViews>().views, this);
    _contact.reset();
    StopMovement();
}

ScrollView::Span ScrollView::SpanOf(Axis axis) const {
    const Rect& content = *_content;
    // Between a change of the screen and the next layout, a view may be turned inside out.
    const float viewLength = std::max(Along(axis, Viewport()->Size()), 0.0f);
    const float length = Along(axis, content.Size() * content.Scale());
    const float pivot = Along(axis, content.Pivot());
    const float anchor = std::lerp(Along(axis, content.AnchorMin()), Along(axis, content.AnchorMax()), pivot);

    // Worked out from the pivot, not from the edges: those of a long list are too large to be exact in a
    // float.
    const float resting = (pivot - anchor) * viewLength;
    const float travel = std::max(length - viewLength, 0.0f);
    return {Along(axis, content.AnchoredPosition()), resting - travel * (1 - pivot), resting + travel * pivot,
            viewLength};
}

void ScrollView::Pull(Axis axis, float distance) {
    const Span span = SpanOf(axis);
    if (_ends == Ends::Open) return Place(axis, span.position + distance);
    if (_ends == Ends::Hard) return Place(axis, span.Clamp(span.position + distance));

    const float inside = span.Clamp(span.position);
    const float wanted = inside + ScrollPhysics::PullFor(span.position - inside, span.viewLength) + distance;
    Place(axis, span.Clamp(wanted) + ScrollPhysics::Yield(wanted - span.Clamp(wanted), span.viewLength));
}

void ScrollView::Glide(Axis axis, float seconds) {
    const Span span = SpanOf(axis);
    const float origin = _ends == Ends::Elastic ? span.Clamp(span.position) : span.position;
    // Content that has just shrunk may be a long way off; out of sight is far enough to come back from.
    ScrollPhysics motion{std::clamp(span.position - origin, -span.viewLength, span.viewLength),
                         Along(axis, _velocity)};
    if (motion.position != 0) {
        motion.SpringBack(seconds);
    } else {
        motion.Coast(seconds);
    }

    const float wanted = origin + motion.position;
    const float reached = _ends == Ends::Hard ? span.Clamp(wanted) : wanted;
    Along(axis, _velocity) = reached == wanted ? motion.velocity : 0;
    Place(axis, reached);
}

void ScrollView::Place(Axis axis, float position) {
    Vector2 anchored = _content->AnchoredPosition();
    Along(axis, anchored) = position;
    _content->SetAnchoredPosition(anchored);
}

void ScrollView::Announce() {
    if (_thumb) ShowThumb();
    const Vector2 position = _content->AnchoredPosition();
    if (std::exchange(_announcedPosition, position) == position) return;
    _changes.Emit({NormalizedPosition(Axis::Horizontal), NormalizedPosition(Axis::Vertical)});
}

void ScrollView::ShowThumb() {
    const Span span = SpanOf(Axis::Vertical);
    _thumb->GetObject().SetActive(span.Travel() > 0);
    if (span.Travel() == 0) return;
    const float rail = Ref(_thumb->Parent())->Size().y;
    const float length = std::max(kShortestThumb, rail * span.viewLength / (span.viewLength + span.Travel()));
    const float passed = (span.Clamp(span.position) - span.least) / span.Travel();
    _thumb->SetSize(Axis::Vertical, length);
    _thumb->SetAnchoredPosition({_thumb->AnchoredPosition().x, -passed * (rail - length)});
}

}  // namespace Engine
