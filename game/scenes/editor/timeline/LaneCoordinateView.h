#pragma once

#include "core/chart/Lane.h"
#include "engine/canvas/Rect.h"

namespace Zentile {

/// The area of the timeline that holds the notes: a row for each panel, as wide as the whole chart.
class LaneCoordinateView final : public Engine::Component {
public:
    Engine::Ref<Engine::Rect> Content() const { return GetObject().Get<Engine::Rect>(); }
    /// The width of the whole chart, in canvas units.
    float TimelineStride() const { return Content()->Size().x; }
    /// Turns a fraction of the chart into canvas units.
    float Convert(float position) const { return TimelineStride() * position; }
    /// The row of a panel; none when it has no row.
    Engine::Ref<Engine::Rect> operator[](Lane lane) const;

    void Describe(Engine::Fields& fields) override;

private:
    struct Element {
        Lane lane{};
        Engine::Ref<Engine::Rect> area;

        void Describe(Engine::Fields& fields);
    };

    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Rect>(); }

    std::vector<Element> _elements;
};

}  // namespace Zentile
