/*
 * Converts between chart times and scroll positions, and keeps the notes, the ruler and the
 * selection in step with them. A time becomes a fraction of the duration, and that fraction a
 * distance across the content. The cursor line stands still, so moving the cursor means scrolling
 * the content beneath it. Scrolling and changes of width rebuild the views, while drags, wheel
 * turns and long presses end in the same cursor and selection methods that callers use.
 */
#include "scenes/editor/timeline/PreviewSequenceView.h"

#include "core/chart/AlignmentCalculate.h"
#include "core/view/TransformSupport.h"
#include "engine/content/Registration.h"
#include "engine/stream/TimeOperators.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PreviewSequenceView> registration;

/// The width of a selection that begins at the cursor, in canvas units.
constexpr float kFirstSelectionWidth = 200;

float LeftOf(const Ref<Rect>& rect) {
    return TransformSupport::GetHorizontalPosition(*rect);
}

// This is the width on screen, whereas `Size().x` is in canvas units; a calculation must keep to
// one of them.
float WidthOf(const Ref<Rect>& rect) {
    return TransformSupport::GetShape(*rect, Axis::Horizontal);
}

}  // namespace

void PreviewSequenceView::Describe(Fields& fields) {
    _notes.Describe(fields);
    _ruler.Describe(fields);
    fields.Optional("selectionView", _selectionView);
    fields.Optional("selectButton", _selectButton);
    fields.Optional("releaseButton", _releaseButton);
    fields.Optional("selectModeThreshold", _selectModeThreshold);
    fields.Optional("cursorView", _cursorView);
}

void PreviewSequenceView::Start() {
    ScrollView& scroll = *_scrollRectView;
    scroll.OnBeginDrag().Subscribe(*this, [this] { BeginDrag(); });
    scroll.OnEndDrag().Subscribe(*this, [this] { EndDrag(); });
    scroll.OnWheel().Subscribe(*this, [this](const WheelEvent& wheel) { TurnWheel(wheel); });
    scroll.Changes().Subscribe(*this, [this] { Rebuild(); });
    // The visible span depends on both widths, and these can change without a scroll, as when the
    // window is resized.
    Watch([this] {
        return std::pair(Content()->Size().x, _scrollRectView->Viewport()->Size().x);
    }).Subscribe(*this, [this] { Rebuild(); });

    // The press is only noted here; `Update` decides whether it has lasted long enough, and
    // letting go clears it.
    scroll.OnPointerDown().Subscribe(
        *this, [this](const PointerEvent& event) { _press = Press{Time::Game(), event.position}; });
    scroll.OnPointerUp().Subscribe(*this, [this] { _press.reset(); });
    _selectButton->OnClick().Subscribe(*this, [this] { ShowSelectionArea(); });
    _releaseButton->OnClick().Subscribe(*this, [this] { HideSelectionArea(); });
}

void PreviewSequenceView::Update() {
    if (!_press || _isDragged || !Time::HasPassed(_press->gameTime + _selectModeThreshold, Time::Game()))
        return;
    // Taking the press out makes it select once, not again on every later update.
    const float pressedX = std::exchange(_press, std::nullopt)->screenPosition.x;
    ShowSelectionArea(TimeAt(pressedX - LeftOf(Content())));
}

void PreviewSequenceView::Reset(const IFumenSequence& fumen) {
    // The duration comes first, since the grid points and the visible span below are converted
    // with it.
    _duration = fumen.Duration();
    _notes.Reset(fumen);
    _ruler.Reset(fumen);
    // The division stays the same, but the selection's reference points must be worked out from
    // the new beats and duration.
    SetMeasureDivision(MeasureDivision());
    Rebuild();
}

void PreviewSequenceView::Add(const INote& note) {
    _notes.Add(note);
    RebuildNoteView();
}

void PreviewSequenceView::SetMeasureDivision(RhythmDivision division) {
    _ruler.SetDivision(division);
    std::vector<float> points;
    for (const Sector point : _ruler.GridPoints()) points.push_back(Normalized(point));
    // The grid ends before the song does, and the last notes could not be selected.
    if (!points.empty()) points.push_back(Normalized(_duration));
    _selectionView->SetNormalizedReferencePoints(std::move(points));
}

void PreviewSequenceView::Rebuild() {
    RebuildNoteView();
    RebuildSignatureView();
}

Sector PreviewSequenceView::CurrentPosition() const {
    return TimeAt(DisplayedRange().Start + CursorOffset());
}

void PreviewSequenceView::SetCurrentPosition(Sector position) {
    if (_isDragged) return;
    const Ref<Rect>& scrolled = _scrollRectView->Content();
    const float intoChart = std::clamp(Normalized(position), 0.0f, 1.0f) * WidthOf(Content());
    // Where the viewport's left edge must lie in the scrolled content, including any margin before
    // the chart. Without a margin, time 50 of 100 in a chart 1000 wide is at 500, and a cursor
    // offset of 200 makes that 300.
    const float intoScrolled = LeftOf(Content()) - LeftOf(scrolled) + intoChart - CursorOffset();
    const float way = WidthOf(scrolled) - WidthOf(_scrollRectView->Viewport());
    // The scroll position is a share of the way the content can travel, not of its width: with a
    // viewport of 500 that way is 500, and 300 becomes 0.6.
    _scrollRectView->SetNormalizedPosition(Axis::Horizontal,
                                           _duration > Sector::Zero ? intoScrolled / way : 0);
    _onChangeCursorPosition.Emit(position);
}

Ref<Rect> PreviewSequenceView::Content() const {
    return _notes.CoordinateView() ? _notes.CoordinateView()->Content() : _scrollRectView->Content();
}

ValueRange<float> PreviewSequenceView::DisplayedRange() const {
    const Ref<Rect> viewport = _scrollRectView->Viewport();
    // Negative while the chart's left edge is to the right of the viewport's, so the displayed
    // timespan can begin before zero.
    const float start = LeftOf(viewport) - LeftOf(Content());
    return {start, start + WidthOf(viewport)};
}

ValueRange<Sector> PreviewSequenceView::DisplayedTimespan() const {
    const ValueRange<float> range = DisplayedRange();
    return {TimeAt(range.Start), TimeAt(range.Stop)};
}

void PreviewSequenceView::ShowSelectionArea() {
    const float start = Normalized(CurrentPosition());
    // Both widths are in canvas units here: in a content 4000 wide, the selection covers 0.05 of
    // the chart.
    Select({start, start + kFirstSelectionWidth / Content()->Size().x});
}

void PreviewSequenceView::ShowSelectionArea(Sector position) {
    if (const std::optional<RhythmSection> beat = _ruler.SectionAt(position))
        Select({Normalized(beat->StartPosition), Normalized(beat->StopPosition)});
}

void PreviewSequenceView::HideSelectionArea() {
    if (!_selectionView) return;
    SetSelectionShown(false);
    _onEndRectangleSelection.Emit();
}

ValueRange<Sector> PreviewSequenceView::SelectedTimespan() const {
    const ValueRange<float> area = _selectionView->NormalizedArea();
    return {area.Start * _duration, area.Stop * _duration};
}

std::vector<INote> PreviewSequenceView::SelectedNotes() const {
    return _selectionView ? _notes.StartingIn(SelectedTimespan()) : std::vector<INote>();
}

void PreviewSequenceView::BeginDrag() {
    _isDragged = true;
    _onBeginControlCursor.Emit(CurrentPosition());
}

void PreviewSequenceView::EndDrag() {
    // The flag must be cleared before the cursor is aligned, because `SetCurrentPosition` does
    // nothing during a drag.
    _isDragged = false;
    if (MeasureDivision() != RhythmDivision::None)
        SetCurrentPosition(AlignmentCalculate::Alignment(_ruler.GridPoints(), CurrentPosition()));
    _onEndControlCursor.Emit(CurrentPosition());
}

void PreviewSequenceView::TurnWheel(const WheelEvent& wheel) {
    _wheelNotches += wheel.delta.x - wheel.delta.y;
    // The cast cuts toward zero in both directions, and the rest is carried over: two turns of 0.6
    // give no step, then one step with 0.2 left.
    const int steps = static_cast<int>(_wheelNotches);
    _wheelNotches -= static_cast<float>(steps);
    const std::vector<Sector> points = _ruler.GridPoints();
    // The whole steps are already taken off the sum, so notches turned during a drag are dropped
    // and do not move the cursor later.
    if (steps == 0 || points.empty() || _isDragged) return;

    const Sector start = CurrentPosition();
    const auto nearest = std::ranges::find(points, AlignmentCalculate::Alignment(points, start));
    // The index is held within the grid: from the last of 8 lines, three steps on stay at index 7.
    const Sector goal =
        points[std::clamp<std::ptrdiff_t>(nearest - points.begin() + steps, 0, std::ssize(points) - 1)];
    // Outside the grid, its nearest line may lie the other way.
    if (steps > 0 ? goal <= start : goal >= start) return;
    _onBeginControlCursor.Emit(start);
    SetCurrentPosition(goal);
    _onEndControlCursor.Emit(goal);
}

void PreviewSequenceView::Select(ValueRange<float> normalizedArea) {
    if (!_selectionView) return;
    SetSelectionShown(true);
    _selectionView->SetNormalizedArea(normalizedArea);
    _onBeginRectangleSelection.Emit();
}

void PreviewSequenceView::SetSelectionShown(bool isShown) {
    _selectionView->GetObject().SetActive(isShown);
    _selectButton->GetObject().SetActive(!isShown);
    _releaseButton->GetObject().SetActive(isShown);
}

// A duration of zero gives 0, which avoids a division by zero before `Reset`. Positions outside
// the chart are not clamped.
float PreviewSequenceView::Normalized(Sector position) const {
    return _duration > Sector::Zero
               ? static_cast<float>(position.Value()) / static_cast<float>(_duration.Value())
               : 0;
}

Sector PreviewSequenceView::TimeAt(float pixels) const {
    // In a content 1000 pixels wide, pixel 250 of a duration of 100 is time 25. Pixels beyond
    // either edge give times outside the chart.
    return pixels / WidthOf(Content()) * _duration;
}

float PreviewSequenceView::CursorOffset() const {
    // Without a cursor view, the viewport's left edge serves as the cursor.
    return _cursorView ? _cursorView->WorldPosition().x - LeftOf(_scrollRectView->Viewport()) : 0;
}

}  // namespace Zentile
