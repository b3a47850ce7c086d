#pragma once

#include <optional>
#include <set>
#include <string>

namespace Server {

/// What the hub knows of one room, with players by their ids.
struct RoomReport {
    /// Whether its countdown still runs, with somebody in it.
    bool isWaiting = false;
    bool isFinished = false;
    /// Those who hold a seat now, and those who have given theirs up.
    std::set<std::string> present;
    std::set<std::string> gone;
    /// Those who played to the end.
    std::set<std::string> finishers;
    /// What the match has gained so far.
    int bonusCount = 0;
    int rarity = 0;
};

/// The service's own hub, as the commands see it. Any thread may ask.
class HubReports {
public:
    virtual ~HubReports() = default;

    /// The hub's address, as "host:port". The hub listens from the first call on.
    virtual std::string Address() = 0;
    /// The report on a room; none for one in which nobody has reserved a seat yet, or which has long been
    /// empty.
    virtual std::optional<RoomReport> ReportOn(const std::string& room) const = 0;
};

}  // namespace Server
