/*
 * Finds the default command of a scene by searching a table of commands built without arguments.
 */
#include "core/scene/TransitionCommand.h"

#include "core/util/CommonAttribute.h"
#include "engine/base/Errors.h"

namespace Zentile {

TransitionCommand ActivitySceneExtend::ToCommand(ActivityScene activity) {
    using namespace Request;
    static const TransitionCommand kDefaults[] = {
        EntryCommand{}, TutorialCommand{},    HomeCommand{},        PlayCommand{},        MultiPlayCommand{},
        EditCommand{},  LabCommand{},         JukeboxCommand{},     MusicSelectCommand{}, JukeboxGetCommand{},
        StoreCommand{}, PurchaseCommand{},    MusicPlayerCommand{}, SettingCommand{},     MenuCommand{},
        EventCommand{}, AlbumSelectCommand{}, HomePlusCommand{}};
    for (const TransitionCommand& command : kDefaults) {
        // Each command's own `Scene` decides the match, so the order of the table does not matter.
        // The caller gets a copy and can change nothing in the shared table.
        if (command.Scene() == activity) return command;
    }
    // `None` has no name, so the message shows its number, 0.
    const auto name = CommonAttribute::GetStringValue(activity);
    throw Engine::ArgumentError("there is no default command for the scene " +
                                (name ? std::string(*name) : std::to_string(static_cast<int>(activity))));
}

}  // namespace Zentile
