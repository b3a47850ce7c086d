#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "server/master/Master.h"

namespace Server {

/// The points as they stood at one moment; they recover from then on.
struct Stamina {
    int points = 0;
    Seconds updatedAt = 0;

    bool operator==(const Stamina&) const = default;
};

/// The numbers are those of the wire.
enum class PlayMode {
    /// A play of a chart won in the lottery; it costs stamina and earns rewards.
    Arcade = 0,
    /// A play of a chart of a pack; it costs and earns nothing.
    Unlimited = 1,
    Tutorial = 2,
};

/// A play that was started and has no result yet.
struct OpenPlay {
    /// The play's id; empty when no play is open.
    std::string id;
    /// A copy of the chart, since its author may delete it meanwhile.
    Chart chart;
    PlayMode mode{};
    /// The room of a match; empty in a single play.
    std::string room;
    /// How much more stamina there would be without the play, as of `Stamina::updatedAt`. That is its price,
    /// but for what time has brought back where the stamina would have been full.
    int price = 0;

    bool operator==(const OpenPlay&) const = default;
};

/// A finished play. Its judged points are kept apart, in the `Store`.
struct Play {
    std::string id;
    std::string chart;
    int song = 0;
    int basicScore = 0;
    int bonusScore = 0;
    int rating = 0;
    int combo = 0;
    bool isClear = false;
    bool isFullCombo = false;
    Seconds playedAt = 0;

    bool operator==(const Play&) const = default;
};

struct Present {
    int id = 0;
    std::string title;
    std::string description;
    ItemCount content;
    Seconds expiresAt = 0;
    /// When the player took the present; 0 while it is in the box.
    Seconds receivedAt = 0;

    bool operator==(const Present&) const = default;
};

struct MissionProgress {
    int count = 0;
    /// The day on which the mission last advanced: a daily mission of another day starts anew.
    int day = 0;
    bool isReceived = false;

    bool operator==(const MissionProgress&) const = default;
};

struct TutorialStep {
    int step = 0;
    int kind = 0;
    std::string value;

    bool operator==(const TutorialStep&) const = default;
};

/// A friend, or a player who asked to be one.
struct Acquaintance {
    std::string id;
    Seconds since = 0;
    bool isNew = true;

    bool operator==(const Acquaintance&) const = default;
};

/// A place in a room of the hub.
struct Seat {
    /// The room's id; empty when the player has no seat.
    std::string room;
    int song = 0;
    /// In a room that was found by its band of levels, that band and the chart drawn for it.
    int band = 0;
    std::string chart;
    bool isForFriends = false;
    Seconds roomOpenedAt = 0;

    bool operator==(const Seat&) const = default;
};

/// The answer to a request that changed something, by which a repetition gets the same one.
struct Receipt {
    std::string request;
    /// The reply's "result", as JSON text.
    std::string result;

    bool operator==(const Receipt&) const = default;
};

/// The bonuses taken for watching the advert movie.
struct AdvertBonuses {
    int day = 0;
    /// How many bonuses of each kind were taken on that day.
    std::map<int, int> counts;
    /// The latest play, while its extra reward can be had.
    std::string rewardablePlay;

    bool operator==(const AdvertBonuses&) const = default;
};

struct Player {
    std::string id;
    std::string name;
    Seconds registeredAt = 0;
    Seconds signedInAt = 0;

    // What proves who the player is is kept as digests only.
    std::string tokenDigest;
    std::string sessionDigest;
    std::string deviceDigest;
    int transfers = 0;
    /// The answers to the player's last changes, the latest at the end.
    std::vector<Receipt> receipts;

    int level = 1;
    /// The experience gathered within the present level.
    int experience = 0;
    Stamina stamina;
    std::map<int, int> items;
    std::map<int, int> exchangesMade;
    std::set<int> packs;
    /// When the packs were bought. A new player's first packs have no date, nor has one that was bought
    /// before dates were kept.
    std::map<int, Seconds> packDates;
    /// The official charts won in the lottery, and when.
    std::map<std::string, Seconds> wonCharts;
    /// The charts of the Lab that are bookmarked, and when.
    std::map<std::string, Seconds> myList;
    Seconds musicPlayerUntil = 0;

    OpenPlay openPlay;
    Seat seat;
    std::vector<Play> plays;
    bool wasAskedForReview = false;

    std::map<std::string, int> settings;
    std::map<std::string, int> matchingSettings;
    std::vector<TutorialStep> tutorial;
    std::set<int> readNews;
    std::set<int> readMessages;

    std::vector<Present> presents;
    std::map<int, MissionProgress> missions;
    std::set<MissionTab> changedMissionTabs;
    std::set<int> festivals;
    /// On how many days the player has taken the login bonuses, and the last of them.
    int loginDays = 0;
    int lastLoginDay = 0;
    /// How many stamps the player has got on each sheet of login bonuses.
    std::map<int, int> loginStamps;
    AdvertBonuses advertBonuses;

    std::vector<Acquaintance> friends;
    /// The players whose friend requests wait for this player's answer.
    std::vector<Acquaintance> applicants;

    bool operator==(const Player&) const = default;
};

}  // namespace Server
