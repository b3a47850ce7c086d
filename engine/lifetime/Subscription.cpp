/*
 * Keeps the end action in a heap-allocated Ending whose destructor runs it, so resetting,
 * destroying or assigning over a token runs it, and moving a token hands it on.
 */
#include "engine/lifetime/Subscription.h"

#include "engine/base/Log.h"
#include "engine/lifetime/Census.h"

namespace Engine {

struct Subscription::Ending {
    ~Ending() { Log::Guarded("Ending a subscription", action); }

    std::function<void()> action;
    Counted<&Census::subscriptions> counted;
};

Subscription::Subscription() = default;
Subscription::Subscription(std::function<void()> onEnd) : _ending(new Ending{std::move(onEnd)}) {}
Subscription::Subscription(Subscription&&) noexcept = default;
Subscription& Subscription::operator=(Subscription&&) noexcept = default;

Subscription::~Subscription() {
    End();
}

void Subscription::End() {
    // The pointer is null before the action runs, so an action that ends this token again does
    // nothing.
    _ending.reset();
}

}  // namespace Engine
