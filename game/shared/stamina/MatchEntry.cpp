/*
 * Takes a player from a matched room into a multiplayer play. `TakeSeat` connects and reserves,
 * `StartMatch` waits for the play's start and enters it, and `Guard` wraps a whole entry and turns
 * three kinds of exception into one shown message. The seat is kept by `MatchingSystem`, not by
 * these functions, and `Guard` clears it before the player has to read the message.
 */
#include "shared/stamina/MatchEntry.h"

#include "core/scene/SystemContext.h"
#include "core/util/Debug.h"
#include "matching/MatchingSystem.h"
#include "net/NetworkResponseException.h"
#include "records/player/PlayerProperty.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/OpenPlay.h"

namespace Zentile::MatchEntry {

using namespace Engine;

namespace {

/// The texts that come with gRPC's codes are the library's own, in English and meant for developers.
bool IsWordedByHub(const MatchingPlay::MatchingException& error) {
    // gRPC's codes end with Unauthenticated, 16, so only a greater code can be the hub's own.
    return error.ErrorCode > MatchingPlay::ErrorCode::Unauthenticated;
}

}  // namespace

Task<bool> TakeSeat(EntryPopups popups, MultiplayRoom room) {
    Debug::Log("[Music Select] Connect Matching Server {}", room.Identifier);
    if (!co_await MatchingSystem::Connect(room.ContainerEntryPoint, room.SecureConnection,
                                          room.ServerEntryPoint)) {
        co_await popups.Fail("connection error");
        co_return false;
    }
    Debug::Log("[Music Select] Reserve Matched Room");
    // A refusal leaves here as an exception, not as false, so the caller needs `Guard` or a
    // handler of its own.
    co_await MatchingSystem::Reserve(PlayerProperty::Account(), room.Identifier);
    co_return true;
}

Task<> StartMatch(EntryPopups popups, GameRequest::Reply<SerializableGuid> start,
                  Request::MultiPlayCommand match) {
    // The refresh that follows a failure can take long on a bad line.
    if (const auto answer = co_await start; !answer.IsSuccess()) co_await MatchingSystem::Clear();
    const auto session = co_await OpenPlay(start);
    if (!co_await popups.Accept(session)) co_return;
    popups.loading->Close();
    match.Session = session.Contents;
    co_await ForwardIfUnlocked(nullptr, match);
}

Task<> Guard(EntryPopups popups, std::shared_ptr<const ErrorTable> matchingErrorTable, Task<> entry,
             Wording wording) {
    // Held until the coroutine ends, so the popup also closes when an exception passes on.
    const Subscription closing([popups] { popups.loading->Close(); });
    // A handler cannot contain co_await, so the handlers only note what to do, and the waiting
    // comes after them.
    std::string message;
    bool mustReboot = false;
    try {
        co_await entry;
        co_return;
    } catch (const Net::NetworkResponseException& error) {
        message = error.what();
        mustReboot = true;
    } catch (const MatchingPlay::MatchingException& error) {
        message = wording == Wording::OfException && IsWordedByHub(error)
                      ? error.what()
                      : ErrorTableSupport::Convert(matchingErrorTable, error.ErrorCode).value_or("");
    } catch (const Cancelled&) {
        if (matchingErrorTable) message = matchingErrorTable->DefaultError();
    }
    co_await MatchingSystem::Clear();
    co_await popups.Fail(std::move(message));
    if (mustReboot) co_await SystemContext::Reboot();
}

}  // namespace Zentile::MatchEntry
