#pragma once

#include <fmt/core.h>

#include <deque>
#include <filesystem>
#include <fstream>
#include <mutex>

namespace Zentile::Shaker {

/// What the player and the service did, a line each. Any thread may write. Every line is in the file at once,
/// so that the file outlives a crash.
class Journal {
public:
    explicit Journal(const std::filesystem::path& file);

    template <class... Arguments>
    void Note(fmt::format_string<Arguments...> pattern, Arguments&&... arguments) {
        Write(fmt::format(pattern, std::forward<Arguments>(arguments)...));
    }

    /// The last few dozen lines.
    std::string Tail() const;

private:
    void Write(std::string line);

    mutable std::mutex _mutex;
    std::ofstream _file;
    std::deque<std::string> _tail;
};

}  // namespace Zentile::Shaker
