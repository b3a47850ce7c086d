#pragma once

#include <condition_variable>
#include <optional>
#include <set>

#include "app/testing/shaker/Dice.h"
#include "app/testing/shaker/Journal.h"
#include "server/testing/TestService.h"

namespace Zentile::Shaker {

/// The service's bad behaviour: now and then it refuses a command, stalls, loses the request or the reply, or
/// answers without the data. Whatever it does, the game has to find out by itself what has become of it.
class Mischief {
public:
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
    /// Whether the line is dead: then no command gets through, nor any reply, for 5 to 20 s.
    bool IsLineDead() const;
    /// Ends all that is under way at once, and sets the rate to 0, so that nothing comes in its place.
    void Cease();

    /// Call it when the game starts anew or the service does, since neither knows the former commands then.
    void ForgetCommands();
    /// How many commands have arrived.
    int Commands() const;
    /// What was wrong with the commands themselves; empty when nothing was.
    std::string Complaint() const;

private:
    using Reply = std::optional<std::string>;
    using Lock = std::unique_lock<std::mutex>;

    Reply Treat(std::string_view request, const std::string& name, Lock& lock);
    Reply Misbehave(std::string_view request, Lock& lock);
    Reply Refuse();
    Reply Stall(double seconds, Lock& lock);
    Reply CutLine();
    void CheckId(const std::string& id, const std::string& name);

    Server::Testing::TestService& _service;
    Journal& _journal;

    mutable std::mutex _mutex;
    std::condition_variable _stallEnded;
    Dice _dice;
    double _rate = 0;
    // Both are in the clock's real seconds.
    /// When the command that is held back may go on.
    std::optional<double> _stallsUntil;
    double _lineIsDeadUntil = 0;

    int _commands = 0;
    /// The id of the latest command, and when it came.
    std::string _latestId;
    double _latestTime = 0;
    /// The ids of the commands that were last answered when they came.
    std::set<std::string> _answered;
    std::string _complaint;
};

}  // namespace Zentile::Shaker
