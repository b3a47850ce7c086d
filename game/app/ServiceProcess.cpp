#include "app/ServiceProcess.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <system_error>
#include <vector>

#include "engine/app/Installation.h"
#include "engine/base/Files.h"
#include "engine/base/FolderLock.h"
#include "engine/base/Strings.h"

namespace Zentile {
namespace {

using namespace Engine;

constexpr std::string_view kGreeting = "listening on ";

/// Runs a program with `line` as its standard input and output.
Result<pid_t> Spawn(std::vector<std::string> words, int line) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, line, STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, line, STDOUT_FILENO);
    pid_t process = 0;
    const int error = posix_spawn(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0)
        return Failure{"cannot start " + words[0] + ": " + std::generic_category().message(error)};
    return process;
}

std::string ReadLine(int descriptor) {
    std::string line;
    for (char c; ::read(descriptor, &c, 1) == 1 && c != '\n';) line += c;
    return line;
}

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

ServiceProcess::~ServiceProcess() {
    if (_line >= 0) ::close(_line);
    if (_process != 0) ::waitpid(_process, nullptr, 0);
}

Result<> ServiceProcess::Start(const std::filesystem::path& configurationFile,
                               const std::filesystem::path& dataFolder) {
    int ends[2];
    if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return Failure{"out of descriptors"};
    _line = ends[0];
    const Result<pid_t> process =
        Spawn({Installation::Programs() / "zentile-service", "--config", configurationFile, "--content",
               Installation::Content(), "--data", dataFolder, "--port", "0"},
              ends[1]);
    ::close(ends[1]);
    if (!process) return process.Why();
    _process = *process;
    if (!ReadLine(_line).starts_with(kGreeting)) return Failure{"the local service did not start"};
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
    if (_process == 0) return;
    if (std::exchange(_toldSecond, now.UnixSeconds()) == now.UnixSeconds()) return;
    const std::string line = std::to_string(_toldSecond) + '\n';
    // A service that has died shows in the game's requests.
    if (::send(_line, line.data(), line.size(), MSG_NOSIGNAL) > 0) ReadLine(_line);
}

}  // namespace Zentile
