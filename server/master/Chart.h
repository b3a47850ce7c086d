#pragma once

#include <string>

#include "server/Calendar.h"

namespace Server {

/// The numbers are those of the wire. A chart of the Lab is `EditBase` plus its difficulty.
enum class ChartKind {
    Basic = 1,
    Advance = 2,
    Extreme = 3,
    EditBase = 100,
    EditBasic = 101,
    EditAdvance = 102,
    EditExtreme = 103,
};

inline constexpr ChartKind kDifficulties[] = {ChartKind::Basic, ChartKind::Advance, ChartKind::Extreme};

/// The kind of a chart of the Lab, by its whole level.
constexpr ChartKind KindOfLevel(int level) {
    return level <= 3 ? ChartKind::EditBasic : level <= 6 ? ChartKind::EditAdvance : ChartKind::EditExtreme;
}

/// What is known of a chart, official or of the Lab, apart from its notes.
struct Chart {
    std::string id;
    int song = 0;
    ChartKind kind{};
    /// The chart's level in tenths: 75 is level 7.5.
    int level = 0;
    int stamina = 0;
    bool hasHolds = false;
    /// The class of its patterns, as the game's checker names it.
    int pattern = 0;
    std::string title;
    std::string comment;
    std::string author;
    std::string authorName;
    bool isQuotable = false;
    Seconds uploadedAt = 0;

    bool IsOfficial() const { return kind <= ChartKind::EditBase; }
    bool operator==(const Chart&) const = default;
};

/// The id of an official chart. It is the same on every start and every machine, since stored plays name it.
std::string OfficialChartId(int song, ChartKind kind);

}  // namespace Server
