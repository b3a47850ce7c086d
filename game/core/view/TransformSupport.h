#pragma once

#include "engine/canvas/Rect.h"

/// Measures and places a rect by its low edge (left or bottom) and its length, wherever its pivot lies.
/// Rotation is not looked at.
namespace Zentile::TransformSupport {

/// The rect's length along an axis, on the screen. The setter keeps the anchors, and does nothing for a rect
/// that is missing or scaled to nothing.
float GetShape(const Engine::Rect& rect, Engine::Axis axis);
void SetShape(const Engine::Ref<Engine::Rect>& rect, Engine::Axis axis, float stride);

/// The place of the rect's low edge on the screen.
float GetPosition(const Engine::Rect& rect, Engine::Axis axis);
void SetPosition(Engine::Rect& rect, Engine::Axis axis, float position);

/// The distance of the rect's low edge from that of its parent. The getter measures the rect by its length on
/// the screen and the setter by its length in the parent, so they agree only where no ancestor is scaled or
/// the pivot lies on that edge.
float GetLocalPosition(const Engine::Rect& rect, Engine::Axis axis);
void SetLocalPosition(Engine::Rect& rect, Engine::Axis axis, float position);

/// Where on the screen the point lies that is `position` of the rect's own units from its pivot.
float CalculateChildPosition(const Engine::Rect& rect, Engine::Axis axis, float position);

/// The part of the rect's scale that comes from its ancestors and its canvas.
Engine::Vector2 CalculateLocateScale(const Engine::Rect& rect);
float CalculateLocateScale(const Engine::Rect& rect, Engine::Axis axis);

// The same with the axis in the name.
inline float GetHorizontalPosition(const Engine::Rect& rect) {
    return GetPosition(rect, Engine::Axis::Horizontal);
}
inline float GetVerticalPosition(const Engine::Rect& rect) {
    return GetPosition(rect, Engine::Axis::Vertical);
}
inline void SetHorizontalPosition(Engine::Rect& rect, float position) {
    SetPosition(rect, Engine::Axis::Horizontal, position);
}
inline void SetVerticalPosition(Engine::Rect& rect, float position) {
    SetPosition(rect, Engine::Axis::Vertical, position);
}
inline float GetHorizontalLocalPosition(const Engine::Rect& rect) {
    return GetLocalPosition(rect, Engine::Axis::Horizontal);
}
inline float GetVerticalLocalPosition(const Engine::Rect& rect) {
    return GetLocalPosition(rect, Engine::Axis::Vertical);
}
inline void SetHorizontalLocalPosition(Engine::Rect& rect, float position) {
    SetLocalPosition(rect, Engine::Axis::Horizontal, position);
}
inline void SetVerticalLocalPosition(Engine::Rect& rect, float position) {
    SetLocalPosition(rect, Engine::Axis::Vertical, position);
}
inline float CalculateChildHorizontalPosition(const Engine::Rect& rect, float position) {
    return CalculateChildPosition(rect, Engine::Axis::Horizontal, position);
}
inline float CalculateChildVerticalPosition(const Engine::Rect& rect, float position) {
    return CalculateChildPosition(rect, Engine::Axis::Vertical, position);
}
inline void SetHorizontalShape(const Engine::Ref<Engine::Rect>& rect, float stride) {
    SetShape(rect, Engine::Axis::Horizontal, stride);
}
inline void SetVerticalShape(const Engine::Ref<Engine::Rect>& rect, float stride) {
    SetShape(rect, Engine::Axis::Vertical, stride);
}

}  // namespace Zentile::TransformSupport
