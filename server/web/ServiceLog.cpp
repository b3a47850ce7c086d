#include "server/web/ServiceLog.h"

#include <algorithm>

#include "engine/base/Errors.h"

namespace Server {

ServiceLog::ServiceLog(const std::filesystem::path& file) : _file(file, std::ios::app) {
    if (!_file) throw Engine::Error(file.string() + " cannot be written");
}

void ServiceLog::Write(std::string_view name, int status, std::size_t bytes) {
    constexpr std::size_t kLongestName = 200;
    // A name comes from outside, and must stay one word of one line.
    std::string word(name.empty() ? "?" : name.substr(0, kLongestName));
    std::ranges::replace_if(word, [](char c) { return c <= ' ' || c > '~'; }, '?');
    const std::scoped_lock lock(_mutex);
    _file << word << ' ' << status << ' ' << bytes << std::endl;
}

}  // namespace Server
