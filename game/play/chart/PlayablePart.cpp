/*
 * Copies a chart, passing its taps and holds through `IsPlayable` and handing on its end, tempos
 * and signs unfiltered.
 */
#include "play/chart/PlayablePart.h"

namespace Zentile {
namespace {

template <class Note>
std::vector<Note> PlayableAmong(std::span<const Note> notes, Sector chartEnd) {
    std::vector<Note> playable;
    // Taking an `INote` lets one test serve taps and holds, since its `End` knows both.
    std::ranges::copy_if(notes, std::back_inserter(playable),
                         [&](const INote& note) { return IsPlayable(note, chartEnd); });
    return playable;
}

}  // namespace

FumenData PlayablePart(const IFumenSequence& chart) {
    const Sector end = chart.Duration();
    return FumenData(PlayableAmong(chart.ShortNotes(), end), PlayableAmong(chart.LongNotes(), end), end,
                     chart.Tempos(), chart.MusicalSigns());
}

}  // namespace Zentile
