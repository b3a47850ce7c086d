#include "engine/task/Semaphore.h"

namespace Engine {

Task<Subscription> Semaphore::Acquire(CancelToken token) {
    ThrowIfCancelled(token);
    const std::weak_ptr<Slots> weak = _slots;
    if (_slots->free > 0 && _slots->waiting.empty()) {
        --_slots->free;
    } else {
        co_await _slots->waiting.emplace_back(token).GetTask();
    }
    co_return Subscription([weak] {
        if (const auto slots = weak.lock()) slots->Release();
    });
}

void Semaphore::Slots::Release() {
    ++free;
    // Those who give their slot back at once are served in a loop: one inside the other, they would fill the
    // stack.
    if (std::exchange(isServing, true)) return;
    while (free > 0 && !waiting.empty()) {
        const CompletionSource<> next = std::move(waiting.front());
        waiting.pop_front();
        if (!next.IsPending()) continue;
        --free;
        next.Complete();
    }
    isServing = false;
}

}  // namespace Engine
