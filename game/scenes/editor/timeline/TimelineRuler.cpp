/*
 * Cuts a chart into rhythm sections and shows a view for those that touch the visible span. Reset
 * works out the sections and clears the views, Rebuild destroys and creates views as the span
 * moves, and SetDivision reaches both the views on show and those made later. Views are known by
 * their section's index in the list.
 */
#include "scenes/editor/timeline/TimelineRuler.h"

#include "engine/content/Fields.h"
#include "scenes/editor/timeline/PlaceAcross.h"

namespace Zentile {

using namespace Engine;

void TimelineRuler::Describe(Fields& fields) {
    fields.Required("signatureMarkerPrefab", _signatureMarkerPrefab);
    fields.Optional("signatureContent", _signatureContent);
}

std::optional<RhythmSection> TimelineRuler::SectionAt(Sector position) const {
    const auto found = std::ranges::find_if(_sections, [&](const RhythmSection& section) {
        // The stop is left out, so a position on a border belongs to the later section: with 0 to
        // 480 and 480 to 960, 480 lies in the second.
        return section.StartPosition <= position && position < section.StopPosition;
    });
    return found == _sections.end() ? std::nullopt : std::optional(*found);
}

void TimelineRuler::SetDivision(RhythmDivision division) {
    _measureDivision = division;
    for (const auto& [index, view] : _displayedSections.All()) view->SetDivision(division);
}

std::vector<Sector> TimelineRuler::GridPoints() const {
    return RhythmSecionSupport::ExtractSignaturePoints(_sections, static_cast<int>(_measureDivision));
}

void TimelineRuler::Reset(const IFumenSequence& fumen) {
    _duration = fumen.Duration();
    _sections = RhythmSecionSupport::Quarry(fumen.MusicalSigns(), _duration);
    // The same index now means a section of the new chart, so a view that stayed would be taken
    // for that one.
    _displayedSections.DestroyAllBut({});
}

void TimelineRuler::Rebuild(ValueRange<Sector> visible) {
    // The test of the duration also guards the division in CreateView.
    if (!_signatureContent || _duration <= Sector::Zero) return;
    std::vector<int> shown;
    for (int index = 0; index < std::ssize(_sections); ++index) {
        const RhythmSection& section = _sections[index];
        if (visible.Start <= section.StopPosition && section.StartPosition <= visible.Stop)
            shown.push_back(index);
    }
    _displayedSections.DestroyAllBut(shown);
    for (const int index : shown) {
        if (!_displayedSections.Has(index)) CreateView(index);
    }
}

void TimelineRuler::CreateView(int index) {
    const RhythmSection& section = _sections[index];
    // With a content 4800 wide and a duration of 9600, a tick is 0.5 units, so a section from 960
    // to 1440 lies at 480 and is 240 wide.
    const double unitsPerTick = static_cast<double>(_signatureContent->Size().x) / _duration.Value();
    Object& object = _signatureMarkerPrefab.Instantiate(_signatureContent->GetObject());
    PlaceAcross(object.Get<Rect>(), static_cast<float>(unitsPerTick * section.StartPosition.Value()),
                static_cast<float>(unitsPerTick * section.Duration().Value()));

    const auto view = object.Get<PreviewRhythmSectionView>();
    view->SetDivision(_measureDivision);
    if (section.IsFirst) view->SetMeasureIndex(section.Index);
    _displayedSections.Add(index, view);
}

}  // namespace Zentile
