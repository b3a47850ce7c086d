/*
 * Runs the optional actions of a result screen: favourite, level vote, advert bonus and sharing.
 * Wiring connects the buttons to coroutines, which talk to the server and report through the
 * shared popups; separate loading steps decide which offers are lit. The advert path is the
 * longest: it holds the shared mutex from the confirmation to the last message, and keeps the
 * loading popup open across several methods. Subscriptions are tied to the flow's lifetime, while
 * the play and overlays are references that must outlive this object.
 */
#include "shared/results/flow/ResultRequests.h"

#include "assets/AssetLoader.h"
#include "core/scene/LockGuard.h"
#include "core/sound/BackSoundEngine.h"
#include "engine/content/Fields.h"
#include "net/api/LabLists.h"
#include "net/api/Video.h"
#include "records/RefreshLater.h"
#include "records/player/PlayerProperty.h"
#include "services/adverts/AdvertOffers.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/RepeatUntilGranted.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {
namespace {

using namespace Engine;
namespace Lab = GameRequest::Lab;
namespace Video = GameRequest::Video;

/// Whether the chart can still be made a favourite; false also when the server does not tell.
Task<bool> CanBecomeFavorite(std::string fumen) {
    // A count of 0 means that the chart is not a favourite yet; a failed request gives false as
    // well, so the button is not lit on a guess.
    const Net::Response<int> like = co_await Lab::CheckLikeSeq(fumen);
    co_return like.IsSuccess() && like.Contents == 0;
}

}  // namespace

void ResultRequests::Describe(Fields& fields) {
    fields.Optional("favoriteButton", _favoriteButton);
    fields.Optional("voteLevelButton", _voteLevelButton);
    fields.Optional("editLevelPopup", _editLevelPopup);
    fields.Required("succeededVoteMessage", _succeededVoteMessage);
    fields.Optional("chanceRewardRequest", _chanceRewardRequest);
    fields.Required("chanceTimeConfirmPopup", _chanceTimeConfirmPopup);
    fields.Required("moviePopup", _moviePopup);
    fields.Required("confirmRetryProcessPopup", _confirmRetryProcessPopup);
    fields.Required("giftPopup", _giftPopup);
    fields.Required("movieSuccessMessage", _movieSuccessMessage);
    fields.Required("movieFailedMessage", _movieFailedMessage);
    fields.Optional("shareResultButton", _shareResultButton);
    fields.Required("resultShareConnector", _resultShareConnector);
}

void ResultRequests::Wire(Lifetime& flow) {
    // The two branches exclude each other: an official chart has its buttons hidden and gets no
    // handlers at all.
    if (IsOfficial()) {
        if (_voteLevelButton) _voteLevelButton->GetObject().SetActive(false);
        if (_favoriteButton) _favoriteButton->GetObject().SetActive(false);
    } else {
        _voteLevelButton->OnClick().Subscribe(flow, [this] { return _overlays.AbortOnError(VoteLevel()); });
        // Whatever becomes of a favourite, the player goes on with the result.
        _favoriteButton->OnActiveClick().Subscribe(flow, [this] { return FailureOf(MarkFavorite()); });
    }
    // Requests that come while the mutex is held are dropped rather than queued, so a second press
    // cannot start another advert after the first.
    _chanceRewardRequest->OnRequest()
        .Filter(LockGuard::WhileUnlocked(_overlays.mutex))
        .Subscribe(flow, [this] { return _overlays.AbortOnError(OfferAdvertBonus()); });
}

Task<> ResultRequests::LoadFavoriteState() const {
    if (IsOfficial() || !_favoriteButton) co_return;
    const bool isOffered = co_await CanBecomeFavorite(_play.fumen->Identifier);
    _favoriteButton->SetState(isOffered);
}

Task<> ResultRequests::MarkFavorite() const {
    // Without a reply the button stays as it is, to be pressed again.
    if (!(co_await Lab::LikeSeq(_play.fumen->Identifier)).IsSuccess()) co_return;
    // The server is asked again instead of assuming the new state. As a failed check also reads as
    // false, the button goes dark in that case too, though the favourite itself has been accepted.
    if (!co_await CanBecomeFavorite(_play.fumen->Identifier)) _favoriteButton->SetState(false);
}

Task<> ResultRequests::VoteLevel() const {
    // The earlier vote is fetched under the loading popup, so that a slow answer cannot open the question
    // twice or over the rewards.
    const auto earlier =
        co_await _overlays.loadingPopup->During(Lab::CheckEvalLevelSeq(_play.fumen->Identifier));
    if (!earlier.IsSuccess()) co_return co_await ShowFailure(_overlays.errorMessagePopup, earlier.Message);
    if (!_editLevelPopup) co_return;
    // The popup starts from the earlier vote, and an empty answer means that the player backed
    // out, so nothing is sent.
    const std::optional<int> level = co_await _editLevelPopup->Open(earlier.Contents);
    if (!level) co_return;

    const auto vote =
        co_await _overlays.loadingPopup->During(Lab::EvalLevelSeq(_play.fumen->Identifier, *level));
    if (!vote.IsSuccess()) co_return co_await ShowFailure(_overlays.errorMessagePopup, vote.Message);
    co_await _overlays.messagePopup->Open(TextOf(_succeededVoteMessage));
}

Task<> ResultRequests::LoadAdvertOffer() const {
    if (!_chanceRewardRequest) co_return;
    const auto offers = co_await AdvertOffers(_play.session);
    // The offer follows the server's flag both ways: it is switched off as well as on.
    _chanceRewardRequest->SetActive(offers.IsValidPromoteReward);
}

Task<> ResultRequests::OfferAdvertBonus() const {
    // The lock lives until the coroutine ends, and so covers each early return below as well as
    // the popups.
    const MutexLock lock = co_await LockGuard::Lock(_overlays.mutex);
    if (!co_await _chanceTimeConfirmPopup->Open(BonusKind::Reward)) co_return;
    if (!co_await ShowAdvert()) co_return;
    // The bonus is claimed before the player's data is refreshed, so that the refresh can bring in
    // what was granted.
    co_await ClaimAdvertBonus();
    co_await RefreshNowOrLater({PlayerProperty::Reset});
    // Closes the popup that ShowAdvert opened and left open on success; its failing paths have
    // closed it already.
    _overlays.loadingPopup->Close();
    co_await _overlays.messagePopup->Open(TextOf(_movieSuccessMessage));
    // The offer is withdrawn only after the claim has gone through, so a cancelled or unfinished
    // advert leaves it in place.
    _chanceRewardRequest->SetActive(false);
    _giftPopup->SetAcquiredBonus(true);
}

Task<bool> ResultRequests::ShowAdvert() const {
    _overlays.loadingPopup->Open();
    const auto advert = co_await Video::GetAdList(AdvertiseMode::PromoteGift);
    // A successful reply without an advert is treated like a failed one. The loading popup closes
    // first, so that it does not stay up with the error.
    if (!advert.IsSuccess() || !advert.Contents) {
        _overlays.loadingPopup->Close();
        co_await ShowFailure(_overlays.errorMessagePopup, advert.Message);
        co_return false;
    }
    // The menu music gives way to the movie, and comes back whatever the outcome was.
    BackSoundEngine::Stop();
    const AdvertiseMoviePopup::Outcome reward =
        co_await _moviePopup->Open(*advert.Contents, AdvertiseCategory::G);
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    if (reward) co_return true;

    _overlays.loadingPopup->Close();
    co_await _overlays.messagePopup->Open(TextOf(_movieFailedMessage));
    co_return false;
}

Task<> ResultRequests::ClaimAdvertBonus() const {
    // The request is passed as a function, not as a running task, because each new try has to send
    // it afresh. The popup is opened between tries.
    co_await RepeatUntilGranted([this] { return Video::GetRewardsBonus(_play.session); },
                                [this](const auto&) { return _confirmRetryProcessPopup->Open(); });
}

Task<> ResultRequests::PrepareSharing(Lifetime& flow) const {
    if (!_shareResultButton) co_return;
    auto loaded = co_await Baskel::AssetLoader::LoadAssetAsync<Sprite>(_play.marker->BannerPath());
    // Binds the loaded sprite to the flow's lifetime. The click handler keeps a copy of the
    // pointer, so the banner is loaded once for any number of shares.
    const std::shared_ptr<Sprite> banner = Baskel::BindTo(std::move(loaded), flow);
    _shareResultButton->OnClick().Subscribe(flow, [this, banner] { return Share(banner); });
}

Task<> ResultRequests::Share(std::shared_ptr<Sprite> banner) const {
    // A failure is turned into a value here, so a picture that cannot be written costs the player
    // an error message and not the result screen. The details go to the log, and the popup shows
    // the general error.
    const std::optional<TaskFailure> failure = co_await FailureOf(_resultShareConnector->Share(
        _play.music, _play.fumen, _play.sequence, std::move(banner), _play.playResult, _play.judgements));
    if (!failure) co_return;
    Log::Warning("The result cannot be shared: {}", failure->Message);
    co_await _overlays.errorMessagePopup->Open(_overlays.internalErrorTable->DefaultError());
}

}  // namespace Zentile
