/*
 * Keeps copies of a chart's taps and holds, and makes markers for those near the visible span.
 * Reset must come first, because the chart's duration is the scale for every marker's place and
 * width. Add and Remove then change the copies, and Rebuild brings the markers into line: it
 * widens the visible span to a window, picks the notes in it, destroys the markers of the others
 * and creates the missing ones. Markers that stay are not moved or configured again.
 */
#include "scenes/editor/timeline/TimelineNotes.h"

#include "core/view/TransformSupport.h"
#include "engine/content/Fields.h"

namespace Zentile {
namespace {

using namespace Engine;

/// How long a marker's lead-in and tail are, and so how far outside the visible span a note still shows.
constexpr Sector kVisibleFrontStride{155};
constexpr Sector kVisibleBackStride{155};

bool Contains(ValueRange<Sector> span, Sector position) {
    return span.Start <= position && position <= span.Stop;
}

// Takes notes in list order, not by nearness, and stops at the cap. A near note beyond it gets a
// marker only at a later rebuild, once fewer notes ahead of it are near.
template <class Note, class Predicate>
std::vector<Note> Candidates(const std::vector<Note>& notes, Predicate isNear) {
    std::vector<Note> candidates;
    for (const Note& note : notes) {
        if (isNear(note)) candidates.push_back(note);
        if (candidates.size() == TimelineNotes::kMostMarkers) break;
    }
    return candidates;
}

template <class Note>
std::vector<int> IdentifiersOf(const std::vector<Note>& notes) {
    std::vector<int> identifiers;
    for (const Note& note : notes) identifiers.push_back(note.Identifier);
    return identifiers;
}

// The position is local to the marker's parent, which is the row of its lane.
void SetLeftEdge(const Component& marker, float left) {
    TransformSupport::SetHorizontalLocalPosition(*marker.GetObject().Get<Rect>(), left);
}

}  // namespace

void TimelineNotes::Describe(Fields& fields) {
    fields.Required("shortNoteMarkerPrefab", _shortNoteMarkerPrefab);
    fields.Required("longNoteMarkerPrefab", _longNoteMarkerPrefab);
    fields.Required("chipMarkerPrefab", _chipMarkerPrefab);
    fields.Optional("coordinateView", _coordinateView);
}

std::vector<INote> TimelineNotes::StartingIn(ValueRange<Sector> span) const {
    std::vector<INote> notes;
    // Adjoining spans share no note: with a duration of 1000, a note at 500 belongs to 500 to 1000
    // and not to 0 to 500. A span that reaches the duration has no upper limit, so a note at 1000
    // is counted there.
    const auto startsInside = [&](const auto& note) {
        return span.Start <= note.Position && (note.Position < span.Stop || span.Stop >= _duration);
    };
    std::ranges::copy_if(_shortNotes, std::back_inserter(notes), startsInside);
    std::ranges::copy_if(_longNotes, std::back_inserter(notes), startsInside);
    return notes;
}

void TimelineNotes::Reset(const IFumenSequence& fumen) {
    _duration = fumen.Duration();
    _shortNotes.assign(fumen.ShortNotes().begin(), fumen.ShortNotes().end());
    _longNotes.assign(fumen.LongNotes().begin(), fumen.LongNotes().end());
    // Another chart uses the same identifiers for other notes.
    _displayedShortNotes.DestroyAllBut({});
    // A marker left over would pass the Has test in the rebuild and stand for the wrong note, at a
    // place worked out from the old duration.
    _displayedLongNotes.DestroyAllBut({});
    _displayedChips.DestroyAllBut({});
}

void TimelineNotes::Add(const INote& note) {
    if (note.IsLong()) {
        _longNotes.push_back(*note.AsLong());
    } else {
        _shortNotes.push_back(*note.AsShort());
    }
}

bool TimelineNotes::Remove(int identifier) {
    _displayedShortNotes.Destroy(identifier);
    _displayedLongNotes.Destroy(identifier);
    _displayedChips.Destroy(identifier);
    const auto isMeant = [identifier](const auto& note) { return note.Identifier == identifier; };
    // The holds are searched only when no tap had the identifier.
    return std::erase_if(_shortNotes, isMeant) > 0 || std::erase_if(_longNotes, isMeant) > 0;
}

// The methods below use the coordinate view without a test of their own, so they rely on this
// early return.
void TimelineNotes::Rebuild(ValueRange<Sector> visible) {
    if (!_coordinateView) return;
    // The strides swap sides: a note before the span shows by its tail, and one after it by its
    // lead-in. A visible span of 1000 to 2000 gives a window of 845 to 2155, and the tail of a
    // note at 845 just reaches 1000.
    const ValueRange<Sector> window{visible.Start - kVisibleBackStride, visible.Stop + kVisibleFrontStride};
    RebuildTaps(window);
    RebuildHolds(window);
}

void TimelineNotes::RebuildTaps(ValueRange<Sector> window) {
    const auto taps =
        Candidates(_shortNotes, [&](const ShortNote& tap) { return Contains(window, tap.Position); });
    _displayedShortNotes.DestroyAllBut(IdentifiersOf(taps));
    for (const ShortNote& tap : taps) {
        if (!_displayedShortNotes.Has(tap.Identifier)) CreateMarker(tap);
    }
}

void TimelineNotes::RebuildHolds(ValueRange<Sector> window) {
    const auto holds = Candidates(_longNotes, [&](const LongNote& hold) {
        // Tests for overlap, so a hold that starts before the window and ends after it keeps its
        // marker while neither of its ends is near.
        return window.Start <= hold.End() && hold.Position <= window.Stop;
    });
    _displayedLongNotes.DestroyAllBut(IdentifiersOf(holds));
    // Chips are stored under their hold's identifier and come and go with it, which is why the
    // check for a missing hold marker below covers both.
    _displayedChips.DestroyAllBut(IdentifiersOf(holds));
    for (const LongNote& hold : holds) {
        if (!_displayedLongNotes.Has(hold.Identifier)) CreateMarkers(hold);
    }
}

void TimelineNotes::CreateMarker(const ShortNote& tap) {
    const auto marker = InstantiateInRow(_shortNoteMarkerPrefab, tap.Lane).Get<PreviewNoteMarker>();
    const float front = UnitsOf(kVisibleFrontStride);
    marker->Configure(front, UnitsOf(kVisibleBackStride));
    // The marker begins with its lead-in, so it starts that much earlier for the note's own time
    // to fall where the lead-in ends.
    SetLeftEdge(*marker, UnitsOf(tap.Position) - front);
    _displayedShortNotes.Add(tap.Identifier, marker);
}

void TimelineNotes::CreateMarkers(const LongNote& hold) {
    const auto marker = InstantiateInRow(_longNoteMarkerPrefab, hold.Lane).Get<PreviewLongNoteMarker>();
    const float front = UnitsOf(kVisibleFrontStride);
    marker->Configure(front, UnitsOf(kVisibleBackStride), UnitsOf(hold.Duration));
    SetLeftEdge(*marker, UnitsOf(hold.Position) - front);
    _displayedLongNotes.Add(hold.Identifier, marker);

    // The chip lies in the row of the hold's Chip lane, which may differ from the hold's own. It
    // takes its offset and its anchor from the hold's marker, so that one must be configured and
    // placed first.
    const auto chip = InstantiateInRow(_chipMarkerPrefab, hold.Chip).Get<PreviewChipMarker>();
    SetLeftEdge(*chip, UnitsOf(hold.Position) - marker->JudgePointBreadth() / 2);
    chip->Configure(marker->AnchoredPoint());
    _displayedChips.Add(hold.Identifier, chip);
}

Object& TimelineNotes::InstantiateInRow(const Prefab& prefab, Lane lane) const {
    return prefab.Instantiate((*_coordinateView)[lane]->GetObject());
}

// Convert gets a share of the chart's whole time, such as 0.25 for a quarter of it. A chart
// without duration gives 0 instead of a division by zero.
float TimelineNotes::UnitsOf(Sector length) const {
    return _duration > Sector::Zero ? _coordinateView->Convert(length.Time() / _duration.Time()) : 0;
}

}  // namespace Zentile
