#include "app/ServiceProcess.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <system_error>
#include <vector>

#include "engine/app/Installation.h"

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

Result<std::unique_ptr<ServiceProcess>> ServiceProcess::Start(const std::filesystem::path& configurationFile,
                                                              const std::filesystem::path& dataFolder) {
    int ends[2];
    if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return Failure{"out of descriptors"};
    const Result<pid_t> process =
        Spawn({Installation::Programs() / "zentile-service", "--config", configurationFile, "--content",
               Installation::Content(), "--data", dataFolder, "--port", "0"},
              ends[1]);
    ::close(ends[1]);
    if (!process) return ::close(ends[0]), process.Why();

    std::unique_ptr<ServiceProcess> service(new ServiceProcess(*process, ends[0]));
    const std::string greeting = ReadLine(ends[0]);
    if (!greeting.starts_with(kGreeting)) return Failure{"the local service did not start"};
    service->_host = greeting.substr(kGreeting.size());
    return service;
}

ServiceProcess::~ServiceProcess() {
    ::close(_line);
    ::waitpid(_process, nullptr, 0);
}

}  // namespace Zentile
