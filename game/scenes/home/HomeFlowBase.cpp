/*
 * Turns taps and the back key into tasks around one shared mutex. A linked button hands the mutex
 * to `ChangeScene` along with its destination, and the quit question locks it for as long as it is
 * open. The filters in front of them read that same lock. Derived scenes call the linking and
 * wiring methods from their own start.
 */
#include "scenes/home/HomeFlowBase.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "engine/content/Fields.h"
#include "ui/ChangeScene.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/ShowFailure.h"
#include "ui/focus/PhysicalInpuDispatcher.h"

namespace Zentile {

using namespace Engine;

void HomeFlowBase::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Optional("modeHolder", _modeHolder);
    fields.Optional("exitConfirmDialogue", _exitConfirmDialogue);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("focusHierarchy", _focusHierarchy);
    fields.Required("unexpectedErrorMessage", _unexpectedErrorMessage);
}

void HomeFlowBase::Link(const Ref<Button>& button, WhileLocked whileLocked,
                        std::function<TransitionCommand()> destination) {
    if (!button) return;
    // The filter runs at the moment of the tap: with `Ignored` a tap under a held lock is dropped
    // for good, with `Waits` it goes on to `ChangeScene`.
    button->OnClick()
        .Filter([this, whileLocked] {
            return whileLocked == WhileLocked::Waits || LockGuard::IsUnlocked(_mutex);
        })
        .Subscribe(*this, [this, destination] {
            return ChangeScene(_mutex,
                               [destination]() -> Task<> { return SystemContext::Forward(destination()); });
        });
}

void HomeFlowBase::Link(const Ref<Button>& button, WhileLocked whileLocked, TransitionCommand destination) {
    Link(button, whileLocked, [destination] { return destination; });
}

void HomeFlowBase::WireBackKey() {
    // `AskToQuit` uses the dialogue unchecked, so without one the key must stay unwired.
    if (!_exitConfirmDialogue) return;
    PhysicalInpuDispatcher::GetBackTrigger().Filter([this] { return IsAtRest(); }).Subscribe(*this, [this] {
        return AskToQuit();
    });
}

bool HomeFlowBase::IsAtRest() const {
    return IsRunning() && LockGuard::IsUnlocked(_mutex) && _focusHierarchy->LeavesBackToScene();
}

void HomeFlowBase::Present() {
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    if (_modeHolder) _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
}

Task<> HomeFlowBase::RebootOnFailure(Task<> work) {
    // The exception arrives here as a value. A cancelled task ends quietly, without message or
    // reboot.
    const auto failure = co_await FailureOf(std::move(work));
    if (!failure || failure->Is<Cancelled>()) co_return;
    co_await ShowThenReboot(_errorMessagePopup, MessageFor(*failure, TextOf(_unexpectedErrorMessage)));
}

Task<> HomeFlowBase::AskToQuit() {
    // The lock is held while the dialogue is open, so `IsAtRest` is false and a second press
    // cannot ask again.
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    if (co_await _exitConfirmDialogue->Open()) co_await SystemContext::Exit();
}

}  // namespace Zentile
