#pragma once

#include "engine/canvas/AreaGraph.h"

namespace Zentile {

/// A filled curve through samples from 0 to 1. Its `target` (unless it is set, the area graph beside it)
/// draws it, in that graphic's colour. No scene places it yet.
class FillGraph final : public Engine::Component {
public:
    /// Whether the graph fills the area above the curve instead of that below.
    bool Inverse() const { return _inverse; }
    void SetInverse(bool inverse);

    const std::vector<float>& Values() const { return _values; }
    /// Sets the samples, each from 0 to 1. Only the first `AreaGraph::kMostSamples` are used.
    void SetValues(std::vector<float> values);

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { SetInverse(_inverse); }

    Engine::Ref<Engine::AreaGraph> _target;
    bool _inverse = false;
    std::vector<float> _values = std::vector<float>(Engine::AreaGraph::kMostSamples);
};

}  // namespace Zentile
