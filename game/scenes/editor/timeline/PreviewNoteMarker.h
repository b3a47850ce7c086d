#pragma once

#include "engine/canvas/Rect.h"

namespace Zentile {

/// A tap on the timeline: its judge point, between a lead-in and a tail. Lengths are in canvas units.
class PreviewNoteMarker final : public Engine::Component {
public:
    float JudgePointBreadth() const { return _judgePointBreadth; }
    float FrontStride() const { return _frontStride; }
    float BackStride() const { return _backStride; }

    /// Makes the marker as wide as both strides, with the judge point where they meet.
    void Configure(float frontStride, float backStride, float judgePointBreadth);
    void Configure(float frontStride, float backStride) {
        Configure(frontStride, backStride, _judgePointBreadth);
    }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Rect>(); }
    void Enabled() override { Configure(_frontStride, _backStride); }

    Engine::Ref<Engine::Rect> _judgePointView;
    float _judgePointBreadth = 10;
    float _frontStride = 20;
    float _backStride = 20;
};

}  // namespace Zentile
