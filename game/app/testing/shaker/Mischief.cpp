#include "app/testing/shaker/Mischief.h"

#include <nlohmann/json.hpp>

#include "net/transport/NetEnvironment.h"

namespace Zentile::Shaker {
namespace {

using nlohmann::json;
namespace Refusals = Server::Refusals;

enum class Prank { Refusal, Delay, TimeOut, LostAttempt, LostRequest, LostReply, EmptyResult, NoResult };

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
    {Prank::LostRequest, "is lost", 3},
    {Prank::LostReply, "is carried out, but its reply is lost", 3},
    {Prank::EmptyResult, "is carried out, but its result is empty", 3},
    {Prank::NoResult, "is carried out, but its reply has no result", 2},
};

/// This command takes an account over from its former device. When its reply is lost the account is on
/// neither, until the player logs in once more, which would take a random one too long.
constexpr std::string_view kSpared = "transit.CompleteVarnexId";

/// After these the game has to find out by itself what it has paid and got, however they ended.
constexpr std::string_view kPayments[] = {"billing.BuyzBlockPack", "user.ExchangeItem", "gacha.Exec",
                                          "gacha.UsePickupGachaTicket"};
/// It does so with at most this many commands, and is excused if one of them meets mischief too.
constexpr int kCommandsToSettle = 12;

constexpr Server::Refusal kPlainRefusals[] = {Refusals::kNotOffered, Refusals::kNotFound,
                                              Refusals::kNotAcquainted, Refusals::kBroken};
/// These send the game back to its title.
constexpr Server::Refusal kGraveRefusals[] = {Refusals::kMaintenance, Refusals::kNoSession,
                                              Refusals::kOutdatedVersion, Refusals::kOutdatedAssets};

}  // namespace

Mischief::Reply Mischief::Intercept(std::string_view request) {
    const json command = json::parse(request);
    Lock lock(_mutex);
    ++_commands;
    const std::string name = command.at("command_name");
    const Reply withheld = _attemptsToLose > 0 ? Lose(_attemptsToLose)
                           : IsTempted(name)   ? Misbehave(command, lock)
                                               : Behave(command);
    if (withheld) Doubt(name);
    return withheld;
}

void Mischief::Doubt(const std::string& name) {
    if (std::ranges::find(kPayments, name) != std::end(kPayments)) {
        _payment = name;
        _paymentNumber = _commands;
        return;
    }
    _doubts.profile = true;
    _doubts.commands.insert(name);
    if (!_payment.empty() && _commands - _paymentNumber <= kCommandsToSettle)
        _doubts.commands.insert(_payment);
}

bool Mischief::Doubts::Concern(std::initializer_list<std::string_view> parts) const {
    const auto isMeant = [&](const std::string& command) {
        return std::ranges::any_of(parts,
                                   [&](std::string_view part) { return command.find(part) != command.npos; });
    };
    return records || std::ranges::any_of(commands, isMeant);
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

void Mischief::Cease() {
    const Lock lock(_mutex);
    _rate = 0;
    _stallsUntil.reset();
    _stallEnded.notify_all();
}

Mischief::Doubts Mischief::CurrentDoubts() const {
    const Lock lock(_mutex);
    return _doubts;
}

void Mischief::RaiseDoubts() {
    const Lock lock(_mutex);
    _doubts = {};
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

bool Mischief::IsTempted(std::string_view name) {
    return !_stallsUntil && name != kSpared && _dice.Chance(_rate);
}

Mischief::Reply Mischief::Misbehave(const json& command, Lock& lock) {
    const Net::NetEnvironmentConnection connection;
    const Habit& habit = _dice.OneOf(kHabits, &Habit::weight);
    _journal.Note("    {} {}", command.at("command_name").get<std::string>(), habit.words);
    switch (habit.prank) {
        case Prank::Refusal: return Refuse();
        case Prank::Delay: return Stall(_dice.Between(0.3, 4), lock);
        case Prank::TimeOut: return Stall(connection.NetworkTimeout + 0.5, lock);
        case Prank::LostAttempt: return Lose(1);
        case Prank::LostRequest: return Lose(connection.NetworkRetry);
        case Prank::LostReply: return CarryOut(command) ? Lose(connection.NetworkRetry) : Reply();
        case Prank::EmptyResult:
            return CarryOut(command) ? Reply(R"({"resultCode": 200, "result": {}})") : Reply();
        case Prank::NoResult: return CarryOut(command) ? Reply(R"({"resultCode": 200})") : Reply();
    }
    return std::nullopt;
}

Mischief::Reply Mischief::Behave(const json& command) {
    const std::string name = command.at("command_name");
    _journal.Note("    {}", name);
    const double now = _service.clock.RealSeconds();
    const auto [former, isNew] = _answered.emplace(command.at("unique_id"), now);
    if (!isNew && now - former->second < Net::NetEnvironmentConnection().NetworkRetryWait / 2)
        _complaint = name + " came with the id of a command that had been answered";
    if (name == "user.GetSelfProfile") _doubts.profile = false;
    if (name == "account.SignIn") _doubts = {.profile = _doubts.profile, .records = false};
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

Mischief::Reply Mischief::Lose(int attempts) {
    _attemptsToLose = attempts - 1;
    return "";
}

bool Mischief::CarryOut(const json& command) try {
    _service.Command(command.at("command_name").get<std::string>(), command.at("params"),
                     command.value("ssid", ""));
    return true;
} catch (const Engine::Error&) {
    return false;
}

}  // namespace Zentile::Shaker
