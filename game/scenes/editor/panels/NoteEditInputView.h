#pragma once

#include "engine/canvas/Group.h"
#include "play/input/LaneInputConsole.h"
#include "play/session/SessionPlayer.h"
#include "scenes/editor/model/EditQuery.h"
#include "scenes/editor/panels/PanelEditableStatusView.h"
#include "ui/button/ButtonStateSwitch.h"

namespace Zentile {

/// Turns presses on the sixteen panels into requests for notes at the song's position. A short press asks for
/// a tap, on the panel where the finger came down. A hold takes three steps: keep a panel down, pick the
/// panel of its chip, and confirm the end once the song has got there. The view neither edits the chart nor
/// starts or stops the song.
///
/// While the song plays, a note lies where a play would judge the same press as perfect.
class NoteEditInputView final : public Engine::Component {
public:
    enum class Phase { Idle, SelectChipPosition, SelectRelesePosition };

    /// Whether the panels take presses. The buttons of a begun hold work either way.
    bool IsEditable() const { return _isEditable; }
    void SetIsEditable(bool isEditable) { _isEditable = isEditable; }

    /// Shows every panel as editable and not pressed.
    void Clear();

    /// Asks for a tap when the finger lifts. Its timing is that of its press, or of the first press of its
    /// chord.
    Engine::Stream<AppendShortNoteCommand> OnRequestEditShortNote() const {
        return _onRequestEditShortNote.AsStream();
    }
    Engine::Stream<AppendLongNoteCommand> OnRequestAddLongNote() const {
        return _onRequestAddLongNote.AsStream();
    }

    void Describe(Engine::Fields& fields) override;

private:
    struct Element {
        Zentile::Lane Lane{};
        Engine::Ref<PanelEditableStatusView> View;

        void Describe(Engine::Fields& fields);
    };

    struct WatchedPress {
        /// Where its note begins.
        Sector Position;
        /// The game time at which the panel went down.
        double Timing = 0;
    };

    void Start() override;
    void Update() override;

    void Press(Lane lane, const ILaneInputProperty& touch);
    void DetectHold(Lane lane);
    void Release(Lane lane);

    void BeginChipSelection();
    void CancelChipSelection();
    void DecideStop();
    void Enter(Phase phase);

    bool Accepts(Phase phase) const { return _isEditable && _phase == phase; }
    bool HasBeenHeld(Lane lane) const;
    bool IsLongEnough() const;
    /// Where a touch at that real time sets its note.
    Sector SongPosition(double touchTime) const;

    Engine::Ref<SessionPlayer> _sessionPlayer;
    /// The source of the presses on the panels. Without it the view takes no input.
    Engine::Ref<LaneInputConsole> _laneInput;
    /// The seconds after which a press begins a hold.
    float _holdThreshold = 2;
    std::vector<Element> _panelStatusViews;
    Engine::Ref<Engine::Group> _selectChipPositionView;
    Engine::Ref<Engine::Button> _cancelButton;
    Engine::Ref<Engine::Group> _selectStopPositionView;
    Engine::Ref<ButtonStateSwitch> _decideStopPositionButton;
    Engine::Ref<Engine::Button> _backButton;
    bool _isEditable = true;

    Phase _phase = Phase::Idle;
    /// The press on each panel that is being watched.
    std::map<Lane, WatchedPress> _presses;
    /// The real time and the position of the press with which the latest chord began.
    double _chordTime = 0;
    Sector _chordPosition;
    /// The beginning and the panel of the hold that is being made.
    Sector _pressPosition;
    Lane _pressLane = Lane::Lane0;
    Lane _chipLane = Lane::Lane0;

    Engine::Subject<AppendShortNoteCommand> _onRequestEditShortNote{*this};
    Engine::Subject<AppendLongNoteCommand> _onRequestAddLongNote{*this};
};

}  // namespace Zentile
