/*
 * The play flag on the animator is the one record of whether a sequence runs. `Play` raises it,
 * and entering the end state leads to `Finish`, which gives back the focus, tells the end and only
 * then lowers the flag. `Stop` just jumps the animator to the end state, so a skip closes down by
 * the same path as a full run.
 */
#include "ui/motion/AnimationSequenceController.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<AnimationSequenceController> registration;
}

void AnimationSequenceController::Describe(Fields& fields) {
    fields.Beside("animator", _animator);
    fields.Optional("playFlagLabel", _playFlagLabel);
    fields.Optional("endStateLabel", _endStateLabel);
    fields.Optional("focusHierarchy", _focusHierarchy);
}

void AnimationSequenceController::Wake() {
    _animator->OnEntered(_endStateLabel).Subscribe(*this, [this] { Finish(); });
    _focusHierarchy->OnBackFor(GetObject()).Subscribe(*this, [this] { Stop(); });
}

void AnimationSequenceController::Play() {
    if (IsPlaying()) return;
    _animator->SetBool(_playFlagLabel, true);
    // A sequence that has not started would never give the focus back.
    if (!IsPlaying()) return;
    _focusHierarchy->Push(GetObject());
    _onBegin.Emit();
}

Task<> AnimationSequenceController::Execute() {
    Play();
    // The end is awaited whoever started the sequence, so a second caller shares the run under
    // way.
    if (IsPlaying()) co_await OnEnd().First();
}

void AnimationSequenceController::Stop() {
    if (IsPlaying()) _animator->Play(_endStateLabel);
}

void AnimationSequenceController::Finish() {
    _focusHierarchy->Remove(GetObject());
    _onEnd.Emit();
    _animator->SetBool(_playFlagLabel, false);
}

}  // namespace Zentile
