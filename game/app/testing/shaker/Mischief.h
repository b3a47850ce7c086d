#pragma once

#include <condition_variable>
#include <optional>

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
        /// Until the game next fetches the player's profile.
        bool possessions = true;
        /// Until the game next signs in.
        bool records = true;
    };

    /// The service need not be constructed yet.
    Mischief(Server::Testing::TestService& service, Journal& journal, unsigned seed)
        : _service(service), _journal(journal), _dice(seed) {}

    /// For `ServiceSettings::intercept`; it runs on the service's threads.
    std::optional<std::string> Intercept(std::string_view request);

    /// The share of the commands that meet mischief from now on, from 0 to 1.
    void SetRate(double rate);

    /// Whether a command is held back until the clock has moved on.
    bool IsStalling() const;
    /// Lets that command go on if its time has come. Call it after each frame.
    void FollowClock();
    void EndStall();

    Doubts CurrentDoubts() const;
    /// For what else keeps the truth from the game, such as an outage.
    void RaiseDoubts();
    /// How many commands have arrived.
    int Commands() const;

private:
    using Reply = std::optional<std::string>;
    using Lock = std::unique_lock<std::mutex>;

    Reply Misbehave(const nlohmann::json& command, Lock& lock);
    Reply Behave(std::string_view name);
    Reply Refuse();
    Reply Stall(double seconds, Lock& lock);
    Reply Lose(int attempts);
    Reply Withhold(std::string reply);
    /// False when the service refuses it.
    bool CarryOut(const nlohmann::json& command);

    Server::Testing::TestService& _service;
    Journal& _journal;

    mutable std::mutex _mutex;
    std::condition_variable _stallEnded;
    Dice _dice;
    double _rate = 0;
    /// In the clock's real seconds.
    std::optional<double> _stallsUntil;
    int _attemptsToLose = 0;
    Doubts _doubts;
    int _commands = 0;
};

}  // namespace Zentile::Shaker
