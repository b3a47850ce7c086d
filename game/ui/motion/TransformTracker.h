#pragma once

#include "engine/canvas/Rect.h"

namespace Zentile {

/// Keeps its rect's pivot on a point of another rect, on whatever canvas, and with `syncWidth` and
/// `syncHeight` at that one's size plus `padding`. "Ui/Motion/Spotlight.template" frames its target so.
class TransformTracker final : public Engine::Component {
public:
    /// The rect that is followed. Without one the tracker stays where it is.
    const Engine::Ref<Engine::Rect>& TargetTransform() const { return _targetTransform; }
    void SetTargetTransform(Engine::Ref<Engine::Rect> target) { _targetTransform = std::move(target); }

    /// The point that is followed, from (0, 0) at the target's top left to (1, 1) at its bottom right.
    Engine::Vector2 Anchor() const { return _anchor; }
    void SetAnchor(Engine::Vector2 anchor) { _anchor = anchor; }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Rect>(); }
    void Update() override;

    Engine::Ref<Engine::Rect> _targetTransform;
    Engine::Vector2 _anchor;
    bool _syncHeight = false;
    bool _syncWidth = false;
    Engine::Vector2 _padding;
};

}  // namespace Zentile
