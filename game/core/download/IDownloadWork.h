#pragma once

#include <cstdint>
#include <memory>

#include "engine/task/Cancellation.h"
#include "engine/task/ProgressSink.h"
#include "engine/task/Task.h"

namespace Baskel {

/// A batch of files, bundles or songs, that a scene confirms with the player and then fetches in one go. It
/// is always held by a `std::shared_ptr`.
class IDownloadWork : public std::enable_shared_from_this<IDownloadWork> {
public:
    virtual ~IDownloadWork() = default;

    /// The number of items, and their bytes as the catalogue announces them.
    virtual int Count() const = 0;
    virtual std::int64_t Size() const = 0;

    /// Fetches the items. True when every one succeeded.
    virtual Engine::Task<bool> Run(Engine::ProgressSink progress = {},
                                   Engine::CancelToken cancellation = {}) = 0;
    /// True once a run has ended, however it did.
    virtual bool IsDone() const = 0;

    /// A work to run for what is still missing.
    virtual std::shared_ptr<IDownloadWork> Retry() = 0;
};

}  // namespace Baskel
