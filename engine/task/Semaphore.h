#pragma once

#include <deque>

#include "engine/task/CompletionSource.h"

namespace Engine {

/// Lets a limited number of tasks into a section at a time, in the order in which they asked.
class Semaphore {
public:
    explicit Semaphore(int slots) : _slots(std::make_shared<Slots>(Slots{slots})) {}

    /// Gives a slot that is held until the token ends.
    Task<Subscription> Acquire(CancelToken token = {});
    /// Gives such a slot at once, or an empty token when none is free.
    Subscription TryAcquire();

private:
    struct Slots {
        int free;
        std::deque<CompletionSource<>> waiting;
        bool isServing = false;

        void Release();
    };

    static Subscription HoldSlot(std::weak_ptr<Slots> slots);

    std::shared_ptr<Slots> _slots;
};

}  // namespace Engine
