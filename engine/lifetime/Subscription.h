#pragma once

#include <functional>
#include <memory>
#include <utility>

namespace Engine {

/// A token for something that goes on until the token ends: a listener, a registration, an "in any case"
/// step.
class [[nodiscard]] Subscription {
public:
    Subscription();
    explicit Subscription(std::function<void()> onEnd);
    Subscription(Subscription&&) noexcept;
    Subscription& operator=(Subscription&&) noexcept;
    ~Subscription();

    /// A token that keeps the given things (other tokens, handles, state) until it ends.
    template <class... Things>
    static Subscription Holding(Things... things) {
        return Subscription([... held = std::make_shared<Things>(std::move(things))] { ((void)held, ...); });
    }

    /// Ending twice is harmless.
    void End();
    explicit operator bool() const { return _ending != nullptr; }

private:
    struct Ending;
    std::unique_ptr<Ending> _ending;
};

}  // namespace Engine
