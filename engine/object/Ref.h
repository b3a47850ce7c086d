#pragma once

#include <typeinfo>

#include "engine/lifetime/Lifetime.h"

namespace Engine {

class Component;
class Object;

/// What a `Ref` to nothing answers with: a fresh, already destroyed object or component that lasts for the
/// frame.
class StandIn {
public:
    /// Logs an error when `absence` is one that must not be called through.
    template <class T>
    static T& For(const std::shared_ptr<const Absence>& absence = nullptr) {
        if (absence && !absence->isOptional) ReportUse(*absence);
        if constexpr (std::is_same_v<T, Object>) {
            return ForObject();
        } else if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>) {
            return static_cast<T&>(ForComponent(std::make_unique<T>(), absence));
        } else {
            ThrowMissing(typeid(T));
        }
    }

private:
    static Object& ForObject();
    static Component& ForComponent(std::unique_ptr<Component> component,
                                   std::shared_ptr<const Absence> absence);
    static void ReportUse(const Absence& absence);
    [[noreturn]] static void ThrowMissing(const std::type_info& type);
};

/// A checked handle to an object, a component, or an interface of a component. It owns nothing, and reads as
/// none once its target is destroyed.
///
/// Calling through a handle that is none is harmless: setters reach nothing, getters give their defaults and
/// streams have ended. Only where T cannot be made (it is abstract) is `InvalidOperationError` thrown.
/// Two uses are mistakes, and log an error: calling through what a look-up did not find (a path, a resident),
/// and awaiting a stream of an optional field that is not set.
///
/// Pointers and references taken from a handle are good until the end of the frame, so never across a wait.
/// A handle that a component makes of itself in its constructor or in `AddNeeded` is none: wait for `Wake`.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T& target) : Ref(&target) {}
    Ref(T* target) : _target(target), _life(dynamic_cast<const Lifetime*>(target)) {
        if (_life) _memory = _life->weak_from_this();
    }
    template <class Derived>
        requires(!std::is_same_v<Derived, T> && std::is_convertible_v<Derived*, T*>)
    Ref(const Ref<Derived>& other) : Ref(other.Get()) {
        _absence = other._absence;
    }
    /// A handle that is none, and knows why.
    explicit Ref(Absence absence) : _absence(std::make_shared<const Absence>(std::move(absence))) {}

    /// The target; null when there is none or it has been destroyed.
    T* Get() const { return !_memory.expired() && !_life->HasEnded() ? _target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }

    T& operator*() const {
        T* target = Get();
        return target ? *target : StandIn::For<std::remove_const_t<T>>(_absence);
    }
    T* operator->() const { return &**this; }

    bool operator==(const Ref& other) const { return Get() == other.Get(); }

private:
    template <class Other>
    friend class Ref;

    T* _target = nullptr;
    const Lifetime* _life = nullptr;
    std::weak_ptr<const Lifetime> _memory;
    std::shared_ptr<const Absence> _absence;
};

}  // namespace Engine
