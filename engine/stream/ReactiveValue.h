#pragma once

#include "engine/stream/Subject.h"

namespace Engine {

/// A value that tells when it changes.
template <class T>
class ReactiveValue {
public:
    explicit ReactiveValue(T initial = {}) : _value(std::make_shared<T>(std::move(initial))) {}
    /// For a member of a component; see `Subject`.
    explicit ReactiveValue(Lifetime& owner, T initial = {})
        : _value(std::make_shared<T>(std::move(initial))), _changes(owner) {}

    const T& Get() const { return *_value; }

    /// Emits, inside the call, only when the value really changes.
    void Set(T value) {
        if (!(value == *_value)) Replace(std::move(value));
    }

    /// Emits whether or not it changes: for lists and other values that are not compared.
    void Replace(T value) {
        *_value = value;
        _changes.Emit(value);
    }

    Stream<T> Changes() const { return _changes.AsStream(); }

    /// The current value at subscription, then the changes.
    Stream<T> Values() const {
        return Stream<T>([value = _value, changes = Changes()](Observer<T> observer) {
            // Listens first, so that a subscriber who answers the current value with a new one hears that
            // too.
            const auto next = std::make_shared<decltype(observer.next)>(std::move(observer.next));
            Subscription subscription =
                changes.Observe({[next](const T& changed) { (*next)(changed); }, observer.end});
            if (subscription) Log::Guarded("A subscriber", [&] { (*next)(T(*value)); });
            return subscription;
        });
    }

private:
    std::shared_ptr<T> _value;
    Subject<T> _changes;
};

}  // namespace Engine
