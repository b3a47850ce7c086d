/*
 * Turns the editor's button presses into streams and sets the buttons to the states it is given.
 * Start wires the controls to the subjects, and the requests for undo, redo, copy, paste and
 * delete pass through a gate that reads the edit toggle. The beat division can change from the
 * drop-down or from code, and both paths share one stored value, which decides whether a choice in
 * the drop-down is news.
 */
#include "scenes/editor/controls/EditControlView.h"

#include <algorithm>

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "engine/stream/TimeOperators.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<EditControlView> registration;

// The place in this table is the drop-down's option index, so the order must match the options:
// index 4, for example, is Third.
constexpr std::array kDivisionsByOption{
    RhythmDivision::One,   RhythmDivision::Half,  RhythmDivision::Quarter, RhythmDivision::Eighth,
    RhythmDivision::Third, RhythmDivision::Sixth, RhythmDivision::None};

}  // namespace

std::span<const EnumName<EditControlMode>> NamesOf(EditControlMode) {
    using enum EditControlMode;
    // The returned span points into this array, so it must be static to outlive the call.
    static constexpr EnumName<EditControlMode> kNames[] = {
        {Idle, "Idle"}, {Selected, "Selected"}, {Pastable, "Pastable"}};
    return kNames;
}

void EditControlView::Describe(Fields& fields) {
    fields.Optional("undoButton", _undoButton);
    fields.Optional("redoButton", _redoButton);
    fields.Optional("copyButton", _copyButton);
    fields.Optional("pasteButton", _pasteButton);
    fields.Optional("deleteButton", _deleteButton);
    fields.Optional("measureDivisionSelection", _measureDivisionSelection);
    fields.Optional("requestPlayButton", _requestPlayButton);
    fields.Optional("controlEditableButton", _controlEditableButton);
    fields.Optional("playSoundEffectButton", _playSoundEffectButton);
    fields.Optional("controlMode", _controlMode);
}

void EditControlView::Start() {
    RequestWhileEditable(_undoButton->OnActiveClick(), _onRequestUndoCommand);
    RequestWhileEditable(_redoButton->OnActiveClick(), _onRequestRedoCommand);
    RequestWhileEditable(_copyButton->OnClick(), _onRequestCopy);
    RequestWhileEditable(_pasteButton->OnClick(), _onRequestPaste);
    RequestWhileEditable(_deleteButton->OnClick(), _onRequestDelete);

    _playSoundEffectButton->OnChangeState().Subscribe(
        *this, [this](bool isOn) { _onChangePlayClapStatus.Emit(isOn); });
    _controlEditableButton->OnChangeState().Subscribe(*this,
                                                      [this](bool isOn) { _onChangeEditable.Emit(isOn); });
    // Play, pause, the two toggles and the division bypass the edit gate, so they work while
    // editing is off.
    LastOfFrame(_measureDivisionSelection->Changes()).Subscribe(*this, [this](int index) {
        DivisionChosen(index);
    });
    _requestPlayButton->OnClick().Subscribe(*this, [this](const ButtonStateSwitch::Click& click) {
        (click.state ? _onRequestPause : _onRequestPlay).Emit();
    });

    // Brings the controls in line with the stored values at the start, which also emits the
    // division once to those already listening.
    SetCurrentDivision(_measureDivision);
    SetControlMode(_controlMode);
}

void EditControlView::SetControlMode(EditControlMode mode) {
    _controlMode = mode;
    _copyButton->GetObject().SetActive(mode == EditControlMode::Selected);
    _deleteButton->GetObject().SetActive(mode == EditControlMode::Selected);
    _pasteButton->GetObject().SetActive(mode == EditControlMode::Pastable);
}

void EditControlView::SetCurrentDivision(RhythmDivision division) {
    // Stored before the drop-down moves, so that if the move is reported as a change,
    // DivisionChosen finds the same value and doesn't emit again.
    _measureDivision = division;
    if (const auto option = std::ranges::find(kDivisionsByOption, division);
        option != kDivisionsByOption.end()) {
        _measureDivisionSelection->SetIndex(static_cast<int>(option - kDivisionsByOption.begin()));
    } else {
        Debug::Log("[Edit Control View] {} is not supported.", static_cast<int>(division));
    }
    _onChangeMeasureDivision.Emit(division);
}

void EditControlView::RequestWhileEditable(const Stream<>& clicks, Subject<>& request) {
    // The toggle is read at each click, not when subscribing. The request is captured by
    // reference, so it must be a subject that lives as long as this component.
    clicks.Filter([this] { return IsEditable(); }).Subscribe(*this, [&request] { request.Emit(); });
}

void EditControlView::DivisionChosen(int index) {
    // An index past the table means no grid, so the drop-down may have more options than the table
    // has entries.
    const RhythmDivision division =
        index < std::ssize(kDivisionsByOption) ? kDivisionsByOption[index] : RhythmDivision::None;
    if (std::exchange(_measureDivision, division) != division) _onChangeMeasureDivision.Emit(division);
}

}  // namespace Zentile
