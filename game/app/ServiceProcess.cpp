#include "app/ServiceProcess.h"

#include <condition_variable>
#include <mutex>

#include "engine/base/Files.h"
#include "engine/base/FolderLock.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/setup/Installation.h"

namespace Zentile {
namespace {

using namespace Engine;

constexpr std::string_view kGreeting = "listening on ";
/// How often a game looks whether the service that it shares still runs. The game's requests are tried for
/// longer than this and the start of another service take.
constexpr std::chrono::milliseconds kLookInterval{250};
/// How long a game waits before it tries again to start a service in place of one that has ended.
constexpr std::chrono::seconds kRetryInterval{10};

}  // namespace

Result<std::unique_ptr<ServiceProcess>> ServiceProcess::FindOrStart(
    const std::filesystem::path& configurationFile, const std::filesystem::path& dataFolder) {
    // Games that start together take turns, so a service that holds its folder has also written its address.
    const FolderLock turn = FolderLock::WaitFor(dataFolder.parent_path());
    std::unique_ptr<ServiceProcess> service(new ServiceProcess(configurationFile, dataFolder));
    if (!FolderLock::IsHeld(dataFolder)) {
        // Open games that shared the former service still ask at its address.
        const std::string port = service->ReadAddress() ? service->Port() : "0";
        auto process = service->Start(port);
        if (!process && port != "0") process = service->Start("0");
        if (!process) return process.Why();
        service->_process = *std::move(process);
    }
    if (const Result<> found = service->ReadAddress(); !found) return found.Why();
    if (!service->_process) {
        service->_successor = std::jthread(
            [&shared = *service](const std::stop_token& stop) { shared.TakeOverWhenLeft(stop); });
    }
    return service;
}

Result<std::unique_ptr<ChildProcess>> ServiceProcess::Start(std::string port) const {
    auto process = ChildProcess::Start(
        {Installation::Programs() / "zentile-service", "--config", _configurationFile, "--content",
         Installation::Content(), "--data", _dataFolder, "--port", std::move(port)},
        ChildProcess::Errors::ToOurs);
    if (process && !(*process)->ReadLine().value_or("").starts_with(kGreeting))
        return Failure{"the local service did not start"};
    return process;
}

void ServiceProcess::TakeOverWhenLeft(const std::stop_token& stop) const {
    std::unique_ptr<ChildProcess> process;
    std::mutex mutex;
    std::unique_lock lock(mutex);
    std::condition_variable_any pause;
    std::chrono::milliseconds interval = kLookInterval;
    while (!pause.wait_for(lock, stop, interval, [&] { return stop.stop_requested(); })) {
        interval = kRetryInterval;
        Log::Guarded("taking over the local service", [&] {
            // The folder is held until the last write of the former service is done. Of several games that
            // find it free, the first takes over.
            const FolderLock turn = FolderLock::WaitFor(_dataFolder.parent_path());
            if (!FolderLock::IsHeld(_dataFolder)) process = *Start(Port());
            // A service that had to listen elsewhere is left to the games that share it: this one looks
            // seldom.
            if (IsLastHost()) interval = kLookInterval;
        });
    }
}

bool ServiceProcess::IsLastHost() const {
    const Result<Bytes> address = Files::Read(_dataFolder / "address");
    return address && AsText(*address).starts_with(_host + '\n');
}

std::string ServiceProcess::Port() const {
    return _host.substr(_host.rfind(':') + 1);
}

Result<> ServiceProcess::ReadAddress() {
    const Result<Bytes> file = Files::Read(_dataFolder / "address");
    if (!file) return file.Why();
    const std::vector<std::string_view> lines = Split(AsText(*file), '\n');
    if (lines.size() < 2) return Failure{"the local service's address is damaged"};
    _host = lines[0];
    _hub = lines[1];
    return {};
}

void ServiceProcess::TellTime(DateTime now) {
    if (!_process) return;
    if (std::exchange(_toldSecond, now.UnixSeconds()) == now.UnixSeconds()) return;
    // A service that has died shows in the game's requests.
    if (_process->WriteLine(std::to_string(_toldSecond))) _process->ReadLine();
}

}  // namespace Zentile
