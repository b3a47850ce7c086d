#pragma once

#include <vector>

#include "engine/canvas/Graphic.h"

namespace Engine {

/// Fills its rect up to a curve. The samples stand evenly from its left to its right edge, 0 at the bottom
/// and 1 at the top.
class AreaGraph : public Graphic {
public:
    static constexpr std::size_t kMostSamples = 2048;

    void Describe(Fields& fields) override;

    const std::vector<float>& Samples() const { return _samples; }
    /// Replaces the curve. Samples beyond `kMostSamples` are dropped.
    void SetSamples(std::vector<float> samples);

    /// Whether the graph fills what lies above the curve instead of what lies below it.
    bool IsInverse() const { return _isInverse; }
    void SetInverse(bool inverse) { _isInverse = inverse; }

    void Paint(Painter& painter) override;

private:
    std::vector<float> _samples;
    bool _isInverse = false;
};

}  // namespace Engine
