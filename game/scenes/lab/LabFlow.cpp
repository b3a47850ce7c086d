/*
 * Connects the Lab scene's pages to work that needs the network, the scene lock or a change of
 * scene. Start sets the mode, subscribes to the pages' events and launches Begin, which loads the
 * chart records and goes to a reboot on a network failure. New, resumed and quoted charts converge
 * on EnterEditor, which takes the lock itself and downloads audio where needed. Deletion instead
 * starts with the lock already held, then refreshes the author, home, ranking and search pages.
 * Both paths that fetch a ranking pass it through PlayableRecords.
 */
#include "scenes/lab/LabFlow.h"

#include "audio/songs/SoundAssetPool.h"
#include "audio/songs/SoundDownloadWork.h"
#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "engine/content/Registration.h"
#include "net/NetworkResponseException.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lab/LabRules.h"
#include "ui/ChangeScene.h"
#include "ui/ConfirmedDownload.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {

using namespace Engine;
namespace Lab = GameRequest::Lab;

namespace {

const Registration<LabFlow> registration;

// Keeps the server's order and drops charts whose song cannot be played now: of three ranked
// charts whose second has such a song, the first and third remain. The list shown can therefore be
// shorter than the reply.
std::vector<LabRanking::Record> PlayableRecords(const std::vector<Lab::RankedFumen>& ranking) {
    std::vector<LabRanking::Record> records;
    for (const auto& [chart, evaluation, count] : ranking) {
        if (LabRules::IsPlayableNow(MusicRecords::Get(chart->Music)))
            records.push_back({chart, evaluation, count});
    }
    return records;
}

}  // namespace

void LabFlow::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Optional("modeHolder", _modeHolder);
    fields.Optional("fumenPopup", _fumenPopup);
    fields.Required("homeView", _homeView);
    fields.Required("searchView", _searchView);
    fields.Optional("rankingView", _rankingView);
    fields.Optional("authorView", _authorView);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("messagePopup", _messagePopup);
    fields.Required("downloadConfirmPopup", _downloadConfirmPopup);
    fields.Required("downloadPopup", _downloadPopup);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("confirmDeleteFumenPopup", _confirmDeleteFumenPopup);
    fields.Required("notifyDeleteFumenPopup", _notifyDeleteFumenPopup);
    fields.Required("downloadConfirmMessage", _downloadConfirmMessage);
    fields.Required("shortageStorageMessage", _shortageStorageMessage);
    fields.Required("failedDownloadMessage", _failedDownloadMessage);
    fields.Required("invalidMusicMessage", _invalidMusicMessage);
    fields.Required("exceedLimitTemporaryMessage", _exceedLimitTemporaryMessage);
    fields.Required("failedGetRankingMessage", _failedGetRankingMessage);
}

void LabFlow::Start() {
    _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    Listen();
    Begin();
}

void LabFlow::Listen() {
    using Chart = Record<FumenSpecification>;
    _rankingView->OnChangeRanking().Subscribe(*this, [this](RankingOption option) {
        return RebootOnServerError(_errorMessagePopup, LoadRanking(option));
    });
    _fumenPopup->OnRequestEnterEdit().Subscribe(*this, [this](const Chart& chart) { return Quote(chart); });
    // Delete takes no lock of its own; this wrapper holds it from the confirmation to the final
    // notice.
    _fumenPopup->OnRequestDelete().Subscribe(*this, [this](const Chart& chart) {
        return RunUnderLock(_mutex, _errorMessagePopup, [this, chart] { return Delete(chart); });
    });
    _homeView->OnEnterEdit().Subscribe(
        *this, [this](const Record<IncompleteEditFumen>& draft) { return ContinueDraft(draft); });
    // The ranking is fetched when the player next looks at it. Now, its failure would read as the upload's.
    _homeView->OnPublish().Subscribe(*this, [this] { _rankingView->Outdate(); });
    _homeView->OnEnterEditNew().Subscribe(*this,
                                          [this](const Record<Music>& song) { return BeginChart(song); });
}

Task<> LabFlow::Begin() {
    const auto failure = co_await FailureOf<Net::NetworkResponseException>(Prepare());
    if (!failure) co_return;
    // The lock is taken only once loading has failed and is kept until the message and reboot step
    // end, so EnterEditor turns requests away meanwhile.
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    co_await ShowThenReboot(_errorMessagePopup, failure->Message);
}

Task<> LabFlow::Prepare() {
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    co_await SystemContext::Reserve(ActivityScene::Edit);
    co_await FumenRecords::Reload();
    _homeView->Reset();
}

Task<> LabFlow::BeginChart(Record<Music> song) {
    // A new chart will need a draft slot, so the limit is checked before anything else.
    // ContinueDraft skips this check because its draft already holds a slot.
    if (!co_await HasRoomForDraft()) co_return;
    Request::EditCommand command;
    command.Mode = EditEntryCommand::Select;
    command.EditSource = FumenRecords::GetEditSource(song->Identifier);
    co_await EnterEditor(song, command);
}

Task<> LabFlow::ContinueDraft(Record<IncompleteEditFumen> draft) {
    const Record<Music> song = MusicRecords::Get(draft->Music);
    // A draft whose song has no valid record is not opened, and the player is told why. The
    // message takes the lock here because EnterEditor, which would otherwise take it, is not
    // reached.
    if (!IdentifiableExtend::IsValid(song)) {
        return RunUnderLock(_mutex, _errorMessagePopup,
                            [this] { return ShowFailure(_errorMessagePopup, TextOf(_invalidMusicMessage)); });
    }
    return EnterEditor(song, {.Mode = EditEntryCommand::Temporary, .Temporary = draft});
}

Task<> LabFlow::Quote(Record<FumenSpecification> chart) {
    if (!co_await HasRoomForDraft()) co_return;
    const Record<Music> song = MusicRecords::Get(chart->Music);
    const Request::EditCommand command{
        .Mode = EditEntryCommand::Quate, .Fumen = chart, .Cited = chart->Identifier};
    if (IdentifiableExtend::IsValid(song)) co_await EnterEditor(song, command);
}

Task<bool> LabFlow::HasRoomForDraft() {
    // The count must stay below the limit, since the new draft adds one: with a limit of 10, nine
    // drafts pass and ten open the message.
    if (std::ssize(LabRules::UsableDrafts()) < LabRules::kDraftLimit) co_return true;
    co_await _messagePopup->Open(TextOf(_exceedLimitTemporaryMessage));
    co_return false;
}

Task<> LabFlow::EnterEditor(Record<Music> song, Request::EditCommand command) {
    // Lock alone would make a second tap wait and then enter the editor after the first had
    // finished. Testing first drops such a request instead. The lock is then held through the
    // download and the scene change.
    if (LockGuard::IsLocked(_mutex)) co_return;
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    if (SystemContext::CurrentMode() == ActivityMode::Plus && MusicSupport::IsDownloadable(song)) {
        if (!co_await DownloadMusic(song)) co_return;
    }
    const auto forward = [command]() -> Task<> { return SystemContext::Forward(command); };
    co_await ChangeScene(nullptr, forward);
}

Task<bool> LabFlow::DownloadMusic(Record<Music> song) {
    if (SoundAssetPool::IsDownloaded(song)) co_return true;
    const auto work = std::make_shared<SoundDownloadWork>(RecordList<Music>{song});
    if (work->Count() < 1) co_return true;

    const ConfirmedDownload download{.messageDialoguePopup = _downloadConfirmPopup,
                                     .downloadPopup = _downloadPopup,
                                     .messagePopup = _messagePopup,
                                     .errorMessagePopup = _messagePopup,
                                     .downloadConfirmMessage = _downloadConfirmMessage,
                                     .shortageStorageMessage = _shortageStorageMessage,
                                     .failedDownloadMessage = _failedDownloadMessage};
    co_return co_await download.Run(work) == ConfirmedDownload::Outcome::Succeeded;
}

Task<> LabFlow::LoadRanking(RankingOption option) {
    const auto reply = co_await _loadingPopup->During(Lab::GetRankSeqInfo(option.category, option.range));
    // On failure the view keeps the items it had and a message is shown. RefreshAfterDeletion
    // treats the same failure as cause for a reboot.
    if (reply.IsSuccess()) co_return _rankingView->SetItems(PlayableRecords(reply.Contents));
    co_await ShowFailure(_errorMessagePopup, MessageFor(reply, _failedGetRankingMessage));
}

Task<> LabFlow::Delete(Record<FumenSpecification> chart) {
    if (!IdentifiableExtend::IsValid(chart)) co_return;
    if (!co_await _confirmDeleteFumenPopup->Open()) co_return;

    // Held across the request, the record reload and the page refresh, so the player sees one
    // unbroken wait.
    Subscription loading = _loadingPopup->OpenWhileHeld();
    const auto reply = co_await RefreshAfter(Lab::DeleteSeq(chart->Identifier), {FumenRecords::Reload});
    if (!reply.IsSuccess()) co_return co_await ShowFailure(_errorMessagePopup, reply.Message);
    _fumenPopup->SetDeletable(false);
    _fumenPopup->Close();
    _authorView->Remove(chart->Identifier);
    if (!co_await RefreshAfterDeletion()) co_return;
    // Frees the loading popup before the notice opens; otherwise it would stay up until the notice
    // was done.
    loading = {};
    co_await _notifyDeleteFumenPopup->Open();
}

Task<bool> LabFlow::RefreshAfterDeletion() {
    _homeView->Reset();
    // Asks again for the category and date now shown, so the player's choice survives. The request
    // needs no loading popup of its own because Delete already holds one.
    const auto ranking = co_await Lab::GetRankSeqInfo(_rankingView->Category(), _rankingView->Date());
    if (!ranking.IsSuccess()) {
        co_await ShowThenReboot(_errorMessagePopup, ranking.Message);
        co_return false;
    }
    _rankingView->SetItems(PlayableRecords(ranking.Contents));
    // Search results are emptied instead of requested again, so the deleted chart does not linger
    // in them.
    _searchView->Clear();
    co_return true;
}

}  // namespace Zentile
