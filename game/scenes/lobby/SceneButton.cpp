/*
 * Turns a click on the neighbouring button into one move on the scene stack, chosen by a
 * configured value. Clicks that arrive while the mutex is locked are dropped; the others play a
 * sound and run the move under that same mutex.
 */
#include "scenes/lobby/SceneButton.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "ui/ChangeScene.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<SceneButton> registration;

}  // namespace

std::span<const EnumName<SceneButton::Move>> NamesOf(SceneButton::Move) {
    using enum SceneButton::Move;
    static constexpr EnumName<SceneButton::Move> kNames[] = {
        {OpenSettings, "OpenSettings"}, {Back, "Back"}, {Reload, "Reload"}, {Reboot, "Reboot"}};
    return kNames;
}

void SceneButton::Describe(Fields& fields) {
    fields.Required("move", _move);
    fields.Optional("mutex", _mutex);
    fields.Optional("sounds", _sounds);
}

void SceneButton::Start() {
    GetObject().Get<Button>()->OnClick().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        // Going back sounds like a cancellation, the three other moves like a decision.
        _sounds->PlayBy(_move == Move::Back ? "Cancel" : "Decide");
        return ChangeScene(_mutex, [this] { return Transition(); });
    });
}

Task<> SceneButton::Transition() const {
    switch (_move) {
        case Move::OpenSettings:
            return SystemContext::Forward(Request::SettingCommand{SettingType::Volume}, {.backup = true});
        case Move::Back: return SystemContext::Back();
        case Move::Reload: return SystemContext::Reload();
        case Move::Reboot: return SystemContext::Reboot();
    }
    // Reached only if `_move` holds a value outside the enum; the switch returns for the four
    // named ones.
    return {};
}

}  // namespace Zentile
