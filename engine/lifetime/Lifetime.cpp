#include "engine/lifetime/Lifetime.h"

namespace Engine {

Lifetime::~Lifetime() {
    End();
}

void Lifetime::Keep(Subscription subscription) {
    if (!_hasEnded && subscription) _kept.push_back(std::move(subscription));
}

Subscription Lifetime::WhenEnded(std::function<void()> callback) {
    if (!_hasEnded) return _onEnd.Connect(std::move(callback));
    callback();
    return {};
}

void Lifetime::End() {
    _hasEnded = true;
    // What is let go may destroy this very lifetime, so nothing of it is touched afterwards.
    std::vector<Subscription> kept = std::exchange(_kept, {});
    const Signal<> onEnd = std::move(_onEnd);
    while (!kept.empty()) kept.pop_back();
    onEnd.Emit();
}

}  // namespace Engine
