/*
 * Turns the pause button, the back key, a lost focus, quitting and broken audio into a pause menu,
 * a stored play or a way out. Button and back key only pause; the menu opens from the session's
 * OnPause, so both take the same path. Continue counts in again, while Exit and Retry first cancel
 * the session. `_isWorthStoring` decides whether Store writes, and `_isSessionInDoubt` tells the
 * flow to reopen the session before it submits.
 */
#include "scenes/play/PlayInterruptions.h"

#include "core/scene/LockGuard.h"
#include "engine/app/Application.h"
#include "engine/content/Fields.h"
#include "net/api/Stage.h"
#include "records/local/PlaySessionCache.h"
#include "shared/playing/flow/PlayExits.h"
#include "ui/AudioRouteChangeReceiver.h"
#include "ui/failure/ShowFailure.h"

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
    _song.Wire(flow);
    _cancelButton->OnClick().Subscribe(flow, [this] { _stage.Session()->Pause(); });
    _overlays.OnBack(flow.GetObject()).Subscribe(flow, [this] { _song.PauseIfPlaying(); });
    _stage.Session()->OnPause().Subscribe(flow, [this] { return _overlays.AbortOnError(RunPauseMenu()); });

    Application::Current().OnFocus().Subscribe(flow, [this](bool hasFocus) {
        // Only the loss stores; a regained focus neither stores nor continues the song.
        if (!hasFocus) Store();
    });
    Application::Current().OnQuit().Subscribe(flow, [this] { Store(); });
    AudioRouteChangeReceiver::OnInterruptedAudio()
        .Filter(LockGuard::WhileUnlocked(_overlays.mutex))
        .Subscribe(flow, [this] { return Interrupt(); });
}

Task<> PlayInterruptions::CountInAndPlay(Ref<PlayStartPopup> countIn) {
    // Set as soon as the method is called, before the count-in runs, so a focus lost during the
    // count-in already stores the play.
    _isWorthStoring = true;
    return _song.CountInAndPlay(countIn);
}

void PlayInterruptions::Store() const {
    if (_isWorthStoring) _stage.StoreUnlessEnded();
}

Task<> PlayInterruptions::Interrupt() {
    if (!_song.CanGoOn()) co_return;
    // Held through the abort, so a second interruption does not start another one.
    const MutexLock lock = co_await LockGuard::Lock(_overlays.mutex);
    _song.GiveUp();
    Store();
    co_await _overlays.Abort(TextOf(_interruptionPlayMessage));
}

Task<> PlayInterruptions::RunPauseMenu() {
    if (!_song.CanGoOn()) co_return;
    // Comes round again only when Retry answers false; the other choices end the menu.
    while (true) {
        const RestartPopupResponse choice = co_await _restartPopup->Open(_play.playMode);
        if (choice == RestartPopupResponse::Continue) co_return co_await CountInAndPlay(_restartEffectPopup);
        if (choice == RestartPopupResponse::Exit) co_return co_await Exit();
        if (co_await Retry()) co_return;
    }
}

Task<Net::Response<>> PlayInterruptions::CancelSession() {
    // Without a reply the session may stay open, and the title then offers to go on with it.
    Store();
    const auto cancelled = co_await _overlays.loadingPopup->During(GameRequest::Stage::Cancel(_play.session));
    if (cancelled.IsSuccess()) {
        // Cleared along with the copy. Otherwise the next lost focus or quit would write the
        // cancelled play back.
        _isWorthStoring = false;
        PlaySessionCache::Remove(_play.session);
    }
    co_return cancelled;
}

Task<> PlayInterruptions::Exit() {
    const Net::Response<> cancelled = co_await CancelSession();
    // On failure the stored copy stays, and the message is followed by a reboot.
    co_await (cancelled.IsSuccess() ? Leave() : ShowThenReboot(_overlays.messagePopup, cancelled.Message));
}

Task<bool> PlayInterruptions::Retry() {
    const Net::Response<> cancelled = co_await CancelSession();
    // The request may have reached the server or not. The play goes on, and the doubt is settled
    // when the result is submitted.
    if (cancelled.Result == Net::StatusCode::ConnectFailureWebException) {
        _isSessionInDoubt = true;
        co_await ShowFailure(_overlays.errorMessagePopup, TextOf(_overlays.serverNoResponseMessage));
        co_return false;
    }
    if (!cancelled.IsSuccess()) {
        co_await ShowThenReboot(_overlays.messagePopup, cancelled.Message);
        // True although no new try began: the reboot leaves the scene, so the menu must not open
        // again.
        co_return true;
    }
    const MutexLock lock = co_await LockGuard::Lock(_overlays.mutex);
    // The old session is already cancelled here, so a failed retry cannot return to the menu and
    // leaves the scene.
    if (!co_await PlayExits::Retry(_play, _overlays)) co_await Leave();
    co_return true;
}

Task<> PlayInterruptions::Leave() const {
    return _isResumed ? PlayExits::GoHome() : PlayExits::BackToSelection(_play);
}

}  // namespace Zentile
