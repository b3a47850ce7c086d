#pragma once

#include "server/commands/Call.h"

namespace Server {

/// Who may send a command.
enum class Access { SignedIn, Anybody };

/// What answers a request that comes again because its reply was lost.
enum class Repetition {
    /// The answer is remembered, if the command changed anything.
    GetsFirstAnswer,
    /// The handler knows by itself what it has done, and tells it again.
    IsCarriedOut,
};

struct Command {
    std::string_view name;
    /// Gives the reply's "result", or null for an empty one.
    Json (*answer)(const Call&);
    Access access = Access::SignedIn;
    Repetition repetition = Repetition::GetsFirstAnswer;
};

using Commands = std::vector<Command>;

/// The handler of a command that is only taken note of.
inline Json Acknowledge(const Call&) {
    return {};
}

// Each group of commands is defined in the file of its name.
Commands AccountCommands();
Commands FestivalCommands();
Commands FriendCommands();
Commands GachaCommands();
Commands LabCommands();
Commands LabListCommands();
Commands LoginBonusCommands();
Commands MatchingCommands();
Commands MissionCommands();
Commands MusicCommands();
Commands NewsCommands();
Commands PresentCommands();
Commands ServiceCommands();
Commands SettingsCommands();
Commands StageCommands();
Commands StoreCommands();
Commands TransitCommands();
Commands UserCommands();
Commands VideoCommands();

}  // namespace Server
