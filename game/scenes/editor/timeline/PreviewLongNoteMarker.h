#pragma once

#include "engine/canvas/Rect.h"

namespace Zentile {

/// A hold on the timeline: a lead-in, the held span between its two judge points, and a tail. Lengths are in
/// canvas units, and each part may be missing.
class PreviewLongNoteMarker final : public Engine::Component {
public:
    float JudgePointBreadth() const { return _judgePointBreadth; }
    /// The point at which the line from the hold's chip aims.
    const Engine::Ref<Engine::Rect>& AnchoredPoint() const { return _anchoredPoint; }

    /// Makes the marker as wide as lead-in, tail and duration together, and lays its parts out.
    void Configure(float frontStride, float backStride, float duration, float judgePointBreadth);
    void Configure(float frontStride, float backStride, float duration) {
        Configure(frontStride, backStride, duration, _judgePointBreadth);
    }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Rect>(); }

    Engine::Ref<Engine::Rect> _startJudgePoint;
    Engine::Ref<Engine::Rect> _stopJudgePoint;
    Engine::Ref<Engine::Rect> _holdArea;
    Engine::Ref<Engine::Rect> _frontArea;
    Engine::Ref<Engine::Rect> _backArea;
    Engine::Ref<Engine::Rect> _anchoredPoint;
    float _judgePointBreadth = 10;
};

}  // namespace Zentile
