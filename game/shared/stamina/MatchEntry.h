#pragma once

#include "core/model/player/MultiplayRoom.h"
#include "core/scene/TransitionCommand.h"
#include "core/text/ErrorTable.h"
#include "net/api/Reply.h"
#include "shared/stamina/EntryPopups.h"

namespace Zentile::MatchEntry {

/// Connects to the room's hub and reserves the player's seat. Returns false, after showing a message, when
/// the hub cannot be reached. It fails with `MatchingException` when the hub refuses.
Engine::Task<bool> TakeSeat(EntryPopups popups, MultiplayRoom room);

/// Waits for the start of the play for which the seat was taken, and enters `match` with its session. When
/// the play does not start, the seat is given back at once, so that nobody waits for the player, and the
/// failure is shown.
Engine::Task<> StartMatch(EntryPopups popups, GameRequest::Reply<SerializableGuid> start,
                          Request::MultiPlayCommand match);

/// Where the text for a `MatchingException` comes from.
enum class Wording { OfTable, OfException };

/// Waits for a whole way into a play, and closes the loading popup however that ends. Three failures clear
/// the matching and are shown: the server's exceptions, after which the game reboots; the hub's; and a
/// cancellation, with the table's default text. Others pass on. The table is "Messages/MatchingErrors.asset".
Engine::Task<> Guard(EntryPopups popups, std::shared_ptr<const ErrorTable> matchingErrorTable,
                     Engine::Task<> entry, Wording wording = Wording::OfTable);

}  // namespace Zentile::MatchEntry
