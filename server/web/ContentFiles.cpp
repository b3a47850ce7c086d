#include "server/web/ContentFiles.h"

#include <fmt/core.h>

#include "engine/base/Files.h"
#include "server/Site.h"

using namespace Engine;

namespace Server {
namespace {

/// The rest of a path that lies in `folder`. Empty for any other path, and for one that would lead out.
std::string_view Below(std::string_view folder, std::string_view path) {
    if (!path.starts_with(folder) || !path.substr(folder.size()).starts_with('/')) return {};
    path.remove_prefix(folder.size() + 1);
    return Files::StaysInside(path) ? path : std::string_view();
}

WebReply Send(const std::filesystem::path& file, WebReply reply = {}) {
    const Result<Bytes> content = Files::Read(file);
    if (!content) return {.status = 404};
    reply.body = AsText(*content);
    return reply;
}

}  // namespace

ContentFiles::ContentFiles(std::filesystem::path contentFolder, const Master& master)
    : _folder(std::move(contentFolder)) {
    for (const Song& song : master.songs) {
        for (const Audio* audio : {&song.full, &song.preview})
            _songFiles[fmt::format("{}/{}", Site::kSongsPath, audio->name)] = audio->file;
    }
}

WebReply ContentFiles::Answer(const WebRequest& request) const {
    if (request.isPost) return {.status = 405};
    if (const auto song = _songFiles.find(request.path); song != _songFiles.end()) return Send(song->second);
    if (request.path == Site::kMoviePath) return Send(_folder / "movies/advert.ogv");
    if (const auto bundle = Below(Site::kBundlesPath, request.path); !bundle.empty())
        return Send(_folder / "served/ab" / bundle);
    if (const auto page = Below(Site::kPagesPath, request.path); !page.empty()) {
        std::filesystem::path file = _folder / "service/pages" / page;
        // A browser ignores a style sheet of any other type.
        if (file.extension() == ".css") return Send(file, {.contentType = "text/css"});
        // The game derives one page's address from another's, and both must end in ".php".
        return Send(file.replace_extension("html"), {.contentType = WebReply::kPage});
    }
    return {.status = 404};
}

}  // namespace Server
