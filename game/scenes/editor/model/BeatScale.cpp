/*
 * Converts between time and beats by finding the pair of neighbouring beat lines around a value
 * and interpolating between them.
 */
#include "scenes/editor/model/BeatScale.h"

#include <algorithm>
#include <cmath>

namespace Zentile {

BeatScale::BeatScale(const IFumenSequence& chart) {
    for (const MusicalSign& line : chart.SectionSigns()) _lines.push_back(line.Position);
    std::ranges::sort(_lines);
    // Doubled lines would make a beat of no length, and BeatsAt would divide by zero.
    _lines.erase(std::ranges::unique(_lines).begin(), _lines.end());
    if (_lines.size() < 2) _lines = {Sector(0), Sector(1)};
}

double BeatScale::BeatsAt(Sector time) const {
    // The first and last lines are left out of the search, so there is a line on both sides even
    // outside the chart. With lines at 0, 100 and 200, time 250 gives 1 + 150 / 100 = 2.5 beats.
    const auto next = std::upper_bound(_lines.begin() + 1, _lines.end() - 1, time);
    const Sector line = next[-1];
    return static_cast<double>(next - _lines.begin() - 1) +
           static_cast<double>((time - line).Value()) / (*next - line).Value();
}

Sector BeatScale::TimeAt(double beats) const {
    const double lastBeat = static_cast<double>(_lines.size()) - 2;
    // Clamped to the same beats as in BeatsAt, so 2.5 beats lead back to 100 + 100 * 1.5 = 250.
    const auto beat = static_cast<std::size_t>(std::clamp(std::floor(beats), 0.0, lastBeat));
    const Sector line = _lines[beat];
    return line + (_lines[beat + 1] - line) * static_cast<float>(beats - static_cast<double>(beat));
}

}  // namespace Zentile
