#pragma once

#include <atomic>

#include "matching/protocol/IMacthingPlayClient.h"
#include "server/testing/TestService.h"

namespace Zentile::Testing {

/// Another player in a test: an account of its own on the service, and a bare client of the service's hub.
/// Make it after the application, whose frames deliver what it hears. When it is destroyed, the hub sees what
/// it would of a killed game.
///
///     HubPartner partner(service, "あおい");
///     app.Await(partner.JoinRandomRoom(song));   // before or after the test's own player
///     app.Await(partner.GetReady());             // from here on it holds nobody up until the song's end
///     app.Await(partner.Hub().SendScore(400'000));
///     app.Await(partner.Finish(800'000));
class HubPartner final : private MatchingPlay::IMacthingEventReceiver {
public:
    /// Signs up, and connects to nothing yet.
    HubPartner(Server::Testing::TestService& service, const std::string& name);
    /// Acts as a player who is there already, such as one of `SceneRig::AddPlayer`.
    HubPartner(Server::Testing::TestService& service, std::string playerId, std::string session);

    const std::string& PlayerId() const { return _playerId; }
    /// The partner's session, with which `TestService::Command` sends any command as this player.
    const std::string& Session() const { return _session; }
    /// The room of the last seat that the partner asked for.
    const std::string& RoomId() const { return _roomId; }

    /// Asks that player to be its friend, who still has to approve.
    void RequestFriendship(const std::string& playerId);
    void ApproveFriendship(const std::string& playerId);

    // Each of these four gets a seat from the service, connects, reserves and joins. None opens a play.

    Engine::Task<MatchingPlay::MatchingCondition> JoinRandomRoom(int song);
    Engine::Task<MatchingPlay::MatchingCondition> JoinBand(int band);
    /// The partner must have the song, as a new player has the first few.
    Engine::Task<MatchingPlay::MatchingCondition> CreateFriendRoom(int song);
    Engine::Task<MatchingPlay::MatchingCondition> JoinFriendRoom(std::string room, int song);

    /// Skips its countdown and asks to start. The room closes once everybody in it has answered, so let the
    /// test's own player reserve first.
    Engine::Task<> GetReady();
    /// Registers its result. From then on, but not before the song can have ended, the service's clock gives
    /// the others twenty seconds.
    Engine::Task<> Finish(int baseScore, int bonusScore = 0, int combo = 0);

    /// The bare client, for any request. It connects when there is no connection.
    MatchingPlay::IMacthingPlay& Hub();
    void Disconnect() { _client.reset(); }
    /// From now on the partner's own thread drops whatever the hub sends, so that the main thread works for
    /// the test's own player alone. No request is answered any more: send through `FireAndForget`.
    void StopListening() { *_isListening = false; }

    /// The broadcasts that the partner has heard since the last call, a line each, and "Error" for a break:
    /// "OnJoin あおい 2" and "OnLeave あおい 1" with the number of members, "OnNotifyPlayerPrepared あおい",
    /// "OnCloseMatching" or "OnCloseMatching full", "OnRequestStart", "OnChangeScore あおい 500",
    /// "OnChangeCombo あおい 3", "OnChangeBonus 1 400000 800000", "OnChangeRarity 1", "OnFinished".
    std::vector<std::string> TakeHeard() { return std::exchange(_heard, {}); }
    /// Whether a heard line that has not been taken yet begins with `start`.
    bool HasHeard(std::string_view start) const;
    /// The match's result as the last `OnFinished` gave it; none before that.
    const std::optional<MatchingPlay::MultiPlayResult>& Result() const { return _result; }

private:
    using NetworkPlayer = MatchingPlay::NetworkPlayer;
    using NetworkRoom = MatchingPlay::NetworkRoom;
    using MatchingCondition = MatchingPlay::MatchingCondition;

    Engine::Task<MatchingCondition> Enter(std::string_view command, const nlohmann::json& params);
    Engine::Task<MatchingCondition> ReserveAndJoin();

    void OnJoin(NetworkPlayer player, NetworkRoom room) override;
    void OnLeave(NetworkPlayer player, NetworkRoom room) override;
    void OnNotifyPlayerPrepared(NetworkPlayer player, MatchingCondition) override;
    void OnCloseMatching(MatchingPlay::MatchingMethod, NetworkRoom, MatchingCondition condition) override;
    void OnRequestStart(int, int, int, MatchingPlay::BonusRarity) override;
    void OnChangeScore(NetworkPlayer player, int score) override;
    void OnChangeCombo(NetworkPlayer player, int combo) override;
    void OnChangeBonus(int index, int previousBonusThreshold, int nextBonusThreshold) override;
    void OnChangeRarity(MatchingPlay::BonusRarity rarity) override;
    void OnFinished(MatchingPlay::MultiPlayResult totalResult) override;

    Server::Testing::TestService& _service;
    std::string _playerId;
    std::string _session;
    std::string _roomId;
    std::vector<std::string> _heard;
    std::optional<MatchingPlay::MultiPlayResult> _result;
    std::shared_ptr<std::atomic<bool>> _isListening = std::make_shared<std::atomic<bool>>(true);
    MatchingPlay::GrpcLogger _logger;
    Engine::SubscriptionGroup _subscriptions;
    std::shared_ptr<MatchingPlay::IMacthingPlayClient> _client;
};

}  // namespace Zentile::Testing
