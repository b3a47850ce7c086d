/*
 * Keeps a group's settings and finds out, by climbing the parents, whether controls on an object
 * may act.
 */
#include "engine/canvas/Group.h"

#include <algorithm>

#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Group> registration;

}  // namespace

bool Group::AllowsInteraction(const Object& object) {
    const Group* group = object.Peek<Group>();
    // One enabled group that forbids it decides the answer; a disabled or absent one leaves it to
    // the parents, and above the root it is true.
    if (group && group->IsEnabled() && !group->_isInteractable) return false;
    return !object.Parent() || AllowsInteraction(*object.Parent());
}

void Group::Describe(Fields& fields) {
    fields.Optional("alpha", _alpha);
    fields.Optional("interactable", _isInteractable);
    fields.Optional("takesTouches", _takesTouches);
}

void Group::SetAlpha(float alpha) {
    _alpha = std::clamp(alpha, 0.0f, 1.0f);
}

void Group::SetInteractable(bool interactable) {
    // Only a change from false to true marks the object as appeared.
    if (!std::exchange(_isInteractable, interactable) && interactable) GetObject().MarkAppeared();
}

}  // namespace Engine
