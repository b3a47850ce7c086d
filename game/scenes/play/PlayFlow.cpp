/*
 * Takes one play from the command that entered the scene to the scene that follows. Run reads the
 * command into `_play`, checks the session and wires the listeners, then awaits PlayThrough, whose
 * steps each start once the one before is done. The interruptions hold a reference to the same
 * `_play`, so a session replaced here is the one they see. A stored copy of the play is written
 * when the song ends and removed once the result has been submitted.
 */
#include "scenes/play/PlayFlow.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "engine/content/Registration.h"
#include "net/api/Stage.h"
#include "records/local/PlaySessionCache.h"
#include "shared/playing/flow/PlayExits.h"
#include "shared/results/flow/Submission.h"

namespace Zentile {

using namespace Engine;
namespace Stage = GameRequest::Stage;

namespace {
const Registration<PlayFlow> registration;
}

void PlayFlow::Describe(Fields& fields) {
    _overlays.Describe(fields);
    _stage.Describe(fields);
    _interruptions.Describe(fields);
    _result.Describe(fields);
    _requests.Describe(fields);
    fields.Required("modeHolder", _modeHolder);
    fields.Required("startPopup", _startPopup);
    fields.Required("missionPopup", _missionPopup);
    fields.Required("invaildSessionMessage", _invaildSessionMessage);
}

Task<> PlayFlow::Run() {
    ReadCommand();
    // A play that is resumed at the title comes from neither mode, but only Plus has unlimited ones.
    const bool isPlus = _suspended && _play.playMode == MusicPlayCategory::Unlimited;
    _modeHolder->SetCurrentMode(isPlus ? ActivityMode::Plus : SystemContext::CurrentMode());
    _result.Configure();
    _stage.Configure(*this);
    // On false the flow ends before a listener is wired, so nothing reacts to a pause or a lost
    // focus in a scene that does not go on.
    if (!co_await _stage.CheckSession()) co_return;

    _requests.Wire(*this);
    // Wired before the song loads, so a lost focus is already heard then; it stores nothing until
    // the first count-in.
    _interruptions.Wire(*this, _suspended);
    _stage.FollowWithGraph(*this);
    co_await _overlays.AbortOnError(Submission::LeaveWhenRefused(_play, _overlays, PlayThrough()));
}

void PlayFlow::ReadCommand() {
    const auto command = SystemContext::CurrentCommand().Arguments<Request::PlayCommand>();
    _play.Begin(command.Fumen, command.Session, command.PlayCategory);
    _suspended = command.IsResume;
}

Task<> PlayFlow::PlayThrough() {
    if (!co_await Load()) co_return;
    // A play restored at its end has nothing left to count in. It goes straight on to the
    // submission of its result.
    if (!_stage.Session()->IsOnEndPosition()) co_await _interruptions.CountInAndPlay(_startPopup);
    co_await _stage.PlayToEnd();
    // Until the server has taken the result, the play can be resumed here.
    _stage.Store();

    const Rewards rewards = co_await Submission::Await(_overlays, Submit());
    co_await _requests.PrepareSharing(*this);
    // The choice is taken here but carried out by Leave, after the rewards have been shown.
    const NextStep next = co_await ShowResult(rewards);
    co_await HandOutRewards(rewards);
    co_await Leave(next);
}

Task<bool> PlayFlow::Load() {
    BackSoundEngine::Stop();
    _overlays.sceneShutter->Open();
    co_await _stage.ShowSong();
    co_await _requests.LoadFavoriteState();
    // The order matters: a start position is sought only in a stage that has loaded. On false
    // PlayThrough stops too, and nothing is submitted.
    if (!co_await _stage.Load() || !co_await GoToStartPosition()) co_return false;
    _overlays.sceneShutter->Close();
    co_return true;
}

Task<bool> PlayFlow::GoToStartPosition() {
    // Both are needed. A resumed play without a stored copy starts like a new one, and a new play
    // ignores a copy.
    const bool isRecoverable = _suspended && PlaySessionCache::Contains(_play.session);
    if (!isRecoverable) {
        _stage.Session()->ShowStartPositionSuggest();
        co_return true;
    }
    const PlaySessionCache::Cache stored = PlaySessionCache::Get(_play.session);
    if (_stage.Restore(stored.PlaybackPosition, stored.Judgements)) co_return true;
    co_await PlayExits::GiveUp(_play, _overlays, TextOf(_invaildSessionMessage));
    co_return false;
}

Task<PlayFlow::Rewards> PlayFlow::Submit() {
    // A cancel without a reply may have closed the session on the server, so a session is obtained
    // before the result is sent.
    if (_interruptions.IsSessionInDoubt()) co_await Reopen();
    // The request reads `_play` when it is built, and so carries the session that Reopen may have
    // just put there.
    const Rewards rewards = co_await Submission::Start<Stage::PlayReward>(_overlays, [this] {
        return Stage::Result(_play.session, *_play.fumen, _play.playResult, _play.judgements);
    });
    // Removed only after the submission has returned; until then a restart can still resume the
    // play at its result.
    PlaySessionCache::Remove(_play.session);
    co_await _requests.LoadAdvertOffer();
    co_return rewards;
}

Task<> PlayFlow::Reopen() {
    const SerializableGuid session = co_await RepeatUntilGranted(
        [this] {
            return Stage::StartStage(_play.music->Identifier, _play.fumen->Identifier,
                                     GameRequest::EntryModeOf(_play.playMode));
        },
        [this](const auto& reply) { return Submission::ReportFailure(_overlays, reply.Message); });
    // The copy is removed under the old session before the new one is stored. If both are the
    // same, the reverse order would delete the copy just written.
    PlaySessionCache::Remove(_play.session);
    _play.session = session;
    _stage.Store();
}

Task<PlayFlow::NextStep> PlayFlow::ShowResult(Rewards rewards) {
    Debug::Log("[Play Flow] Start Play Result Effect");
    const bool wasShown = co_await _result.PlayEffect();
    if (wasShown && !rewards->UpdatedMissions.empty()) _missionPopup->Open(rewards->UpdatedMissions);
    _result.ShowNewRecord();
    Debug::Log("Play Flow] Open Control Area");
    co_return co_await _result.AskForNextStep();
}

Task<> PlayFlow::HandOutRewards(Rewards rewards) {
    _play.Register(rewards->PlayDate);
    std::optional<BonusRewards> shared;
    // An empty list is passed on as no value at all.
    if (!rewards->CooperationBonusRewards.empty()) shared = rewards->CooperationBonusRewards;
    co_await _result.ShowRewards(rewards->AcquisitionGrowth, rewards->ItemDrops, std::move(shared));
    if (rewards->IsDisplayableReview) co_await _result.AskForReview();
}

Task<> PlayFlow::Leave(NextStep next) {
    _missionPopup->SetTouchable(false);
    // Held until this coroutine ends, and so during the whole way out.
    const MutexLock lock = co_await LockGuard::Lock(_overlays.mutex);
    // When the retry answers false, the scene is left as if the player had not asked for one.
    if (next == NextStep::Retry && co_await PlayExits::Retry(_play, _overlays)) co_return;
    co_await (_suspended ? PlayExits::GoHome() : PlayExits::BackAfterResult(_play));
}

}  // namespace Zentile
