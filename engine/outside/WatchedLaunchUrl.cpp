#include "engine/outside/WatchedLaunchUrl.h"

#include "engine/base/Files.h"
#include "engine/base/Strings.h"

namespace Engine {

std::string WatchedLaunchUrl::Get() {
    const Result<Bytes> content = Files::Read(_file);
    // An empty file is one that its writer has only just opened.
    if (content && !content->empty()) {
        _url = Trim(AsText(*content));
        std::error_code ignored;
        std::filesystem::remove(_file, ignored);
    }
    return _url;
}

void WatchedLaunchUrl::Clear() {
    Get();
    _url.clear();
}

}  // namespace Engine
