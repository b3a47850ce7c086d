/*
 * Reads the state of the panels once a frame and turns it into note requests by way of three
 * phases. A press is stored with its song position; it then ends either as a tap, when the finger
 * lifts, or as a hold, when it outlasts the threshold. A hold passes from the choice of its chip
 * to that of its end, with its start and lanes kept in fields until `DecideStop` sends them. Phase
 * changes go through `Enter`, which also resets the marks on the panels.
 */
#include "scenes/editor/panels/NoteEditInputView.h"

#include "core/util/Debug.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/input/DoubleTapGuard.h"
#include "engine/stream/TimeOperators.h"
#include "records/player/PlayConfigProperty.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<NoteEditInputView> registration;

/// How long after the first press of a chord another one still belongs to it.
constexpr Sector kChordInterval{15};

/// A chip travels in a straight line, so it lies on another panel of the hold's row or column.
bool IsLocatable(Lane hold, Lane chip) {
    const PanelCoordinate to = LaneEnumExtend::Position(hold);
    const PanelCoordinate from = LaneEnumExtend::Position(chip);
    return (from.x == to.x) != (from.y == to.y);
}

}  // namespace

void NoteEditInputView::Element::Describe(Fields& fields) {
    fields.Required("lane", Lane);
    fields.Optional("view", View);
}

void NoteEditInputView::Describe(Fields& fields) {
    fields.Required("sessionPlayer", _sessionPlayer);
    fields.Optional("laneInput", _laneInput);
    fields.Optional("holdThreshold", _holdThreshold);
    fields.Optional("panelStatusViews", _panelStatusViews);
    fields.Optional("selectChipPositionView", _selectChipPositionView);
    fields.Optional("cancelButton", _cancelButton);
    fields.Optional("selectStopPositionView", _selectStopPositionView);
    fields.Optional("decideStopPositionButton", _decideStopPositionButton);
    fields.Optional("backButton", _backButton);
    fields.Optional("isEditable", _isEditable);
}

void NoteEditInputView::Start() {
    Enter(Phase::Idle);
    // The line above has hidden both overlays by now, even in a scene without input.
    if (!_laneInput) return;
    _cancelButton->OnClick().Subscribe(*this, [this] { CancelChipSelection(); });
    _backButton->OnClick().Subscribe(*this, [this] { BeginChipSelection(); });
    _decideStopPositionButton->OnActiveClick().Subscribe(*this, [this] { DecideStop(); });
    Watch([this] { return IsLongEnough(); }).Subscribe(*this, [this](bool isLongEnough) {
        _decideStopPositionButton->SetState(isLongEnough);
    });
}

void NoteEditInputView::Update() {
    if (!_laneInput) return;
    const auto stateOf = [this](Lane lane) { return _laneInput->Get(lane).value_or(ILaneInputProperty()); };
    std::array lanes = kAllLanes;
    // A chord takes its position from the press handled first, so the earliest must come first.
    // Were a press at 906 handled before one at 900, both would land on 906.
    std::ranges::stable_sort(lanes, {}, [&](Lane lane) { return stateOf(lane).Time; });
    for (const Lane lane : lanes) {
        if (stateOf(lane).Phase == LanePhase::Press) Press(lane, stateOf(lane));
    }
    // Holds come before releases: a press that crosses the threshold in the frame of its lift is
    // taken out here, and `Release` finds nothing left to turn into a tap.
    for (const Lane lane : kAllLanes) DetectHold(lane);
    for (const Lane lane : kAllLanes) {
        if (stateOf(lane).Phase == LanePhase::Release) Release(lane);
    }
}

void NoteEditInputView::Clear() {
    for (const Element& panel : _panelStatusViews) {
        panel.View->SetIsEditable(true);
        panel.View->SetIsPressed(false);
    }
}

void NoteEditInputView::Press(Lane lane, const ILaneInputProperty& touch) {
    if (touch.IsSlide || DoubleTapGuard::Covers(_laneInput->Panel(lane)->GetObject())) return;
    if (Accepts(Phase::Idle)) {
        // The interval runs from the first press, not the latest: of presses at 900, 906, 914 and
        // 918 the first three share 900, while 918 is 18 ticks on and begins a new chord.
        if (touch.Time - _chordTime > kChordInterval.Time()) {
            _chordTime = touch.Time;
            _chordPosition = SongPosition(touch.Time);
        }
        _presses[lane] = {_chordPosition, Time::Game()};
    } else if (Accepts(Phase::SelectChipPosition) && IsLocatable(_pressLane, lane)) {
        _chipLane = lane;
        Enter(Phase::SelectRelesePosition);
    }
}

void NoteEditInputView::DetectHold(Lane lane) {
    if (!HasBeenHeld(lane)) return;
    // Taken out before the phase is asked, so that a second panel held at the same time is
    // forgotten and gives neither a hold nor a tap later.
    const WatchedPress press = _presses.extract(lane).mapped();
    if (!Accepts(Phase::Idle)) return;
    _pressPosition = press.Position;
    _pressLane = lane;
    BeginChipSelection();
}

void NoteEditInputView::Release(Lane lane) {
    const auto press = _presses.extract(lane);
    if (press && Accepts(Phase::Idle)) _onRequestEditShortNote.Emit({press.mapped().Position, lane});
}

void NoteEditInputView::BeginChipSelection() {
    Debug::Log("[Note Edit Input View] On begin select chip position. {}", *NameOf(_pressLane));
    // Must come first, as it clears the marks that the loop then sets.
    Enter(Phase::SelectChipPosition);
    for (const Element& panel : _panelStatusViews) {
        panel.View->SetIsEditable(IsLocatable(_pressLane, panel.Lane));
        panel.View->SetIsPressed(panel.Lane == _pressLane);
    }
}

void NoteEditInputView::CancelChipSelection() {
    if (_phase != Phase::SelectChipPosition) return;
    Debug::Log("[Note Edit Input View] On cancel select chip position.");
    Enter(Phase::Idle);
}

void NoteEditInputView::DecideStop() {
    // The length is asked again here, whatever the button shows. A song moved back before the
    // press gives a negative length and fails too.
    if (_phase != Phase::SelectRelesePosition || !IsLongEnough()) return;
    Enter(Phase::Idle);
    _onRequestAddLongNote.Emit({_pressPosition, SongPosition(Time::Real()), _pressLane, _chipLane});
}

void NoteEditInputView::Enter(Phase phase) {
    _phase = phase;
    Clear();
    CanvasGroupExtension::SetVisible(_selectChipPositionView, phase == Phase::SelectChipPosition);
    CanvasGroupExtension::SetVisible(_selectStopPositionView, phase == Phase::SelectRelesePosition);
}

bool NoteEditInputView::HasBeenHeld(Lane lane) const {
    const auto press = _presses.find(lane);
    return press != _presses.end() && Time::HasPassed(press->second.Timing + _holdThreshold, Time::Game());
}

bool NoteEditInputView::IsLongEnough() const {
    return SongPosition(Time::Real()) - _pressPosition >= kShortestHold;
}

Sector NoteEditInputView::SongPosition(double touchTime) const {
    // The song stands at its end in whole ms, which may still count as the tick before.
    if (_sessionPlayer->IsOnEndPosition()) return _sessionPlayer->Sequence()->Duration();
    const PlayInstant now = _sessionPlayer->Now();
    // While the song stands still the touch's time plays no part: the note lies where the song was
    // put.
    if (!_sessionPlayer->IsPlaying()) return Sector::FromMillisecond(now.position);
    const Sector judged =
        Sector::FromMillisecond(now.PositionAt(touchTime) + PlayConfigProperty::JudgeOffset());
    // The offset can push a press past either end. The last tick allowed is one short of the
    // length, since the length itself stands for the end position above.
    return std::clamp(judged, Sector::Zero, _sessionPlayer->Sequence()->Duration() - Sector(1));
}

}  // namespace Zentile
