#pragma once

#include <functional>
#include <limits>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "server/Refusal.h"

namespace Server::Testing {

/// What the service is told to do with single commands, which go by their names ("user.ExchangeItem"). A
/// scripted command is not carried out, but for one whose reply is lost. An order holds `times` times, or
/// until `Restore` or the next order for that command. A name that the service does not know throws.
class Script {
public:
    static constexpr int kAlways = std::numeric_limits<int>::max();

    /// `carryOut` has the service carry a request out, past this script.
    explicit Script(std::function<void(std::string_view request)> carryOut)
        : _carryOut(std::move(carryOut)) {}

    /// "server/Refusal.h" has the service's own refusals, such as `Refusals::kMaintenance`.
    void Refuse(std::string_view command, const Refusal& refusal = Refusals::kNotOffered,
                int times = kAlways);
    /// Succeeds with this JSON text as the reply's "result".
    void Answer(std::string_view command, std::string_view result, int times = kAlways);
    /// No reply comes through, in any attempt.
    void LeaveUnanswered(std::string_view command);
    /// The service carries the command out, once, but no reply comes through, in any attempt.
    void LoseReply(std::string_view command);
    void Restore(std::string_view command);

    /// The "params" of every request for that command so far, scripted or not, as compact JSON with its keys
    /// in order: `{"convert_id":1,"count":2}`.
    std::vector<std::string> Sent(std::string_view command) const;

    /// The function to give to `ServiceSettings::intercept`.
    std::optional<std::string> Intercept(std::string_view request);

private:
    struct Order {
        std::string reply;
        int timesLeft = 0;
        bool isCarriedOut = false;
    };
    struct Entry {
        Order order;
        std::vector<std::string> requests;
    };

    void Give(std::string_view command, Order order);
    /// Keeps the request, and gives the order that holds for it.
    std::optional<Order> Take(const std::string& command, std::string_view request);

    const std::function<void(std::string_view)> _carryOut;
    mutable std::mutex _mutex;
    std::map<std::string, Entry> _entries;
};

}  // namespace Server::Testing
