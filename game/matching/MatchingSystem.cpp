/*
 * Runs a multiplayer match over one connection to a hub. `Connect` drops what was there, opens a
 * channel and a service on it, and waits for the channel to settle; reserving, joining, matching,
 * starting and registering a result then go through that service. The hub answers through the
 * `On...` methods, which store the news, emit events and set triggers, and the waiting calls end
 * when their trigger is set. Without a service the requests throw, while `SendScore` and
 * `SendCombo` quietly do nothing.
 */
#include "matching/MatchingSystem.h"

#include <algorithm>
#include <ranges>

#include "engine/task/Waits.h"
#include "matching/protocol/IMacthingPlayClient.h"
#include "matching/rpc/CertificateStore.h"
#include "matching/rpc/Channel.h"
#include "matching/rpc/CryptInterceptor.h"

using namespace Engine;
using namespace MatchingPlay;

namespace Zentile {
namespace {

// Keepalive settings of gRPC. They let pings go out while no call is open, and give a ping 20
// seconds to be answered before the connection counts as lost.
constexpr ChannelOption kConfigs[] = {
    {"grpc.keepalive_time_ms", 10000},
    {"grpc.keepalive_timeout_ms", 20000},
    {"grpc.http2.min_time_between_pings_ms", 30000},
    {"grpc.http2.max_pings_without_data", 0},
    {"grpc.keepalive_permit_without_calls", 1},
    {"grpc.http2.min_ping_interval_without_data_ms", 5000},
};

ChannelCredentials CredentialsFor(bool secureConnection) {
    // Without security the certificate store is not asked at all.
    if (!secureConnection) return {};
    const std::optional<std::string> roots = CertificateStore::RootCertificates();
    Debug::Log("[gRPC Credentials] certs \"{}\"", roots.value_or(""));
    Debug::Log("[gRPC Credentials] \"{}\"", roots.value_or(""));
    return {.IsSecure = true, .RootCertificates = roots};
}

/// The options of the call. When it goes through a proxy, they tell the proxy which hub is meant.
CallOptions OptionsFor(const std::string& host, const std::string& proxy) {
    CallOptions options;
    if (!proxy.empty()) options.Headers.push_back({"Target", host});
    for (const auto& [key, value] : options.Headers)
        Debug::Log("Custom Header key: {} value: {}", key, value);
    return options;
}

/// A hub may pass on whatever another player's device has sent: no score and no combo goes beyond the highest
/// score.
int Possible(int value) {
    return std::clamp(value, 0, PlayResult::PlayScoreMax);
}

MultiPlayResult Possible(MultiPlayResult match) {
    // The view gives references into `match.Records`, so the loop changes the very match that is
    // returned.
    for (PerformanceResult& result : match.Records | std::views::transform(&PlayerResult::Result)) {
        result.BaseScore = Possible(result.BaseScore);
        // The bonus gets only what the base has left of the highest score, so the base must be
        // limited first. With a base 10 below the limit, a bonus of 50 becomes 10.
        result.BonusScore =
            std::min(Possible(result.BonusScore), PlayResult::PlayScoreMax - result.BaseScore);
        result.ComboCount = Possible(result.ComboCount);
    }
    return match;
}

/// The task, with a failure of the call turned into the game's own kind.
template <class T>
Task<T> Translated(Task<T> task) {
    try {
        // Awaited here and not just returned, because the failure must surface inside the `try`.
        // Exceptions of other kinds pass through unchanged.
        co_return co_await task;
    } catch (const RpcException& failure) {
        throw MatchingException(failure);
    }
}

}  // namespace

void MatchingSystem::Initialize() {
    Object::Create("[MatchingSystem]").Add<MatchingSystem>();
}

Task<bool> MatchingSystem::Connect(std::string host, bool secureConnection, std::string proxy) {
    // The former connection has to be gone first, since `Clear` would also take away the one
    // opened next.
    co_await Clear();
    Self().Open(host, secureConnection, proxy);
    // Held locally, because a `Clear` during the wait empties the member.
    const std::shared_ptr<Channel> channel = Self()._channel;
    // A failed attempt ends the wait as well and gives false instead of throwing.
    co_await WaitUntil([channel] { return channel->State() != ChannelState::Connecting; });

    const ChannelState state = channel->State();
    Debug::Log("[Matching Server] Channel Status is {0}", static_cast<int>(state));
    Debug::Log("[Matching Server] Client connect to  target: {} resolved: {}", proxy.empty() ? host : proxy,
               channel->ResolvedTarget());
    co_return state == ChannelState::Ready;
}

void MatchingSystem::Open(const std::string& host, bool secureConnection, const std::string& proxy) {
    // The channel leads to the proxy if there is one; the hub's own address then travels only in
    // the call's header.
    const std::string& target = proxy.empty() ? host : proxy;
    Debug::Log("[Matching Server] Connect to server @{}", target);
    _channel = std::make_shared<Channel>(target, CredentialsFor(secureConnection), kConfigs);
    _channel->WhenShutDown([] { Debug::Log("[Matching Server] Shutdown server connection."); });
    CryptInterceptor invoker(*_channel);
    const CallOptions options = OptionsFor(host, proxy);
    Debug::Log("[Matching Server] Create Service");
    // Passing this object makes it the receiver of the hub's calls, the `On...` methods below.
    _service = IMacthingPlayClient::Connect(invoker, options, *this, _logger);
}

Task<> MatchingSystem::Reserve(Zentile::Record<UserAccount> account, std::optional<std::string> room) {
    const EntrananceCondition entrance = co_await Translated(RequireService()->Reserve(
        account->Identifier.ToString(), account->Name, account->Level, std::move(room)));
    // Stored only after the hub has answered, so a refused reservation leaves the former room and
    // player. The members of this room later decide who gets a record in `OnRequestStart`.
    Self()._roomProperty = entrance.Room;
    Self()._player = entrance.Self;
}

Task<MatchingCondition> MatchingSystem::Join() {
    const MatchingCondition condition = co_await Translated(RequireService()->Join());
    Self()._matchingCondition = condition;
    co_return condition;
}

Task<MatchingCondition> MatchingSystem::WaitPrepared(bool agreement, CancelToken token) {
    // Kept for the whole wait, so that it stays with this connection even if another one replaces
    // it.
    const Service service = RequireService();
    const MatchingMethod method = co_await Translated(service->RequestNext(agreement));
    if (method == MatchingMethod::Random) {
        // The trigger is a flag that stays set until taken, so a closing that arrives before this
        // wait begins is not missed.
        co_await Consume(service, &Triggers::closeRandomMatching, token);
    } else if (method == MatchingMethod::Friend) {
        co_await Consume(service, &Triggers::closeFriendMatching, token);
    } else {
        Debug::Log("[Matching System] {0} is not supported.", static_cast<int>(method));
        // No trigger belongs to another method, so waiting would not end; the caller gets a closed
        // condition at once.
        co_return MatchingCondition{.IsClosed = true};
    }
    // The condition that `OnCloseMatching` stored along with the trigger.
    co_return Self()._matchingCondition;
}

Task<> MatchingSystem::WaitStartRequest(CancelToken token) {
    const Service service = RequireService();
    co_await Translated(service->RequestStart());
    co_await Consume(service, &Triggers::startPlay, token);
}

Task<MultiPlayResult> MatchingSystem::RegisterResult(PlayResult result) {
    const Service service = RequireService();
    co_await Translated(service->RegisterResult({.BaseScore = result.BasicScore,
                                                 .BonusScore = result.BonusScore,
                                                 .IsFullCombo = result.IsFullCombo,
                                                 .ComboCount = result.Combo}));
    // An empty token: the caller cannot cancel this wait, which ends with the result or with the
    // failure of the call.
    co_await Consume(service, &Triggers::completePlay, {});
    // `OnFinished` sets the trigger and the result in the same call, so the result is read only
    // after the wait.
    co_return TotalResult().value();
}

Task<> MatchingSystem::Leave() {
    co_await Translated(RequireService()->Leave());
}

Task<> MatchingSystem::SendScore(int score) {
    const Service service = Self()._service;
    if (!service) return {};
    // The player's own score takes the same path as one from the hub, so totals and events are up
    // to date before the sending is done.
    Self().OnChangeScore(Player(), score);
    return service->SendScore(score);
}

Task<> MatchingSystem::SendCombo(int combo) {
    const Service service = Self()._service;
    if (!service) return {};
    Self().OnChangeCombo(Player(), combo);
    return service->SendCombo(combo);
}

Task<> MatchingSystem::Clear() {
    // A scene's guard may get here while the application ends.
    if (!IsAlive()) co_return;
    // The state goes first: disposing resumes those who waited, and they may connect anew.
    MatchingSystem& self = Self();
    // Exchanged for null, so a second `Clear` during the disposal finds nothing left to dispose.
    const Service service = std::exchange(self._service, nullptr);
    const std::shared_ptr<Channel> channel = std::exchange(self._channel, nullptr);
    // The room, the player and the matching condition are not reset here; `Reserve` and `Join`
    // overwrite them.
    self._records.clear();
    self._triggers = {};
    self._totalResult.reset();
    self._currentBonusCount = 0;
    self._previousBonusThreshold = 0;

    if (service) {
        Debug::Log("[Matching Server] Clear Service");
        // The service runs over the channel, so it is disposed before the channel is shut down.
        co_await service->DisposeAsync();
    }
    if (channel) channel->Shutdown();
}

// How far the total score has come from the previous bonus threshold to the next, from 0 to 1.
// With thresholds of 1000 and 3000, a total of 1500 gives 500 / 2000 = 0.25.
float MatchingSystem::BonusAcquisitionProgress() {
    const std::int64_t previous = Self()._previousBonusThreshold;
    const std::int64_t span = Self()._nextBonusThreshold - previous;
    // Equal or reversed thresholds give 0, which also avoids a division by zero.
    if (span <= 0) return 0;
    return std::clamp(static_cast<float>(TotalScore() - previous) / static_cast<float>(span), 0.0f, 1.0f);
}

bool MatchingSystem::IsConnected() {
    return Self()._channel && Self()._channel->State() == ChannelState::Ready;
}

bool MatchingSystem::HasOpenCall() {
    return Self()._service && !Self()._service->HasEnded();
}

bool MatchingSystem::IsHubAwaited() {
    // Besides a reply that is due, a call that is still open on a channel that is not ready counts
    // as waiting.
    return IMacthingPlayClient::IsAnyReplyDue() || (HasOpenCall() && !IsConnected());
}

// The callers keep the handle they get across their waits, so it stays usable after `Clear` has
// emptied the member.
MatchingSystem::Service MatchingSystem::RequireService() {
    if (!Self()._service) throw MatchingException(ErrorCode::Unavailable);
    return Self()._service;
}

/// Waits until the hub has set the trigger on that connection, and clears it.
Task<> MatchingSystem::Consume(Service service, bool Triggers::* trigger, CancelToken token) {
    const auto takeTrigger = [service, trigger] {
        // The service is compared first, so a wait left over from an older connection cannot take
        // the trigger of a newer one. The trigger is looked at before the end of the call, so news
        // that came just before the end still counts.
        if (Self()._service == service && std::exchange(Self()._triggers.*trigger, false)) return true;
        service->ThrowIfEnded();
        return false;
    };
    return Translated(WaitUntil(takeTrigger, token));
}

void MatchingSystem::Destroyed() {
    // Started but not awaited, as this is no coroutine; the member is emptied first.
    if (_service) std::exchange(_service, nullptr)->DisposeAsync();
    _channel.reset();
}

int MatchingSystem::Total(int Record::* value) const {
    // Added up in 64 bits, because several scores that each fit an int may not fit together.
    std::int64_t sum = 0;
    for (const auto& [player, record] : _records) sum += record.*value;
    return Saturated(sum);
}

void MatchingSystem::EmitPlayBonus() const {
    _onChangePlayBonus.Emit({_currentBonusCount, BonusAcquisitionProgress()});
}

void MatchingSystem::OnJoin(NetworkPlayer player, NetworkRoom room) {
    Debug::Log("[Matching System] {}({}) join to {}", player.Name, player.PlayerIdentifier, room.Identifier);
    // The whole room is replaced, member list included, and copied before the event takes the
    // original.
    _roomProperty = room;
    _onJoinRoom.Emit({std::move(player), std::move(room)});
}

void MatchingSystem::OnLeave(NetworkPlayer player, NetworkRoom room) {
    Debug::Log("[Matching System] {}({}) left from {}", player.Name, player.PlayerIdentifier,
               room.Identifier);
    _roomProperty = room;
    _onLeaveRoom.Emit({std::move(player), std::move(room)});
}

void MatchingSystem::OnNotifyPlayerPrepared(NetworkPlayer player, MatchingCondition condition) {
    Debug::Log("[Matching System] Notify {}({}) is prepared.", player.Name, player.PlayerIdentifier);
    _matchingCondition = condition;
    _onChangeMatching.Emit(condition);
}

void MatchingSystem::OnCloseMatching(MatchingMethod matching, NetworkRoom room, MatchingCondition condition) {
    Debug::Log("[Matching System] Close matching {0} ({1})", static_cast<int>(matching), room.Identifier);
    // Each method has its own trigger, so `WaitPrepared` ends only for the one the hub named in
    // its reply.
    if (matching == MatchingMethod::Random) _triggers.closeRandomMatching = true;
    if (matching == MatchingMethod::Friend) _triggers.closeFriendMatching = true;
    _matchingCondition = condition;
    _onChangeMatching.Emit(condition);
    if (condition.IsFull) _onGatherMember.Emit(room);
}

void MatchingSystem::OnRequestStart(int bonusCount, int previousBonusThreshold, int nextBonusThreshold,
                                    BonusRarity rarity) {
    _triggers.startPlay = true;
    Debug::Log("[Matching System] Request multiplay starting");
    _records.clear();
    // Starts each member of the room with a fresh record. Totals count only these players, so the
    // room must be current by now.
    for (const NetworkPlayer& member : _roomProperty.Members) _records.try_emplace(member.PlayerIdentifier);
    _currentBonusCount = bonusCount;
    _previousBonusThreshold = previousBonusThreshold;
    _nextBonusThreshold = nextBonusThreshold;
    // Must follow the records and both thresholds, from which the progress is worked out.
    EmitPlayBonus();
    _onChangeBonusRarity.Emit(rarity);
}

// Called by the hub and, for the player's own score, by `SendScore`. A player without a record
// still causes the event for a single score, but does not change the total.
void MatchingSystem::OnChangeScore(NetworkPlayer player, int score) {
    score = Possible(score);
    if (const auto record = _records.find(player.PlayerIdentifier); record != _records.end()) {
        // Stored before the events, which carry the new total and the progress that follows from
        // it.
        record->second.score = score;
        _onChangeTotalScore.Emit(TotalScore());
        EmitPlayBonus();
    }
    _onChangePlayScore.Emit({std::move(player), score});
}

// Works as `OnChangeScore` does, but without a bonus event, since the progress depends on scores
// alone.
void MatchingSystem::OnChangeCombo(NetworkPlayer player, int combo) {
    combo = Possible(combo);
    if (const auto record = _records.find(player.PlayerIdentifier); record != _records.end()) {
        record->second.combo = combo;
        _onChangeTotalCombo.Emit(TotalCombo());
    }
    _onChangePlayCombo.Emit({std::move(player), combo});
}

void MatchingSystem::OnChangeBonus(int index, int previousBonusThreshold, int nextBonusThreshold) {
    Debug::Log("[Matching System] Chnage bonus {0} ({1} - {2})", index, previousBonusThreshold,
               nextBonusThreshold);
    _currentBonusCount = index;
    _previousBonusThreshold = previousBonusThreshold;
    _nextBonusThreshold = nextBonusThreshold;
    // Listeners hear of the bonus won before the progress towards the next one, which already uses
    // the new thresholds.
    _onAcquiredPlayBonus.Emit(index);
    EmitPlayBonus();
}

void MatchingSystem::OnChangeRarity(BonusRarity rarity) {
    Debug::Log("[Matching System] Change rarity {0}", static_cast<int>(rarity));
    _onChangeBonusRarity.Emit(rarity);
}

void MatchingSystem::OnFinished(MultiPlayResult totalResult) {
    // Limited first, so the log, the stored result and the event all show the same figures.
    totalResult = Possible(std::move(totalResult));
    Debug::Log("[Matching System] Multiplay finished with {0}/{1}", totalResult.TotalScore(),
               static_cast<int>(totalResult.Rarity));
    _triggers.completePlay = true;
    _totalResult = totalResult;
    _onPlayFinished.Emit(totalResult);
}

}  // namespace Zentile
