#pragma once

#include <string>

namespace Zentile {

/// Where a match is played. Both addresses serve unchanged as channel targets.
struct MultiplayRoom {
    std::string ServerEntryPoint;     ///< The hub's front entry; empty to connect directly.
    std::string ContainerEntryPoint;  ///< The hub server that holds the room.
    bool SecureConnection = false;
    std::string Identifier;

    bool operator==(const MultiplayRoom&) const = default;
};

}  // namespace Zentile
