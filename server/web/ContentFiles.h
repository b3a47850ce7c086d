#pragma once

#include <filesystem>
#include <map>

#include "server/master/Master.h"
#include "server/web/HttpsServer.h"

namespace Server {

/// What anybody may fetch: bundles, song audio, the advert movie and pages.
class ContentFiles {
public:
    ContentFiles(std::filesystem::path contentFolder, const Master& master);

    WebReply Answer(const WebRequest& request) const;

private:
    std::filesystem::path _folder;
    /// The song files by their addresses, since a song may use another one's recording.
    std::map<std::string, std::filesystem::path, std::less<>> _songFiles;
};

}  // namespace Server
