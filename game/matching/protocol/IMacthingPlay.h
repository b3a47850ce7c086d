#pragma once

#include <optional>

#include "engine/task/Task.h"
#include "matching/protocol/Messages.h"

namespace MatchingPlay {

/// What the hub can be asked, on the main thread. A request ends when its reply has come, and fails with
/// `RpcException` when the hub refuses it or the call ends first.
class IMacthingPlay {
public:
    virtual ~IMacthingPlay() = default;

    virtual Engine::Task<NetworkPlayer> GetLocalPlayer() = 0;
    virtual Engine::Task<EntrananceCondition> Reserve(std::string player, std::string name, int level,
                                                      std::optional<std::string> room) = 0;
    virtual Engine::Task<MatchingCondition> Join() = 0;
    /// Ends the player's countdown: by choice when `agreement` is set, else because it ran out.
    virtual Engine::Task<MatchingMethod> RequestNext(bool agreement) = 0;
    virtual Engine::Task<> RequestStart() = 0;
    virtual Engine::Task<> SendScore(int score) = 0;
    virtual Engine::Task<> SendCombo(int combo) = 0;
    virtual Engine::Task<> RegisterResult(PerformanceResult result) = 0;
    virtual Engine::Task<bool> Leave() = 0;

    /// A view whose requests ask for no reply and end at once, with default values. It lives as long as this
    /// object. On the view, this operation and the two below throw `NotSupportedError`.
    virtual IMacthingPlay& FireAndForget() = 0;
    /// Ends the call to the hub before it returns. The pending requests fail with `Cancelled`.
    virtual Engine::Task<> DisposeAsync() = 0;
    /// Waits until the call to the hub has ended, for whatever reason.
    virtual Engine::Task<> WaitForDisconnect() = 0;
};

}  // namespace MatchingPlay
