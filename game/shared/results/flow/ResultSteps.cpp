/*
 * Carries a play scene from the end of its chart to the next request: effect, new record, next or
 * retry, rewards and the question for a review. Each step is a separate coroutine or call that the
 * flow awaits in turn, and they share only the play's data and the overlays. Many views are
 * optional, and the steps that test for theirs return early with a neutral answer.
 */
#include "shared/results/flow/ResultSteps.h"

#include "core/sound/BackSoundEngine.h"
#include "core/sound/SoundVolumeProperty.h"
#include "engine/content/Fields.h"
#include "engine/outside/UrlOpener.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "net/api/Stage.h"
#include "records/player/PlayerProperty.h"
#include "ui/popup/play/StoreReviewer.h"

namespace Zentile {
namespace {

using namespace Engine;
using GameRequest::Stage::ReviewKind;
using NextStep = PlayNextRequestTrigger::Request;

Task<> OpenStoreReview() {
    // The store page is opened only as a fallback, when the review request returns false.
    if (co_await StoreReviewer::RequestReview()) co_return;
    UrlOpener::Current().Open(NetworkService::Service().PlatformStoreLink);
}

}  // namespace

void ResultSteps::Describe(Fields& fields) {
    fields.Optional("resultEffectControl", _resultEffectControl);
    fields.Optional("newRecordEffect", _newRecordEffect);
    fields.Optional("controlAreaPopup", _controlAreaPopup);
    fields.Optional("playNextTrigger", _playNextTrigger);
    fields.Required("giftPopup", _giftPopup);
    fields.Optional("reviewPopup", _reviewPopup);
    fields.Optional("webViewPopup", _webViewPopup);
}

void ResultSteps::Configure() const {
    _resultEffectControl->SetAudioVolume(SoundVolumeProperty::SoundEffectVolume());
    // Of the categories, only Unlimited offers a retry.
    _playNextTrigger->SetRetryable(_play.playMode == MusicPlayCategory::Unlimited);
}

Task<bool> ResultSteps::PlayEffect(std::optional<MatchingPlay::MultiPlayResult> multiResult) const {
    if (!_resultEffectControl) co_return false;
    _resultEffectControl->Play(_play.playResult, std::move(multiResult));
    co_await _resultEffectControl->WaitUntilFinished();
    co_return true;
}

void ResultSteps::ShowNewRecord() const {
    // Without an earlier result the best counts as 0, so a first score above 0 is a record. An
    // equal score is not one.
    const int best = _play.bestResult ? _play.bestResult->Result.Score() : 0;
    if (_play.playResult.Score() > best) _newRecordEffect->Play(_play.playResult.Score(), best);
}

Task<NextStep> ResultSteps::AskForNextStep() const {
    // Next is also the answer when the popup or the trigger is missing, so the flow can go on
    // without them.
    NextStep next = NextStep::Next;
    if (!_controlAreaPopup) co_return next;
    _controlAreaPopup->Open();
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    // Only the first request counts; the area is closed after it.
    if (_playNextTrigger) next = co_await _playNextTrigger->OnRequested().First();
    _controlAreaPopup->Close();
    co_return next;
}

Task<> ResultSteps::ShowRewards(LevelProperty growth, BoxRewards rewards,
                                std::optional<BonusRewards> bonusRewards) const {
    // The refresh stands before the category test because it is needed after each kind of play,
    // not just where gifts are shown.
    const bool isRefreshed = co_await _overlays.loadingPopup->During(PlayerProperty::Reset());
    if (_play.playMode != MusicPlayCategory::Arcade || !_giftPopup) co_return;
    // After a failed refresh the popup is given the level recorded before the play, from which it
    // can show the growth.
    if (!isRefreshed) _giftPopup->SetLevelBefore(_play.levelBefore);
    co_await _giftPopup->Open(_play.fumen, growth, std::move(rewards), std::move(bonusRewards));
}

Task<> ResultSteps::AskForReview() const {
    if (!_reviewPopup) co_return;
    const ReviewPopupResponse answer = co_await _reviewPopup->Open();
    // Close stands for any answer other than the two below.
    ReviewKind kind = ReviewKind::Close;
    if (answer == ReviewPopupResponse::Review) {
        // The store or support page is awaited first, so the server is told only after that step
        // has ended.
        co_await OpenStoreReview();
        kind = ReviewKind::Review;
    } else if (answer == ReviewPopupResponse::Contact) {
        co_await OpenSupportPage();
        kind = ReviewKind::Contact;
    }
    // Nobody waits for the reply: at worst the question comes again.
    GameRequest::Stage::SetReview(kind).IgnoreFailure();
}

Task<> ResultSteps::OpenSupportPage() const {
    if (!_webViewPopup) co_return;
    co_await _webViewPopup->Open(NetworkService::Service().SupportEntryPoint +
                                 "?player_id=" + Net::AccountFile::PlayerIdentifier());
}

}  // namespace Zentile
