/*
 * Runs the Lab's home page: it passes the player's choices on to listeners, and deletes and
 * uploads drafts in coroutines. Start wires the streams; those of the draft popup lead to
 * EditDraft, DeleteDraft and UploadDraft, the last two under one shared lock. UploadDraft measures
 * the draft once, then alternates between the form and Publish until the player cancels or the
 * chart is published. Publish deletes the draft and hands the new chart to Keep. The popup passes
 * ids, and the draft is looked up again for each action, so a row that is out of date does
 * nothing.
 */
#include "scenes/lab/home/LabHome.h"

#include "engine/base/Log.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "net/NetworkResponseException.h"
#include "net/api/LabLists.h"
#include "play/analysis/FumenCheckerExtension.h"
#include "play/analysis/MusicLevelAnalyzer.h"
#include "play/chart/FumenData.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lab/LabRules.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {

using namespace Engine;
namespace Lab = GameRequest::Lab;

namespace {

const Registration<LabHome> registration;

/// Deletes the draft, and gives false when that fails. A device that refuses is a failure like any other: it
/// must not cut an upload short.
bool TryToDelete(const SerializableGuid& draft) try {
    // A refusal that is returned and one that is thrown both reach the caller as false; the thrown
    // one is also logged.
    return FumenRecords::DeleteTemporary(draft);
} catch (const std::exception& error) {
    Log::Warning("A draft cannot be deleted: {}", error.what());
    return false;
}

Lab::Upload DescribeUpload(const IncompleteEditFumen& draft, int level, const LabUploadAnswer& form) {
    // Joins three sources: the draft itself, the player's profile and the form. The hold flag and
    // the attribute are worked out from the notes, not asked for: a single long note is enough to
    // make `hold` true.
    return {.music = draft.Music,
            .level = level,
            .citedFumenIdentifier = draft.CitedFumen,
            .authorName = PlayerProperty::Name(),
            .authorIdentifier = PlayerProperty::PlayerIdentifier(),
            .hold = !draft.Sequence->LongNotes().empty(),
            .title = form.title,
            .comment = form.comment,
            .quatable = form.quatable,
            .attribute = FumenCheckerExtension::GetAttribute(*draft.Sequence)};
}

}  // namespace

void LabHome::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("myListView", _myListView);
    fields.Optional("graphView", _graphView);
    fields.Required("createButton", _createButton);
    fields.Optional("editButton", _editButton);
    fields.Required("deleteConfirmPopup", _deleteConfirmPopup);
    fields.Required("deleteResultPopup", _deleteResultPopup);
    fields.Required("uploadPopup", _uploadPopup);
    fields.Required("messagePopup", _messagePopup);
    fields.Required("selectPopup", _selectPopup);
    fields.Optional("fumenPopup", _fumenPopup);
    fields.Required("uploadSuccessMessage", _uploadSuccessMessage);
    fields.Required("uploadFailedMessage", _uploadFailedMessage);
    fields.Required("failedDeleteTemporaryMesssage", _failedDeleteTemporaryMesssage);
    fields.Required("successDeleteTemporaryMessage", _successDeleteTemporaryMessage);
    fields.Required("confirmDeleteTemporaryMessage", _confirmDeleteTemporaryMessage);
    fields.Required("failedGetRecordMessage", _failedGetRecordMessage);
}

void LabHome::Start() {
    _selectPopup->OnSelect().Subscribe(*this,
                                       [this](const Record<Music>& song) { _onEnterEditNew.Emit(song); });
    _myListView->OnSelect().Subscribe(*this, [this](const EvaluatedFumen& chart) { _onSelect.Emit(chart); });
    if (_fumenPopup) ListenToDraftList();
    // An id of 0 asks the popup to select no song in advance.
    _createButton->OnClick().Subscribe(*this, [this] { _selectPopup->Open(0); });
    Reset();
}

void LabHome::ListenToDraftList() {
    _editButton->OnActiveClick().Subscribe(*this, [this] { _fumenPopup->Open(); });
    _fumenPopup->OnSelect().Subscribe(*this, [this](const SerializableGuid& id) { EditDraft(id); });
    _fumenPopup->OnUpload().Subscribe(*this, [this](const SerializableGuid& id) {
        // The id is captured by copy and taken by value in the coroutine, because the reference
        // given to this handler need not outlive the first wait.
        return RunUnderLock(_mutex, _errorMessagePopup, [this, id] { return UploadDraft(id); });
    });
    _fumenPopup->OnDelete().Subscribe(*this, [this](const SerializableGuid& id) {
        // Deleting takes the same lock as uploading, so a draft is not removed while it is being
        // sent.
        return RunUnderLock(_mutex, _errorMessagePopup, [this, id] { return DeleteDraft(id); });
    });
}

void LabHome::Reset() {
    if (_editButton) _editButton->SetState(!LabRules::UsableDrafts().empty());
}

void LabHome::EditDraft(const SerializableGuid& id) {
    const Record<IncompleteEditFumen> draft = LabRules::FindUsableDraft(id);
    if (!draft) return;
    // The popup closes before the draft is emitted, so listeners that open the editor find it
    // closed already.
    _fumenPopup->Close();
    _onEnterEdit.Emit(draft);
}

Task<> LabHome::DeleteDraft(SerializableGuid id) {
    const Record<IncompleteEditFumen> draft = LabRules::FindUsableDraft(id);
    if (!draft) co_return;
    const std::string question = Formatter::Format(TextOf(_confirmDeleteTemporaryMessage),
                                                   MusicRecords::Get(draft->Music)->DisplayOrientedTitle,
                                                   draft->Sequence->Notes().size());
    // The draft is still untouched here, so a refusal can simply return.
    if (!co_await _deleteConfirmPopup->Open(question)) co_return;
    // On failure the coroutine ends with the message, and neither Reset nor the success popup
    // follows.
    if (!TryToDelete(id))
        co_return co_await ShowFailure(_errorMessagePopup, TextOf(_failedDeleteTemporaryMesssage));
    Reset();
    co_await _deleteResultPopup->Open(TextOf(_successDeleteTemporaryMessage));
}

Task<> LabHome::UploadDraft(SerializableGuid id) {
    const Record<IncompleteEditFumen> draft = LabRules::FindUsableDraft(id);
    if (!draft) co_return;
    const int level = MusicLevelAnalyzer::CalculateLevel(*draft->Sequence);
    // The graph is made once and shared by the view and every try to upload, since the draft does
    // not change between tries.
    const auto graph = std::make_shared<const SequenceGraph>(*draft->Sequence);
    if (_graphView) _graphView->SetGraph(graph);

    LabUploadAnswer form = co_await _uploadPopup->Open(level, draft);
    // A cancelled form has a false `response`, which ends the loop before Publish is called. A
    // failed try gives false, and the form opens again with what the player typed: fail, then
    // succeed, means one Open, one OpenAgain and two calls of Publish.
    while (form.response && !co_await Publish(draft, DescribeUpload(*draft, level, form), graph))
        form = co_await _uploadPopup->OpenAgain();
    Reset();
}

Task<bool> LabHome::Publish(Record<IncompleteEditFumen> draft, Lab::Upload upload,
                            std::shared_ptr<const SequenceGraph> graph) {
    const Subscription loading = _loadingPopup->OpenWhileHeld();
    // The upload gets a bare pointer to the graph. The `graph` parameter of this coroutine owns it
    // and keeps it alive until the sending has ended.
    const auto sending = Lab::UploadSeq(std::move(upload), *draft->Sequence, graph.get());
    // The failure is handed back as a value here, so `sending.Result()` below is read only after
    // the request has gone through.
    if (const auto failure = co_await FailureOf(sending)) {
        // No further try can succeed before the player has signed in again.
        if (failure->Is<Net::NoPermissionConnectionException>()) std::rethrow_exception(failure->Thrown);
        co_await ShowFailure(_errorMessagePopup, MessageFor(*failure, TextOf(_uploadFailedMessage)));
        co_return false;
    }
    // The draft is the only copy, so it goes only for a reply that names the published chart.
    const Net::Response<Record<FumenSpecification>> published = sending.Result();
    // A reply can arrive and still be a refusal, or report success without a valid chart. Both
    // count as not published, and the draft stays.
    if (!published.IsSuccess() || !IdentifiableExtend::IsValid(published.Contents)) {
        co_await ShowFailure(_errorMessagePopup, MessageFor(published, _uploadFailedMessage));
        co_return false;
    }
    // From here on the chart is published, so listeners are told before the steps that may still
    // fail.
    _onPublish.Emit();
    TryToDelete(draft->Identifier);
    // A failure to refresh the lists is shown but does not change the result. Returning false
    // would reopen the form and send the same chart a second time.
    if (const auto failure = co_await FailureOf<Net::NetworkResponseException>(Keep(published.Contents)))
        co_await ShowFailure(_errorMessagePopup, failure->Message);
    co_return true;
}

Task<> LabHome::Keep(Record<FumenSpecification> published) {
    // The published chart is put into the my list first, and the records are reloaded after that,
    // so that the reload can bring it along.
    co_await RefreshAfter(Lab::SetMyList(published->Identifier), {FumenRecords::Reload}, [this] {
        return ShowFailure(_errorMessagePopup, TextOf(_failedGetRecordMessage));
    });
    // The draft popup is set here, since uploads are started only from its own stream.
    _fumenPopup->Close();
    co_await _messagePopup->Open(TextOf(_uploadSuccessMessage));
}

}  // namespace Zentile
