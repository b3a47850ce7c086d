/*
 * Runs a match from the check of the session to the way out, as a chain of coroutines. `Run`
 * prepares and wires the parts, and `PlayMatch` then takes the steps in order: load, wait in the
 * room, play the song, exchange results, show them, collect the rewards and leave. The submission
 * to the server runs beside the showing of the results. `Guard` surrounds the chain while
 * `OnStalled` reacts from outside it, and `_hasFailed` decides which of the two ends the scene.
 */
#include "scenes/multiplay/MultiPlayFlow.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/sound/SoundVolumeProperty.h"
#include "core/util/Debug.h"
#include "engine/app/Application.h"
#include "engine/content/Registration.h"
#include "matching/protocol/MatchingException.h"
#include "records/local/PlaySessionCache.h"
#include "shared/playing/flow/PlayExits.h"
#include "shared/results/flow/Submission.h"
#include "ui/AudioRouteChangeReceiver.h"
#include "ui/failure/FailureOf.h"

namespace Zentile {
namespace {

using namespace Engine;
using GameRequest::Stage::MultiPlayReward;
using MatchingPlay::MatchingException;
using MatchingPlay::MultiPlayResult;

const Registration<MultiPlayFlow> registration;

/// Sends the play's result. A success without data counts as a failed try.
GameRequest::Reply<Record<MultiPlayReward>> SendResult(PlayContext play) {
    // `play` is a parameter by value, so the coroutine keeps its own copy while the request is
    // under way.
    auto reply =
        co_await GameRequest::Stage::ResultMulti(play.session, *play.fumen, play.playResult, play.judgements);
    // `CollectRewards` reads the reply's data without a check, so an accepted reply must not pass
    // without any.
    if (reply.IsAccepted() && !reply.HasData) reply.Result = Net::StatusCode::NoContent;
    co_return reply;
}

void LogResult(const MultiPlayResult& result) {
    Debug::Log("[Multi Play Game Flow] total score {} ({}/{})", result.TotalScore(), result.TotalBaseScore(),
               result.TotalBonusScore());
    for (const MatchingPlay::PlayerResult& record : result.Records) {
        Debug::Log("[Multi Play Game Flow] {}({}): {} ({}/{})", record.Player.Name,
                   record.Player.PlayerIdentifier, record.Result.TotalScore(), record.Result.BaseScore,
                   record.Result.BonusScore);
    }
}

void LogFailure(const MatchingException& error) {
    if (error.InnerException) Debug::LogError("{}", error.InnerException->Status.Detail);
    Debug::Log("[Multi Play Game Flow] Error on Matching System with {} ({})",
               NameOf(error.ErrorCode).value_or("?"), static_cast<int>(error.ErrorCode));
}

}  // namespace

void MultiPlayFlow::Describe(Fields& fields) {
    _overlays.Describe(fields);
    _stage.Describe(fields);
    _result.Describe(fields);
    _requests.Describe(fields);
    _room.Describe(fields);
    _live.Describe(fields);
    fields.Optional("modeHolder", _modeHolder);
    fields.Required("startPopup", _startPopup);
    fields.Optional("waitingMark", _waitingMark);
    fields.Optional("multiResultEffectControl", _multiResultEffectControl);
    fields.Optional("invalidOperationPopup", _invalidOperationPopup);
    fields.Required("multiPlayErrorTable", _multiPlayErrorTable);
    fields.Required("interruptionPlayMessage", _interruptionPlayMessage);
}

Task<> MultiPlayFlow::Run() {
    // Lives in the coroutine's frame, so the hub is cleared on the early return below and when an
    // exception ends the scene as well.
    const Subscription leavingTheHub([] { MatchingSystem::Clear(); });
    const auto command = SystemContext::CurrentCommand().Arguments<Request::MultiPlayCommand>();
    _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    _play.Begin(command.Fumen, command.Session, command.PlayCategory);
    _result.Configure();
    _multiResultEffectControl->SetAudioVolume(SoundVolumeProperty::SoundEffectVolume());
    _stage.Configure(*this);
    // Ends before anything is wired, so no stall can be answered for a scene that does not go on.
    if (!co_await _stage.CheckSession()) co_return;

    Wire();
    // The nesting sets who answers what. `Guard` is innermost and deals with the hub's errors and
    // with cancellation. What it rethrows reaches the handling of refusals and then the general
    // abort.
    co_await _overlays.AbortOnError(Submission::LeaveWhenRefused(_play, _overlays, Guard(PlayMatch())));
}

void MultiPlayFlow::Wire() {
    _requests.Wire(*this);
    _stage.FollowWithGraph(*this);
    _room.Wire(*this);
    _live.Wire(*this, _stage.Session());

    // The pause stands for the loss of focus, which on a desktop comes with every click into a partner's
    // window.
    const Stream<> paused = Application::Current().OnPause().Filter(std::identity()).WithoutValues();
    // Both sources lead to the same handling and differ only in the message. A stall that comes
    // while the mutex is locked is dropped, not kept for later: once `Leave` holds the lock, a
    // loss of focus no longer aborts.
    Merge(Merge(paused, MatchingSystem::OnError().WithoutValues()).Map([] { return Stall::Other; }),
          AudioRouteChangeReceiver::OnInterruptedAudio().Map([] { return Stall::AudioInterruption; }))
        .Filter(LockGuard::WhileUnlocked(_overlays.mutex))
        .Subscribe(*this, [this](Stall stall) { return OnStalled(stall); });

    if (_invalidOperationPopup)
        _overlays.OnBack(GetObject()).Subscribe(*this, [this] {
            // Once the match is decided there is nothing left to warn about, so the back button no
            // longer opens the popup.
            if (!MatchingSystem::TotalResult()) _invalidOperationPopup->Open();
        });
}

Task<> MultiPlayFlow::Guard(Task<> match) {
    // A `co_await` is not allowed inside a catch block, so the message is carried out of it and
    // the abort is awaited below.
    std::string message;
    try {
        co_return co_await match;
    } catch (const MatchingException& error) {
        // `exchange` returns the former value: the first failure finds false and goes on, and a
        // later one finds true and ends quietly.
        if (std::exchange(_hasFailed, true)) co_return;
        LogFailure(error);
        message = *ErrorTableSupport::Convert(_multiPlayErrorTable, error.ErrorCode);
    } catch (const Cancelled& cancelled) {
        if (std::exchange(_hasFailed, true)) co_return;
        Debug::Log("[Operation Canceled] {}", cancelled.what());
        message = _multiPlayErrorTable->DefaultError();
    } catch (const std::exception&) {
        // The flag is set before the rethrow, so a stall that arrives while the outer handlers are
        // at work does nothing.
        if (std::exchange(_hasFailed, true)) co_return;
        throw;
    }
    co_await _overlays.Abort(std::move(message));
}

Task<> MultiPlayFlow::OnStalled(Stall stall) {
    // The order of the two conditions matters. When the match is decided, the flag is not touched,
    // so a later failure in `Guard` is still told.
    if (MatchingSystem::TotalResult() || std::exchange(_hasFailed, true)) co_return;
    const bool isAudio = stall == Stall::AudioInterruption;
    Debug::Log("[Multi Play Game Flow] On stalled status unable to proceed. (interruption: {})", isAudio);
    _startPopup->Pause();
    _stage.Session()->Pause();
    _stage.StoreUnlessEnded();
    // Clearing the hub may make the match's pending waits fail, which `Guard` passes over because
    // the flag is already set. A failure of the clearing itself is caught here, so that the abort
    // below still follows.
    co_await _overlays.loadingPopup->During(FailureOf(MatchingSystem::Clear()));
    co_await _overlays.Abort(
        isAudio ? TextOf(_interruptionPlayMessage)
                : *ErrorTableSupport::Convert(_multiPlayErrorTable, MatchingPlay::ErrorCode::UserAbort));
}

Task<> MultiPlayFlow::PlayMatch() {
    // The flag is checked too, because a stall during loading sets it without ending this
    // coroutine.
    if (!co_await Load() || _hasFailed) co_return;
    BackSoundEngine::Play(BackgroundSound::Standby);
    co_await _room.Run();
    BackSoundEngine::Stop();
    co_await PlaySong();
    // Until the server has taken the result, the title can offer to bring it.
    _stage.Store();
    const MultiPlayResult matchResult = co_await AwaitMatchResult();

    // The lambda holds a copy of the play, so each try sends the same data whatever happens to
    // `_play` meanwhile. The task is awaited by both `FollowUp` and `CollectRewards`, which share
    // one submission.
    const Task<Reward> submission =
        Submission::Start<MultiPlayReward>(_overlays, [play = _play] { return SendResult(play); });
    // A failure of the submission is told when the rewards are due.
    FailureOf(FollowUp(submission));
    co_await _requests.PrepareSharing(*this);
    co_await ShowResults(matchResult);

    Debug::Log("[Multi Play Game Flow] Open Control Area");
    const PlayNextRequestTrigger::Request next = co_await _result.AskForNextStep();
    // The rewards wait for the player's choice, which gives the submission time to finish beside
    // the results.
    co_await CollectRewards(submission);
    co_await Leave(next);
}

Task<bool> MultiPlayFlow::Load() {
    BackSoundEngine::Stop();
    // Held until this coroutine ends, so it spans all the loading below, even when that fails.
    const Subscription shutter = _overlays.sceneShutter->OpenWhileHeld();
    co_await _requests.LoadFavoriteState();
    co_await _stage.ShowSong();
    co_return co_await _stage.Load();
}

Task<> MultiPlayFlow::PlaySong() {
    _stage.Session()->ShowStartPositionSuggest();
    _waitingMark->SetActive(true);
    co_await MatchingSystem::WaitStartRequest();
    _waitingMark->SetActive(false);

    _live.BeginCountIn();
    // The count-in lasts as long as this wait, and the song starts only after it.
    co_await _startPopup->Open();
    _live.BeginSong();
    _stage.Session()->Play();
    co_await _stage.PlayToEnd();
    _live.EndSong();
}

Task<MultiPlayResult> MultiPlayFlow::AwaitMatchResult() {
    _waitingMark->SetActive(true);
    // Hands over the player's own result and resumes with those of the whole match.
    MultiPlayResult result = co_await MatchingSystem::RegisterResult(_play.playResult);
    _waitingMark->SetActive(false);
    // The popup may have been opened while the others were waited for, and the decision makes it
    // pointless.
    if (_invalidOperationPopup) _invalidOperationPopup->Close();
    LogResult(result);
    co_return result;
}

Task<> MultiPlayFlow::FollowUp(Task<Reward> submission) const {
    // A failed submission throws here, so the stored play is not removed.
    co_await submission;
    PlaySessionCache::Remove(_play.session);
    co_await _requests.LoadAdvertOffer();
}

Task<> MultiPlayFlow::ShowResults(MultiPlayResult matchResult) {
    _live.BeginResult();
    Debug::Log("[Multi Play Game Flow] Start Play Result Effect");
    co_await _result.PlayEffect(matchResult);
    _result.ShowNewRecord();

    BackSoundEngine::Play(BackgroundSound::MainTheme);
    Debug::Log("[Multi Play Game Flow] Start Multi-Play Result Effect ");
    // The wait is skipped when `Play` returns false, as no effect has been started.
    if (_multiResultEffectControl && _multiResultEffectControl->Play(matchResult))
        co_await _multiResultEffectControl->WaitUntilFinished();
}

Task<> MultiPlayFlow::CollectRewards(Task<Reward> submission) {
    Debug::Log("[Multi Play Game Flow] Start Bonus Effect");
    const Reward rewards = co_await Submission::Await(_overlays, std::move(submission));
    _play.Register(rewards->PlayDate);
    co_await _result.ShowRewards(rewards->AcquisitionGrowth, rewards->Rewards,
                                 rewards->CooperationBonusRewards);
    if (rewards->IsDisplayableReview) co_await _result.AskForReview();
}

Task<> MultiPlayFlow::Leave(PlayNextRequestTrigger::Request next) {
    // Held until the scene has been left, which also keeps stalls from being answered meanwhile.
    const MutexLock lock = co_await LockGuard::Lock(_overlays.mutex);
    // When the player did not ask for a retry, or the retry returns false, the way back below is
    // taken.
    if (next == PlayNextRequestTrigger::Request::Retry && co_await PlayExits::Retry(_play, _overlays))
        co_return;
    co_await PlayExits::BackAfterResult(_play);
}

}  // namespace Zentile
