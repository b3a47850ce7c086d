#include "engine/outside/LaunchUrl.h"

#include "engine/base/Files.h"
#include "engine/base/FolderLock.h"
#include "engine/base/Strings.h"

namespace Engine {

LaunchUrl::LaunchUrl(const std::filesystem::path& dataFolder) : _folder(dataFolder / "private") {}

Result<> LaunchUrl::HandOver(const std::filesystem::path& dataFolder, std::string_view url) {
    return Files::Write(LaunchUrl(dataFolder).WatchedFile(), AsBytes(url));
}

std::optional<std::filesystem::file_time_type> LaunchUrl::WaitsSince(
    const std::filesystem::path& dataFolder) {
    const std::filesystem::path folder = LaunchUrl(dataFolder)._folder;
    if (!exists(folder) || !FolderLock::IsHeld(folder)) return std::nullopt;
    return last_write_time(folder);
}

Subscription LaunchUrl::Await() {
    Clear();
    // A lock ends with its process, so that a crash leaves nobody who seems to wait.
    FolderLock waiting = FolderLock::Take(_folder, "the application already waits for an address");
    last_write_time(_folder, std::filesystem::file_time_type::clock::now());
    return Subscription::Holding(std::move(waiting));
}

std::string LaunchUrl::Get() {
    const Result<Bytes> content = Files::Read(WatchedFile());
    // An empty file is one that its writer has only just opened.
    if (content && !content->empty()) {
        _url = Trim(AsText(*content));
        std::error_code ignored;
        std::filesystem::remove(WatchedFile(), ignored);
    }
    return _url;
}

void LaunchUrl::Clear() {
    // Takes in an address that is waiting in the file, which would else come back.
    Get();
    _url.clear();
}

}  // namespace Engine
