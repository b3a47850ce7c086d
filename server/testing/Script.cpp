/*
 * Decides by command name whether a request gets a scripted reply. The public setters each store
 * an Order through Give; Intercept takes the order that holds and returns its reply, or nothing to
 * let the service go on. Requests that name a command are recorded on the way, and one mutex
 * guards both orders and records.
 */
#include "server/testing/Script.h"

#include "engine/base/Errors.h"
#include "server/commands/Call.h"
#include "server/commands/Dispatcher.h"

namespace Server::Testing {
namespace {

// Makes a misspelt name fail at once, where otherwise its order would never match a request.
std::string Known(std::string_view command) {
    if (!Contains(Dispatcher::CommandNames(), command))
        throw Engine::ArgumentError("the service has no command '" + std::string(command) + "'");
    return std::string(command);
}

}  // namespace

void Script::Refuse(std::string_view command, const Refusal& refusal, int times) {
    Json reply = {{"resultCode", refusal.resultCode}, {"errorMessage", refusal.message}};
    if (!refusal.errorCode.empty()) reply["errorCode"] = refusal.errorCode;
    Give(command, {reply.dump(), times});
}

void Script::Answer(std::string_view command, std::string_view result, int times) {
    const Json reply = {{"resultCode", 200}, {"errorMessage", ""}, {"result", Json::parse(result)}};
    Give(command, {reply.dump(), times});
}

void Script::LeaveUnanswered(std::string_view command) {
    Give(command, {"", kAlways});
}

void Script::LoseReply(std::string_view command) {
    Give(command, {"", kAlways, /*isCarriedOut=*/true});
}

void Script::Restore(std::string_view command) {
    // An empty order has timesLeft 0, which Take treats as none. The requests recorded so far
    // stay.
    Give(command, {});
}

std::vector<std::string> Script::Sent(std::string_view command) const {
    const std::scoped_lock lock(_mutex);
    std::vector<std::string> sent;
    for (const std::string& request : ValueIn(_entries, Known(command)).requests)
        sent.push_back(Json::parse(request).at("params").dump());
    return sent;
}

std::optional<std::string> Script::Intercept(std::string_view request) {
    // Malformed text gives a discarded value instead of an exception; contains is false for it, so
    // it passes unrecorded.
    const Json table = Json::parse(request, nullptr, false);
    const bool isCommand = table.contains("command_name") && table.at("command_name").is_string();
    if (!isCommand) return std::nullopt;

    const std::optional<Order> order = Take(table.at("command_name"), request);
    if (!order) return std::nullopt;
    // Take has released the mutex by now, so carrying the request out does not block the script.
    if (order->isCarriedOut) _carryOut(request);
    return order->reply;
}

void Script::Give(std::string_view command, Order order) {
    const std::scoped_lock lock(_mutex);
    _entries[Known(command)].order = std::move(order);
}

std::optional<Script::Order> Script::Take(const std::string& command, std::string_view request) {
    const std::scoped_lock lock(_mutex);
    auto& [order, requests] = _entries[command];
    requests.emplace_back(request);
    if (order.timesLeft == 0) return std::nullopt;
    // With times at 2, two requests bring this to 1 and 0, and the third goes to the service.
    --order.timesLeft;
    return order;
}

}  // namespace Server::Testing
