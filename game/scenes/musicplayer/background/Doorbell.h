#pragma once

#include <atomic>

namespace Zentile::Background {

/// Wakes one thread. Ringing takes no lock, so the audio thread may do it.
class Doorbell {
public:
    void Ring() noexcept {
        _hasRung = 1;
        _hasRung.notify_one();
    }
    /// Blocks until the bell has rung since the last return. Several rings count as one.
    void Wait() {
        while (_hasRung.exchange(0) == 0) _hasRung.wait(0);
    }

private:
    /// The flag is an int, since the system can wait on that directly.
    std::atomic<int> _hasRung = 0;
};

}  // namespace Zentile::Background
