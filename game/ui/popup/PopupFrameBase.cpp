/*
 * Runs the life of a popup with an answer: `Appear`, then `Disappear`, then `End` when the
 * animator enters the end state. The manner decides at which of the last two steps the focus is
 * left and the answer is emitted, through the derived class's `EmitAnswer`. `_state` bars a second
 * answer during the closing, while `_isOpen` lasts until `End`.
 */
#include "ui/popup/PopupFrameBase.h"

#include "engine/content/Fields.h"
#include "ui/focus/ExclusiveControl.h"

namespace Zentile {

using namespace Engine;
using Answers = PopupManner::Answers;
using Focus = PopupManner::Focus;

void PopupFrameBase::Describe(Fields& fields) {
    if (_manner.focus != Focus::Never) fields.Optional("focusHierarchy", _focusHierarchy);
}

void PopupFrameBase::AddNeeded(Object& object) {
    object.GetOrAdd<Animator>();
}

void PopupFrameBase::Wake() {
    GetAnimator().OnEntered(_manner.endState).Subscribe(*this, [this] { End(); });
}

Animator& PopupFrameBase::GetAnimator() const {
    return HasEnded() ? StandIn::For<Animator>() : *GetObject().Get<Animator>();
}

bool PopupFrameBase::HasFocus() const {
    return !_focusHierarchy || _focusHierarchy->Focused() == GetObject();
}

bool PopupFrameBase::TakesAnswer() const {
    return _state == State::Idle && (!_focusHierarchy || _focusHierarchy->IsOnTop(GetObject()));
}

Stream<> PopupFrameBase::OnBack() const {
    return _focusHierarchy ? _focusHierarchy->OnBackFor(GetObject()) : Stream<>();
}

Stream<> PopupFrameBase::OnTurnAway() const {
    const Stream<> presses = GetObject().Get<ExclusiveControl>()->OnRequestClose();
    return Merge(OnBack(), presses.Filter([this] { return HasFocus(); }));
}

Stream<> PopupFrameBase::ClicksOf(const Ref<Button>& button) {
    return button ? button->OnClick() : Stream<>();
}

void PopupFrameBase::Appear() {
    _state = State::Idle;
    _isOpen = true;
    if (_focusHierarchy) _focusHierarchy->Push(GetObject());
    GetAnimator().SetBool("Play", true);
}

void PopupFrameBase::Disappear() {
    _state = State::Wait;
    if (_manner.focus == Focus::UntilClose) LeaveFocus();
    GetAnimator().SetBool("Play", false);
    // This comes last, since a receiver may open the popup again, and clearing "Play" after that
    // would undo the opening.
    if (_manner.answers == Answers::AtClose) EmitAnswer();
}

// Who receives the answer may open the popup again, so that comes last.
void PopupFrameBase::End() {
    _state = State::Idle;
    // If the popup was opened again during its closing, "Play" is true here, so it counts as open
    // and keeps its focus.
    _isOpen = GetAnimator().GetBool("Play");
    if (_manner.focus == Focus::UntilEnd && !_isOpen) LeaveFocus();
    if (_manner.answers == Answers::AtEnd) EmitAnswer();
}

void PopupFrameBase::LeaveFocus() {
    if (_focusHierarchy) _focusHierarchy->Remove(GetObject());
}

}  // namespace Zentile
