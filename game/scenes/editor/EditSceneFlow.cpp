/*
 * Loads a chart and its song into an editor and runs the scene around them until the player
 * leaves. Start() wires what can work without a chart and then sets LoadOrReboot() going. Load()
 * fetches the marker, the chart and the song in turn, and on the way BeginEditing() creates the
 * ChartEditor and wires whatever needs it. From then on a view's request becomes a call on
 * `_editor`, whose chart announces its changes to the timeline and the graph. Save() and Leave()
 * share `_mutex`, so they never run at the same time.
 */
#include "scenes/editor/EditSceneFlow.h"

#include "audio/songs/SoundAssetPool.h"
#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/sound/SoundVolumeProperty.h"
#include "core/text/InternalErrorCode.h"
#include "engine/app/Application.h"
#include "engine/content/Registration.h"
#include "engine/input/DoubleTapGuard.h"
#include "engine/locale/Formatter.h"
#include "engine/stream/TimeOperators.h"
#include "net/api/Lab.h"
#include "play/analysis/FumenCheckerExtension.h"
#include "play/analysis/MusicLevelAnalyzer.h"
#include "records/player/PlayConfigProperty.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MarkerAssets.h"
#include "ui/ChangeScene.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/ShowFailure.h"
#include "ui/focus/PhysicalInpuDispatcher.h"

namespace Zentile {
namespace {

using namespace Engine;

// Nothing refers to this object; constructing it is what registers the component.
const Registration<EditSceneFlow> registration;

// Collects the ids of notes that overlap another. The set folds repeats, so the pairs (1, 2) and
// (1, 3) give 1, 2 and 3.
std::set<int> OverlappingNotes(const IFumenSequence& chart) {
    // Notes heaped on one instant make millions of pairs. Overlaps behind such a heap show once it is gone.
    constexpr int kMostPairs = 50'000;
    std::set<int> notes;
    int pairs = 0;
    for (const auto& [first, second] : FumenCheckerExtension::GetOverlaps(chart)) {
        notes.insert({first.Identifier, second.Identifier});
        // The limit counts pairs and not distinct notes, and the pair that reaches it is still
        // included.
        if (++pairs == kMostPairs) break;
    }
    return notes;
}

/// Loads the song's audio; null when it cannot be had in that mode.
Task<SoundAssetPool::Waveform> LoadSong(Record<Music> song, ActivityMode mode) {
    // Normal mode can only stream, so a song with another kind of source has no audio there.
    // Load() turns the null into a message.
    if (mode == ActivityMode::Normal && song->SoundSourceMethod != SoundSourceKind::Streaming)
        co_return nullptr;
    // Only Plus mode uses the downloaded audio, and only for songs that can be downloaded. Its
    // other songs are streamed.
    const bool isStored = mode == ActivityMode::Plus && MusicSupport::IsDownloadable(song);
    Debug::Log("Open {} Channel ({})", isStored ? "Donwload" : "Streaming", song->Name);
    co_return co_await SoundAssetPool::LoadSource(
        song, isStored ? SoundSourceKind::Download : SoundSourceKind::Streaming);
}

// The step back is passed as a function, so that it is ChangeScene() that runs it.
Task<> GoBack() {
    return ChangeScene(nullptr, [] { return SystemContext::Back(); });
}

}  // namespace

void EditSceneFlow::Describe(Fields& fields) {
    fields.Optional("editControlView", _editControlView);
    fields.Optional("previewSequenceView", _previewSequenceView);
    fields.Optional("editorInputView", _editorInputView);
    fields.Optional("operationIndicator", _operationIndicator);
    fields.Optional("graphView", _graphView);
    fields.Optional("titleLabel", _titleLabel);
    fields.Optional("menuButton", _menuButton);
    fields.Required("menuPopup", _menuPopup);
    fields.Required("shutterPopup", _shutterPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("confirmClearSequencePopup", _confirmClearSequencePopup);
    fields.Required("confirmDiscardChangePopup", _confirmDiscardChangePopup);
    fields.Required("messagePopup", _messagePopup);
    fields.Required("sessionPlayer", _sessionPlayer);
    fields.Required("markerCache", _markerCache);
    fields.Optional("soundEffectComposer", _soundEffectComposer);
    fields.Required("mutex", _mutex);
    fields.Required("focusHierarchy", _focusHierarchy);
    fields.Optional("modeHolder", _modeHolder);
    fields.Required("failedLoadMusic", _failedLoadMusic);
    fields.Required("zeroNotesMessage", _zeroNotesMessage);
    fields.Required("clearNotesMessage", _clearNotesMessage);
    fields.Required("warningNoSaveMessage", _warningNoSaveMessage);
    fields.Required("saveSequenceMessage", _saveSequenceMessage);
    fields.Required("failedSaveMessage", _failedSaveMessage);
    fields.Required("overflowNoteCountMessage", _overflowNoteCountMessage);
    fields.Required("shorterSongMessage", _shorterSongMessage);
    fields.Required("internalErrorTable", _internalErrorTable);
}

// The task of LoadOrReboot() isn't awaited, so Start() returns while loading may still go on.
// Handlers wired before it can therefore run while `_editor` is empty.
void EditSceneFlow::Start() {
    _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    SetUpSession();
    WireMenuOpening();
    WireTransport();
    WireViewSettings();
    LoadOrReboot();
}

void EditSceneFlow::Update() {
    // On some desktops a game runs on while it is on another workspace, but it never has the focus there.
    const bool isMenuOnTop = _focusHierarchy->HasBeenOnTop(_menuPopup->GetObject());
    // Once set, the flag outlasts a loss of focus, but it falls as soon as the menu is not on top.
    // If the menu opens while the window is in the background, the flag stays false until the
    // player comes back to it.
    _wasMenuSeen = isMenuOnTop && (_wasMenuSeen || Application::Current().HasFocus());
}

void EditSceneFlow::SetUpSession() {
    _sessionPlayer->DrawOffset = PlayConfigProperty::DrawOffset();
    _sessionPlayer->SetVolume(SoundVolumeProperty::BackgroundVolume());
    _sessionPlayer->SetThresholdMode(JudgeThresholdMode::Normal);
    // Without a judge, its offset would only put off the song's end.
    _sessionPlayer->IsIgnoreJudge = true;
    // Where panels reach into each other, one press would set two notes.
    _sessionPlayer->SetPanelColliderPadding(0);
}

void EditSceneFlow::WireMenuOpening() {
    _menuButton->OnClick().Subscribe(*this, [this] { OpenMenu(); });
    // The back key opens the menu only when no popup claims it; otherwise one press would close a
    // popup and open the menu too.
    PhysicalInpuDispatcher::GetBackTrigger()
        .Filter([this] { return IsRunning() && _focusHierarchy->LeavesBackToScene(); })
        .Subscribe(*this, [this] { OpenMenu(); });
    // Closing the window with edits is held back once, and the menu with its save button opens
    // instead. When the player has seen that menu, the filter lets the next attempt through.
    Application::Current()
        .OnClose()
        .Filter([this] { return WasEdited() && !HasOfferedToSave(); })
        .Subscribe(*this, [this] {
            Application::Current().StayOpen();
            OpenMenu();
        });
}

void EditSceneFlow::WireTransport() {
    Application::Current().OnFocus().Subscribe(*this, [this](bool hasFocus) {
        // The pause goes through the link and not straight to the player, since the link also
        // forgets that the song was playing. Otherwise the end of a drag would start it again in a
        // window without focus.
        if (!hasFocus) _cursorLink->Pause();
    });
    _editControlView->OnRequestPause().Subscribe(*this, [this] { _cursorLink->Pause(); });
    // The play button follows the player's actual state, so it is right whether the song was
    // stopped by a button, a drag or its own end.
    Watch([this] { return _sessionPlayer->IsPlaying(); }).Subscribe(*this, [this](bool isPlaying) {
        _editControlView->SetIsEnableRequestPlay(!isPlaying);
    });

    Watch([this] {
        return _sessionPlayer->CurrentPosition();
    }).Subscribe(*this, [this](std::int64_t position) { _graphView->SetPosition(position); });
    // The graph only asks for a seek. Its own position comes back through the watch above once the
    // player has moved.
    _graphView->OnSeek().Subscribe(*this, [this](std::int64_t position) { _sessionPlayer->Seek(position); });
    _cursorLink.emplace(_sessionPlayer, _previewSequenceView);
}

void EditSceneFlow::WireViewSettings() {
    const EditControlView& controls = *_editControlView;
    controls.OnChangeMeasureDivision().Subscribe(
        *this, [this](RhythmDivision division) { _previewSequenceView->SetMeasureDivision(division); });
    // StartWith() delivers the present state on subscribing, so the input view agrees with the
    // control before its first change.
    controls.OnChangeEditable().StartWith(controls.IsEditable()).Subscribe(*this, [this](bool isEditable) {
        _editorInputView->SetIsEditable(isEditable);
    });
    if (_editControlView) {
        controls.OnChangePlayClapStatus()
            .StartWith(controls.IsPlayableClap())
            .Subscribe(*this, [this](bool claps) { _soundEffectComposer->SetIsMute(!claps); });
    }
    _editControlView->SetCurrentDivision(RhythmDivision::One);

    _previewSequenceView->OnBeginRectangleSelection().Subscribe(
        *this, [this] { _editControlView->SetControlMode(EditControlMode::Selected); });
    _previewSequenceView->OnEndRectangleSelection().Subscribe(*this, [this] {
        // The selection can end before the chart is loaded, hence the test for an editor.
        const bool canPaste = _editor && _editor->HasCopied();
        _editControlView->SetControlMode(canPaste ? EditControlMode::Pastable : EditControlMode::Idle);
    });
    _previewSequenceView->HideSelectionArea();
    _previewSequenceView->SetMeasureDivision(RhythmDivision::One);
}

Task<> EditSceneFlow::LoadOrReboot() {
    // The shutter stays closed as long as this subscription is held. On a failure it is released
    // only when the coroutine ends, after the message has been shown.
    Subscription shutter = _shutterPopup->OpenWhileHeld();
    BackSoundEngine::Stop();

    const Task<std::optional<std::string>> loading = Load();
    // An exception from Load() is caught here as a value, so Result() below is read only when
    // loading ended without one. A refusal that Load() foresaw arrives as its returned text
    // instead.
    if (const auto failure = co_await FailureOf(loading))
        co_return co_await ShowThenReboot(_errorMessagePopup, MessageFor(*failure, TextOf(_failedLoadMusic)));
    if (const std::optional<std::string> refusal = loading.Result())
        co_return co_await ShowThenReboot(_errorMessagePopup, *refusal);

    // The shutter must open before the next message, which belongs to a scene that is ready for
    // use.
    shutter = {};
    // The source keeps the chart as loaded, while the editor's copy lacks the notes that didn't
    // fit the song. With 500 notes loaded and 480 kept, the message reports 20; with none lost it
    // is skipped.
    if (const auto lost = std::ssize(_source.chart->Notes()) - Chart()->NoteCount())
        co_await _messagePopup->Open(Formatter::Format(TextOf(_shorterSongMessage), lost));
    co_await SystemContext::Reserve(ActivityScene::Lab);
}

Task<std::optional<std::string>> EditSceneFlow::Load() {
    const auto command = SystemContext::CurrentCommand().Arguments<Request::EditCommand>();
    const ActivityMode mode = SystemContext::CurrentMode();
    const MarkerAssetCache::Skin skin =
        co_await _markerCache->LoadAsync(MarkerAssets::GetMarker(PlayConfigProperty::Marker()));
    if (!skin) co_return TextOf(_failedLoadMusic);

    // There are two ways to fail: no source at all gives the general message, and a source without
    // a chart gives the text from the error table.
    std::optional<EditSource> source = co_await EditSource::Of(command, mode);
    if (!source) co_return TextOf(_failedLoadMusic);
    if (!source->chart)
        co_return ErrorTableSupport::Convert(_internalErrorTable, InternalErrorCode::FailedLoadSequence);
    // Editing must begin before the song is loaded, because the PlayAsset below takes the editor's
    // chart and LoadSong() reads `_source`.
    BeginEditing(*std::move(source));

    const SoundAssetPool::Waveform waveform = co_await LoadSong(_source.song, mode);
    if (!waveform) co_return TextOf(_failedLoadMusic);
    _sessionPlayer->SetAsset(PlayAsset(waveform, Chart(), skin));
    co_return std::nullopt;
}

// The order matters: the editor is built from the chart in `_source`, and the methods called below
// subscribe to the editor or to its chart.
void EditSceneFlow::BeginEditing(EditSource source) {
    _source = std::move(source);
    _editor.emplace(*_source.chart);
    _titleLabel->SetText(_source.song->DisplayOrientedTitle);
    ShowChart();
    WireEdits();
    WireKeys();
    WireMenu();
}

void EditSceneFlow::ShowChart() {
    const EditableFumenData& chart = *Chart();
    // One command may change many notes, and the graph is rebuilt whole, so it waits for the last
    // change of the frame. The direct call below draws the chart as loaded, before any change is
    // announced.
    LastOfFrame(chart.OnChangeSequence()).Subscribe(*this, [this] { RefreshGraph(); });
    RefreshGraph();

    _soundEffectComposer->SetVolume(SoundVolumeProperty::SoundEffectVolume());
    _soundEffectComposer->Conductor = _sessionPlayer;
    _soundEffectComposer->SetSequence(Chart());

    if (!_previewSequenceView) return;
    // The timeline is filled once from the whole chart and afterwards follows single notes, so
    // both subscriptions are needed to keep it equal to the chart.
    _previewSequenceView->Reset(chart);
    chart.OnAddNote().Subscribe(*this, [this](const INote& note) { _previewSequenceView->Add(note); });
    chart.OnRemoveNote().Subscribe(
        *this, [this](const INote& note) { _previewSequenceView->Remove(note.Identifier); });
}

void EditSceneFlow::WireEdits() {
    _editorInputView->OnRequestEditShortNote().Subscribe(*this,
                                                         [this](AppendShortNoteCommand tap) { Tap(tap); });
    _editorInputView->OnRequestAddLongNote().Subscribe(
        *this, [this](AppendLongNoteCommand hold) { ReportOverflow(_editor->Hold(hold)); });

    const EditControlView& controls = *_editControlView;
    controls.OnRequestPlay().Subscribe(*this, [this] { Play(); });
    controls.OnRequetUndoCommand().Subscribe(*this, [this] { _editor->Undo(); });
    controls.OnRequestRedoCommand().Subscribe(*this, [this] { _editor->Redo(); });
    controls.OnRequestDelete().Subscribe(*this, [this] { DeleteSelection(); });
    controls.OnRequestCopy().Subscribe(*this, [this] { CopySelection(); });
    // The paste goes to the cursor's position at the moment of the request. It can exceed the note
    // limit just as a tap or a hold can.
    controls.OnRequestPaste().Subscribe(
        *this, [this] { ReportOverflow(_editor->Paste(_previewSequenceView->CurrentPosition())); });

    _editor->History().OnChangeUndoStatus().Subscribe(*this, [this](bool isPossible) {
        Debug::Log("[Edit Flow] undo status = {}", isPossible);
        _editControlView->SetIsEnableUndo(isPossible);
    });
    _editor->History().OnChangeRedoStatus().Subscribe(*this, [this](bool isPossible) {
        Debug::Log("[Edit Flow] redo status = {}", isPossible);
        _editControlView->SetIsEnableRedo(isPossible);
    });
}

void EditSceneFlow::WireKeys() {
    // Undo and redo keys count only while nothing holds the focus and editing is switched on;
    // otherwise a key pressed in a popup would change the chart behind it.
    Keys::OnPress()
        .Filter([this] { return _focusHierarchy->IsEmpty() && _editControlView->IsEditable(); })
        .Subscribe(*this, [this](const KeyPress& press) {
            if (press.key == KeyEvent::Key::Undo) _editor->Undo();
            if (press.key == KeyEvent::Key::Redo) _editor->Redo();
        });
}

void EditSceneFlow::WireMenu() {
    const auto isUnlocked = [this] { return LockGuard::IsUnlocked(_mutex); };
    _menuPopup->OnAppear().Subscribe(*this, [this] { RefreshMenu(); });
    _menuPopup->OnRequestClearSequence().Subscribe(*this, [this] { return ClearChart(); });
    // A request made while the lock is held is dropped here. Without the filter it would wait for
    // the lock and then run a second time.
    _menuPopup->OnRequestSaveSequence().Filter(isUnlocked).Subscribe(*this, [this](bool thenLeave) {
        return Save(thenLeave);
    });
    _menuPopup->OnRequestExit().Filter(isUnlocked).Subscribe(*this, [this] { return Leave(); });
}

// Gives false while there is no editor, which the close handler relies on, as it is wired before
// loading.
bool EditSceneFlow::WasEdited() const {
    return _editor && _editor->History().HistoryCount() >= 1;
}

/// Whether the player can have read the menu, which is open: a double click on the window's close button
/// counts once.
bool EditSceneFlow::HasOfferedToSave() const {
    return _wasMenuSeen && !DoubleTapGuard::HasJustAppeared(_menuPopup->GetObject());
}

void EditSceneFlow::OpenMenu() {
    _cursorLink->Pause();
    _menuPopup->Open();
}

// Starting at the end would leave nothing to play, so the song goes back to 0 first. Each start is
// counted, including one that resumes after a pause.
void EditSceneFlow::Play() {
    if (_sessionPlayer->IsPlaying()) return;
    if (_sessionPlayer->IsOnEndPosition()) _sessionPlayer->Seek(0);
    _sessionPlayer->Play();
    // The count is for the server's books alone: no answer to it may interrupt the work.
    GameRequest::Lab::CountUpSoundPlay(_source.song->Identifier).IgnoreFailure();
}

void EditSceneFlow::Tap(AppendShortNoteCommand tap) {
    const ChartEditor::Outcome outcome = _editor->Tap(tap);
    // The indicator plays only for a note that was added, so a tap with another outcome doesn't
    // look like a new note.
    if (outcome == ChartEditor::Outcome::Added) _operationIndicator->Play(tap.Lane, true);
    ReportOverflow(outcome);
}

void EditSceneFlow::DeleteSelection() {
    if (!_previewSequenceView) return;
    // The selected notes are read before the selection area is hidden, as in CopySelection().
    _editor->Delete(_previewSequenceView->SelectedNotes());
    _previewSequenceView->HideSelectionArea();
}

void EditSceneFlow::CopySelection() {
    if (!_previewSequenceView) return;
    // The start of the selected span goes along with the notes, so that the editor knows what
    // their positions are relative to when it pastes them.
    _editor->Copy(_previewSequenceView->SelectedNotes(), _previewSequenceView->SelectedTimespan().Start);
    _previewSequenceView->HideSelectionArea();
}

void EditSceneFlow::ReportOverflow(ChartEditor::Outcome outcome) {
    if (outcome == ChartEditor::Outcome::Overflow)
        _errorMessagePopup->Open(TextOf(_overflowNoteCountMessage));
}

Task<> EditSceneFlow::ClearChart() {
    if (!co_await _confirmClearSequencePopup->Open(TextOf(_clearNotesMessage))) co_return;
    _editor->Clear();
    // The menu takes its figures when it appears, and here it is already open. Without this call
    // it would go on showing those of the cleared chart.
    RefreshMenu();
}

Task<> EditSceneFlow::Save(bool thenLeave) {
    // The lock is held until the coroutine ends, so also while a message is open and during the
    // way back.
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    if (Chart()->NoteCount() == 0)
        co_return co_await ShowFailure(_errorMessagePopup, TextOf(_zeroNotesMessage));
    if (!co_await WriteDraft())
        co_return co_await ShowFailure(_errorMessagePopup, TextOf(_failedSaveMessage));
    co_await _messagePopup->Open(TextOf(_saveSequenceMessage));
    // This calls GoBack() and not Leave(), which would wait for the lock held here and ask about
    // discarding edits that were just saved.
    if (thenLeave) co_await GoBack();
}

// False covers both a save that reports failure and one that throws an Error, so Save() has a
// single case to handle. The record gets its own FumenData made from the chart as it is now, not
// the object that edits go on changing.
Task<bool> EditSceneFlow::WriteDraft() {
    try {
        co_return co_await FumenRecords::SaveTemporary(_source.draft, _source.song->Identifier,
                                                       std::make_shared<const FumenData>(*Chart()),
                                                       _source.cited);
    } catch (const Error& error) {
        // A quoted chart may have a hold whose chip the chart text cannot express.
        Log::Warning("The draft cannot be written: {}", error.what());
        co_return false;
    }
}

Task<> EditSceneFlow::Leave() {
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    // The question comes only when there are edits. Declining it ends the coroutine, which
    // releases the lock and leaves the editor as it was.
    if (WasEdited() && !co_await _confirmDiscardChangePopup->Open(TextOf(_warningNoSaveMessage))) co_return;
    co_await GoBack();
}

void EditSceneFlow::RefreshGraph() {
    _graphView->SetGraph(SequenceGraph(*Chart()));
    _graphView->SetErrorNotes(OverlappingNotes(*Chart()));
}

// Attribute and level are worked out from the whole chart, so this runs when the menu appears or
// the chart is cleared, not on every edit.
void EditSceneFlow::RefreshMenu() {
    _menuPopup->SetAttribute(FumenCheckerExtension::GetAttribute(*Chart()));
    _menuPopup->SetLevel(MusicLevelAnalyzer::CalculateLevel(*Chart()));
}

}  // namespace Zentile
