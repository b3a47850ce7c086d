#pragma once

#include <string>

#include "core/model/Record.h"
#include "core/model/player/UserIdentifier.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// A player's profile.
struct UserAccount {
    std::string Name;
    UserIdentifier Identifier;
    std::string Comment;
    Engine::DateTime RegistedDate;
    Engine::DateTime LastLoginDate;
    Engine::DateTime LastCommentDate;
    int Level = 0;
    int LevelCapacity = 0;       ///< The highest level that a player can reach.
    int Experience = 0;          ///< The experience gathered towards the next level.
    int ExperienceCapacity = 0;  ///< The experience that the next level needs.

    static Record<UserAccount> Default() { return DefaultRecord<UserAccount>(); }
};

}  // namespace Zentile
