#pragma once

#include "server/state/Player.h"

namespace Server {

/// A published chart, with what players did with it. Its text is kept apart, in the `Store`.
struct LabChart : Chart {
    /// Who has downloaded the chart and who likes it: the time of each, by the player's id.
    std::map<std::string, Seconds> downloads;
    std::map<std::string, Seconds> likes;
    std::vector<Seconds> plays;
    /// The level that each player voted for, in tenths, by the player's id.
    std::map<std::string, int> votes;

    bool operator==(const LabChart&) const = default;
};

/// An account of the ID service.
struct Identity {
    /// The name that its owner chose.
    std::string id;
    std::string salt;
    std::string passphraseDigest;
    /// The player linked to it; empty when none is.
    std::string player;
    /// The digest of the code that the last sign-in gave, until that code is used.
    std::string codeDigest;
    Seconds codeExpiresAt = 0;

    bool operator==(const Identity&) const = default;
};

/// All that the service remembers.
struct World {
    std::vector<Player> players;
    /// The charts of the Lab, in the order of their upload.
    std::vector<LabChart> lab;
    std::vector<Identity> identities;

    bool operator==(const World&) const = default;
};

}  // namespace Server
