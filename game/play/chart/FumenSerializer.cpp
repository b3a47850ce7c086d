/*
 * Gathers a chart's end, notes, tempos and signs as lines of text, sorts them and joins them.
 */
#include "play/chart/FumenSerializer.h"

#include <algorithm>

#include "play/chart/FumenLine.h"

namespace Zentile {

std::string FumenSerializer::Serialize(const FumenData& fumen) {
    std::vector<FumenLine> lines{{fumen.Duration(), EventTag::End}};
    const auto collect = [&](auto objects) {
        for (const auto& object : objects) lines.push_back(FumenLine::Of(object));
    };
    collect(fumen.ShortNotes());
    collect(fumen.LongNotes());
    collect(fumen.Tempos());
    collect(fumen.MusicalSigns());
    // The sort must be stable: taps that share a position compare equal, and so keep the order
    // they have in the chart.
    std::ranges::stable_sort(lines, {},
                             [](const FumenLine& line) { return std::pair(line.position, line.tag); });

    std::string text;
    for (const FumenLine& line : lines) text += line.Write();
    return text;
}

}  // namespace Zentile
