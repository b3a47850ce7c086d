#pragma once

#include "engine/controls/ScrollView.h"
#include "ui/list/Direction.h"

/// A scroll view in the units of its content. Nothing here depends on the scale of what lies above the view,
/// so it also holds inside a popup that is shrunk to nothing.
namespace ReactiveView::ScrollViewSupport {

/// The stretch of the content that the viewport shows.
struct Window {
    /// From the content's top or left edge.
    float start = 0;
    float length = 0;
};

Window GetWindow(const Engine::ScrollView& view, Direction direction);

/// `position` is that of the viewport's bottom or left edge from the same edge of the content, and is not
/// clamped. Content that fits goes to its top or left end. It does nothing without a view.
void SetScrollPosition(const Engine::Ref<Engine::ScrollView>& view, Direction direction, float position);

}  // namespace ReactiveView::ScrollViewSupport
