#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "app/ChildProcess.h"
#include "engine/base/Result.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// The local service of one data folder. The game that finds none there starts it as a child process, which
/// runs for as long as this object and never longer than that game; later games share it.
class ServiceProcess {
public:
    /// Returns once it listens. It keeps its players and its log in `dataFolder`.
    static Engine::Result<std::unique_ptr<ServiceProcess>> FindOrStart(
        const std::filesystem::path& configurationFile, const std::filesystem::path& dataFolder);

    /// As "https://localhost:port".
    const std::string& Host() const { return _host; }
    /// As "host:port".
    const std::string& Hub() const { return _hub; }

    /// From now on the service's clock shows this second, until the next call. Returns once that is so.
    /// The service of another game is left to that game.
    void TellTime(Engine::DateTime now);

private:
    ServiceProcess() = default;

    Engine::Result<> Start(const std::filesystem::path& configurationFile,
                           const std::filesystem::path& dataFolder);
    Engine::Result<> ReadAddress(const std::filesystem::path& dataFolder);

    /// Null when the service is another game's. It ends when its input closes.
    std::unique_ptr<ChildProcess> _process;
    std::string _host;
    std::string _hub;
    std::int64_t _toldSecond = 0;
};

}  // namespace Zentile
