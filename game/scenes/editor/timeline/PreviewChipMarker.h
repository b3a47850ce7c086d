#pragma once

#include "engine/canvas/Rect.h"
#include "ui/gauge/UILineRenderer.h"

namespace Zentile {

/// The chip of a hold on the timeline: it lies in its own panel's row, and keeps a line drawn to the hold.
class PreviewChipMarker final : public Engine::Component {
public:
    /// Aims the line at that rect. A missing one is ignored.
    void Configure(Engine::Ref<Engine::Rect> target);

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Rect>(); }
    void Update() override { Rebuild(); }
    void Rebuild();

    Engine::Ref<UILineRenderer> _content;
    Engine::Ref<Engine::Rect> _target;
};

}  // namespace Zentile
