/*
 * Runs the live side of matches: it takes calls from the RPC server, decodes their requests and
 * passes them to the room in which the caller sits. Received finds the handler by number through
 * Answer, and Reserve gives a call its seat, which most other requests need first. Rooms send back
 * through the hub itself, by Tell and Dismiss. One mutex guards the rooms, the server pointer and
 * the ending flag; it is taken at the public entry points, and the handlers run with it held. Tick
 * moves the rooms on and forgets those long empty.
 */
#include "server/hub/Hub.h"

#include "engine/base/Log.h"
#include "server/Search.h"

using namespace Engine;

namespace Server {
namespace {

using namespace HubErrors;

constexpr int kOk = 200;
/// An empty room is remembered this long, for the rewards of those who played in it.
constexpr double kRoomMemorySeconds = 60 * kMinute;

/// The array's element at `index`; nil when it is missing.
Json ElementOf(const Json& array, std::size_t index) {
    // An array that is too short gives nil, but a value that is no array is an error. The callers
    // can so treat trailing elements as optional.
    Require(array.is_array(), kUnreadable);
    return index < array.size() ? array[index] : Json();
}

std::string TextOf(const Json& value) {
    Require(value.is_string() || value.is_null(), kUnreadable);
    // Nil becomes an empty string, so a missing text and an empty one look the same to Reserve.
    return value.is_null() ? std::string() : value.get<std::string>();
}

bool FlagOf(const Json& value) {
    Require(value.is_boolean(), kUnreadable);
    return value.get<bool>();
}

// Elements 0, 1 and 3 are counts and element 2 is the full combo flag; missing ones become 0 and
// false. Each count is held to the range from 0 to kFullScore before the total is checked, as
// counts that are fine singly may still be too much together.
Room::Performance PerformanceOf(const Json& record) {
    const auto count = [&](std::size_t index) {
        const Json element = ElementOf(record, index);
        const int value = element.is_null() ? 0 : HubCodec::Int(element);
        Require(value >= 0 && value <= Room::kFullScore, kUnreadable);
        return value;
    };
    const Json isFullCombo = ElementOf(record, 2);
    const Room::Performance result{count(0), count(1), !isFullCombo.is_null() && FlagOf(isFullCombo),
                                   count(3)};
    Require(result.Total() <= Room::kFullScore, kUnreadable);
    return result;
}

}  // namespace

Hub::Hub(const Configuration& configuration, const Master& master, const Store& store, ServiceLog& log,
         const Clock& clock)
    : _identity(RpcServer::Identity::Configured(configuration)),
      _codec(configuration),
      _master(master),
      _store(store),
      _log(log),
      _clock(clock) {}

Hub::~Hub() {
    // The calls that the server's end breaks off must find no room that would send through it.
    std::unique_lock lock(_mutex);
    _isEnding = true;
    // The lock has to be released before the server goes, since calls that break off arrive in
    // Ended, which takes the same mutex and then returns because of the flag.
    lock.unlock();
    _server.reset();
}

std::string Hub::Address() {
    const std::scoped_lock lock(_mutex);
    // The server starts when its address is first asked for, and later calls get the same one. The
    // lock is held meanwhile, so a call that arrives early waits in Received until _server is set.
    if (!_server) _server.reset(new RpcServer(kMethod, _identity, HubCodec::kLargestFrame, *this));
    return _server->Address();
}

// Gives nothing for a room that was never opened or that Tick has already forgotten, so rewards
// must be asked for before then.
std::optional<RoomReport> Hub::ReportOn(const std::string& room) const {
    const std::scoped_lock lock(_mutex);
    const auto found = _rooms.find(room);
    return found == _rooms.end() ? std::nullopt : std::optional(found->second.Report());
}

// Requests carry a number, which is compared with the one that HubCodec derives from each name.
// Renaming a row therefore changes the number it answers to. The table is static, so the returned
// pointer stays valid.
const Hub::Method* Hub::MethodOf(int id) {
    static constexpr Method kMethods[] = {
        {"GetLocalPlayer", &Hub::GetLocalPlayer},
        {"Reserve", &Hub::Reserve},
        {"Join", &Hub::Join},
        {"RequestNext", &Hub::RequestNext},
        {"RequestStart", &Hub::RequestStart},
        {"SendScore", &Hub::SendScore},
        {"SendCombo", &Hub::SendCombo},
        {"RegisterResult", &Hub::RegisterResult},
        {"Leave", &Hub::Leave},
    };
    for (const Method& method : kMethods) {
        if (HubCodec::MethodId(method.name) == id) return &method;
    }
    return nullptr;
}

void Hub::Received(CallId call, ByteView frame) {
    const std::scoped_lock lock(_mutex);
    if (_isEnding) return;
    // Errors that get this far end the call: frames that cannot be read, and those that Answer
    // passes on. Anything that is not a HubError is logged with its text, while the caller is only
    // told kBroken.
    try {
        Answer(call, _codec.Read(frame));
    } catch (const HubError& error) {
        End(call, error);
    } catch (const std::exception& error) {
        Engine::Log::Error("zentile-service: hub: {}", error.what());
        End(call, kBroken);
    }
}

void Hub::Ended(CallId call) {
    const std::scoped_lock lock(_mutex);
    if (_isEnding) return;
    Log("End", kOk);
    Leave(call, {});
}

void Hub::Tick() {
    const std::scoped_lock lock(_mutex);
    if (_isEnding) return;
    for (auto& [id, room] : _rooms) room.Advance();
    std::erase_if(_rooms, [this](const auto& entry) {
        // EmptySince has no value while the room is not counted as empty, and such a room is kept.
        // One empty since second 1000 goes once the clock is past 1000 + kRoomMemorySeconds.
        const std::optional<double> emptySince = entry.second.EmptySince();
        return emptySince && _clock.RealSeconds() > *emptySince + kRoomMemorySeconds;
    });
}

// The frame is encoded once and sent to every call. No lock is taken here, because the rooms that
// send through the hub run while an entry point holds it.
void Hub::Tell(const std::vector<CallId>& calls, std::string_view method, const Json& argument) {
    const Bytes frame = _codec.Broadcast(method, argument);
    Log(method, kOk, frame.size());
    for (const CallId call : calls) _server->Send(call, frame);
}

void Hub::Dismiss(CallId call) {
    Log("Dismiss", kSilent.status);
    _server->End(call, kSilent.status, kSilent.detail);
}

// A request without an id is carried out like any other, but gets neither a reply nor an error
// reply.
void Hub::Answer(CallId call, const HubCodec::Request& request) {
    const Method* method = MethodOf(request.method);
    int status = kOk;
    Bytes reply;
    try {
        Require(method, kUnknownMethod);
        const Json value = (this->*method->answer)(call, request.argument);
        if (request.id) reply = _codec.Reply(request, value);
    } catch (const HubError& error) {
        // Errors that end the call go on to Received, which closes it; the others become an error
        // reply and the call stays open.
        if (error.endsCall) throw;
        status = error.status;
        if (request.id) reply = _codec.ErrorReply(request, error);
    }
    Log(method ? method->name : "Unknown", status, reply.size());
    if (request.id) _server->Send(call, std::move(reply));
}

void Hub::End(CallId call, const HubError& error) {
    Log("Dismiss", error.status);
    _server->End(call, error.status, error.detail);
    // Gives up the seat as well. Leave does nothing for a call without one, so this also serves
    // calls that fail before Reserve.
    Leave(call, {});
}

void Hub::Log(std::string_view event, int status, std::size_t bytes) {
    _log.Write(fmt::format("hub.{}", event), status, bytes);
}

Json Hub::GetLocalPlayer(CallId call, const Json&) {
    return RoomOf(call, kInvalidPlayer).PlayerOf(call);
}

/// The name and the level that the game sends are not believed.
Json Hub::Reserve(CallId call, const Json& argument) {
    const std::string player = TextOf(ElementOf(argument, 0));
    const Json room = ElementOf(argument, 3);
    // One seat per call is what lets FindRoomOf stop at the first room that it finds.
    Require(!FindRoomOf(call), kAlreadySeated);
    // Only a request with neither player nor room leads to practice; if just one is missing, Admit
    // refuses it.
    const auto [id, kind, songLength, guest] =
        player.empty() && room.is_null() ? AdmitToPractice() : Admit(player, TextOf(room));
    Outbox& outbox = *this;
    // The first to arrive creates the room and fixes its kind and song length; for later ones
    // try_emplace returns the existing room and ignores the other arguments.
    Room& seated = _rooms.try_emplace(id, id, kind, songLength, _master.match, _clock, outbox).first->second;
    return seated.Reserve(call, guest);
}

Json Hub::Join(CallId call, const Json&) {
    return RoomOf(call, kCannotJoin).Join(call);
}

Json Hub::RequestNext(CallId call, const Json& argument) {
    const bool agreement = FlagOf(argument);
    return RoomOf(call).RequestNext(call, agreement);
}

Json Hub::RequestStart(CallId call, const Json&) {
    RoomOf(call).RequestStart(call);
    return {};
}

Json Hub::SendScore(CallId call, const Json& argument) {
    const int score = HubCodec::Int(argument);
    RoomOf(call).SendScore(call, score);
    return {};
}

Json Hub::SendCombo(CallId call, const Json& argument) {
    const int combo = HubCodec::Int(argument);
    RoomOf(call).SendCombo(call, combo);
    return {};
}

Json Hub::RegisterResult(CallId call, const Json& argument) {
    const Room::Performance result = PerformanceOf(argument);
    RoomOf(call).RegisterResult(call, result);
    return {};
}

// The answer tells whether there was a seat to give up. Having none is no error here, unlike in
// the handlers that use RoomOf.
Json Hub::Leave(CallId call, const Json&) {
    Room* room = FindRoomOf(call);
    if (room) room->Leave(call);
    return room != nullptr;
}

Hub::Admission Hub::Admit(const std::string& player, const std::string& room) const {
    // The snapshot is held until the end, because holder points into it.
    const std::shared_ptr<const World> world = _store.Snapshot();
    const Player* holder = FindById(world->players, player);
    Require(holder, kInvalidPlayer);
    // The room must be the one recorded as the player's seat. Without the test for empty, a player
    // with no seat could match an empty room name.
    Require(!room.empty() && holder->seat.room == room, kInvalidRoom);
    const Song* song = FindById(_master.songs, holder->seat.song);
    // Dividing by 1000.0 keeps the fraction: 95500 ms become 95.5 seconds. A song that is not
    // found counts as 0 seconds long.
    return {room,
            holder->seat.isForFriends ? Room::Kind::Friend : Room::Kind::Random,
            song ? song->lengthMs / 1000.0 : 0,
            {holder->id, holder->name, holder->level}};
}

Hub::Admission Hub::AdmitToPractice() {
    // Practice players share the latest room until it is full or forgotten, then a new one is
    // named. The counter only goes up, so practice-1 is followed by practice-2 and no name
    // returns.
    const auto current = _rooms.find(_practiceRoom);
    if (current == _rooms.end() || !current->second.HasSeatLeft())
        _practiceRoom = fmt::format("practice-{}", ++_practiceRoomsMade);
    return {_practiceRoom, Room::Kind::Practice};
}

Room* Hub::FindRoomOf(CallId call) {
    for (auto& [id, room] : _rooms) {
        if (room.Seats(call)) return &room;
    }
    return nullptr;
}

// Ends the handler with the given error when the call has no seat, so the handlers can use the
// room without checking.
Room& Hub::RoomOf(CallId call, const HubError& otherwise) {
    Room* room = FindRoomOf(call);
    Require(room, otherwise);
    return *room;
}

}  // namespace Server
