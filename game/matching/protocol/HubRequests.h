#pragma once

#include <functional>

#include "engine/base/Bytes.h"
#include "matching/protocol/IMacthingPlay.h"
#include "matching/protocol/MethodId.h"

namespace MatchingPlay {

/// The nine requests with their arguments and replies; a deriving class says how they travel.
class HubRequests : public IMacthingPlay {
public:
    Engine::Task<NetworkPlayer> GetLocalPlayer() final;
    Engine::Task<EntrananceCondition> Reserve(std::string player, std::string name, int level,
                                              std::optional<std::string> room) final;
    Engine::Task<MatchingCondition> Join() final;
    Engine::Task<MatchingMethod> RequestNext(bool agreement) final;
    Engine::Task<> RequestStart() final;
    Engine::Task<> SendScore(int score) final;
    Engine::Task<> SendCombo(int combo) final;
    Engine::Task<> RegisterResult(PerformanceResult result) final;
    Engine::Task<bool> Leave() final;

protected:
    /// A function that reads the value block of a reply, and throws `FormatError` when that is unreadable.
    using ReplyReader = std::function<void(Engine::ByteView)>;

    virtual Engine::Task<> Send(MethodId method, Engine::ByteView argument, ReplyReader readReply) = 0;

private:
    template <class Reply, class... Arguments>
    Engine::Task<Reply> Ask(MethodId method, Arguments... arguments);
};

}  // namespace MatchingPlay
