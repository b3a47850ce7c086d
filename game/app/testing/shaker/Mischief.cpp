#include "app/testing/shaker/Mischief.h"

#include <nlohmann/json.hpp>

#include "net/api/Acts.h"
#include "net/transport/NetEnvironment.h"

namespace Zentile::Shaker {
namespace {

using nlohmann::json;
namespace Refusals = Server::Refusals;

enum class Prank { Refusal, Delay, TimeOut, LostAttempt, Outage, LostReply, EmptyResult, NoResult };

struct Habit {
    Prank prank;
    std::string_view words;
    double weight;
};

constexpr Habit kHabits[] = {
    {Prank::Refusal, "is refused", 8},
    {Prank::Delay, "is delayed", 8},
    {Prank::TimeOut, "is delayed beyond the time-out", 1},
    {Prank::LostAttempt, "is lost once", 1},
    {Prank::Outage, "is lost, as the line is dead", 3},
    {Prank::LostReply, "is carried out, but the line is dead for its reply", 8},
    {Prank::EmptyResult, "is carried out, but its result is empty", 3},
    {Prank::NoResult, "is carried out, but its reply has no result", 2},
};

/// This command takes an account over from its former device. When its reply is lost the account is on
/// neither, until the player logs in once more, which would take a random one too long.
constexpr std::string_view kSpared = "transit.CompleteVarnexId";

constexpr Server::Refusal kPlainRefusals[] = {Refusals::kNotOffered, Refusals::kNotFound,
                                              Refusals::kNotAcquainted, Refusals::kBroken};
/// These send the game back to its title.
constexpr Server::Refusal kGraveRefusals[] = {Refusals::kMaintenance, Refusals::kNoSession,
                                              Refusals::kOutdatedVersion, Refusals::kOutdatedAssets};

bool HoldsList(const json& value) {
    return value.is_array() || (value.is_object() && std::ranges::any_of(value, HoldsList));
}

/// A reply of the service without the data, which a refusal has none of. Lists stay, since leaving them out
/// is no mischief: it says that nothing is on them.
std::string WithoutData(std::string_view reply, bool keepsResult) {
    json table = json::parse(reply);
    if (!table.contains("result") || HoldsList(table["result"])) return table.dump();
    table.erase("result");
    if (keepsResult) table["result"] = json::object();
    return table.dump();
}

}  // namespace

Mischief::Reply Mischief::Intercept(std::string_view request) {
    const json command = json::parse(request);
    const std::string name = command.at("command_name"), id = command.at("unique_id");
    Lock lock(_mutex);
    ++_commands;
    CheckId(id, name);
    const double patienceEnds = _service.clock.RealSeconds() + Net::NetEnvironmentConnection().NetworkTimeout;
    Reply reply = Treat(request, name, lock);
    const bool isInTime = _service.clock.RealSeconds() < patienceEnds;
    if (reply != "" && isInTime) {
        _answered.insert(id);
    } else {
        _answered.erase(id);
    }
    return reply;
}

/// A command that was answered is done with, so the next needs an id of its own. The game may repeat one for
/// whose answer it gave up waiting, but not at once, and not after others.
void Mischief::CheckId(const std::string& id, const std::string& name) {
    const double now = _service.clock.RealSeconds();
    const bool isRetry =
        id == _latestId && now - _latestTime > Net::NetEnvironmentConnection().NetworkRetryWait / 2;
    if (_answered.contains(id) && !isRetry)
        _complaint = name + " came with the id of a command that had been answered";
    _latestId = id;
    _latestTime = now;
}

void Mischief::SetRate(double rate) {
    const Lock lock(_mutex);
    _rate = rate;
}

bool Mischief::IsStalling() const {
    const Lock lock(_mutex);
    return _stallsUntil.has_value();
}

void Mischief::FollowClock() {
    const Lock lock(_mutex);
    if (!_stallsUntil || _service.clock.RealSeconds() < *_stallsUntil) return;
    _stallsUntil.reset();
    _stallEnded.notify_all();
}

bool Mischief::IsLineDead() const {
    const Lock lock(_mutex);
    return _service.clock.RealSeconds() < _lineIsDeadUntil;
}

void Mischief::Cease() {
    const Lock lock(_mutex);
    _rate = 0;
    _lineIsDeadUntil = 0;
    _stallsUntil.reset();
    _stallEnded.notify_all();
}

void Mischief::ForgetCommands() {
    const Lock lock(_mutex);
    _answered.clear();
}

int Mischief::Commands() const {
    const Lock lock(_mutex);
    return _commands;
}

std::string Mischief::Complaint() const {
    const Lock lock(_mutex);
    return _complaint;
}

Mischief::Reply Mischief::Treat(std::string_view request, const std::string& name, Lock& lock) {
    const bool isLineDead = _service.clock.RealSeconds() < _lineIsDeadUntil;
    _journal.Note("    {}{}", name, isLineDead ? " is lost too" : "");
    if (isLineDead) return "";
    // Acts must count once, whatever happens, so they are tried more often than the others.
    const double rate = GameRequest::IsAct(name) ? std::sqrt(_rate) : _rate;
    const bool isTempted = !_stallsUntil && name != kSpared && _dice.Chance(rate);
    return isTempted ? Misbehave(request, lock) : std::nullopt;
}

Mischief::Reply Mischief::Misbehave(std::string_view request, Lock& lock) {
    const Net::NetEnvironmentConnection connection;
    const Habit& habit = _dice.OneOf(kHabits, &Habit::weight);
    _journal.Note("        {}", habit.words);
    switch (habit.prank) {
        case Prank::Refusal: return Refuse();
        case Prank::Delay: return Stall(_dice.Between(0.3, 4), lock);
        case Prank::TimeOut: return Stall(connection.NetworkTimeout + 0.5, lock);
        case Prank::LostAttempt: return "";
        case Prank::Outage: return CutLine();
        case Prank::LostReply: _service.Answer(request); return CutLine();
        case Prank::EmptyResult: return WithoutData(_service.Answer(request), /*keepsResult=*/true);
        case Prank::NoResult: return WithoutData(_service.Answer(request), /*keepsResult=*/false);
    }
    return std::nullopt;
}

Mischief::Reply Mischief::Refuse() {
    const Server::Refusal& refusal = _dice.OneOf(_dice.Chance(0.25) ? kGraveRefusals : kPlainRefusals);
    _journal.Note("        with {} {}", refusal.resultCode, refusal.errorCode);
    json reply = {{"resultCode", refusal.resultCode}, {"errorMessage", refusal.message}};
    if (!refusal.errorCode.empty()) reply["errorCode"] = refusal.errorCode;
    return reply.dump();
}

Mischief::Reply Mischief::Stall(double seconds, Lock& lock) {
    _stallsUntil = _service.clock.RealSeconds() + seconds;
    _stallEnded.wait(lock, [this] { return !_stallsUntil; });
    return std::nullopt;
}

Mischief::Reply Mischief::CutLine() {
    _lineIsDeadUntil = _service.clock.RealSeconds() + _dice.Between(5, 20);
    return "";
}

}  // namespace Zentile::Shaker
