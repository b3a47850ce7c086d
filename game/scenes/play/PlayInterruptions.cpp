#include "scenes/play/PlayInterruptions.h"

#include "audio/playback/TonwelEngine.h"
#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "engine/app/Application.h"
#include "engine/content/Fields.h"
#include "net/api/Stage.h"
#include "records/local/PlaySessionCache.h"
#include "shared/playing/flow/PlayExits.h"
#include "ui/AudioRouteChangeReceiver.h"
#include "ui/Guarded.h"

namespace Zentile {

using namespace Engine;

void PlayInterruptions::Describe(Fields& fields) {
    fields.Optional("cancelButton", _cancelButton);
    fields.Required("restartPopup", _restartPopup);
    fields.Required("restartEffectPopup", _restartEffectPopup);
    fields.Required("interruptionPlayMessage", _interruptionPlayMessage);
}

void PlayInterruptions::Wire(Component& flow, bool isResumed) {
    _isResumed = isResumed;
    _hasFocus = Application::Current().HasFocus();
    _cancelButton->OnClick().Subscribe(flow, [this] { _stage.Session()->Pause(); });
    _overlays.OnBack(flow.GetObject()).Subscribe(flow, [this] { PauseIfPlaying(); });
    _stage.Session()->OnPause().Subscribe(flow, [this] { return _overlays.AbortOnError(RunPauseMenu()); });

    Application::Current().OnFocus().Subscribe(flow, [this](bool hasFocus) { FollowFocus(hasFocus); });
    Application::Current().OnQuit().Subscribe(flow, [this] { Store(); });
    Tonwel::TonwelEngine::OnChangeAudioDevice().Subscribe(
        flow, [this](bool isPresent) { FollowSoundDevice(isPresent); });
    AudioRouteChangeReceiver::OnInterruptedAudio()
        .Filter(LockGuard::WhileUnlocked(_overlays.mutex))
        .Subscribe(flow, [this] { return Interrupt(); });
}

Task<> PlayInterruptions::CountInAndPlay(Ref<PlayStartPopup> countIn) {
    _isWorthStoring = true;
    _hasLostSoundDevice = false;
    co_await countIn->Open();
    if (_isInterrupted) co_return;
    _stage.Session()->Play();
    if (!_hasFocus || _hasLostSoundDevice) PauseIfPlaying();
}

void PlayInterruptions::PauseIfPlaying() const {
    if (_stage.Session()->IsPlaying()) _stage.Session()->Pause();
}

void PlayInterruptions::Store() const {
    if (_isWorthStoring) _stage.Store();
}

void PlayInterruptions::FollowFocus(bool hasFocus) {
    _hasFocus = hasFocus;
    if (hasFocus) return;
    PauseIfPlaying();
    Store();
}

void PlayInterruptions::FollowSoundDevice(bool isPresent) {
    if (isPresent) return;
    _hasLostSoundDevice = true;
    PauseIfPlaying();
}

Task<> PlayInterruptions::Interrupt() {
    if (_stage.Session()->IsOnEndPosition()) co_return;
    const MutexLock lock = co_await LockGuard::Lock(_overlays.mutex);
    _isInterrupted = true;
    PauseIfPlaying();
    Store();
    co_await _overlays.Abort(TextOf(_interruptionPlayMessage));
}

Task<> PlayInterruptions::RunPauseMenu() {
    // The session player also pauses at the chart's end.
    if (_stage.Session()->IsOnEndPosition() || _isInterrupted) co_return;
    while (true) {
        const RestartPopupResponse choice = co_await _restartPopup->Open(_play.playMode);
        if (choice == RestartPopupResponse::Continue) co_return co_await CountInAndPlay(_restartEffectPopup);
        if (choice == RestartPopupResponse::Exit) co_return co_await Exit();
        if (co_await Retry()) co_return;
    }
}

Task<Net::Response<>> PlayInterruptions::CancelSession() {
    const auto cancelled = co_await _overlays.loadingPopup->During(GameRequest::Stage::Cancel(_play.session));
    if (cancelled.IsSuccess()) {
        _isWorthStoring = false;
        PlaySessionCache::Remove(_play.session);
    }
    co_return cancelled;
}

Task<> PlayInterruptions::Exit() {
    const Net::Response<> cancelled = co_await CancelSession();
    co_await (cancelled.IsSuccess() ? Leave() : ShowThenReboot(_overlays.messagePopup, cancelled.Message));
}

Task<bool> PlayInterruptions::Retry() {
    const Net::Response<> cancelled = co_await CancelSession();
    if (cancelled.Result == Net::StatusCode::ConnectFailureWebException) {
        co_await _overlays.ShowRefusal(cancelled.Result, cancelled.Message);
        co_return false;
    }
    if (!cancelled.IsSuccess()) {
        co_await ShowThenReboot(_overlays.messagePopup, cancelled.Message);
        co_return true;
    }
    const MutexLock lock = co_await LockGuard::Lock(_overlays.mutex);
    if (!co_await PlayExits::Retry(_play, _overlays)) co_await Leave();
    co_return true;
}

Task<> PlayInterruptions::Leave() const {
    if (_isResumed) return SystemContext::Forward(ActivityScene::Home);
    return PlayExits::BackToSelection(_play);
}

}  // namespace Zentile
