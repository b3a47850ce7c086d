#pragma once

#include "core/resident/SingletonMonoBehaviour.h"
#include "engine/task/Task.h"

namespace Zentile {

/// The resident bridge to the store's own prompt for a review.
class StoreReviewer final : public SingletonMonoBehaviour<StoreReviewer> {
public:
    /// Creates the reviewer. Start-up calls this.
    static void OnRuntimeMethodLoad();

    /// Asks the store to show its prompt. Returns false when the store reports an error, as on a device
    /// without one. True says that the prompt ran, not that the player wrote anything.
    static Engine::Task<bool> RequestReview();
};

}  // namespace Zentile
