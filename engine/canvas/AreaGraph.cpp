/*
 * Draws the samples as a row of strips between the curve and one edge of the bounds, two triangles
 * each. Loaded and assigned samples obey the same limit, but too many make loading fail, while the
 * setter cuts them off.
 */
#include "engine/canvas/AreaGraph.h"

#include "engine/canvas/Painter.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<AreaGraph> registration;

}  // namespace

void AreaGraph::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Optional("samples", _samples);
    fields.Optional("inverse", _isInverse);
    if (_samples.size() > kMostSamples) fields.Fail("samples", "has too many values");
}

void AreaGraph::SetSamples(std::vector<float> samples) {
    _samples = std::move(samples);
    if (_samples.size() > kMostSamples) _samples.resize(kMostSamples);
}

void AreaGraph::Paint(Painter& painter) {
    const Box bounds = painter.Bounds();
    if (_samples.empty() || !painter.MayShow(bounds)) return;
    const std::size_t last = _samples.size() - 1;
    // Three samples make two strips, at 0, 0.5 and 1 of the width. A single one still makes one
    // strip, and the `min` below uses it for both sides, which gives a flat line.
    const std::size_t strips = std::max<std::size_t>(last, 1);
    const auto at = [&](std::size_t i, float height) {
        return Painter::Point{bounds.At({static_cast<float>(i) / strips, std::clamp(height, 0.0f, 1.0f)})};
    };
    // The edge from which the strips are filled: the top for an inverse graph, else the bottom.
    const float base = _isInverse ? 1 : 0;
    for (std::size_t i = 0; i < strips; ++i) {
        const std::array corners{at(i, base), at(i, _samples[i]), at(i + 1, base),
                                 at(i + 1, _samples[std::min(i + 1, last)])};
        // Corners 1 and 2 are the diagonal that both triangles share.
        painter.Triangles(corners, std::array{0, 1, 2, 2, 1, 3});
    }
}

}  // namespace Engine
