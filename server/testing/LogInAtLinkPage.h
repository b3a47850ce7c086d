#pragma once

#include <string>

#include "engine/task/Task.h"

namespace Server::Testing {

/// Sends the form of the ID service's page at `url`, as the player's browser would. Gives the address that
/// leads back to the game, or the empty text when the page refuses.
Engine::Task<std::string> LogInAtLinkPage(std::string url,
                                          std::string form = "name=zen&passphrase=sixteen+panels");

}  // namespace Server::Testing
