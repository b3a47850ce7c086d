#pragma once

#include "core/util/ValueRange.h"
#include "engine/canvas/Rect.h"
#include "engine/controls/Draggable.h"

namespace Zentile {

/// A band over a wide rect, with a handle at each end. A handle follows the finger, keeps the band at its
/// least width, and snaps to the nearest reference point when the finger lifts. Normalized values are
/// fractions of the content's width, from its left edge.
class SelectArea final : public Engine::Component {
public:
    Engine::Ref<Engine::Rect> Content() const {
        return _content ? _content : GetObject().Get<Engine::Rect>();
    }

    /// The span that the band covers; (0, 0) without a band. The setter neither clamps nor orders the ends.
    ValueRange<float> NormalizedArea() const;
    void SetNormalizedArea(ValueRange<float> area);

    /// The points to which the band's ends snap; of two equally near ones the first wins. Without any, the
    /// ends stay where they are let go.
    const std::vector<float>& NormalizedReferencePoints() const { return _referencePoints; }
    void SetNormalizedReferencePoints(std::vector<float> points) { _referencePoints = std::move(points); }

    void Describe(Engine::Fields& fields) override;

private:
    enum class End { Start, Stop };

    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Rect>(); }
    void Start() override;
    void Listen(const Engine::Ref<Engine::Draggable>& handle);
    void Release(End end, std::optional<Engine::ContactId>& pointer, Engine::ContactId contact);
    bool IsNearerToStart(float screenX) const;
    void Follow(End end, float screenX);
    void Snap(End end);
    float MinimumWidth() const { return static_cast<float>(_minimumStride) / Content()->Size().x; }

    /// The rect over which the band is measured. When it is not set, the object's own rect serves.
    Engine::Ref<Engine::Rect> _content;
    /// The rect that shows the band.
    Engine::Ref<Engine::Rect> _handler;
    Engine::Ref<Engine::Draggable> _startButton;
    Engine::Ref<Engine::Draggable> _stopButton;
    /// The band's least width, in canvas units.
    int _minimumStride = 100;

    /// The finger that has each end of the band: the last one that began to drag it.
    std::optional<Engine::ContactId> _controlStartPointer;
    std::optional<Engine::ContactId> _controlStopPointer;
    std::vector<float> _referencePoints;
};

}  // namespace Zentile
