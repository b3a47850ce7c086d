#include "engine/task/Semaphore.h"

namespace Engine {

Task<Subscription> Semaphore::Acquire(CancelToken token) {
    ThrowIfCancelled(token);
    if (Subscription slot = TryAcquire()) co_return slot;
    const std::weak_ptr<Slots> slots = _slots;
    co_await _slots->waiting.emplace_back(token).GetTask();
    co_return HoldSlot(slots);
}

Subscription Semaphore::TryAcquire() {
    if (_slots->free == 0 || !_slots->waiting.empty()) return {};
    --_slots->free;
    return HoldSlot(_slots);
}

Subscription Semaphore::HoldSlot(std::weak_ptr<Slots> weak) {
    return Subscription([weak = std::move(weak)] {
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
