#pragma once

#include <set>

#include "engine/input/PointerHandlers.h"
#include "engine/object/Component.h"

namespace Zentile {

/// Hands the drags on its object to every drag handler above it, nearest first: a card passes them to all the
/// scroll views around it. No scene places it yet.
class DragEventDispatcher final : public Engine::Component, public Engine::DragHandler {
public:
    /// Whether drags are handed on. While it is false they are dropped.
    bool IsValid() const { return _isValid; }
    void SetValid(bool valid) { _isValid = valid; }

    void BeginDrag(const Engine::PointerEvent& event) override;
    void Drag(const Engine::PointerEvent& event) override { HandOn(&DragHandler::Drag, event); }
    void EndDrag(const Engine::PointerEvent& event) override;

    void Describe(Engine::Fields& fields) override;

private:
    using Callback = void (DragHandler::*)(const Engine::PointerEvent&);

    void Disabled() override;
    void HandOn(Callback callback, const Engine::PointerEvent& event) const;

    bool _isValid = true;
    /// The fingers whose drags have begun and not ended.
    std::set<Engine::ContactId> _contacts;
};

}  // namespace Zentile
