/*
 * Keeps a list of modal objects in drawing order with a cursor into it, and decides from them who
 * gets a press of the back key. `Push`, `Pop` and `Remove` move the cursor at once, but `_focused`
 * follows only in `EndOfFrame`, which also starts a short hold on the back key and then tells the
 * listeners. The back key filters ask for `_focused`, so a change within a frame does not redirect
 * its press.
 */
#include "ui/focus/FocusHierarchyContext.h"

#include <algorithm>

#include "core/util/Debug.h"
#include "engine/canvas/Canvas.h"
#include "engine/content/Registration.h"
#include "engine/input/DoubleTapGuard.h"
#include "ui/focus/PhysicalInpuDispatcher.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FocusHierarchyContext> registration;
}

bool FocusHierarchyContext::Push(const Ref<Object>& element, int priority) {
    if (Contains(element)) return false;
    // With the cursor at 1 this keeps entries 0 and 1 and moves the cursor to 2, the topmost index
    // after the insertion below. From -1 it empties the stack.
    _stack.resize(++_currentPosition);
    const std::vector<Canvas*> drawn = Canvas::Shown();
    const auto layerOf = [&drawn](const Ref<Object>& object) {
        return std::ranges::find(drawn, object->GetUpwards<Canvas>().Get());
    };
    // Among equal layers the new entry goes last, so on top. An object without a shown canvas gets
    // the end of `drawn` and sorts above those that have one.
    const auto inFront = std::ranges::upper_bound(
        _stack, layerOf(element), {}, [&](const Record& record) { return layerOf(record.Element); });
    _stack.insert(inFront, {priority, element});
    return true;
}

bool FocusHierarchyContext::Contains(const Ref<Object>& element) const {
    return std::ranges::find(_stack, element, &Record::Element) != _stack.end();
}

Ref<Object> FocusHierarchyContext::Pop() {
    const Ref<Object> element = AtCursor();
    // The popped entry lies above the cursor until the next `Push` cuts it off or `Remove` takes
    // it.
    if (element) --_currentPosition;
    return element;
}

void FocusHierarchyContext::Remove(const Ref<Object>& element) {
    const auto entry = std::ranges::find(_stack, element, &Record::Element);
    if (entry == _stack.end()) return;
    // Taking entry 0 from under a cursor at 2 shifts the focused entry to 1, so the cursor must
    // follow; taking one above it shifts nothing that matters to the cursor.
    if (entry - _stack.begin() <= _currentPosition) {
        --_currentPosition;
    } else {
        Debug::LogWarning("{0} exceeded {1}", element->Name(), _currentPosition);
    }
    _stack.erase(entry);
}

bool FocusHierarchyContext::HasBeenOnTop(const Ref<Object>& element) const {
    const auto entry = std::ranges::find(_stack, element, &Record::Element);
    return entry != _stack.end() && entry->HasBeenOnTop;
}

Ref<Object> FocusHierarchyContext::Focused() const {
    return GetObject().IsActiveInHierarchy() ? _focused : nullptr;
}

std::optional<int> FocusHierarchyContext::FocusedPriority() const {
    if (!AtCursor()) return std::nullopt;
    return _stack[_currentPosition].Priority;
}

Stream<> FocusHierarchyContext::OnBackFor(Object& element) {
    if (HasEnded()) return {};
    return PhysicalInpuDispatcher::GetBackTrigger().Filter([context = Ref(*this), element = Ref(element)] {
        return element && context->Focused() == element && !context->IsBackHeld() &&
               !DoubleTapGuard::HasJustAppeared(*element);
    });
}

bool FocusHierarchyContext::LeavesBackToScene() const {
    return IsEmpty() && !IsBackHeld() && !DoubleTapGuard::HasJustAppeared(GetObject());
}

void FocusHierarchyContext::EndOfFrame() {
    const Ref<Object> element = AtCursor();
    // What was opened under a message comes into sight when that has gone.
    if (element && !std::exchange(_stack[_currentPosition].HasBeenOnTop, true)) element->MarkAppeared();
    if (std::exchange(_focused, element) == element) return;
    HoldBack();
    _onChangeFocus.Emit(element);
}

bool FocusHierarchyContext::IsBackHeld() const {
    return DoubleTapGuard::HasJustHappened(_backHeldAt);
}

Ref<Object> FocusHierarchyContext::AtCursor() const {
    return _currentPosition >= 0 ? _stack[_currentPosition].Element : nullptr;
}

}  // namespace Zentile
