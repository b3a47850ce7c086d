#pragma once

#include <sys/types.h>

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Result.h"

namespace Zentile {

/// A program that the game has started, and talks to line by line through its standard input and output.
class ChildProcess {
public:
    /// Where the program's standard error goes.
    enum class Errors { ToOurs, WithOutput };

    /// Starts a program. The first of `words` is its path, and the others are its arguments.
    static Engine::Result<std::unique_ptr<ChildProcess>> Start(std::vector<std::string> words, Errors errors);
    ChildProcess(const ChildProcess&) = delete;
    /// Closes the program's input, as also happens if the game crashes, and waits for it to end.
    ~ChildProcess();

    /// Waits for the program's next line of output and returns it, or none once the program has ended.
    std::optional<std::string> ReadLine() const;
    /// Sends a line to the program's input. Returns false once the program has ended.
    bool WriteLine(std::string line) const;
    void Kill() const;

private:
    ChildProcess(pid_t process, int socket) : _process(process), _socket(socket) {}

    pid_t _process;
    int _socket;
};

}  // namespace Zentile
