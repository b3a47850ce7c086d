#pragma once

#include "core/scene/ContextMutex.h"
#include "net/api/Lab.h"
#include "play/views/SequenceGraphView.h"
#include "scenes/lab/home/LabMyList.h"
#include "scenes/lab/home/LabSelectPopup.h"
#include "scenes/lab/home/LabUploadPopup.h"
#include "scenes/lab/home/TemporaryFumenPopup.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessageDialogue.h"

namespace Zentile {

/// The Lab's first page: the my list, the way to a new chart, and the drafts. It uploads and deletes drafts
/// itself, under the scene's lock; entering the editor and showing a chart are left to its listeners.
class LabHome final : public Engine::Component {
public:
    /// Emits the chart that was tapped in the my list.
    Engine::Stream<EvaluatedFumen> OnSelect() const { return _onSelect.AsStream(); }
    /// Emits the draft that the player wants to continue.
    Engine::Stream<Record<IncompleteEditFumen>> OnEnterEdit() const { return _onEnterEdit.AsStream(); }
    /// Emits the song for which the player wants to begin a chart.
    Engine::Stream<Record<Music>> OnEnterEditNew() const { return _onEnterEditNew.AsStream(); }
    /// Emits when a draft has been published.
    Engine::Stream<> OnPublish() const { return _onPublish.AsStream(); }

    /// Makes the drafts' button active exactly when there is a usable draft.
    void Reset();

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void ListenToDraftList();

    void EditDraft(const SerializableGuid& id);
    Engine::Task<> DeleteDraft(SerializableGuid id);
    Engine::Task<> UploadDraft(SerializableGuid id);
    /// Uploads the draft and deletes it. False when it was not published, which a message has told by then.
    Engine::Task<bool> Publish(Record<IncompleteEditFumen> draft, GameRequest::Lab::Upload upload,
                               std::shared_ptr<const SequenceGraph> graph);
    /// Takes the new chart into the my list, and tells of it.
    Engine::Task<> Keep(Record<FumenSpecification> published);

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<LabMyList> _myListView;
    Engine::Ref<SequenceGraphView> _graphView;
    Engine::Ref<Engine::Button> _createButton;
    Engine::Ref<ButtonStateSwitch> _editButton;
    Engine::Ref<MessageDialogue> _deleteConfirmPopup;
    Engine::Ref<MessagePopup> _deleteResultPopup;
    Engine::Ref<LabUploadPopup> _uploadPopup;
    Engine::Ref<MessagePopup> _messagePopup;
    Engine::Ref<LabSelectPopup> _selectPopup;
    Engine::Ref<TemporaryFumenPopup> _fumenPopup;
    std::shared_ptr<const SimpleMessage> _uploadSuccessMessage;
    std::shared_ptr<const SimpleMessage> _uploadFailedMessage;
    std::shared_ptr<const SimpleMessage> _failedDeleteTemporaryMesssage;
    std::shared_ptr<const SimpleMessage> _successDeleteTemporaryMessage;
    /// The pattern of the question: {0} is the song's title, {1} the draft's number of notes.
    std::shared_ptr<const SimpleMessage> _confirmDeleteTemporaryMessage;
    std::shared_ptr<const SimpleMessage> _failedGetRecordMessage;

    Engine::Subject<EvaluatedFumen> _onSelect{*this};
    Engine::Subject<Record<IncompleteEditFumen>> _onEnterEdit{*this};
    Engine::Subject<Record<Music>> _onEnterEditNew{*this};
    Engine::Subject<> _onPublish{*this};
};

}  // namespace Zentile
