#pragma once

#include "engine/time/Clock.h"
#include "server/Json.h"
#include "server/hub/RpcServer.h"
#include "server/master/Master.h"
#include "server/rules/HubReports.h"

namespace Server {

/// One match, from the first seat to the result. It knows nothing of the network: requests are its methods,
/// which give the reply's value or throw a `HubError`, and what it tells goes to an `Outbox`.
class Room {
public:
    enum class Kind {
        Random,
        Friend,
        /// A room for trying the client by hand: it matches at random, and has no time limits.
        Practice,
    };

    /// Somebody for whom the service vouches.
    struct Guest {
        std::string player;
        std::string name;
        int level = 0;
    };

    struct Performance {
        int baseScore = 0;
        int bonusScore = 0;
        bool isFullCombo = false;
        int combo = 0;

        int Total() const { return baseScore + bonusScore; }
    };

    class Outbox {
    public:
        virtual ~Outbox() = default;

        virtual void Tell(const std::vector<CallId>& calls, std::string_view method,
                          const Json& argument) = 0;
        /// Ends the call of a member who has been dropped.
        virtual void Dismiss(CallId call) = 0;
    };

    static constexpr int kFullScore = 1'000'000;

    /// The countdown starts now. The song's length is in seconds. Rules, clock and outbox must outlive the
    /// room.
    Room(std::string id, Kind kind, double songLength, const MatchRules& rules, const Engine::Clock& clock,
         Outbox& outbox);

    bool Seats(CallId call) const;
    /// Whether `Reserve` would find a seat.
    bool HasSeatLeft() const;
    /// Since when nobody has been in it, on the clock's real time.
    std::optional<double> EmptySince() const;
    RoomReport Report() const;

    /// A guest without a player id or a name is given one.
    Json Reserve(CallId call, Guest guest);

    // These are for a call that has a seat in the room.

    Json PlayerOf(CallId call);
    Json Join(CallId call);
    Json RequestNext(CallId call, bool agreement);
    void RequestStart(CallId call);
    void SendScore(CallId call, int score);
    void SendCombo(CallId call, int combo);
    void RegisterResult(CallId call, Performance result);
    void Leave(CallId call);

    /// Moves on as far as the players and the clock allow. Every request ends with it.
    void Advance();

private:
    enum class Phase { Matching, Closed, Playing, Finished };
    enum class Status { Idle = 0, Prepared = 1, Timeout = 2 };

    struct Holder {
        CallId call = 0;
        Guest guest;
        std::string connectionId;
        int entranceOrder = 0;
        double seatedAt = 0;
        bool hasJoined = false;
        Status status = Status::Idle;
        bool wantsToStart = false;
        /// The live score and combo, until the registered result takes their place.
        Performance performance;
        bool hasRegistered = false;
    };

    Holder& HolderOf(CallId call);
    Holder& MemberOf(CallId call);
    /// The holders who have joined.
    std::vector<Holder> Members() const;
    /// The members, and those who left during the song.
    std::vector<Holder> Players() const;
    bool HasPassed(double instant) const;
    /// Whether the others wait for the holder's answer. They do not for one who took the seat long ago and
    /// has never arrived.
    bool IsExpected(const Holder& holder) const;
    void Remove(CallId call);

    void CloseWhenDue();
    void StartWhenDue();
    void DropSilentMembers();
    void FinishWhenDue();
    void GrantBonuses();
    int BonusesOfTotals() const;
    /// Tells the rarity if it has changed since there were `previousCount` bonuses.
    void TellRarityAfter(int previousCount);
    int RarityAt(int bonusCount) const;

    void Tell(std::string_view method, const Json& argument, std::optional<CallId> except = {});
    int Method() const;
    Json PlayerEntry(const Holder& holder) const;
    Json RoomEntry() const;
    Json ConditionEntry() const;
    Json ClosingEntry() const;
    Json ResultEntry(const std::vector<Holder>& players) const;

    const std::string _id;
    const Kind _kind;
    const double _songLength;
    const MatchRules& _rules;
    const Engine::Clock& _clock;
    Outbox& _outbox;

    Phase _phase = Phase::Matching;
    /// The countdown's end. This and the instants below are seconds of the clock's real time.
    double _limit;
    double _closedAt = 0;
    double _startedAt = 0;
    /// When the match ends without the results that are still missing; none before the first has come.
    std::optional<double> _resultsDueAt;
    double _lastLeftAt = 0;

    /// The holders of seats, in the order of their arrival.
    std::vector<Holder> _holders;
    std::vector<Holder> _leavers;
    std::set<std::string> _gone;
    int _arrivals = 0;
    /// The bonuses gained: by the live scores during the song, and by the totals once it is finished.
    int _bonusCount = 0;
};

}  // namespace Server
