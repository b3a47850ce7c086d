/*
 * Writes each line to a file and keeps the last forty in memory for Tail, with one mutex over both
 * so that threads can share the journal.
 */
#include "app/testing/shaker/Journal.h"

#include <fmt/ranges.h>

namespace Zentile::Shaker {

Journal::Journal(const std::filesystem::path& file) {
    std::filesystem::create_directories(file.parent_path());
    _file.open(file);
}

std::string Journal::Tail() const {
    const std::scoped_lock lock(_mutex);
    return fmt::format("{}", fmt::join(_tail, "\n"));
}

void Journal::Write(std::string line) {
    constexpr std::size_t kTailLines = 40;
    const std::scoped_lock lock(_mutex);
    // `std::endl` flushes, so the lines so far survive a crash.
    _file << line << std::endl;
    _tail.push_back(std::move(line));
    if (_tail.size() > kTailLines) _tail.pop_front();
}

}  // namespace Zentile::Shaker
