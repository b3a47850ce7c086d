/*
 * Derives both folders from the program's own path, not the working directory: a program at
 * /opt/app/bin/run finds its content in /opt/app/content.
 */
#include "engine/content/PackedContent.h"

namespace Engine::PackedContent {
namespace {

std::filesystem::path Folder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
}

}  // namespace

std::filesystem::path ResourceFolder() {
    return Folder() / "resources";
}

std::filesystem::path ServedFolder() {
    return Folder() / "served";
}

}  // namespace Engine::PackedContent
