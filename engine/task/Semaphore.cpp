#include "engine/task/Semaphore.h"

namespace Engine {

Task<Subscription> Semaphore::Acquire(CancelToken token) {
    ThrowIfCancelled(token);
    const std::weak_ptr<Slots> weak = _slots;
    if (_slots->free > 0) {
        --_slots->free;
    } else {
        co_await _slots->waiting.emplace_back(token).GetTask();
    }
    co_return Subscription([weak] {
        if (const auto slots = weak.lock()) slots->Release();
    });
}

void Semaphore::Slots::Release() {
    while (!waiting.empty()) {
        const CompletionSource<> next = std::move(waiting.front());
        waiting.pop_front();
        if (next.IsPending()) return next.Complete();
    }
    ++free;
}

}  // namespace Engine
