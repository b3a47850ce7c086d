#pragma once

#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "scenes/editor/timeline/SelectArea.h"
#include "scenes/editor/timeline/TimelineNotes.h"
#include "scenes/editor/timeline/TimelineRuler.h"

namespace Zentile {

/// The editor's timeline: the whole chart from left to right in the scroll view beside it, under a cursor
/// line that stands still. The content has a fixed width, which sets the time scale. Only what is near the
/// visible span has a view. It is empty until `Reset`.
class PreviewSequenceView final : public Engine::Component {
public:
    // The chart

    /// Takes a copy of the chart's notes and beats.
    void Reset(const IFumenSequence& fumen);
    void Add(const INote& note);
    /// Removes the note of that identifier. False when the timeline has no such note.
    bool Remove(int identifier) { return _notes.Remove(identifier); }

    Sector Duration() const { return _duration; }
    const std::vector<ShortNote>& ShortNotes() const { return _notes.ShortNotes(); }
    const std::vector<LongNote>& LongNotes() const { return _notes.LongNotes(); }
    const std::vector<RhythmSection>& RhythmSections() const { return _ruler.Sections(); }

    /// The grid on which a dragged timeline and the selection's ends come to rest.
    RhythmDivision MeasureDivision() const { return _ruler.Division(); }
    void SetMeasureDivision(RhythmDivision division);

    /// These bring the views (all, the notes', the ruler's) up to date with the visible span, as every scroll
    /// does.
    void Rebuild();
    void RebuildNoteView() { _notes.Rebuild(DisplayedTimespan()); }
    void RebuildSignatureView() { _ruler.Rebuild(DisplayedTimespan()); }

    // The cursor

    /// The time under the cursor line.
    Sector CurrentPosition() const;
    /// Scrolls that time under the cursor line. It is ignored while the player drags the timeline.
    void SetCurrentPosition(Sector position);
    bool IsUserControl() const { return _isDragged; }

    /// The rect whose width is the chart's duration.
    Engine::Ref<Engine::Rect> Content() const;
    /// The visible span, in screen pixels from the left edge of `Content`.
    ValueRange<float> DisplayedRange() const;
    ValueRange<Sector> DisplayedTimespan() const;

    /// Emits each position that `SetCurrentPosition` has accepted.
    Engine::Stream<Sector> OnChangeCursorPosition() const { return _onChangeCursorPosition.AsStream(); }
    /// These emit the cursor's position when the player begins to drag the timeline, and when they let it go.
    Engine::Stream<Sector> OnBeginControlCursor() const { return _onBeginControlCursor.AsStream(); }
    Engine::Stream<Sector> OnEndControlCursor() const { return _onEndControlCursor.AsStream(); }

    // The selection. Without a selection view there is none, and these do nothing.

    /// Selects a short span from the cursor on.
    void ShowSelectionArea();
    /// Selects the beat that holds the position. Outside every beat nothing happens.
    void ShowSelectionArea(Sector position);
    void HideSelectionArea();
    /// The selected span and the notes in it, whether or not the selection is shown. A hold counts by its
    /// start.
    ValueRange<Sector> SelectedTimespan() const;
    std::vector<INote> SelectedNotes() const;

    Engine::Stream<> OnBeginRectangleSelection() const { return _onBeginRectangleSelection.AsStream(); }
    Engine::Stream<> OnEndRectangleSelection() const { return _onEndRectangleSelection.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    struct Press {
        double gameTime = 0;
        Engine::Vector2 screenPosition;
    };

    void AddNeeded(Engine::Object& object) override {
        _scrollRectView = object.GetOrAdd<Engine::ScrollView>();
    }
    void Start() override;
    /// Selects under a press that has lasted long enough.
    void Update() override;

    void BeginDrag();
    void EndDrag();
    /// Moves the cursor by one line of the grid for each notch, and tells of it as of a short drag.
    void TurnWheel(const Engine::WheelEvent& wheel);
    void Select(ValueRange<float> normalizedArea);
    void SetSelectionShown(bool isShown);

    float Normalized(Sector position) const;
    /// The time that lies so many screen pixels from the left edge of `Content`.
    Sector TimeAt(float pixels) const;
    /// How far the cursor line is from the viewport's left edge, in screen pixels.
    float CursorOffset() const;

    TimelineNotes _notes;
    TimelineRuler _ruler;
    /// The band that shows the selection. Its content must cover the same width as `Content`.
    Engine::Ref<SelectArea> _selectionView;
    /// Selects from the cursor on, and lets the selection go. Each stands in the other's place.
    Engine::Ref<Engine::Button> _selectButton;
    Engine::Ref<Engine::Button> _releaseButton;
    /// The seconds after which a press that is no drag selects the beat under it.
    float _selectModeThreshold = 5;
    Engine::Ref<Engine::Rect> _cursorView;
    Engine::Ref<Engine::ScrollView> _scrollRectView;

    Sector _duration;
    bool _isDragged = false;
    /// The part of a notch that has not moved the cursor yet: a touch pad sends fractions.
    float _wheelNotches = 0;
    std::optional<Press> _press;

    Engine::Subject<> _onBeginRectangleSelection{*this};
    Engine::Subject<> _onEndRectangleSelection{*this};
    Engine::Subject<Sector> _onChangeCursorPosition{*this};
    Engine::Subject<Sector> _onBeginControlCursor{*this};
    Engine::Subject<Sector> _onEndControlCursor{*this};
};

}  // namespace Zentile
