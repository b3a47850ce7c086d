#pragma once

#include <map>

#include "core/chart/PlayResult.h"
#include "core/model/player/UserAccount.h"
#include "core/resident/SingletonMonoBehaviour.h"
#include "engine/task/Cancellation.h"
#include "matching/protocol/IMacthingEventReceiver.h"
#include "matching/protocol/MatchingException.h"
#include "matching/rpc/GrpcLogger.h"

namespace MatchingPlay {
class Channel;
class IMacthingPlayClient;
}  // namespace MatchingPlay

namespace Zentile {

/// The game's one client of the multiplayer hub. A match runs `Connect`, `Reserve`, then in its own scene
/// `Join`, `WaitPrepared` until the matching has closed, `WaitStartRequest`, the song with `SendScore` and
/// `SendCombo`, `RegisterResult` and `Clear`.
///
/// From `Reserve` to `Leave` the operations fail with `MatchingException`: with `Unavailable` when there is
/// no connection, with the hub's code when it refuses, with the call's status when that breaks, and with
/// `Cancelled` when `Clear` comes first. A broken call is told on `OnError` before anything fails of it. The
/// operations belong to the scene that calls them, and are dropped with it.
class MatchingSystem final : public SingletonMonoBehaviour<MatchingSystem>,
                             private MatchingPlay::IMacthingEventReceiver {
public:
    using BonusRarity = MatchingPlay::BonusRarity;
    using MatchingCondition = MatchingPlay::MatchingCondition;
    using MultiPlayResult = MatchingPlay::MultiPlayResult;
    using NetworkPlayer = MatchingPlay::NetworkPlayer;
    using NetworkRoom = MatchingPlay::NetworkRoom;

    /// A player who came or went, and the room as it stands afterwards.
    struct RoomChange {
        NetworkPlayer player;
        NetworkRoom room;
    };

    struct PlayerScore {
        NetworkPlayer player;
        int score = 0;
    };

    struct PlayerCombo {
        NetworkPlayer player;
        int combo = 0;
    };

    struct PlayBonus {
        int count = 0;
        /// The progress towards the next bonus, from 0 to 1.
        float progress = 0;
    };

    /// Makes the resident object. Start-up calls this before the first scene loads.
    static void Initialize();

    /// Clears an earlier connection and opens one to `host`, through `proxy` unless that is empty. Returns
    /// false when the hub cannot be reached or its certificate is not trusted.
    static Engine::Task<bool> Connect(std::string host, bool secureConnection, std::string proxy);
    /// Takes the seat that the game server gave, and keeps `Player` and `Room`.
    static Engine::Task<> Reserve(Zentile::Record<UserAccount> account, std::optional<std::string> room);
    static Engine::Task<MatchingCondition> Join();
    /// Tells the hub that the countdown was skipped (`agreement`) or ran out, and waits until it ends the
    /// round. The condition says whether the matching has closed.
    static Engine::Task<MatchingCondition> WaitPrepared(bool agreement, Engine::CancelToken token = {});
    /// Asks to start, and waits until the hub starts everybody.
    static Engine::Task<> WaitStartRequest(Engine::CancelToken token = {});
    /// Registers this player's result, and waits for the result of the whole match.
    static Engine::Task<MultiPlayResult> RegisterResult(PlayResult result);
    /// Asks the hub to let the player leave the room. Only the test screen uses this: a match is left with
    /// `Clear`.
    static Engine::Task<> Leave();

    /// `SendScore` and `SendCombo` apply the value on this device at once, and then tell the hub; without a
    /// connection they do nothing. They fail with `RpcException` when the call ends before the reply, so a
    /// caller who does not care must still catch that, or it is logged.
    static Engine::Task<> SendScore(int score);
    static Engine::Task<> SendCombo(int combo);

    /// Closes the connection and forgets the match, all inside the call, so a guard may use it. It is
    /// harmless without a connection, and gives no `OnError`.
    static Engine::Task<> Clear();

    /// This device's player, as the hub registered it at the last `Reserve`.
    static const NetworkPlayer& Player() { return Self()._player; }
    static const NetworkRoom& Room() { return Self()._roomProperty; }
    /// The sums of the scores and of the combos of the players who were in the room at the start.
    static int TotalScore() { return Self().Total(&Record::score); }
    static int TotalCombo() { return Self().Total(&Record::combo); }
    static int BonusCount() { return Self()._currentBonusCount; }
    /// The progress towards the next bonus, from 0 to 1.
    static float BonusAcquisitionProgress();
    /// The result of the whole match; none until the hub has sent it.
    static const std::optional<MultiPlayResult>& TotalResult() { return Self()._totalResult; }
    static bool IsConnected();

    // The next two serve runs without a window, whose clock must not race ahead of the hub.

    /// Whether a call to the hub is open, which it is from `Connect` until `Clear` or `OnError`.
    static bool HasOpenCall();
    /// Whether a connection is on its way or a request unanswered.
    static bool IsHubAwaited();

    /// Emits when a player joins the room, this device's player included.
    static Engine::Stream<RoomChange> OnJoinRoom() { return Self()._onJoinRoom.AsStream(); }
    static Engine::Stream<RoomChange> OnLeaveRoom() { return Self()._onLeaveRoom.AsStream(); }
    /// Emits when the matching has closed with the room full.
    static Engine::Stream<NetworkRoom> OnGatherMember() { return Self()._onGatherMember.AsStream(); }
    static Engine::Stream<MatchingCondition> OnChangeMatching() {
        return Self()._onChangeMatching.AsStream();
    }
    /// These two emit each change of a player's score or combo, this device's player included.
    static Engine::Stream<PlayerScore> OnChangePlayScore() { return Self()._onChangePlayScore.AsStream(); }
    static Engine::Stream<PlayerCombo> OnChangePlayCombo() { return Self()._onChangePlayCombo.AsStream(); }
    /// Emits the new number of bonuses each time one is gained.
    static Engine::Stream<int> OnAcquiredPlayBonus() { return Self()._onAcquiredPlayBonus.AsStream(); }
    static Engine::Stream<BonusRarity> OnChangePlayBonusRarity() {
        return Self()._onChangeBonusRarity.AsStream();
    }
    static Engine::Stream<PlayBonus> OnChangePlayBonus() { return Self()._onChangePlayBonus.AsStream(); }
    static Engine::Stream<int> OnChangeTotalCombo() { return Self()._onChangeTotalCombo.AsStream(); }
    static Engine::Stream<int> OnChangeTotalScore() { return Self()._onChangeTotalScore.AsStream(); }
    static Engine::Stream<MultiPlayResult> OnPlayFinished() { return Self()._onPlayFinished.AsStream(); }
    /// Emits when the call has ended without `Clear`, or the hub sent what cannot be read. That happens at
    /// most once for each connection.
    static Engine::Stream<std::string> OnError() { return Self()._logger.OnError(); }
    static Engine::Stream<std::string> OnWarning() { return Self()._logger.OnWarning(); }

private:
    using Service = std::shared_ptr<MatchingPlay::IMacthingPlayClient>;

    struct Record {
        int combo = 0;
        int score = 0;
    };

    /// The flags by which the hub's broadcasts end each kind of wait. They belong to one connection.
    struct Triggers {
        bool closeFriendMatching = false;
        bool closeRandomMatching = false;
        bool startPlay = false;
        bool completePlay = false;
    };

    static MatchingSystem& Self() { return *Instance(); }
    static Service RequireService();
    static Engine::Task<> Consume(Service service, bool Triggers::* trigger, Engine::CancelToken token);

    void Destroyed() override;
    void Open(const std::string& host, bool secureConnection, const std::string& proxy);
    int Total(int Record::* value) const;
    void EmitPlayBonus() const;

    void OnJoin(NetworkPlayer player, NetworkRoom room) override;
    void OnLeave(NetworkPlayer player, NetworkRoom room) override;
    void OnNotifyPlayerPrepared(NetworkPlayer player, MatchingCondition condition) override;
    void OnCloseMatching(MatchingPlay::MatchingMethod matching, NetworkRoom room,
                         MatchingCondition condition) override;
    void OnRequestStart(int bonusCount, int previousBonusThreshold, int nextBonusThreshold,
                        BonusRarity rarity) override;
    void OnChangeScore(NetworkPlayer player, int score) override;
    void OnChangeCombo(NetworkPlayer player, int combo) override;
    void OnChangeBonus(int index, int previousBonusThreshold, int nextBonusThreshold) override;
    void OnChangeRarity(BonusRarity rarity) override;
    void OnFinished(MultiPlayResult totalResult) override;

    Service _service;
    std::shared_ptr<MatchingPlay::Channel> _channel;
    MatchingPlay::GrpcLogger _logger;
    NetworkPlayer _player;
    /// Each player's score and combo, by player identifier.
    std::map<std::string, Record> _records;
    NetworkRoom _roomProperty;

    Engine::Subject<RoomChange> _onJoinRoom{*this};
    Engine::Subject<RoomChange> _onLeaveRoom{*this};
    Engine::Subject<NetworkRoom> _onGatherMember{*this};
    Engine::Subject<MatchingCondition> _onChangeMatching{*this};
    Engine::Subject<PlayerScore> _onChangePlayScore{*this};
    Engine::Subject<PlayerCombo> _onChangePlayCombo{*this};
    Engine::Subject<int> _onAcquiredPlayBonus{*this};
    Engine::Subject<BonusRarity> _onChangeBonusRarity{*this};
    Engine::Subject<PlayBonus> _onChangePlayBonus{*this};
    Engine::Subject<int> _onChangeTotalCombo{*this};
    Engine::Subject<int> _onChangeTotalScore{*this};
    Engine::Subject<MultiPlayResult> _onPlayFinished{*this};

    Triggers _triggers;
    MatchingCondition _matchingCondition;
    std::optional<MultiPlayResult> _totalResult;
    int _currentBonusCount = 0;
    int _previousBonusThreshold = 0;
    int _nextBonusThreshold = 0;
};

}  // namespace Zentile
