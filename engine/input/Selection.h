#pragma once

#include "engine/object/Object.h"

namespace Engine {

/// What a component implements so that a press on its object, or on a descendant, selects that object.
class SelectionTarget {
public:
    virtual ~SelectionTarget() = default;

    /// While false, a press looks further upwards.
    virtual bool TakesSelection() const { return true; }
    virtual void Selected() {}
    virtual void Deselected() {}
};

/// The one selected object: it gets the keyboard, and popups that close on a press elsewhere watch it.
class Selection {
public:
    /// The selected object; none when nothing is selected or that object was destroyed.
    static Ref<Object> Current();
    /// Selects any object, or none. The old one is told, then the new one, inside the call.
    static void Select(const Ref<Object>& object);
    /// What a press on `object` does: selects the nearest target from there upwards, else nothing.
    static void SelectFrom(Object* object);

private:
    Ref<Object> _selected;
};

}  // namespace Engine
