#pragma once

#include "engine/controls/ScrollView.h"

namespace Zentile {

/// A scroll view inside another. A drag that begins mostly sideways scrolls this one, and one that begins
/// mostly upright the other, whichever way the finger turns later.
class NestedFixedDirectionScrollRect final : public Engine::ScrollView {
public:
    void Drag(const Engine::PointerEvent& event) override;
    void EndDrag(const Engine::PointerEvent& event) override;

private:
    void Start() override;
    void Disabled() override;

    void FixDirection(Engine::Vector2 way);
    void HandOver(const Engine::PointerEvent& event);
    void ForgetDrag();

    Engine::Ref<Engine::ScrollView> _parentScrollRect;
    bool _eventFixed = false;
    bool _parentEvent = false;
    /// The contact whose drag the parent has begun.
    std::optional<Engine::ContactId> _parentEventInit;
};

}  // namespace Zentile
