#include "core/scene/TransitionCommand.h"

#include "engine/base/Errors.h"

namespace Zentile {
namespace {

template <class... Commands>
std::vector<TransitionCommand> DefaultsOf(std::type_identity<std::variant<Commands...>>) {
    return {Commands{}...};
}

}  // namespace

TransitionCommand ActivitySceneExtend::ToCommand(ActivityScene activity) {
    for (const TransitionCommand& command : DefaultsOf(std::type_identity<TransitionCommand::Variant>())) {
        if (command.Scene() == activity) return command;
    }
    throw Engine::ArgumentError("");
}

}  // namespace Zentile
