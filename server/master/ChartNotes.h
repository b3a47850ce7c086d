#pragma once

#include <optional>
#include <string_view>
#include <vector>

namespace Server {

/// The little that the service reads of a chart's text.
struct ChartNotes {
    /// None unless every line is "position,tag,number" and there is an end.
    static std::optional<ChartNotes> Read(std::string_view text);

    /// By the notes' numbers, which count the lines of taps and holds.
    std::vector<int> lanes;
    bool hasHolds = false;
};

}  // namespace Server
