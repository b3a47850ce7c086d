#pragma once

#include <filesystem>

namespace Engine::Testing {

/// A new empty folder, removed with all it holds when this object ends.
class TemporaryFolder {
public:
    TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    ~TemporaryFolder();

    const std::filesystem::path& Path() const { return _path; }
    std::filesystem::path operator/(const std::filesystem::path& inside) const { return _path / inside; }

private:
    std::filesystem::path _path;
};

}  // namespace Engine::Testing
