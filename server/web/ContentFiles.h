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
    /// By address: a song may sound as another one does.
    std::map<std::string, std::filesystem::path, std::less<>> _songFiles;
};

}  // namespace Server
