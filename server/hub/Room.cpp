/*
 * Runs one match through the phases Matching, Closed, Playing and Finished, and never back.
 * Requests change the holders of seats, and those that can move the match on end in Advance, which
 * compares the deadlines with the clock. The room has no timer, so a deadline takes effect only
 * when somebody calls Advance. A seat is reserved first and joined later; only joined holders are
 * listed to the others and receive what is told. Nothing here locks, so calls into one room must
 * not overlap.
 */
#include "server/hub/Room.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "server/Secrets.h"
#include "server/hub/HubCodec.h"
#include "server/rules/Rooms.h"

namespace Server {
namespace {

using namespace HubErrors;
using std::ranges::all_of;

// A tick is 100 nanoseconds, so 1.5 seconds go out as 15,000,000.
constexpr double kTicksPerSecond = 10'000'000;

// The value may be a field or a method of `Performance`; `std::invoke` takes both.
template <class List, class Value>
int Sum(const List& list, Value value) {
    int sum = 0;
    for (const auto& element : list) sum += std::invoke(value, element.performance);
    return sum;
}

template <class List, class Value>
int Highest(const List& list, Value value) {
    int highest = 0;
    for (const auto& element : list) highest = std::max(highest, std::invoke(value, element.performance));
    return highest;
}

}  // namespace

// A practice room gets a limit too, but `HasPassed` disregards it.
Room::Room(std::string id, Kind kind, double songLength, const MatchRules& rules, const Engine::Clock& clock,
           Outbox& outbox)
    : _id(std::move(id)),
      _kind(kind),
      _songLength(songLength),
      _rules(rules),
      _clock(clock),
      _outbox(outbox),
      _limit(clock.RealSeconds() + (kind == Kind::Friend ? rules.friendWait : rules.randomWait)) {}

bool Room::Seats(CallId call) const {
    return std::ranges::count(_holders, call, &Holder::call) > 0;
}

bool Room::HasSeatLeft() const {
    // Phases are compared by their order, so a closed room still takes guests until the song
    // starts. Seats that are reserved but not joined count as taken.
    return _phase <= Phase::Closed && std::ssize(_holders) < Rooms::kSeats;
}

std::optional<double> Room::EmptySince() const {
    return _holders.empty() ? std::optional(_lastLeftAt) : std::nullopt;
}

RoomReport Room::Report() const {
    // The room counts as waiting only up to the limit, though it may stay in Matching for
    // `closingGrace` longer.
    RoomReport report{.isWaiting = _phase == Phase::Matching && !_holders.empty() && !HasPassed(_limit),
                      .isFinished = _phase == Phase::Finished,
                      .gone = _gone};
    for (const Holder& holder : _holders) report.present.insert(holder.guest.player);
    for (const Holder& player : Players()) {
        // Players include those who left during the song, so one who registered and then left is
        // still a finisher.
        if (player.hasRegistered) report.finishers.insert(player.guest.player);
    }
    // A result that comes after the match's end changes nothing that the players have seen.
    report.bonusCount = report.isFinished ? _bonusCount : std::max(_bonusCount, BonusesOfTotals());
    report.rarity = RarityAt(report.bonusCount);
    return report;
}

Json Room::Reserve(CallId call, Guest guest) {
    // The game gives a seat up when its play does not start, and that call's end may come late.
    std::erase_if(_holders,
                  [&](const Holder& one) { return one.guest.player == guest.player && !one.hasJoined; });
    // Whoever is still present under this id has joined. The unjoined seat stays given up even
    // when this check or the next one refuses the new seat.
    Require(!Report().present.contains(guest.player), kAlreadySeated);
    Require(HasSeatLeft(), kNoSeatLeft);

    // The entrance order starts at 1 and is not reused when somebody leaves, so it stays unique
    // within the room.
    Holder& holder = _holders.emplace_back(
        Holder{call, std::move(guest), Secrets::NewGuid(), ++_arrivals, _clock.RealSeconds()});
    if (holder.guest.player.empty()) holder.guest = {holder.connectionId, fmt::format("ゲスト{}", _arrivals)};
    _gone.erase(holder.guest.player);
    return Json::array({PlayerEntry(holder), RoomEntry()});
}

Json Room::PlayerOf(CallId call) {
    return PlayerEntry(HolderOf(call));
}

Json Room::Join(CallId call) {
    Holder& holder = HolderOf(call);
    // This comes before the test for a repeated join: repeating it is harmless until the song
    // starts, and refused afterwards.
    Require(_phase <= Phase::Closed, kCannotJoin);
    if (holder.hasJoined) return ConditionEntry();
    // Nobody has been waiting for the first member, so the time to ask for the start begins only now.
    if (Members().empty()) _closedAt = _clock.RealSeconds();
    holder.hasJoined = true;
    // The joiner is told too: the game's member list and score board fill only from this.
    Tell("OnJoin", Json::array({PlayerEntry(holder), RoomEntry()}));
    // A late joiner has missed the broadcast and gets it alone. This must precede `Advance`, which
    // may close the room itself and would then have told the joiner already.
    if (_phase == Phase::Closed) _outbox.Tell({call}, "OnCloseMatching", ClosingEntry());
    Advance();
    return ConditionEntry();
}

Json Room::RequestNext(CallId call, bool agreement) {
    Holder& member = MemberOf(call);
    // Either answer leaves Idle, so a refusal lets the room close just as an agreement does.
    member.status = agreement ? Status::Prepared : Status::Timeout;
    Tell("OnNotifyPlayerPrepared", Json::array({PlayerEntry(member), ConditionEntry()}));
    Advance();
    return Method();
}

void Room::RequestStart(CallId call) {
    MemberOf(call).wantsToStart = true;
    Advance();
}

void Room::SendScore(CallId call, int score) {
    Holder& member = MemberOf(call);
    // The others look at the result by then, and a live score would count on in it.
    if (_phase == Phase::Finished) return;
    score = std::clamp(score, 0, kFullScore);
    // The score is passed on before the phase is checked, so the others see it even when it does
    // not count. It counts only during the song and before the sender's result, which it would
    // otherwise overwrite.
    Tell("OnChangeScore", Json::array({PlayerEntry(member), score}), call);
    if (_phase != Phase::Playing || member.hasRegistered) return;
    member.performance.baseScore = score;
    GrantBonuses();
}

void Room::SendCombo(CallId call, int combo) {
    Holder& member = MemberOf(call);
    if (_phase == Phase::Finished) return;
    combo = std::clamp(combo, 0, kFullScore);
    Tell("OnChangeCombo", Json::array({PlayerEntry(member), combo}), call);
    if (_phase == Phase::Playing && !member.hasRegistered) member.performance.combo = combo;
}

void Room::RegisterResult(CallId call, Performance result) {
    Holder& member = MemberOf(call);
    // A result is taken once from each member, and even after the finish, when it no longer
    // changes the outcome that was told.
    Require(_phase >= Phase::Playing && !member.hasRegistered, kOutOfTurn);
    // A result tells the run at the song's end, and the combos that were sent meanwhile tell the longest.
    result.combo = std::max(result.combo, member.performance.combo);
    member.performance = result;
    member.hasRegistered = true;
    // A result that comes too early must not end the song of the others.
    if (!_resultsDueAt)
        _resultsDueAt = std::max(_clock.RealSeconds(), _startedAt + _songLength) + _rules.resultWait;
    Advance();
}

void Room::Leave(CallId call) {
    Remove(call);
    Advance();
}

// The order of the tests lets one call pass through several phases, as when the last answer closes
// a room whose members have all asked for the start.
void Room::Advance() {
    if (_phase == Phase::Matching) CloseWhenDue();
    if (_phase == Phase::Closed) StartWhenDue();
    if (_phase == Phase::Playing) FinishWhenDue();
}

Room::Holder& Room::HolderOf(CallId call) {
    // The call must have a seat, which `Seats` tells; the search result is used without a test.
    return *std::ranges::find(_holders, call, &Holder::call);
}

Room::Holder& Room::MemberOf(CallId call) {
    Holder& holder = HolderOf(call);
    Require(holder.hasJoined, kOutOfTurn);
    return holder;
}

// Gives copies: changes to them do not reach the room, and they stay valid while seats are
// removed.
std::vector<Room::Holder> Room::Members() const {
    std::vector<Holder> members;
    std::ranges::copy_if(_holders, std::back_inserter(members), &Holder::hasJoined);
    return members;
}

std::vector<Room::Holder> Room::Players() const {
    std::vector<Holder> players = Members();
    players.insert(players.end(), _leavers.begin(), _leavers.end());
    std::ranges::sort(players, {}, &Holder::entranceOrder);
    return players;
}

bool Room::HasPassed(double instant) const {
    // This one test switches off every time limit of a practice room.
    return _kind != Kind::Practice && _clock.RealSeconds() >= instant;
}

void Room::Remove(CallId call) {
    // A copy, since the erasure destroys the holder that is still needed below.
    const Holder holder = HolderOf(call);
    std::erase_if(_holders, [call](const Holder& one) { return one.call == call; });
    _gone.insert(holder.guest.player);
    _lastLeftAt = _clock.RealSeconds();
    // The others were never told of an unjoined seat, so it goes without a word.
    if (!holder.hasJoined) return;
    // The others go on counting the last score.
    if (_phase >= Phase::Playing) _leavers.push_back(holder);
    Tell("OnLeave", Json::array({PlayerEntry(holder), RoomEntry()}));
}

bool Room::IsExpected(const Holder& holder) const {
    return holder.hasJoined || !HasPassed(holder.seatedAt + _rules.arrivalWait);
}

void Room::CloseWhenDue() {
    // Without a member the room must not close, though `all_of` holds for an empty list. A
    // reserved seat holds the closing up until its holder has joined and answered, or
    // `arrivalWait` is over.
    const bool haveAllAnswered = !Members().empty() && all_of(_holders, [this](const Holder& one) {
        return one.status != Status::Idle || !IsExpected(one);
    });
    if (std::ssize(Members()) < Rooms::kSeats && !haveAllAnswered && !HasPassed(_limit + _rules.closingGrace))
        return;
    _phase = Phase::Closed;
    _closedAt = _clock.RealSeconds();
    Tell("OnCloseMatching", ClosingEntry());
}

void Room::StartWhenDue() {
    // Dropping comes first, so that the members who remain can start in this same step.
    if (HasPassed(_closedAt + _rules.startWait)) DropSilentMembers();
    const std::vector<Holder> members = Members();
    // `all_of` holds for nobody, so without the first test an empty room would start its song.
    if (members.empty() || !all_of(members, &Holder::wantsToStart)) return;
    _phase = Phase::Playing;
    _startedAt = _clock.RealSeconds();
    Tell("OnRequestStart", Json::array({0, 0, _rules.pointsPerBonus, RarityAt(0)}));
}

void Room::DropSilentMembers() {
    // The loop runs over copies, which lets `Remove` erase from the holders meanwhile.
    for (const Holder& member : Members()) {
        if (member.wantsToStart) continue;
        Remove(member.call);
        _outbox.Dismiss(member.call);
    }
}

void Room::FinishWhenDue() {
    const bool isOverdue = _resultsDueAt && HasPassed(*_resultsDueAt);
    // When all members have left, `all_of` holds and the match finishes at once.
    if (!isOverdue && !all_of(Members(), &Holder::hasRegistered)) return;
    _phase = Phase::Finished;
    // The live count comes from base scores alone, the final one from totals. At 100,000 points
    // per bonus, a base of 950,000 gives 9, and with 200,000 bonus points the total gives 11.
    const int liveCount = std::exchange(_bonusCount, BonusesOfTotals());
    TellRarityAfter(liveCount);
    Tell("OnFinished", ResultEntry(Players()));
}

void Room::GrantBonuses() {
    const int step = _rules.pointsPerBonus;
    // Each bonus is told singly. With steps of 100,000, a count of 2 and a sum of 430,000, the
    // messages carry 3, 300,000, 400,000 and then 4, 400,000, 500,000. A falling score takes no
    // bonus back.
    for (const int due = Sum(Players(), &Performance::baseScore) / step; _bonusCount < due;) {
        const int count = ++_bonusCount;
        Tell("OnChangeBonus", Json::array({count, count * step, (count + 1) * step}));
        TellRarityAfter(count - 1);
    }
}

int Room::BonusesOfTotals() const {
    return Sum(Players(), &Performance::Total) / _rules.pointsPerBonus;
}

void Room::TellRarityAfter(int previousCount) {
    if (RarityAt(_bonusCount) != RarityAt(previousCount)) Tell("OnChangeRarity", RarityAt(_bonusCount));
}

int Room::RarityAt(int bonusCount) const {
    // With 5 bonuses per rarity and 4 rarities, 7 bonuses give 1 and 30 give 3, the highest.
    return std::min(bonusCount / _rules.bonusesPerRarity, MatchRules::kRarities - 1);
}

void Room::Tell(std::string_view method, const Json& argument, std::optional<CallId> except) {
    std::vector<CallId> calls;
    for (const Holder& holder : _holders) {
        // An empty `except` equals no call, so then nobody is left out.
        if (holder.hasJoined && holder.call != except) calls.push_back(holder.call);
    }
    if (!calls.empty()) _outbox.Tell(calls, method, argument);
}

int Room::Method() const {
    constexpr int kRandom = 1, kFriend = 2;
    return _kind == Kind::Friend ? kFriend : kRandom;
}

Json Room::PlayerEntry(const Holder& holder) const {
    const Guest& guest = holder.guest;
    return Json::array(
        {holder.connectionId, guest.name, _id, guest.player, guest.level, holder.entranceOrder});
}

Json Room::RoomEntry() const {
    Json members = Json::array();
    for (const Holder& member : Members()) members.push_back(PlayerEntry(member));
    return Json::array({_id, members, Rooms::kSeats});
}

Json Room::ConditionEntry() const {
    Json members = Json::array();
    for (const Holder& member : Members())
        members.push_back(Json::array({nullptr, PlayerEntry(member), member.status}));
    // The limit is on the clock's real time, so the date is found by adding the rest to the
    // present UTC time. After the limit the date lies in the past, while the remaining ticks stop
    // at 0.
    const double secondsLeft = _limit - _clock.RealSeconds();
    return Json::array({nullptr, HubCodec::DateTime(_clock.UtcNow().AddSeconds(secondsLeft).UnixSeconds()),
                        std::llround(std::max(secondsLeft, 0.0) * kTicksPerSecond), Method(),
                        _phase != Phase::Matching, std::ssize(members) == Rooms::kSeats, members});
}

Json Room::ClosingEntry() const {
    return Json::array({Method(), RoomEntry(), ConditionEntry()});
}

Json Room::ResultEntry(const std::vector<Holder>& players) const {
    Json records = Json::array();
    for (const Holder& player : players) {
        const Performance& result = player.performance;
        // Players who tie for the highest total or combo are all marked, even at 0.
        records.push_back(
            Json::array({PlayerEntry(player),
                         Json::array({result.baseScore, result.bonusScore, result.isFullCombo, result.combo}),
                         result.Total() == Highest(players, &Performance::Total),
                         result.combo == Highest(players, &Performance::combo)}));
    }
    const int step = _rules.pointsPerBonus;
    const auto progress = [step](int score) {
        // The part of the way to the next bonus: with a step of 100,000, a score of 250,000 gives
        // 0.5.
        return static_cast<float>(score % step) / static_cast<float>(step);
    };
    const int base = Sum(players, &Performance::baseScore);
    const int total = Sum(players, &Performance::Total);
    return Json::array(
        {records, RarityAt(total / step), base / step, progress(base), total / step, progress(total)});
}

}  // namespace Server
