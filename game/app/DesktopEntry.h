#pragma once

#include <filesystem>

/// The desktop entry through which a browser starts the game's program with the address that the ID service
/// shows after a login.
namespace Zentile::DesktopEntry {

/// Writes the entry for that program into the folder "applications" in `dataHome`. Returns false when it is
/// there already, or cannot be written.
bool Write(const std::filesystem::path& dataHome, const std::filesystem::path& program);

/// Writes the entry for this program where the player's desktop looks for it, and makes it the one that opens
/// such addresses. Without it the login still comes back by the command that its page shows.
void Register();

}  // namespace Zentile::DesktopEntry
