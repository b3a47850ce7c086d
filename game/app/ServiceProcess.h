#pragma once

#include <sys/types.h>

#include <filesystem>
#include <memory>
#include <string>

#include "engine/base/Result.h"

namespace Zentile {

/// The local service, running as a child process for as long as this object, and never longer than the game.
class ServiceProcess {
public:
    /// Returns once it listens. It keeps its players and its log in `dataFolder`.
    static Engine::Result<std::unique_ptr<ServiceProcess>> Start(
        const std::filesystem::path& configurationFile, const std::filesystem::path& dataFolder);
    ServiceProcess(const ServiceProcess&) = delete;
    ~ServiceProcess();

    /// As "https://localhost:port".
    const std::string& Host() const { return _host; }

private:
    ServiceProcess(pid_t process, int line) : _process(process), _line(line) {}

    pid_t _process;
    /// Our end of the service's standard input and output. It ends when this closes, as it does if we crash.
    int _line;
    std::string _host;
};

}  // namespace Zentile
