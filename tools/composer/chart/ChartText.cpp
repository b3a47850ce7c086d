/*
 * Gathers the end, beats, bar lines, tempo changes and notes of a song as events in whatever order
 * they arise, then sorts them and writes one line for each.
 */
#include "composer/chart/ChartText.h"

#include <fmt/format.h>

#include <algorithm>

namespace Composer {
namespace {

/// In the order in which the lines of one tick are written.
enum Tag { End, Measure, Haku, Tempo, Play, Long };
constexpr std::string_view kTagTexts[]{"END", "MEASURE", "HAKU", "TEMPO", "PLAY", "LONG"};

struct Event {
    int tick;
    Tag tag;
    int parameter = 0;

    // Compares tick, tag and parameter in the order of the fields, so moving a field or a tag
    // reorders the lines.
    auto operator<=>(const Event&) const = default;
};

Event EventOf(const ChartNote& note) {
    if (note.holdTicks == 0) return {note.tick, Play, note.panel};
    // Panel in bits 0 to 3, direction in 4 and 5, distance in 6 and 7, length above. Panel 4,
    // Right (3), distance 1 and 100 ticks give 4 + 48 + 64 + 25600 = 25716.
    return {note.tick, Long,
            note.panel | note.arrow.direction << 4 | note.arrow.distance << 6 | note.holdTicks << 8};
}

}  // namespace

std::string ChartText(const Score& song, std::span<const ChartNote> notes) {
    std::vector<Event> events{{song.EndTick(), End}};
    int bpm = 0;
    for (int pulse = 0; pulse < song.Length(); pulse += kBeat) {
        const int tick = song.TickAt(pulse);
        events.push_back({tick, Haku});
        if (pulse % kBar == 0) events.push_back({tick, Measure});
        if (song.bars[pulse / kBar].bpm != bpm) {
            bpm = song.bars[pulse / kBar].bpm;
            // Microseconds for one beat: 120 bpm gives 500000. As bpm starts at 0, the first bar
            // writes its tempo too.
            events.push_back({tick, Tempo, 60'000'000 / bpm});
        }
    }
    std::ranges::transform(notes, std::back_inserter(events), EventOf);
    std::ranges::sort(events);

    std::string text;
    for (const auto& [tick, tag, parameter] : events) {
        text += fmt::format("{:>8},{:<8},{:>8}\r\n", tick, kTagTexts[tag], parameter);
    }
    return text;
}

}  // namespace Composer
