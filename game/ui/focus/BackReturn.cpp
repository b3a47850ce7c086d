/*
 * Joins the button and the back key to one way out of the scene, `Leave`. Both filters are asked
 * at each press, before `ChangeScene` takes the lock; the key has to pass the focus stack as well.
 */
#include "ui/focus/BackReturn.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Registration.h"
#include "ui/ChangeScene.h"
#include "ui/focus/PhysicalInpuDispatcher.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<BackReturn> registration;

/// Below a song selection that the command line has led to lies nothing.
Task<> GoBackOrHome() {
    if (!co_await SystemContext::Back()) co_await SystemContext::Forward(Request::HomeCommand{});
}

}  // namespace

void BackReturn::Describe(Fields& fields) {
    fields.Optional("mutex", _mutex);
    fields.Optional("focusHierarchy", _focusHierarchy);
    fields.Optional("button", _button);
}

void BackReturn::Start() {
    _button->OnClick().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] { return Leave(); });
    if (!_focusHierarchy) return;
    PhysicalInpuDispatcher::GetBackTrigger().Filter([this] { return MayLeave(); }).Subscribe(*this, [this] {
        return Leave();
    });
}

// The hierarchy needs no null test, since `Start` subscribes the key, the sole user of this
// method, only when there is one.
bool BackReturn::MayLeave() const {
    return LockGuard::IsUnlocked(_mutex) && GetObject().IsActiveInHierarchy() &&
           _focusHierarchy->LeavesBackToScene();
}

Task<> BackReturn::Leave() {
    return ChangeScene(_mutex, GoBackOrHome);
}

}  // namespace Zentile
