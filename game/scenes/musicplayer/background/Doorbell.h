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
    /// Returns once it has rung since the last return, however often.
    void Wait() {
        while (_hasRung.exchange(0) == 0) _hasRung.wait(0);
    }

private:
    /// An int, on which the system can wait directly.
    std::atomic<int> _hasRung = 0;
};

}  // namespace Zentile::Background
