/*
 * Runs a program with its standard input and output on one end of a socket pair, and exchanges
 * lines with it over the other. `Start` makes the pair and lets `Spawn` launch the program; the
 * object then owns our end and the process until its destructor.
 */
#include "app/ChildProcess.h"

#include <signal.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <system_error>

namespace Zentile {
namespace {

using namespace Engine;

// `words` is a copy of its own because the argument array points into its strings.
Result<pid_t> Spawn(std::vector<std::string> words, int socket, ChildProcess::Errors errors) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // The duplicates stay open in the program, while SOCK_CLOEXEC closes the original ends there.
    posix_spawn_file_actions_adddup2(&actions, socket, STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, socket, STDOUT_FILENO);
    if (errors == ChildProcess::Errors::WithOutput)
        posix_spawn_file_actions_adddup2(&actions, socket, STDERR_FILENO);
    pid_t process = 0;
    const int error = posix_spawn(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0)
        return Failure{"cannot start " + words[0] + ": " + std::generic_category().message(error)};
    return process;
}

}  // namespace

Result<std::unique_ptr<ChildProcess>> ChildProcess::Start(std::vector<std::string> words, Errors errors) {
    int ends[2];
    if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return Failure{"out of descriptors"};
    // Our copy of the program's end is closed after this, or `ReadLine` would never see the output
    // end.
    const Result<pid_t> process = Spawn(std::move(words), ends[1], errors);
    ::close(ends[1]);
    if (process) return std::unique_ptr<ChildProcess>(new ChildProcess(*process, ends[0]));
    ::close(ends[0]);
    return process.Why();
}

// The socket closes before the wait, since a program may end only when its input does.
ChildProcess::~ChildProcess() {
    ::close(_socket);
    ::waitpid(_process, nullptr, 0);
}

std::optional<std::string> ChildProcess::ReadLine() const {
    std::string line;
    // Bytes are read singly, as anything taken beyond the newline would be lost to the next call.
    for (char c; ::read(_socket, &c, 1) == 1; line += c) {
        if (c == '\n') return line;
    }
    return std::nullopt;
}

bool ChildProcess::WriteLine(std::string line) const {
    line += '\n';
    return ::send(_socket, line.data(), line.size(), MSG_NOSIGNAL) > 0;
}

void ChildProcess::Kill() const {
    ::kill(_process, SIGKILL);
}

}  // namespace Zentile
