/*
 * Shows a festival and handles the player's entry into it. Start wires the popups, the button and
 * the list, then picks a festival from the records: Fill stores its id and songs and shows them,
 * or a separate task tells the player that there is none and leaves. Accepting the join popup
 * starts EnterOrReboot, which runs Enter and, inside it, SendEntry. Both halves rest on the event
 * id and the song list that Fill sets, and the rows find their songs by index in that list.
 */
#include "scenes/festival/EventFlow.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "net/NetworkResponseException.h"
#include "net/api/Festival.h"
#include "records/RefreshLater.h"
#include "records/community/FestivalRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/festival/EventMusicCard.h"
#include "ui/ChangeScene.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/IsRefusal.h"
#include "ui/failure/ShowFailure.h"
#include "ui/picture/BundleImage.h"
#include "ui/preview/MenuPreview.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<EventFlow> registration;

// Of several festivals held at once, the first in the order of the records is taken. The result is
// null when none is held.
Record<Festival::FumenCreateContent> FirstHeldFestival() {
    for (const auto& festival : FestivalRecords::FumenCreateContents()) {
        if (festival->Common->IsHolding()) return festival;
    }
    return nullptr;
}

}  // namespace

void EventFlow::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Optional("modeHolder", _modeHolder);
    fields.Required("joinPopup", _joinPopup);
    fields.Required("joinedPopup", _joinedPopup);
    fields.Optional("joinButton", _joinButton);
    fields.Optional("title", _title);
    fields.Optional("comments", _comments);
    fields.Optional("banner", _banner);
    fields.Required("period", _period);
    fields.Optional("musicList", _musicList);
    fields.Optional("previewPlayer", _previewPlayer);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("shutterPopup", _shutterPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("failedPlayPreviewMessage", _failedPlayPreviewMessage);
    fields.Required("failedEventEntryMessage", _failedEventEntryMessage);
    fields.Required("noEventMessage", _noEventMessage);
}

void EventFlow::Start() {
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    MenuPreview::SetUp(_previewPlayer, _errorMessagePopup, TextOf(_failedPlayPreviewMessage));
    _joinButton->OnActiveClick().Subscribe(*this, [this] { _joinPopup->Open(); });
    _joinPopup->OnAccept().Subscribe(*this, [this] { return EnterOrReboot(); });
    // The handlers are attached before Fill sets the row count, so that the rows created from then
    // on pass through Bind.
    _musicList->OnCreateItem().Subscribe(*this,
                                         [this](const ScrollableSelectableList::Item& row) { Bind(row); });
    _musicList->OnTapSelected().Subscribe(
        *this, [this](int row) { MenuPreview::Play(_previewPlayer, _festaivalTargets.at(row)); });

    // The shutter stays open as long as this local lives, so it covers the filling and lifts when
    // Start returns. The task for a missing festival is not awaited, and so does not keep it open.
    const Subscription shutter = _shutterPopup->OpenWhileHeld();
    if (const auto festival = FirstHeldFestival()) {
        Fill(*festival);
    } else {
        LeaveForLackOfFestival();
    }
}

void EventFlow::Fill(const Festival::FumenCreateContent& festival) {
    _eventId = festival.Identifier();
    Introduce(*festival.Common);
    // Row numbers count only the songs kept here. With targets 999 and 5, of which 999 is unknown,
    // the list has one row, and row 0 is song 5.
    for (const int id : festival.TargetMusics) {
        const Record<Music> song = MusicRecords::Get(id);
        if (IdentifiableExtend::IsValid(song)) _festaivalTargets.push_back(song);
    }
    if (_musicList) {
        _musicList->SetCount(std::ssize(_festaivalTargets));
        _musicList->SetSelected(-1);
    }
    if (_joinButton) _joinButton->SetState(!festival.IsEntry);
}

void EventFlow::Introduce(const Festival::Content& festival) {
    _title->SetText(festival.Title);
    _comments->SetText(festival.Comments);
    BundleImage::Show(_banner, festival.BannerPath);
    // A festival from 12 December 2025 to 9 February 2026 reads 2025/12/12～2026/2/9, without
    // leading zeros.
    _period->SetText(
        Formatter::Format("{0:yyyy/M/d}～{1:yyyy/M/d}", festival.BeginDateTime, festival.EndDateTime));
}

void EventFlow::Bind(const ScrollableSelectableList::Item& row) {
    const Ref<EventMusicCard> card = row.item->Get<EventMusicCard>();
    if (!card) return;
    const Record<Music> song = _festaivalTargets.at(row.index);
    // The subscription is tied to the row's item and not to the flow. The song is captured itself,
    // so the click does not look the index up again.
    card->OnSelect().Subscribe(*row.item, [this, song] { MenuPreview::Play(_previewPlayer, song); });
    card->SetTitle(song->DisplayOrientedTitle);
    card->SetArtist(song->DisplayOrientedArtist);
    BundleImage::Show(card->JacketImage(), song->PreviewJacketPath);
}

Task<> EventFlow::LeaveForLackOfFestival() {
    if (_joinButton) _joinButton->GetObject().SetActive(false);
    // Held until the scene change is through, so that whatever else takes this mutex has to wait
    // for the message and the departure.
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    co_await ShowFailure(_errorMessagePopup, TextOf(_noEventMessage));
    co_await ChangeScene(nullptr, []() -> Task<> { return SystemContext::Back(); });
}

Task<> EventFlow::EnterOrReboot() {
    // Enter runs without the lock, which is taken only to show the failure. The player is told of
    // a network failure and then rebooted; a plain refusal does not come this way, since Enter
    // deals with it.
    const auto failure = co_await FailureOf<Net::NetworkResponseException>(Enter());
    if (!failure) co_return;
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    co_await ShowThenReboot(_errorMessagePopup, failure->Message);
}

Task<> EventFlow::Enter() {
    // After a failed entry the button keeps its state, so the player can try again. It is switched
    // off only once the entry is known to have been made.
    if (!co_await _loadingPopup->During(SendEntry()))
        co_return co_await ShowFailure(_errorMessagePopup, TextOf(_failedEventEntryMessage));
    if (_joinButton) _joinButton->SetState(false);
    co_await _joinedPopup->Open();
}

Task<bool> EventFlow::SendEntry() {
    const auto reply = co_await GameRequest::Festival::EntryFumenCreateFestival(_eventId);
    if (IsRefusal(reply.Result)) co_return false;
    // A refusal has already returned above. For any other reply the details are refreshed before
    // the verdict, because the verdict reads them.
    co_await RefreshNowOrLater({FestivalRecords::UpdateDetails, MusicRecords::Reset});
    // The service may have taken the entry although no reply came.
    const Record<Festival::FumenCreateContent> festival = FestivalRecords::GetFumenCreate(_eventId);
    // A lost reply counts as an entry if the refreshed record says so, and as a failure if it does
    // not or if the record is gone. A successful reply counts even when the refresh has not come
    // through.
    co_return reply.IsSuccess() || (festival && festival->IsEntry);
}

}  // namespace Zentile
