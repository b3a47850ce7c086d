/*
 * Drives a member's panel through its animator, whose current state also serves as the record of
 * whether the panel is visible.
 */
#include "scenes/multiplay/room/MemberProfileView.h"

#include <cstdlib>

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<MemberProfileView> registration;

}  // namespace

void MemberProfileView::Describe(Engine::Fields& fields) {
    fields.Optional("nameView", _nameView);
    fields.Optional("levelView", _levelView);
    fields.Optional("preparedMark", _preparedMark);
}

int MemberProfileView::Level() const {
    return std::atoi(_levelView->Get("Level").value_or("").c_str());
}

void MemberProfileView::SetVisible(bool isVisible) {
    if (!isVisible) return _animator->Play("Idle");
    // The member list calls this at each redraw, so without the check "Appear" would restart
    // whenever somebody joins or leaves.
    if (!IsVisible()) _animator->Play("Appear");
}

}  // namespace Zentile
