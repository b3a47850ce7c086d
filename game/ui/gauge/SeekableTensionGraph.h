#pragma once

#include "ui/gauge/FillGraph.h"

namespace Zentile {

/// Feeds several graphs with the same samples of a play's tension ("Ui/Gauges/TensionGraph.template"). No
/// scene places it yet.
class SeekableTensionGraph final : public Engine::Component {
public:
    /// Gives every graph `sampleCount` zeros. It runs at the start.
    void Reset();

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { Reset(); }

    std::vector<Engine::Ref<FillGraph>> _graph;
    int _sampleCount = 1024;
};

}  // namespace Zentile
