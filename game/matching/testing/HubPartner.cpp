/*
 * Plays a second player against a test service, with commands to the service and requests to its
 * hub. Each way into a room drops the old connection, asks the service for a seat, and then
 * reserves and joins through `Hub`, which connects on demand. The hub's broadcasts come back
 * through the receiver methods, which add text lines to `_heard`; the final result is also kept by
 * itself. A shared flag lets the partner go deaf without closing its call.
 */
#include "matching/testing/HubPartner.h"

#include <nlohmann/json.hpp>

#include "matching/rpc/CertificateStore.h"
#include "matching/rpc/Channel.h"
#include "matching/rpc/CryptInterceptor.h"
#include "server/master/Chart.h"

using namespace Engine;
using namespace MatchingPlay;

namespace Zentile::Testing {
namespace {

/// Passes on the messages of a call for as long as the flag is set.
struct Earplug final : CallInvoker {
    // Shares ownership of the stream and the flag, because it lives on in the call after the
    // `Earplug` is gone.
    struct Reader final : StreamReader {
        std::shared_ptr<StreamReader> next;
        std::shared_ptr<const std::atomic<bool>> isListening;

        bool MoveNext() override {
            while (next->MoveNext()) {
                // The flag is checked after a message has arrived, so one that comes in while it
                // is off is taken from the stream and dropped. The loop still returns false when
                // the stream ends.
                if (*isListening) return true;
            }
            return false;
        }
        Bytes Current() const override { return next->Current(); }
    };

    Earplug(CallInvoker& next, std::shared_ptr<const std::atomic<bool>> isListening)
        : next(next), isListening(std::move(isListening)) {}

    DuplexCall AsyncDuplexStreamingCall(std::string_view method, const CallOptions& options) override {
        DuplexCall call = next.AsyncDuplexStreamingCall(method, options);
        const auto reader = std::make_shared<Reader>();
        // Puts the new reader into the call and hands it the stream that was there, in one step.
        reader->next = std::exchange(call.ResponseStream, reader);
        reader->isListening = isListening;
        return call;
    }

    CallInvoker& next;
    std::shared_ptr<const std::atomic<bool>> isListening;
};

}  // namespace

// Delegates with empty ids to set up the service and the error subscription, then fills them in.
// The order matters: registration yields the token, signing in trades it for the session, and
// naming the player needs that session.
HubPartner::HubPartner(Server::Testing::TestService& service, const std::string& name)
    : HubPartner(service, {}, {}) {
    const nlohmann::json account = service.Command("account.Regist", {});
    _playerId = account.at("player_id");
    _session = service.Command("account.SignIn", {{"token", account.at("token")}, {"device_id", _playerId}})
                   .at("ssid");
    service.Command("user.SetUserName", {{"name", name}}, _session);
}

HubPartner::HubPartner(Server::Testing::TestService& service, std::string playerId, std::string session)
    : _service(service), _playerId(std::move(playerId)), _session(std::move(session)) {
    // The error's text is dropped; the list gets just the word.
    _logger.OnError().Subscribe(_subscriptions, [this](const std::string&) { _heard.emplace_back("Error"); });
}

void HubPartner::RequestFriendship(const std::string& playerId) {
    _service.Command("user.RequestFriend", {{"req_friend_player_id", playerId}}, _session);
}

void HubPartner::ApproveFriendship(const std::string& playerId) {
    _service.Command("user.AllowFriend", {{"req_friend_player_id", playerId}, {"response_flg", 1}}, _session);
}

Task<MatchingCondition> HubPartner::JoinRandomRoom(int song) {
    return Enter("matching.JoinRandomRoom", {{"music_id", song}});
}

Task<MatchingCondition> HubPartner::JoinBand(int band) {
    return Enter("matching.JoinMusicRandomRoom", {{"music_type", band}});
}

Task<MatchingCondition> HubPartner::CreateFriendRoom(int song) {
    // The room needs a chart besides the song, so the song's chart at the first listed difficulty
    // is used.
    const std::string chart = Server::OfficialChartId(song, Server::kDifficulties[0]);
    return Enter("matching.CreateFriendRoom", {{"music_id", song}, {"fumen_id", chart}});
}

Task<MatchingCondition> HubPartner::JoinFriendRoom(std::string room, int song) {
    return Enter("matching.JoinFriendRoom", {{"room_id", room}, {"music_id", song}});
}

Task<> HubPartner::GetReady() {
    // The start is requested only after the first request has been answered.
    co_await Hub().RequestNext(true);
    co_await Hub().RequestStart();
}

Task<> HubPartner::Finish(int baseScore, int bonusScore, int combo) {
    return Hub().RegisterResult({.BaseScore = baseScore, .BonusScore = bonusScore, .ComboCount = combo});
}

IMacthingPlay& HubPartner::Hub() {
    // Reuses the connection until `Disconnect` resets it.
    if (_client) return *_client;
    Channel channel(_service.HubAddress(), {true, CertificateStore::RootCertificates()}, {});
    // Sits below the cipher, so dropped messages are never deciphered.
    Earplug earplug(channel, _isListening);
    // The three invokers are locals, so `Connect` must open its call before it returns. The call's
    // streams hold what they need by themselves.
    CryptInterceptor invoker(earplug);
    // `_client` is the last member and so is released first, before the logger and the lists that
    // the callbacks use.
    _client = IMacthingPlayClient::Connect(invoker, {}, *this, _logger);
    return *_client;
}

bool HubPartner::HasHeard(std::string_view start) const {
    // Leaves the lines in place, unlike `TakeHeard`.
    return std::ranges::any_of(_heard, [start](const std::string& line) { return line.starts_with(start); });
}

Task<MatchingCondition> HubPartner::Enter(std::string_view command, const nlohmann::json& params) {
    // Makes `Hub` open a new connection for the new seat. `params` refers to a temporary of the
    // caller, so it is used before the first wait.
    Disconnect();
    _roomId = _service.Command(command, params, _session).at("room_id");
    co_return co_await ReserveAndJoin();
}

Task<MatchingCondition> HubPartner::ReserveAndJoin() {
    // `Join` takes no arguments: the player and the room are named by this reservation, which must
    // come first.
    co_await Hub().Reserve(_playerId, "", 0, _roomId);
    co_return co_await Hub().Join();
}

void HubPartner::OnJoin(NetworkPlayer player, NetworkRoom room) {
    _heard.push_back(fmt::format("OnJoin {} {}", player.Name, room.Members.size()));
}

void HubPartner::OnLeave(NetworkPlayer player, NetworkRoom room) {
    _heard.push_back(fmt::format("OnLeave {} {}", player.Name, room.Members.size()));
}

void HubPartner::OnNotifyPlayerPrepared(NetworkPlayer player, MatchingCondition) {
    _heard.push_back("OnNotifyPlayerPrepared " + player.Name);
}

void HubPartner::OnCloseMatching(MatchingMethod, NetworkRoom, MatchingCondition condition) {
    _heard.emplace_back(condition.IsFull ? "OnCloseMatching full" : "OnCloseMatching");
}

void HubPartner::OnRequestStart(int, int, int, BonusRarity) {
    _heard.emplace_back("OnRequestStart");
}

void HubPartner::OnChangeScore(NetworkPlayer player, int score) {
    _heard.push_back(fmt::format("OnChangeScore {} {}", player.Name, score));
}

void HubPartner::OnChangeCombo(NetworkPlayer player, int combo) {
    _heard.push_back(fmt::format("OnChangeCombo {} {}", player.Name, combo));
}

void HubPartner::OnChangeBonus(int index, int previousBonusThreshold, int nextBonusThreshold) {
    _heard.push_back(
        fmt::format("OnChangeBonus {} {} {}", index, previousBonusThreshold, nextBonusThreshold));
}

void HubPartner::OnChangeRarity(BonusRarity rarity) {
    _heard.push_back(fmt::format("OnChangeRarity {}", static_cast<int>(rarity)));
}

void HubPartner::OnFinished(MultiPlayResult totalResult) {
    _heard.emplace_back("OnFinished");
    // Stays after `TakeHeard` has emptied the lines, until another result replaces it.
    _result = std::move(totalResult);
}

}  // namespace Zentile::Testing
