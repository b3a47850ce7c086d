/*
 * Turns each typed request into a method number and a packed argument block, and the reply block
 * back into a typed value. The public methods only choose the number and the reply type; `Ask`
 * does the work, and the deriving class carries the bytes through `Send`.
 */
#include "matching/protocol/HubRequests.h"

#include "matching/protocol/Formatters.h"
#include "matching/wire/ValueBlock.h"

using namespace Engine;

namespace MatchingPlay {

// The arguments are taken by value, so they live in the coroutine's frame and outlast callers such
// as `Reserve`, which return the task without awaiting it.
template <class Reply, class... Arguments>
Task<Reply> HubRequests::Ask(MethodId method, Arguments... arguments) {
    // The value is shared, since the reply still comes when this task has been dropped with its scene.
    const auto reply = std::make_shared<Reply>();
    co_await Send(method, ValueBlock::PackArguments(arguments...),
                  [reply](ByteView value) { *reply = ValueBlock::Unpack<Reply>(value); });
    // `Send` must not complete successfully before it has run the reader, or a default `Reply`
    // would be returned here.
    co_return std::move(*reply);
}

Task<NetworkPlayer> HubRequests::GetLocalPlayer() {
    return Ask<NetworkPlayer>(MethodId::GetLocalPlayer);
}

Task<EntrananceCondition> HubRequests::Reserve(std::string player, std::string name, int level,
                                               std::optional<std::string> room) {
    return Ask<EntrananceCondition>(MethodId::Reserve, player, name, level, room);
}

Task<MatchingCondition> HubRequests::Join() {
    return Ask<MatchingCondition>(MethodId::Join);
}

Task<MatchingMethod> HubRequests::RequestNext(bool agreement) {
    return Ask<MatchingMethod>(MethodId::RequestNext, agreement);
}

// A reply without a value is still unpacked, as `Nil`.
Task<> HubRequests::RequestStart() {
    return Ask<Nil>(MethodId::RequestStart);
}

Task<> HubRequests::SendScore(int score) {
    return Ask<Nil>(MethodId::SendScore, score);
}

Task<> HubRequests::SendCombo(int combo) {
    return Ask<Nil>(MethodId::SendCombo, combo);
}

Task<> HubRequests::RegisterResult(PerformanceResult result) {
    return Ask<Nil>(MethodId::RegisterResult, result);
}

Task<bool> HubRequests::Leave() {
    return Ask<bool>(MethodId::Leave);
}

}  // namespace MatchingPlay
