#pragma once

#include "core/util/ValueRange.h"
#include "engine/content/Prefab.h"
#include "play/analysis/RhythmSection.h"
#include "scenes/editor/timeline/IndexedViews.h"
#include "scenes/editor/timeline/PreviewRhythmSectionView.h"

namespace Zentile {

/// The beats of the timeline's chart with their grid, and the views of those that touch the visible span.
class TimelineRuler {
public:
    /// Declares its fields, which the scene file gives among those of the `PreviewSequenceView`.
    void Describe(Engine::Fields& fields);

    const std::vector<RhythmSection>& Sections() const { return _sections; }
    /// The first beat that holds the position; none in the time before the first bar and after the last.
    std::optional<RhythmSection> SectionAt(Sector position) const;

    RhythmDivision Division() const { return _measureDivision; }
    void SetDivision(RhythmDivision division);
    /// The times at which the division cuts the beats; empty for `None`.
    std::vector<Sector> GridPoints() const;

    void Reset(const IFumenSequence& fumen);
    /// Makes the views that have come into the visible span, and destroys those that have left it.
    void Rebuild(ValueRange<Sector> visible);

private:
    void CreateView(int index);

    Engine::Prefab _signatureMarkerPrefab;
    /// The parent of the views, as wide as the whole chart. Without it none are made.
    Engine::Ref<Engine::Rect> _signatureContent;

    Sector _duration;
    RhythmDivision _measureDivision = RhythmDivision::None;
    std::vector<RhythmSection> _sections;
    IndexedViews<PreviewRhythmSectionView> _displayedSections;
};

}  // namespace Zentile
