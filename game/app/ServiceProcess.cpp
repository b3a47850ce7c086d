#include "app/ServiceProcess.h"

#include "engine/base/Files.h"
#include "engine/base/FolderLock.h"
#include "engine/base/Strings.h"
#include "engine/setup/Installation.h"

namespace Zentile {
namespace {

using namespace Engine;

constexpr std::string_view kGreeting = "listening on ";

}  // namespace

Result<std::unique_ptr<ServiceProcess>> ServiceProcess::FindOrStart(
    const std::filesystem::path& configurationFile, const std::filesystem::path& dataFolder) {
    // Games that start together take turns, so a service that holds its folder has also written its address.
    const FolderLock turn = FolderLock::WaitFor(dataFolder.parent_path());
    std::unique_ptr<ServiceProcess> service(new ServiceProcess);
    if (!FolderLock::IsHeld(dataFolder)) {
        if (const Result<> started = service->Start(configurationFile, dataFolder); !started)
            return started.Why();
    }
    if (const Result<> found = service->ReadAddress(dataFolder); !found) return found.Why();
    return service;
}

Result<> ServiceProcess::Start(const std::filesystem::path& configurationFile,
                               const std::filesystem::path& dataFolder) {
    auto process =
        ChildProcess::Start({Installation::Programs() / "zentile-service", "--config", configurationFile,
                             "--content", Installation::Content(), "--data", dataFolder, "--port", "0"},
                            ChildProcess::Errors::ToOurs);
    if (!process) return process.Why();
    _process = *std::move(process);
    if (!_process->ReadLine().value_or("").starts_with(kGreeting))
        return Failure{"the local service did not start"};
    return {};
}

Result<> ServiceProcess::ReadAddress(const std::filesystem::path& dataFolder) {
    const Result<Bytes> file = Files::Read(dataFolder / "address");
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
