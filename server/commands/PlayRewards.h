#pragma once

#include "server/commands/Call.h"

namespace Server {

/// Gives the caller what a play of that chart earns, and tells of it as a result's reply does. Only the
/// arcade mode earns anything.
Json RewardPlay(const Call& call, const OpenPlay& opened, const Play& play);

/// What `RewardPlay` told of a play whose result is in. Refuses when its file is damaged.
Json RewardOf(const Call& call, const std::string& play);
/// The judged points of a play whose result is in; none when its file is damaged.
Json JudgementsOf(const Call& call, const std::string& play);

}  // namespace Server
