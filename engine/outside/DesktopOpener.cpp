#include "engine/outside/DesktopOpener.h"

#include <fmt/core.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <system_error>

#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"

namespace Engine {
namespace {

/// An opener tries every browser that it knows of, which takes seconds on a busy machine.
constexpr double kSecondsToGiveUp = 30;

/// Waits for the end of a process, without which the system would keep a trace of it.
Task<int> StatusOf(pid_t process) {
    int status = 0;
    co_await WaitUntil([&] { return ::waitpid(process, &status, WNOHANG) != 0; });
    co_return status;
}

}  // namespace

Task<Result<>> OpenOnDesktop(std::string url) {
    co_await InProcessHome();
    std::string program = "xdg-open";
    char* arguments[] = {program.data(), url.data(), nullptr};
    posix_spawnattr_t attributes;
    ::posix_spawnattr_init(&attributes);
    // Else Ctrl-C in the game's terminal would end the browser too.
    ::posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);
    pid_t process = 0;
    const int error = ::posix_spawnp(&process, arguments[0], nullptr, &attributes, arguments, environ);
    ::posix_spawnattr_destroy(&attributes);
    if (error != 0)
        co_return Failure{
            fmt::format("{} cannot be started: {}", program, std::generic_category().message(error))};

    const Task<int> status = StatusOf(process);
    co_await Any({status, WaitRealSeconds(kSecondsToGiveUp)});
    if (status.IsPending() || status.Result() == 0) co_return {};
    co_return Failure{fmt::format("{} has given up, with status {}", program, WEXITSTATUS(status.Result()))};
}

}  // namespace Engine
