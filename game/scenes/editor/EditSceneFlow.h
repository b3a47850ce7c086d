#pragma once

#include "core/scene/ContextMutex.h"
#include "core/scene/TransitionCommand.h"
#include "core/text/ErrorTable.h"
#include "records/songs/MarkerAssetCache.h"
#include "scenes/editor/CursorLink.h"
#include "scenes/editor/EditSource.h"
#include "scenes/editor/SoundEffectComposer.h"
#include "scenes/editor/controls/EditControlView.h"
#include "scenes/editor/controls/EditableSequenceGraphView.h"
#include "scenes/editor/controls/SaveWindow.h"
#include "scenes/editor/model/ChartEditor.h"
#include "scenes/editor/panels/EditOperationIndicator.h"
#include "scenes/editor/panels/NoteEditInputView.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/wait/ShutterPopup.h"

namespace Zentile {

/// The chart editor's scene, entered from the Lab with an `EditCommand`. It loads the chart and its song,
/// turns the requests of its views into edits, hands the chart's changes back to them, and saves drafts. A
/// view that is missing is skipped with all that belongs to it.
class EditSceneFlow final : public Engine::Component {
public:
    /// The chart as it stands now; null until it has been loaded.
    std::shared_ptr<const EditableFumenData> Chart() const { return _editor ? _editor->Chart() : nullptr; }

    void Describe(Engine::Fields& fields) override;

private:
    using Message = std::shared_ptr<SimpleMessage>;

    int StartOrder() const override { return Engine::kFlowStartOrder; }
    void Start() override;
    void Update() override;

    // Before anything is loaded
    void SetUpSession();
    void WireMenuOpening();
    void WireTransport();
    void WireViewSettings();

    // Loading. `Load` gives the message for the player when it fails, and none when it succeeds.
    Engine::Task<> LoadOrReboot();
    Engine::Task<std::optional<std::string>> Load();
    void BeginEditing(EditSource source);
    void ShowChart();
    void WireEdits();
    void WireKeys();
    void WireMenu();

    // The player's actions
    bool WasEdited() const;
    bool HasOfferedToSave() const;
    void OpenMenu();
    void Play();
    void Tap(AppendShortNoteCommand tap);
    void DeleteSelection();
    void CopySelection();
    void ReportOverflow(ChartEditor::Outcome outcome);
    Engine::Task<> ClearChart();
    Engine::Task<> Save(bool thenLeave);
    Engine::Task<bool> WriteDraft();
    Engine::Task<> Leave();

    void RefreshGraph();
    void RefreshMenu();

    Engine::Ref<EditControlView> _editControlView;
    Engine::Ref<PreviewSequenceView> _previewSequenceView;
    Engine::Ref<NoteEditInputView> _editorInputView;
    Engine::Ref<EditOperationIndicator> _operationIndicator;
    Engine::Ref<EditableSequenceGraphView> _graphView;
    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Button> _menuButton;
    Engine::Ref<SaveWindow> _menuPopup;
    Engine::Ref<ShutterPopup> _shutterPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<MessageDialogue> _confirmClearSequencePopup;
    Engine::Ref<MessageDialogue> _confirmDiscardChangePopup;
    Engine::Ref<MessagePopup> _messagePopup;
    Engine::Ref<SessionPlayer> _sessionPlayer;
    Engine::Ref<MarkerAssetCache> _markerCache;
    Engine::Ref<SoundEffectComposer> _soundEffectComposer;
    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    Engine::Ref<ActivityModeHolder> _modeHolder;
    Message _failedLoadMusic;
    Message _zeroNotesMessage;
    Message _clearNotesMessage;
    Message _warningNoSaveMessage;
    Message _saveSequenceMessage;
    Message _failedSaveMessage;
    Message _overflowNoteCountMessage;
    Message _shorterSongMessage;
    std::shared_ptr<ErrorTable> _internalErrorTable;

    std::optional<CursorLink> _cursorLink;
    EditSource _source;
    std::optional<ChartEditor> _editor;
    /// Whether the menu is open, and the window has had the focus since.
    bool _wasMenuSeen = false;
};

}  // namespace Zentile
