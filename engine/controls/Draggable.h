#pragma once

#include "engine/controls/Control.h"

namespace Engine {

/// A control that takes drags and tells of them. By itself it moves nothing: it is a handle for other code.
class Draggable : public Control, public DragHandler {
public:
    /// Raw events, like those of the pointer. Each comes after the control has acted on it.
    Stream<PointerEvent> OnBeginDrag() const { return _onBeginDrag.AsStream(); }
    Stream<PointerEvent> OnDrag() const { return _onDrag.AsStream(); }
    Stream<PointerEvent> OnEndDrag() const { return _onEndDrag.AsStream(); }

    void BeginDrag(const PointerEvent& event) override;
    void Drag(const PointerEvent& event) override;
    void EndDrag(const PointerEvent& event) override;

private:
    Subject<PointerEvent> _onBeginDrag{*this};
    Subject<PointerEvent> _onDrag{*this};
    Subject<PointerEvent> _onEndDrag{*this};
};

}  // namespace Engine
