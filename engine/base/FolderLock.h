#pragma once

#include <filesystem>

namespace Engine {

/// The sole use of a folder, for as long as this object or its process lives: a crash leaves no lock behind.
/// A missing folder is made; one that cannot be opened throws `Error`.
class FolderLock {
public:
    /// Throws `Error`, with `whenHeld` as the reason, when another holds the folder.
    static FolderLock Take(const std::filesystem::path& folder, std::string_view whenHeld);
    /// Blocks while another holds the folder.
    static FolderLock WaitFor(const std::filesystem::path& folder);
    static bool IsHeld(const std::filesystem::path& folder);

    FolderLock(FolderLock&& other) noexcept;
    ~FolderLock();

private:
    /// Opens the folder without locking it.
    explicit FolderLock(const std::filesystem::path& folder);

    bool TryLock() const;

    int _descriptor;
};

}  // namespace Engine
