/*
 * `Open` and `Close` only move the focus and the animator's "Play" flag; the opened state and the
 * end stream follow later, as the animator enters "Play" and "End". The beginning of a scene
 * change can take back a `Close` on which the animator has not yet acted.
 */
#include "ui/popup/NowLoadingPopup.h"

#include "core/scene/SystemContext.h"
#include "engine/content/Registration.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<NowLoadingPopup> registration;
}

void NowLoadingPopup::Describe(Fields& fields) {
    fields.Optional("focusHierarchy", _focusHierarchy);
}

void NowLoadingPopup::AddNeeded(Object& object) {
    object.GetOrAdd<Animator>();
}

void NowLoadingPopup::Start() {
    const Ref<Animator> animator = GetObject().Get<Animator>();
    animator->OnEntered("Play").Subscribe(*this, [this] { _isOpened = true; });
    animator->OnEntered("End").Subscribe(*this, [this] {
        _isOpened = false;
        _onEnd.Emit();
    });
    SystemContext::OnBeginLoadScene().Subscribe(*this, [this] { return StayForChange(); });
}

Task<> NowLoadingPopup::StayForChange() {
    const Ref<Animator> animator = GetObject().Get<Animator>();
    const std::string_view state = animator->CurrentState();
    // With the flag cleared but the state still "ShowIdle", `Close` has run and the animator has
    // not moved on. With the flag still set, there is no closing to take back.
    const bool closesInThisFrame = (state == "Play" || state == "ShowIdle") && !animator->GetBool("Play");
    if (!closesInThisFrame) co_return;
    animator->SetBool("Play", true);
    co_await SystemContext::OnEndLoadScene().First();
    Close();
}

void NowLoadingPopup::Open() {
    _focusHierarchy->Push(GetObject());
    GetObject().Get<Animator>()->SetBool("Play", true);
}

void NowLoadingPopup::Close() {
    _focusHierarchy->Remove(GetObject());
    GetObject().Get<Animator>()->SetBool("Play", false);
}

Subscription NowLoadingPopup::OpenWhileHeld() {
    Open();
    // The token may outlive the popup, so it holds a reference that is checked before closing.
    return Subscription([popup = Ref(*this)] {
        if (popup) popup->Close();
    });
}

}  // namespace Zentile
