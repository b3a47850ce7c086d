#pragma once

namespace Server {

/// A condition in which commands are refused, so that a test can see how the game takes it.
enum class Fault {
    None,
    /// The commands that need a session are refused with 401.
    LostSession,
    /// Commands are refused with "MNT-101".
    Maintenance,
    /// Commands are refused with "VER-101". The service status is still given, since it holds the link to the
    /// update.
    OutdatedVersion,
    /// The commands that need a session are refused with "BND-101".
    OutdatedAssets,
};

}  // namespace Server
