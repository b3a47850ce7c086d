#pragma once

namespace Server {

/// A condition in which commands are refused, so that a test can see how the game takes it.
enum class Fault {
    None,
    /// 401, for the commands that need a session.
    LostSession,
    /// "MNT-101".
    Maintenance,
    /// "VER-101". The service status is still given, since it holds the link to the update.
    OutdatedVersion,
    /// "BND-101", for the commands that need a session.
    OutdatedAssets,
};

}  // namespace Server
