#pragma once

#include "engine/controls/ScrollView.h"
#include "ui/list/Direction.h"

/// A scroll view in the units of its content. Nothing here depends on the scale of what lies above the view,
/// so it also holds inside a popup that is shrunk to nothing.
namespace ReactiveView::ScrollViewSupport {

/// The stretch of the content that the viewport shows.
struct Window {
    /// Where the stretch begins, measured from the content's top or left edge.
    float start = 0;
    float length = 0;
};

Window GetWindow(const Engine::ScrollView& view, Direction direction);

/// Scrolls the view so that the viewport's bottom or left edge lies `position` from the same edge of the
/// content. The position is not clamped. Content that fits goes to its top or left end. It does nothing
/// without a view.
void SetScrollPosition(const Engine::Ref<Engine::ScrollView>& view, Direction direction, float position);

/// How far the view has scrolled: 0 at the top or the left end and 1 at the other. Neither is clamped.
float GetProgress(const Engine::ScrollView& view, Direction direction);
void SetProgress(Engine::ScrollView& view, Direction direction, float progress);

/// Pins a rect to the top or the left edge of its parent and stretches it the other way.
void PinToFront(Engine::Rect& rect, Direction direction);
/// Pins a row as `PinToFront` does, with its own top or left edge `distance` from its parent's.
void PlaceRow(Engine::Rect& row, Direction direction, float distance);

}  // namespace ReactiveView::ScrollViewSupport
