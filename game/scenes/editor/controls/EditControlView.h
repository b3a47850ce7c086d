#pragma once

#include "engine/controls/DropDown.h"
#include "scenes/editor/model/RhythmDivision.h"
#include "ui/button/ButtonStateSwitch.h"

namespace Zentile {

enum class EditControlMode {
    /// Copy, delete and paste are hidden.
    Idle,
    /// Copy and delete are shown.
    Selected,
    /// Paste is shown.
    Pastable,
};

std::span<const Engine::EnumName<EditControlMode>> NamesOf(EditControlMode);

/// The editor's buttons. It turns presses into requests and shows the states that it is given; it edits
/// nothing. Each button may be missing.
class EditControlView final : public Engine::Component {
public:
    bool IsEnableUndo() const { return _undoButton && _undoButton->State(); }
    bool IsEnableRedo() const { return _redoButton && _redoButton->State(); }
    void SetIsEnableUndo(bool isEnabled) { _undoButton->SetState(isEnabled); }
    void SetIsEnableRedo(bool isEnabled) { _redoButton->SetState(isEnabled); }

    /// True while the play button offers to play, false while it offers to pause.
    bool IsEnableRequestPlay() const { return _requestPlayButton && !_requestPlayButton->State(); }
    void SetIsEnableRequestPlay(bool isEnabled) { _requestPlayButton->SetState(!isEnabled); }

    /// The state of the edit toggle. While it is off, no request to change the chart passes.
    bool IsEditable() const { return !_controlEditableButton || _controlEditableButton->State(); }
    /// The state of the clap toggle.
    bool IsPlayableClap() const { return _playSoundEffectButton && _playSoundEffectButton->State(); }

    EditControlMode ControlMode() const { return _controlMode; }
    void SetControlMode(EditControlMode mode);

    RhythmDivision CurrentDivision() const { return _measureDivision; }
    /// Moves the drop-down, and emits even when the division is the same.
    void SetCurrentDivision(RhythmDivision division);

    Engine::Stream<> OnRequestCopy() const { return _onRequestCopy.AsStream(); }
    Engine::Stream<> OnRequestDelete() const { return _onRequestDelete.AsStream(); }
    Engine::Stream<> OnRequestPaste() const { return _onRequestPaste.AsStream(); }
    Engine::Stream<> OnRequetUndoCommand() const { return _onRequestUndoCommand.AsStream(); }
    Engine::Stream<> OnRequestRedoCommand() const { return _onRequestRedoCommand.AsStream(); }
    Engine::Stream<> OnRequestPlay() const { return _onRequestPlay.AsStream(); }
    Engine::Stream<> OnRequestPause() const { return _onRequestPause.AsStream(); }
    Engine::Stream<RhythmDivision> OnChangeMeasureDivision() const {
        return _onChangeMeasureDivision.AsStream();
    }
    Engine::Stream<bool> OnChangePlayClapStatus() const { return _onChangePlayClapStatus.AsStream(); }
    Engine::Stream<bool> OnChangeEditable() const { return _onChangeEditable.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void RequestWhileEditable(const Engine::Stream<>& clicks, Engine::Subject<>& request);
    void DivisionChosen(int index);

    Engine::Ref<ButtonStateSwitch> _undoButton;
    Engine::Ref<ButtonStateSwitch> _redoButton;
    Engine::Ref<Engine::Button> _copyButton;
    Engine::Ref<Engine::Button> _pasteButton;
    Engine::Ref<Engine::Button> _deleteButton;
    /// Its options are one, two, four, eight, three and six steps a beat, in that order, and perhaps no grid.
    Engine::Ref<Engine::DropDown> _measureDivisionSelection;
    Engine::Ref<ButtonStateSwitch> _requestPlayButton;
    Engine::Ref<ButtonStateSwitch> _controlEditableButton;
    Engine::Ref<ButtonStateSwitch> _playSoundEffectButton;
    EditControlMode _controlMode = EditControlMode::Idle;
    RhythmDivision _measureDivision = RhythmDivision::None;

    Engine::Subject<> _onRequestCopy{*this};
    Engine::Subject<> _onRequestDelete{*this};
    Engine::Subject<> _onRequestPaste{*this};
    Engine::Subject<> _onRequestUndoCommand{*this};
    Engine::Subject<> _onRequestRedoCommand{*this};
    Engine::Subject<> _onRequestPlay{*this};
    Engine::Subject<> _onRequestPause{*this};
    Engine::Subject<RhythmDivision> _onChangeMeasureDivision{*this};
    Engine::Subject<bool> _onChangePlayClapStatus{*this};
    Engine::Subject<bool> _onChangeEditable{*this};
};

}  // namespace Zentile
