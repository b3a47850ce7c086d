#pragma once

#include <cstdint>
#include <utility>

#include "engine/task/ProgressSink.h"

namespace Zentile {

/// Joins the progress of transfers that follow one another into that of the whole, weighed by their bytes.
class WholeProgress {
public:
    WholeProgress(Engine::ProgressSink whole, std::int64_t total) : _whole(std::move(whole)), _total(total) {}

    /// The sink for the next transfer. In a whole of no bytes it reports 0.
    Engine::ProgressSink NextPart(std::int64_t size) {
        const std::int64_t done = std::exchange(_done, _done + size);
        if (!_whole) return nullptr;
        return [whole = _whole, total = _total, done, size](float fraction) {
            const double bytes = done + static_cast<std::int64_t>(size * double{fraction});
            whole(total > 0 ? static_cast<float>(bytes / total) : 0);
        };
    }

private:
    Engine::ProgressSink _whole;
    std::int64_t _total;
    std::int64_t _done = 0;
};

}  // namespace Zentile
