/*
 * Reads a service's status and applies the matching half of each value pair to the object and its
 * group, at the start and again at each status change. With the defaults, `Playable` switches the
 * object off and `Lock` switches it on.
 */
#include "ui/mark/LockServiceGroup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<LockServiceGroup> registration;
}  // namespace

void LockServiceGroup::Describe(Fields& fields) {
    fields.Optional("service", TargetService);
    fields.Optional("active", Active);
    fields.Optional("overrideInteractable", OverrideInteractable);
    fields.Optional("interactable", Interactable);
    fields.Optional("overrideBlockRaycast", OverrideBlockRaycast);
    fields.Optional("blockRaycast", BlockRaycast);
    fields.Optional("overrideAlpha", OverrideAlpha);
    fields.Optional("alpha", Alpha);
}

void LockServiceGroup::Start() {
    PlayerProperty::OnChangeServicesStatus().Subscribe(*this, [this] { Reset(); });
    Reset();
}

void LockServiceGroup::Reset() {
    const Accessibility status = PlayerProperty::GetStatus(TargetService);
    // `For` takes everything but `Playable` as locked, so any other status must stop here and
    // leave all as it was.
    if (status != Accessibility::Playable && status != Accessibility::Lock) return;
    GetObject().SetActive(Active.For(status));
    if (OverrideInteractable) _group->SetInteractable(Interactable.For(status));
    if (OverrideBlockRaycast) _group->SetTakesTouches(BlockRaycast.For(status));
    if (OverrideAlpha) _group->SetAlpha(Alpha.For(status));
}

}  // namespace Zentile
