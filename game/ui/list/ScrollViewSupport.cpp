/*
 * Translates between the view's normalized position and lengths in the content's own units.
 * Vertical positions run from 1 at the top to 0 at the bottom, so the vertical branches flip them
 * to make progress grow away from the front.
 */
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;

namespace ReactiveView::ScrollViewSupport {

Window GetWindow(const ScrollView& view, Direction direction) {
    const Rect& content = *view.Content();
    const Vector2 scale = content.Scale();
    // A content scaled to zero would mean a division by zero below, so it gets a window without
    // length.
    if (scale.x == 0 || scale.y == 0) return {};

    const Box viewport = view.Viewport()->Bounds();
    const Box bounds = content.Bounds();
    const Vector2 pivot = content.LocalPosition();
    if (direction == Direction::Vertical) {
        // The offset between the two is in the viewport's units, and the division brings it into
        // the content's. With both top edges at 0 in their own space, a content position of 300, a
        // scale of 2 and a viewport height of 400, the window starts at 150 and is 200 long.
        return {bounds.max.y + (pivot.y - viewport.max.y) / scale.y, viewport.Height() / scale.y};
    }
    return {(viewport.min.x - pivot.x) / scale.x - bounds.min.x, viewport.Width() / scale.x};
}

void SetScrollPosition(const Ref<ScrollView>& view, Direction direction, float position) {
    if (!view) return;
    const Axis axis = AxisOf(direction);
    const float travel = Along(axis, view->Content()->Size()) - GetWindow(*view, direction).length;
    // Content that fits has no travel to divide by, so it goes straight to its front: 1 is the
    // top, 0 the left.
    view->SetNormalizedPosition(axis, travel > 0 ? position / travel : axis == Axis::Vertical ? 1 : 0);
}

float GetProgress(const ScrollView& view, Direction direction) {
    const float position = view.NormalizedPosition(AxisOf(direction));
    return direction == Direction::Vertical ? 1 - position : position;
}

void SetProgress(ScrollView& view, Direction direction, float progress) {
    view.SetNormalizedPosition(AxisOf(direction), direction == Direction::Vertical ? 1 - progress : progress);
}

void PinToFront(Rect& rect, Direction direction) {
    if (direction == Direction::Vertical) {
        rect.SetAnchors({0, 1}, {1, 1});
    } else {
        rect.SetAnchors({0, 0}, {0, 1});
    }
}

void PlaceRow(Rect& row, Direction direction, float distance) {
    PinToFront(row, direction);
    const Box box = row.Bounds();
    // The anchored position moves the pivot, so the distance from the pivot to the edge is taken
    // off. A row whose top is 100 above its pivot goes to -540 for a distance of 440.
    row.SetAnchoredPosition(direction == Direction::Vertical ? Vector2{0, -distance - box.max.y}
                                                             : Vector2{distance - box.min.x, 0});
}

}  // namespace ReactiveView::ScrollViewSupport
