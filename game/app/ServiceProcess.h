#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <thread>

#include "app/ChildProcess.h"
#include "engine/base/Result.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// The local service of one data folder. The game that finds none there starts it as a child process, which
/// runs for as long as this object and never longer than that game; later games share it. When it has ended,
/// one of those runs it on, at the same address.
class ServiceProcess {
public:
    /// Finds or starts the service, and returns once it listens, if possible where the former one did. The
    /// service keeps its players and its log in `dataFolder`.
    static Engine::Result<std::unique_ptr<ServiceProcess>> FindOrStart(
        const std::filesystem::path& configurationFile, const std::filesystem::path& dataFolder);

    /// The address of the game server, as "https://localhost:port".
    const std::string& Host() const { return _host; }
    /// The address of the multiplayer hub, as "host:port".
    const std::string& Hub() const { return _hub; }

    /// Sets the service's clock to this second, where it stays until the next call, and returns once the
    /// service has done so. It does nothing when another game started the service.
    void TellTime(Engine::DateTime now);

private:
    ServiceProcess(std::filesystem::path configurationFile, std::filesystem::path dataFolder)
        : _configurationFile(std::move(configurationFile)), _dataFolder(std::move(dataFolder)) {}

    Engine::Result<std::unique_ptr<ChildProcess>> Start(std::string port) const;
    Engine::Result<> ReadAddress();
    /// Whether the last service that was started on the folder listens, or listened, at `Host`.
    bool IsLastHost() const;
    std::string Port() const;
    /// Keeps a service running in place of one that another game started, until it is told to stop. While
    /// none can be started, as when another program has taken the port, it tries again and again.
    void TakeOverWhenLeft(const std::stop_token& stop) const;

    const std::filesystem::path _configurationFile;
    const std::filesystem::path _dataFolder;
    /// The service's process, which ends when its input closes. It is null when another game started the
    /// service.
    std::unique_ptr<ChildProcess> _process;
    std::string _host;
    std::string _hub;
    std::int64_t _toldSecond = 0;
    /// The thread of `TakeOverWhenLeft`, which ends before what it uses.
    std::jthread _successor;
};

}  // namespace Zentile
