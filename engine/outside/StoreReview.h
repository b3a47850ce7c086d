#pragma once

#include "engine/base/Result.h"
#include "engine/task/Task.h"

namespace Engine {

/// The store's own prompt for a review; a service.
class StoreReview {
public:
    virtual ~StoreReview() = default;

    /// Asks the store for leave to show it.
    virtual Task<Result<>> Request() = 0;
    /// After a request that succeeded. Success says that it ran, not that the player wrote anything.
    virtual Task<Result<>> Launch() = 0;
};

}  // namespace Engine
