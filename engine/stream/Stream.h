#pragma once

#include <optional>
#include <variant>
#include <vector>

#include "engine/task/CompletionSource.h"

namespace Engine {

/// The value of an event that carries none.
using Unit = std::monostate;

template <class T>
struct Observer {
    std::function<void(const T&)> next;
    std::function<void()> end = [] {};
    /// If set, it is told before the end that the source is of something that never was.
    std::function<void(const Absence&)> absent = nullptr;
};

/// Calls a handler, filter or mapping with the value, or without it when it takes none.
template <class Function, class T>
decltype(auto) CallWith(Function& function, const T& value) {
    if constexpr (std::is_invocable_v<Function&, const T&>) {
        return function(value);
    } else {
        return function();
    }
}

/// Values over time, read-only. Emission is synchronous and re-entrant; a stream may end but never fails. It
/// is a recipe: each subscription runs the operators anew. The operators that need time are in
/// `TimeOperators.h`.
template <class T = Unit>
class Stream {
public:
    /// A missing stream: it ends at once.
    Stream() = default;
    explicit Stream(std::function<Subscription(Observer<T>)> connect) : _connect(std::move(connect)) {}

    /// The handler takes the value or nothing. One that returns a task starts a task of its own for each
    /// value, with its captures, the value and `owner`'s memory kept until that task ends.
    template <class Handler>
    void Subscribe(Lifetime& owner, Handler handler) const {
        if (!owner.HasEnded()) owner.Keep(Observe({Deliver(&owner, std::move(handler))}));
    }

    /// As above, until the token ends.
    template <class Handler>
    Subscription Subscribe(Handler handler) const {
        return Observe({Deliver(nullptr, std::move(handler))});
    }

    /// The next value. Subscribes inside the call; dropped when the stream ends without one. An error is
    /// logged when that is because its only source is of an optional field that is not set.
    Task<T> First(const CancelToken& token = {}) const {
        const CompletionSource<T> source(token);
        const auto unset = std::make_shared<std::string>();
        source.Keep(
            Observe({[source](const T& value) { source.Complete(value); }, [source] { source.Drop(); },
                     [unset](const Absence& absence) { *unset = absence.subject; }}));
        if (!unset->empty() && source.GetTask().Status() == TaskStatus::Dropped)
            Log::Error("{} is awaited, but is not set", *unset);
        return source.GetTask();
    }

    /// A blocked value is lost, never queued.
    template <class Predicate>
    Stream Filter(Predicate passes) const {
        return Through<T>([passes](const T& value, const auto& emit) mutable {
            if (CallWith(passes, value)) emit(value);
        });
    }

    template <class Mapping>
    auto Map(Mapping mapping) const {
        using Mapped = std::decay_t<decltype(CallWith(mapping, std::declval<const T&>()))>;
        return Through<Mapped>(
            [mapping](const T& value, const auto& emit) mutable { emit(CallWith(mapping, value)); });
    }

    Stream<Unit> WithoutValues() const {
        return Map([] { return Unit{}; });
    }

    /// Emits `first` at subscription.
    Stream StartWith(T first) const {
        return Stream([source = *this, first = std::move(first)](Observer<T> observer) {
            Log::Guarded("A subscriber", [&] { observer.next(first); });
            return source.Observe(std::move(observer));
        });
    }

    /// For writing operators: `step(value, emit)` is copied for each subscription, with the state it
    /// captured.
    template <class Out, class Step>
    Stream<Out> Through(Step step) const {
        return Stream<Out>([source = *this, step](Observer<Out> observer) {
            return source.Observe(
                {[step = step, emit = observer.next](const T& value) mutable { step(value, emit); },
                 observer.end, observer.absent});
        });
    }

    /// For writing operators: the plain subscription, without home or owner.
    Subscription Observe(Observer<T> observer) const {
        if (_connect) return _connect(std::move(observer));
        observer.end();
        return {};
    }

private:
    template <class Handler>
    static std::function<void(const T&)> Deliver(Lifetime* owner, Handler handler) {
        return [owner, subscribedIn = Home::Current(),
                handler = std::make_shared<Handler>(std::move(handler))](const T& value) {
            if (owner && owner->HasEnded()) return;
            const auto ownersHome = owner ? owner->TaskHome() : nullptr;
            const Home::Scope scope(ownersHome ? ownersHome : subscribedIn);
            if constexpr (kIsTask<decltype(CallWith(*handler, value))>) {
                RunAsTask(owner ? owner->Pin() : nullptr, handler, value);
            } else {
                CallWith(*handler, value);
            }
        };
    }

    template <class Handler>
    static Task<> RunAsTask(std::shared_ptr<const Lifetime> /*owner*/, std::shared_ptr<Handler> handler,
                            T value) {
        co_await Task<>(CallWith(*handler, value));
    }

    std::function<Subscription(Observer<T>)> _connect;
};

/// The values of all. It ends when the last source has; missing sources count as ended.
template <class T>
Stream<T> Merge(std::vector<Stream<T>> sources) {
    return Stream<T>([sources = std::move(sources)](Observer<T> observer) {
        // One more than there are sources, so that no sources at all end it too.
        const auto endOne = [open = std::make_shared<std::size_t>(sources.size() + 1), end = observer.end] {
            if (--*open == 0) end();
        };
        const auto next = std::make_shared<decltype(observer.next)>(std::move(observer.next));
        std::vector<Subscription> subscriptions;
        for (const Stream<T>& source : sources) {
            subscriptions.push_back(
                source.Observe({[next](const T& value) { (*next)(value); }, endOne, observer.absent}));
        }
        endOne();
        return Subscription::Holding(std::move(subscriptions));
    });
}

template <class T, std::convertible_to<Stream<T>>... Others>
Stream<T> Merge(Stream<T> first, Others... others) {
    return Merge(std::vector<Stream<T>>{std::move(first), std::move(others)...});
}

}  // namespace Engine
