#pragma once

#include <filesystem>
#include <fstream>
#include <mutex>
#include <string_view>

namespace Server {

/// One line for each command or file, "NAME STATUS BYTES", added to a file before the reply leaves. Any
/// thread may write.
class ServiceLog {
public:
    /// Throws `Engine::Error` when the file cannot be opened.
    explicit ServiceLog(const std::filesystem::path& file);

    void Write(std::string_view name, int status, std::size_t bytes);

private:
    std::mutex _mutex;
    std::ofstream _file;
};

}  // namespace Server
