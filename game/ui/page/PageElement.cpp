/*
 * Hands requests to the animator as a flag and a direction number, and learns what came of them
 * from the states it enters. `Open` and `Close` therefore return before the page has moved;
 * `Entered` later updates `_visible` and emits. The direction is kept only in the animator, so the
 * end of a closing reports the latest one requested.
 */
#include "ui/page/PageElement.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "engine/motion/animator/Animator.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PageElement> registration;

constexpr std::string_view kPlay = "Play";
constexpr std::string_view kDirection = "Direction";

}  // namespace

void PageElement::Describe(Fields& fields) {
    fields.Optional("openedState", _openedState);
    fields.Optional("closedState", _closedState);
    fields.Optional("openingState", _openingState);
    fields.Optional("closingState", _closingState);
}

void PageElement::Open(Direction direction) {
    Request(true, direction);
    _onBegin.Emit(direction);
}

void PageElement::Close(Direction direction) {
    Request(false, direction);
}

void PageElement::SetVisible(bool visible) {
    // Set here as well as in `Entered`, so that `IsVisible` is right even before `Start` has
    // subscribed.
    _visible = visible;
    // The flag has to agree with the state jumped to, or the animator could take a transition
    // straight out of it.
    GetAnimator().SetBool(kPlay, visible);
    GetAnimator().Play(visible ? _openedState : _closedState);
}

bool PageElement::IsOpened() const {
    return GetAnimator().CurrentState() == _openedState;
}

bool PageElement::IsClosed() const {
    return GetAnimator().CurrentState() == _closedState;
}

void PageElement::AddNeeded(Object& object) {
    object.GetOrAdd<Animator>();
}

void PageElement::Start() {
    GetAnimator().OnEntered().Subscribe(*this, [this](const std::string& state) { Entered(state); });
}

Animator& PageElement::GetAnimator() const {
    return *GetObject().Get<Animator>();
}

bool PageElement::IsInAny(const std::vector<std::string>& states) const {
    return std::ranges::find(states, GetAnimator().CurrentState()) != states.end();
}

void PageElement::Request(bool shown, Direction direction) {
    GetAnimator().SetBool(kPlay, shown);
    GetAnimator().SetInteger(kDirection, static_cast<int>(direction));
}

void PageElement::Entered(const std::string& state) {
    // Updated before the events go out, so that their listeners read the new visibility.
    _visible = state != _closedState;
    if (state == _closedState) _onEnd.Emit(static_cast<Direction>(GetAnimator().GetInteger(kDirection)));
    if (state == _openedState) _onAppear.Emit();
}

}  // namespace Zentile
