#include "engine/outside/LaunchUrl.h"

#include "engine/base/Files.h"
#include "engine/base/Strings.h"

namespace Engine {

LaunchUrl::LaunchUrl(const std::filesystem::path& dataFolder)
    : _watchedFile(dataFolder / "private/launch-url") {}

Result<> LaunchUrl::HandOver(const std::filesystem::path& dataFolder, std::string_view url) {
    return Files::Write(LaunchUrl(dataFolder).WatchedFile(), AsBytes(url));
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
