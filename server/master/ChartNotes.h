#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Server {

/// The little that the service reads of a chart's text.
struct ChartNotes {
    /// The game reads no chart with more notes.
    static constexpr std::size_t kMostNotes = 10'000;
    /// The most lines of other kinds: several times the beats of the longest song.
    static constexpr std::size_t kMostSigns = 10'000;

    /// Reads a chart's text. None unless every line is "position,tag,number", there is an end, and the game
    /// can read it.
    static std::optional<ChartNotes> Read(std::string_view text);

    /// The lane of each note, by the notes' numbers, which count the lines of taps and holds.
    std::vector<int> lanes;
    bool hasHolds = false;
    /// The time of the chart's end or of its last note's, whichever is later.
    std::int64_t lengthMs = 0;
};

/// The chart's text without the notes that nobody can play: those before its beginning or after its end, and
/// holds whose chip does not come from another panel.
std::string PlayablePart(std::string_view text);

enum class Holds { Kept, MadeTaps };

/// The text of a readable chart, as it is when the panels stand on their head.
std::string TurnByHalf(std::string_view text, Holds holds);

}  // namespace Server
