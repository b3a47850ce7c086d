#pragma once

#include <filesystem>

namespace Server {

/// The sole use of a folder, for as long as this object or its process lives: a crash leaves no lock behind.
class FolderLock {
public:
    /// Makes the folder when it is missing. Throws `Engine::Error` when another holds it.
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

private:
    int _descriptor;
};

}  // namespace Server
