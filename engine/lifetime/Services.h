#pragma once

#include <memory>
#include <typeinfo>

#include "engine/lifetime/Home.h"

namespace Engine {

/// The things of which the running `Application` has one, by type. They end with it, the youngest first, so
/// no state passes from one test to the next. Main thread only; other threads are handed what they need.
class Services {
public:
    /// The state behind a static class, made on first use in the process home.
    template <class T>
    static T& State() {
        if (slot<T>) return *slot<T>;
        const Home::Scope scope(Home::OfProcess());
        return Provide<T>(std::make_shared<T>());
    }

    /// Makes `service` the one that answers for `Interface`. This is how a folder reaches one above it, and
    /// how a test puts a double in. One provided earlier is kept alive but no longer found.
    template <class Interface, class T>
    static T& Provide(std::shared_ptr<T> service) {
        T& provided = *service;
        slot<Interface> = &provided;
        AtShutDown([service = std::move(service)] { slot<Interface> = nullptr; });
        return provided;
    }

    /// The service that answers for `Interface`; null when none was provided.
    template <class Interface>
    static Interface* Find() {
        return slot<Interface>;
    }

    /// As `Find`, but throws `InvalidOperationError` when none was provided.
    template <class Interface>
    static Interface& Get() {
        if (!slot<Interface>) ThrowMissing(typeid(Interface));
        return *slot<Interface>;
    }

    /// Ends all services. The `Application` calls this when it ends.
    static void ShutDown();

private:
    static void AtShutDown(std::function<void()> action);
    [[noreturn]] static void ThrowMissing(const std::type_info& type);

    template <class T>
    static inline T* slot = nullptr;
};

}  // namespace Engine
