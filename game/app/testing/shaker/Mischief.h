#pragma once

#include <condition_variable>
#include <optional>
#include <set>

#include "app/testing/shaker/Dice.h"
#include "app/testing/shaker/Journal.h"
#include "server/testing/TestService.h"

namespace Zentile::Shaker {

/// The service's bad behaviour: now and then it refuses a command, stalls, loses the request or the reply, or
/// answers without the data. It also knows what the game cannot know because of that.
class Mischief {
public:
    /// Which of the game's copies may be out of date through no fault of the game's.
    struct Doubts {
        /// The player's profile is in doubt until the game next fetches it.
        bool profile = true;
        /// All other copies are in doubt until the game next signs in.
        bool records = true;
        /// The commands that have met mischief since that sign-in.
        std::set<std::string> commands;

        bool AreNone() const { return !profile && !records && commands.empty(); }
        /// Whether the records are in doubt that are made of such commands, given by parts of their names.
        bool Concern(std::initializer_list<std::string_view> parts) const;
    };

    /// The service need not be constructed yet.
    Mischief(Server::Testing::TestService& service, Journal& journal, unsigned seed)
        : _service(service), _journal(journal), _dice(seed) {}

    /// Serves as `ServiceSettings::intercept`, and so runs on the service's threads.
    std::optional<std::string> Intercept(std::string_view request);

    /// Sets the share of the commands that meet mischief from now on, from 0 to 1.
    void SetRate(double rate);

    /// Whether a command is held back until the clock has moved on.
    bool IsStalling() const;
    /// Lets that command go on if its time has come. Call it after each frame.
    void FollowClock();
    /// Lets that command go on at once, and sets the rate to 0, so that no other is held back in its place.
    void Cease();

    Doubts CurrentDoubts() const;
    /// Puts all copies in doubt. Call it when something else has kept the truth from the game, such as an
    /// outage.
    void RaiseDoubts();
    /// How many commands have arrived.
    int Commands() const;
    /// What was wrong with the commands themselves; empty when nothing was.
    std::string Complaint() const;

private:
    using Reply = std::optional<std::string>;
    using Lock = std::unique_lock<std::mutex>;

    bool IsTempted(std::string_view name);
    Reply Misbehave(const nlohmann::json& command, Lock& lock);
    Reply Behave(const nlohmann::json& command);
    void Doubt(const std::string& name);
    Reply Refuse();
    Reply Stall(double seconds, Lock& lock);
    Reply Lose(int attempts);
    /// Has the service carry out the command; false when it refuses.
    bool CarryOut(const nlohmann::json& command);

    Server::Testing::TestService& _service;
    Journal& _journal;

    mutable std::mutex _mutex;
    std::condition_variable _stallEnded;
    Dice _dice;
    double _rate = 0;
    /// When the command that is held back may go on, in the clock's real seconds.
    std::optional<double> _stallsUntil;
    int _attemptsToLose = 0;
    Doubts _doubts;
    int _commands = 0;
    /// The latest payment that met mischief, and how many commands had come when it did.
    std::string _payment;
    int _paymentNumber = 0;
    /// When the commands were answered, in the clock's real seconds, by their ids. The game may send one
    /// again if it gave up waiting for the answer, but never at once.
    std::map<std::string, double> _answered;
    std::string _complaint;
};

}  // namespace Zentile::Shaker
