#include "engine/task/Cancellation.h"

namespace Engine {

Subscription WhenCancelled(const CancelToken& token, std::function<void()> callback) {
    if (!token.stop_possible()) return {};
    // Run from a copy, because the callback may end its own subscription.
    auto call = [callback = std::move(callback)] { Log::Guarded("A cancellation", std::function(callback)); };
    return Subscription::Holding(
        std::make_unique<std::stop_callback<decltype(call)>>(token, std::move(call)));
}

CancelToken TokenOf(Lifetime& owner) {
    const CancelSource source;
    owner.Keep(Subscription([source] { source.Cancel(); }));
    return source.Token();
}

}  // namespace Engine
