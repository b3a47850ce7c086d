/*
 * Carries a request from text to reply. Answer parses it in a Request, whose Reply checks the
 * form, finds the command, applies a simulated fault and then runs ResultIn inside the store's
 * Change. There the world follows the clock, the session's player is found and the handler runs,
 * directly or by way of the player's receipts. Refusals and other exceptions leave Change before
 * they are caught and turned into replies, so a failed command still gets an answer.
 */
#include "server/commands/Dispatcher.h"

#include "engine/base/Log.h"
#include "server/Secrets.h"
#include "server/commands/Commands.h"
#include "server/rules/FollowClock.h"
#include "server/rules/Missions.h"

namespace Server {
namespace {

const Commands& AllCommands() {
    // Built on first use, which C++ makes safe among threads, and not changed afterwards. Pointers
    // to commands and views of their names can therefore be kept.
    static const Commands all = [] {
        Commands commands;
        for (const auto module :
             {AccountCommands, FestivalCommands, FriendCommands, GachaCommands, LabCommands, LabListCommands,
              LoginBonusCommands, MatchingCommands, MissionCommands, MusicCommands, NewsCommands,
              PresentCommands, ServiceCommands, SettingsCommands, StageCommands, StoreCommands,
              TransitCommands, UserCommands, VideoCommands})
            std::ranges::copy(module(), std::back_inserter(commands));
        return commands;
    }();
    return all;
}

const Command& CommandNamed(std::string_view name) {
    const auto found = std::ranges::find(AllCommands(), name, &Command::name);
    Require(found != AllCommands().end(), Refusals::kUnknownCommand);
    return *found;
}

/// Copying and writing JSON recurse as deep as it goes.
bool IsShallow(const Json& value, int depthLeft = 8) {
    // A plain value costs no depth. With 8 at the start, the request may nest eight arrays or
    // objects, itself included; a ninth is refused even when empty, so this recursion is bounded
    // too.
    if (!value.is_structured()) return true;
    return depthLeft > 0 && std::all_of(value.begin(), value.end(),
                                        [=](const Json& inner) { return IsShallow(inner, depthLeft - 1); });
}

// Runs before the store is entered, so a simulated fault changes no state. Maintenance stops every
// command, an outdated version spares the one that asks for the server's address, and the last two
// concern only commands that need a session.
void Simulate(Fault fault, const Command& command) {
    const bool needsSession = command.access == Access::SignedIn;
    Require(fault != Fault::Maintenance, Refusals::kMaintenance);
    Require(fault != Fault::OutdatedVersion || command.name == "data.GetServerURL",
            Refusals::kOutdatedVersion);
    Require(fault != Fault::OutdatedAssets || !needsSession, Refusals::kOutdatedAssets);
    Require(fault != Fault::LostSession || !needsSession, Refusals::kNoSession);
}

Player& PlayerOfSession(World& world, std::string_view session) {
    const auto found = std::ranges::find(world.players, Secrets::Digest(session), &Player::sessionDigest);
    Require(found != world.players.end(), Refusals::kNoSession);
    return *found;
}

/// A text that is the same for all attempts of one request.
std::string Fingerprint(const Json& request) {
    // The session is left out, so a request repeated after a new sign-in still matches. A missing
    // "unique_id" counts as null.
    return Secrets::Digest(
        Json::array({request.value("unique_id", Json()), request.at("command_name"), request.at("params")})
            .dump());
}

Json CarryOut(const Command& command, const Call& call) {
    Json result = command.answer(call);
    // The game gets an empty object where a handler has nothing to tell.
    return result.is_null() ? Json::object() : result;
}

void Remember(std::vector<Receipt>& receipts, Receipt receipt) {
    constexpr std::size_t kMost = 16;
    // The oldest receipt makes room: the seventeenth pushes out the first, whose request would
    // then be carried out anew.
    if (receipts.size() == kMost) receipts.erase(receipts.begin());
    receipts.push_back(std::move(receipt));
}

Json CarryOutOnce(const Command& command, const Call& call, const std::string& fingerprint) {
    std::vector<Receipt>& receipts = call.Me().receipts;
    const auto receipt = std::ranges::find(receipts, fingerprint, &Receipt::request);
    if (receipt != receipts.end()) return Json::parse(receipt->result);
    // The copy shows whether the handler changed anything. It is compared before the receipt is
    // added, which would itself count as a change. A command that only reads leaves no receipt and
    // answers afresh each time, and one that throws leaves none either, so it can be tried again.
    const World before = call.world;
    Json result = CarryOut(command, call);
    if (call.world != before) Remember(receipts, {fingerprint, result.dump()});
    return result;
}

Json ReplyOf(const Refusal& refusal) {
    Json reply = {{"resultCode", refusal.resultCode}, {"errorMessage", refusal.message}};
    if (!refusal.errorCode.empty()) reply["errorCode"] = refusal.errorCode;
    return reply;
}

}  // namespace

/// One request, from its text to its "result".
class Dispatcher::Request {
public:
    // With exceptions off, text that is no JSON becomes a discarded value, which Reply refuses.
    Request(Dispatcher& dispatcher, std::string_view text, Seconds now)
        : _dispatcher(dispatcher), _table(Json::parse(text, nullptr, false)), _now(now) {}

    Json Reply() try {
        // A discarded value passes as shallow but contains no "params", and neither does an array,
        // so both end here as malformed.
        Require(IsShallow(_table) && _table.contains("params"), Refusals::kMalformed);
        _command = &CommandNamed(Params(_table).Text("command_name"));
        Simulate(_dispatcher._fault, *_command);
        Json result;
        // The result is brought out by reference, and the reply is put together only after Change
        // has returned.
        _dispatcher._store.Change([&](World& world) { result = ResultIn(world); });
        return {{"resultCode", 200}, {"errorMessage", ""}, {"result", std::move(result)}};
    } catch (const Refusal& refusal) {
        return ReplyOf(refusal);
    } catch (const std::exception& error) {
        // The name is empty when the failure came before the command was found.
        Engine::Log::Error("zentile-service: {}: {}", CommandName(), error.what());
        return ReplyOf(Refusals::kBroken);
    }

    std::string_view CommandName() const { return _command ? _command->name : ""; }

private:
    Json ResultIn(World& world) const {
        // Comes first, so that the session lookup and the handler both see the world as it stands
        // at `_now`.
        FollowClock(world, _now);
        const bool needsSession = _command->access == Access::SignedIn;
        const bool isRemembered = needsSession && _command->repetition == Repetition::GetsFirstAnswer;
        const Call call{
            .params = Params(_table.at("params")),
            .master = _dispatcher._master,
            .site = _dispatcher._site,
            .world = world,
            .store = _dispatcher._store,
            .now = _now,
            .player = needsSession ? &PlayerOfSession(world, Params(_table).Text("ssid")) : nullptr};
        // Done before CarryOutOnce copies the world, so what is sent here does not pass for a
        // change made by the command.
        if (call.player) Missions::SendUnfetched(call.master, *call.player, call.now);
        // The answers of commands without a session hold tokens, which must not be stored.
        return isRemembered ? CarryOutOnce(*_command, call, Fingerprint(_table)) : CarryOut(*_command, call);
    }

    Dispatcher& _dispatcher;
    const Json _table;
    const Seconds _now;
    const Command* _command = nullptr;
};

std::vector<std::string_view> Dispatcher::CommandNames() {
    std::vector<std::string_view> names;
    for (const Command& command : AllCommands()) names.push_back(command.name);
    return names;
}

Dispatcher::Outcome Dispatcher::Answer(std::string_view text) {
    // Read once, so the handler and the reply's timestamp agree.
    const Seconds now = _clock.UtcNow().UnixSeconds();
    Request request(*this, text, now);
    // Must come before CommandName is asked, because Reply sets the command.
    Json reply = request.Reply();
    reply["timestamp"] = now;
    // A damaged file may hold what is no text.
    std::string answer = reply.dump(-1, ' ', false, Json::error_handler_t::replace);
    return {request.CommandName(), reply.at("resultCode"), std::move(answer)};
}

// Neither runs a handler nor touches the store. Unlike Answer it catches nothing: bad JSON or an
// unknown command throws to the caller.
Dispatcher::Outcome Dispatcher::AnswerWith(std::string_view request, std::string_view text) const {
    Json reply = Json::parse(text);
    reply["timestamp"] = _clock.UtcNow().UnixSeconds();
    const std::string name = Json::parse(request).at("command_name");
    // Takes the name from the command table, since a view of the local string would dangle after
    // the return.
    return {CommandNamed(name).name, reply.at("resultCode"), reply.dump()};
}

}  // namespace Server
