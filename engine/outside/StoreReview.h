#pragma once

#include "engine/base/Result.h"
#include "engine/lifetime/Services.h"
#include "engine/task/Task.h"

namespace Engine {

/// The store's own prompt for a review; a service.
/// This class is a device without a store.
class StoreReview {
public:
    static StoreReview& Current() { return Services::State<StoreReview>(); }

    virtual ~StoreReview() = default;

    /// Asks the store for leave to show the prompt.
    virtual Task<Result<>> Request() { co_return Failure{"this device has no store"}; }
    /// Shows the prompt, after a request that succeeded. Success says that it ran, not that the player wrote
    /// anything.
    virtual Task<Result<>> Launch() { return Request(); }
};

}  // namespace Engine
