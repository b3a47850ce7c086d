/*
 * Turns opening and closing into two changes, one on the focus stack and one of the animator's
 * play flag, and turns the animator's states back into streams. `Open` and `Close` do not wait for
 * the animation; `Execute` does, by awaiting those streams. The names of the flag and the states
 * are fields, so they can be matched to the animator.
 */
#include "ui/popup/Popup.h"

#include "engine/content/Registration.h"
#include "engine/motion/animator/Animator.h"
#include "engine/task/Waits.h"
#include "ui/focus/FocusHierarchyContextOperation.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<Popup> registration;
}

void Popup::Describe(Fields& fields) {
    fields.Optional("focusHierarchy", _focusHierarchy);
    fields.Optional("priority", _priority);
    fields.Optional("showOnAwake", _showOnAwake);
    fields.Optional("playFlagLabel", _playFlagLabel);
    fields.Optional("openState", _openState);
    fields.Optional("showState", _showState);
    fields.Optional("closeState", _closeState);
    fields.Optional("idleState", _idleState);
}

void Popup::AddNeeded(Object& object) {
    object.GetOrAdd<Animator>();
}

void Popup::Wake() {
    Animator& animator = GetAnimator();
    animator.OnEntered(_openState).Subscribe(*this, [this] { _onAppear.Emit(); });
    animator.OnEntered(_showState).Subscribe(*this, [this] { _onOpened.Emit(); });
    animator.OnEntered(_closeState).Subscribe(*this, [this] { _onClosed.Emit(); });
    animator.OnLeft(_closeState).Subscribe(*this, [this] { _onDisappear.Emit(); });
    _focusHierarchy->OnBackFor(GetObject()).Subscribe(*this, [this] { Close(); });

    if (_showOnAwake) {
        // This goes straight to the shown state; the flag must be set as well, since `IsVisible`
        // reads nothing else.
        animator.Play(_showState);
        animator.SetBool(_playFlagLabel, true);
    }
}

bool Popup::Open() {
    // The stack is asked first, so that a refusal leaves the flag untouched.
    if (HasEnded() || !FocusHierarchyContextOperation::Register(_focusHierarchy, GetObject(), _priority))
        return false;
    GetAnimator().SetBool(_playFlagLabel, true);
    return true;
}

bool Popup::Close() {
    FocusHierarchyContextOperation::Release(_focusHierarchy, GetObject());
    GetAnimator().SetBool(_playFlagLabel, false);
    return true;
}

Task<> Popup::Execute(double interval) {
    // Somebody may close the popup before it is fully shown, so either event ends this wait.
    if (GetAnimator().CurrentState() == _idleState && Open()) co_await Merge(OnOpened(), OnClosed()).First();
    co_await WaitSeconds(interval);

    // No closing begins for a popup that is closed already, or still closing from before.
    const bool beginsToClose = IsVisible() && GetAnimator().CurrentState() != _closeState;
    // `Close` clears the flag that `IsVisible` reads, so the check above has to come first.
    Close();
    if (beginsToClose) co_await OnClosed().First();
}

bool Popup::IsVisible() const {
    return GetAnimator().GetBool(_playFlagLabel);
}

bool Popup::IsFocused() const {
    return _focusHierarchy ? _focusHierarchy->Focused().Get() == &GetObject() : IsVisible();
}

Animator& Popup::GetAnimator() const {
    return *GetObject().Get<Animator>();
}

}  // namespace Zentile
