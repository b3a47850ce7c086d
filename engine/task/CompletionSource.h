#pragma once

#include "engine/task/Cancellation.h"
#include "engine/task/Task.h"

namespace Engine {

/// A task that is ended by hand. Copies share it. It is dropped when the home in which it was made ends, or
/// when the last copy goes without having ended it. The first ending counts; its waiters run inside the call.
template <class T = void>
class CompletionSource {
public:
    explicit CompletionSource(const CancelToken& token = {}) {
        TaskState* state = _producer->state.get();
        DropWith(*Home::Current());
        Keep(WhenCancelled(token, [state] { state->Fail(std::make_exception_ptr(Cancelled())); }));
    }

    Task<T> GetTask() const { return Task<T>(_producer->state); }
    bool IsPending() const { return _producer->state->IsPending(); }

    void Complete() const
        requires std::is_void_v<T>
    {
        _producer->state->Finish();
    }

    template <class Value = T>
    void Complete(Value&& value) const {
        if (!IsPending()) return;
        _producer->state->value.emplace(std::forward<Value>(value));
        _producer->state->Finish();
    }

    void Fail(std::exception_ptr error) const { _producer->state->Fail(std::move(error)); }
    void Cancel() const { Fail(std::make_exception_ptr(Cancelled())); }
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

        std::shared_ptr<TaskStateOf<T>> state = std::make_shared<TaskStateOf<T>>();
        /// A tied home lives only as long as somebody waits in it.
        std::shared_ptr<Home> home = Home::Current();
    };

    std::shared_ptr<Producer> _producer = std::make_shared<Producer>();
};

}  // namespace Engine
