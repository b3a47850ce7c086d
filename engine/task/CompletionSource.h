#pragma once

#include "engine/task/Cancellation.h"
#include "engine/task/Task.h"

namespace Engine {

/// A task that is ended by hand. Copies share it. It is dropped when the home in which it was made ends, or
/// when the last copy goes without having ended it. The first ending counts; its waiters run inside the call.
/// Once its home has begun to end it can only be dropped, so the guard of one dropped task wakes no other.
template <class T = void>
class CompletionSource {
public:
    explicit CompletionSource(const CancelToken& token = {}) {
        DropWith(*Home::Current());
        Keep(WhenCancelled(
            token, [producer = _producer.get()] { producer->Fail(std::make_exception_ptr(Cancelled())); }));
    }

    Task<T> GetTask() const { return Task<T>(_producer->state); }
    bool IsPending() const { return _producer->IsPending(); }

    void Complete() const
        requires std::is_void_v<T>
    {
        if (IsPending()) _producer->state->Finish();
    }

    template <class Value = T>
    void Complete(Value&& value) const {
        if (!IsPending()) return;
        _producer->state->value.emplace(std::forward<Value>(value));
        _producer->state->Finish();
    }

    void Fail(std::exception_ptr error) const { _producer->Fail(std::move(error)); }
    void Drop() const { _producer->state->Drop(); }

    /// Also drops the task when `owner` ends.
    void DropWith(Lifetime& owner) const {
        Keep(owner.WhenEnded([state = _producer->state.get()] { state->Drop(); }));
    }

    /// Keeps a subscription until the task ends.
    void Keep(Subscription subscription) const { _producer->state->Keep(std::move(subscription)); }

private:
    struct Producer {
        ~Producer() { state->Drop(); }

        bool IsPending() const { return state->IsPending() && !home->HasEnded(); }
        void Fail(std::exception_ptr error) const {
            if (IsPending()) state->Fail(std::move(error));
        }

        std::shared_ptr<TaskStateOf<T>> state = std::make_shared<TaskStateOf<T>>();
        /// A tied home lives only as long as somebody waits in it.
        std::shared_ptr<Home> home = Home::Current();
    };

    std::shared_ptr<Producer> _producer = std::make_shared<Producer>();
};

}  // namespace Engine
