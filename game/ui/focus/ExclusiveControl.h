#pragma once

#include "engine/input/Selection.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// Notices a press elsewhere: the selection moving to nothing, or to something outside its object. It reports
/// such a press even while its popup is closed; the listener decides what to do.
class ExclusiveControl final : public Engine::Component, public Engine::SelectionTarget {
public:
    Engine::Stream<> OnRequestClose() const { return _onRequestClose.AsStream(); }

    /// Selects its own object, so that the next press elsewhere is a change.
    void Lock() { Engine::Selection::Select(GetObject()); }

private:
    void EndOfFrame() override;

    bool Holds(const Engine::Object* object) const;

    Engine::Ref<Engine::Object> _previous;
    Engine::Subject<> _onRequestClose{*this};
};

}  // namespace Zentile
