#pragma once

#include "ui/focus/FocusHierarchyContext.h"

/// Entering a focus stack by priority. The stack may be missing, and then refuses nobody.
namespace Zentile::FocusHierarchyContextOperation {

/// True while the focused entry has a priority other than 0 that is at least as high.
inline bool IsConflicted(const Engine::Ref<FocusHierarchyContext>& focusHierarchy, int priority) {
    const std::optional<int> focused = focusHierarchy ? focusHierarchy->FocusedPriority() : std::nullopt;
    return focused && *focused != 0 && *focused >= priority;
}

/// Puts the object on the stack. Returns false when its priority `IsConflicted`, or it is on the stack
/// already.
inline bool Register(const Engine::Ref<FocusHierarchyContext>& focusHierarchy, Engine::Object& object,
                     int priority) {
    return !focusHierarchy ||
           (!IsConflicted(focusHierarchy, priority) && focusHierarchy->Push(object, priority));
}

/// Takes the object off the stack. Returns false when there is no stack.
inline bool Release(const Engine::Ref<FocusHierarchyContext>& focusHierarchy, Engine::Object& object) {
    if (!focusHierarchy) return false;
    focusHierarchy->Remove(object);
    return true;
}

}  // namespace Zentile::FocusHierarchyContextOperation
