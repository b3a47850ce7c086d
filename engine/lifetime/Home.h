#pragma once

#include <memory>

#include "engine/lifetime/Lifetime.h"

namespace Engine {

/// Where a task lives: a scene or the process. A wait belongs to the home that was current when it began, and
/// is dropped when that home ends.
class Home final : public Lifetime {
public:
    using Lifetime::End;
    using Lifetime::MarkEnded;

    /// The home of the process, which ends with the `Application`.
    static const std::shared_ptr<Home>& OfProcess();
    /// The home of the code that is running: the process, unless a callback or task of a scene is.
    static const std::shared_ptr<Home>& Current();
    /// Makes `home` the current one until the running callback returns or the running task waits. Gives the
    /// former home.
    static std::shared_ptr<Home> Switch(std::shared_ptr<Home> home);
    /// A home that ends with `owner`.
    static std::shared_ptr<Home> TiedTo(Lifetime& owner);
    /// Lets the next `Application` of this process begin afresh.
    static void RenewProcess();

    std::shared_ptr<Home> TaskHome() override { return std::static_pointer_cast<Home>(shared_from_this()); }

    /// Makes a home the current one for a block.
    class Scope {
    public:
        explicit Scope(std::shared_ptr<Home> home) : _outer(Switch(std::move(home))) {}
        Scope(const Scope&) = delete;
        ~Scope() { Switch(std::move(_outer)); }

    private:
        std::shared_ptr<Home> _outer;
    };
};

/// The owner for what lasts as long as the `Application`: `stream.Subscribe(Process(), handler)`.
inline Lifetime& Process() {
    return *Home::OfProcess();
}

}  // namespace Engine
