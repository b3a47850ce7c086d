#pragma once

#include "play/chart/IFumenSequence.h"

namespace Zentile {

/// A chart's time, counted in beats from its first beat line. Outside the lines, the nearest beat repeats
/// itself. Without beats, the time is counted in ticks.
class BeatScale {
public:
    explicit BeatScale(const IFumenSequence& chart);

    double BeatsAt(Sector time) const;
    /// The nearest tick.
    Sector TimeAt(double beats) const;

private:
    /// At least two lines, in time order, each at a time of its own.
    std::vector<Sector> _lines;
};

}  // namespace Zentile
