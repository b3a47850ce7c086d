/*
 * Runs one logo from fade-in to fade-out as a single coroutine, which Close can shorten but does
 * not replace. Open resets the two groups, fades the contents in, waits on Hold, then fades
 * contents and background out and emits the end signal. Close cancels the token that Hold waits
 * on; Open catches that cancellation, so its closing steps still run.
 */
#include "scenes/entry/widgets/LogoPopup.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/motion/Tween.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "ui/failure/FailureOf.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<LogoPopup> registration;
}

void LogoPopup::Describe(Fields& fields) {
    fields.Beside("contents", _contents);
    fields.Required("background", _background);
    fields.Optional("cancel", _cancel);
    fields.Optional("focusHierarchy", _focusHierarchy);
    fields.Optional("awaitDuration", _awaitDuration);
}

Task<Unit> LogoPopup::Open() {
    if (_focusHierarchy) _focusHierarchy->Push(GetObject());
    SetInteractable(true);
    GetObject().SetActive(true);
    // Close leaves the source cancelled, so each opening takes a new one before Hold asks for its
    // token.
    _cancellation = {};
    ResetGroups();

    co_await Tween::Fade(*_contents, 1, kFadeDuration).Finished();
    // The failure is kept here and rethrown further down, so that the fade-out and the end signal
    // come first. A cancellation is dropped.
    const std::optional<TaskFailure> failure = co_await FailureOf(Hold());
    co_await Tween::Fade(*_contents, 0, kFadeDuration).Finished();
    co_await Tween::Fade(*_background, 0, kFadeDuration).Finished();

    GetObject().SetActive(false);
    _onEnd.Emit();
    SetInteractable(false);
    if (failure && !failure->Is<Cancelled>()) std::rethrow_exception(failure->Thrown);
    _focusHierarchy->Remove(GetObject());
    co_return Unit{};
}

void LogoPopup::Close() {
    _cancellation.Cancel();
    _contents->SetAlpha(0);
    _background->SetAlpha(0);
    SetInteractable(false);
}

Task<> LogoPopup::Hold() {
    // Whichever of these ends first ends the hold. Without a cancel button only the wait is left.
    std::vector<Task<>> ends{WaitSeconds(_awaitDuration, _cancellation.Token())};
    if (_cancel) ends.push_back(_cancel->OnClick().First());
    return Any(std::move(ends));
}

void LogoPopup::ResetGroups() {
    _contents->SetAlpha(0);
    _background->SetAlpha(1);
    CanvasGroupExtension::SetInteractable(_background, true);
}

void LogoPopup::SetInteractable(bool interactable) {
    CanvasGroupExtension::SetInteractable(_background, interactable);
    CanvasGroupExtension::SetInteractable(_contents, interactable);
}

}  // namespace Zentile
