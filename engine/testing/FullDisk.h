#pragma once

#include <sys/resource.h>

#include <csignal>

namespace Engine::Testing {

/// While it lives, every write of this process fails once its file has reached `room` bytes.
class FullDisk {
public:
    explicit FullDisk(rlim_t room) {
        ::getrlimit(RLIMIT_FSIZE, &_usual);
        const rlimit tight{room, _usual.rlim_max};
        std::signal(SIGXFSZ, SIG_IGN);
        ::setrlimit(RLIMIT_FSIZE, &tight);
    }
    FullDisk(const FullDisk&) = delete;
    ~FullDisk() { ::setrlimit(RLIMIT_FSIZE, &_usual); }

private:
    rlimit _usual{};
};

}  // namespace Engine::Testing
