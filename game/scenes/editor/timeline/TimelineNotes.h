#pragma once

#include "core/util/ValueRange.h"
#include "engine/content/Prefab.h"
#include "play/chart/IFumenSequence.h"
#include "scenes/editor/timeline/IndexedViews.h"
#include "scenes/editor/timeline/LaneCoordinateView.h"
#include "scenes/editor/timeline/PreviewChipMarker.h"
#include "scenes/editor/timeline/PreviewLongNoteMarker.h"
#include "scenes/editor/timeline/PreviewNoteMarker.h"

namespace Zentile {

/// The timeline's own copy of the chart's notes, and the markers of those that are near the visible span.
class TimelineNotes {
public:
    /// The most taps, and the most holds, that have a marker at one time. A stranger's chart may heap
    /// thousands of notes on one instant.
    static constexpr std::size_t kMostMarkers = 256;

    /// Declares its fields, which the scene file gives among those of the `PreviewSequenceView`.
    void Describe(Engine::Fields& fields);

    /// The rows in which the markers lie. When the scene has none, no markers are made.
    const Engine::Ref<LaneCoordinateView>& CoordinateView() const { return _coordinateView; }
    const std::vector<ShortNote>& ShortNotes() const { return _shortNotes; }
    const std::vector<LongNote>& LongNotes() const { return _longNotes; }
    /// The notes that start in the span: the taps, then the holds. One on the span's end belongs to what
    /// follows, unless the chart ends there.
    std::vector<INote> StartingIn(ValueRange<Sector> span) const;

    void Reset(const IFumenSequence& fumen);
    /// Adds a note, which gets its marker at the next `Rebuild`.
    void Add(const INote& note);
    /// Removes a note and its markers. False when there is none of that identifier.
    bool Remove(int identifier);

    /// Makes the markers that have come near the visible span, and destroys those that have left it.
    void Rebuild(ValueRange<Sector> visible);

private:
    void RebuildTaps(ValueRange<Sector> window);
    void RebuildHolds(ValueRange<Sector> window);
    void CreateMarker(const ShortNote& tap);
    void CreateMarkers(const LongNote& hold);
    Engine::Object& InstantiateInRow(const Engine::Prefab& prefab, Lane lane) const;
    /// The width of a length of time, in canvas units.
    float UnitsOf(Sector length) const;

    Engine::Prefab _shortNoteMarkerPrefab;
    Engine::Prefab _longNoteMarkerPrefab;
    Engine::Prefab _chipMarkerPrefab;
    Engine::Ref<LaneCoordinateView> _coordinateView;

    Sector _duration;
    std::vector<ShortNote> _shortNotes;
    std::vector<LongNote> _longNotes;
    IndexedViews<PreviewNoteMarker> _displayedShortNotes;
    IndexedViews<PreviewLongNoteMarker> _displayedLongNotes;
    IndexedViews<PreviewChipMarker> _displayedChips;
};

}  // namespace Zentile
