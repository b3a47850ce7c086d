/*
 * Moves whole folders between the disk and sorted maps of relative paths to bytes. Reading and
 * writing share one recursive walk, but only reading passes over hidden files, so writing also
 * clears hidden leftovers away.
 */
#include "content/FileSet.h"

#include <vector>

#include "engine/base/Files.h"

namespace ContentTool {

using namespace Engine;
namespace fs = std::filesystem;

namespace {

std::vector<std::string> PathsBelow(const fs::path& folder) {
    std::vector<std::string> paths;
    if (!fs::exists(folder)) return paths;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file())
            paths.push_back(entry.path().lexically_relative(folder).generic_string());
    }
    return paths;
}

bool IsHidden(const std::string& path) {
    return path.starts_with('.') || path.find("/.") != path.npos;
}

}  // namespace

FileSet ReadFolder(const fs::path& folder) {
    FileSet files;
    for (const std::string& path : PathsBelow(folder)) {
        if (!IsHidden(path)) files[path] = *Files::Read(folder / path);
    }
    return files;
}

void WriteFolder(const fs::path& folder, const FileSet& files) {
    // The list of paths is complete before the first removal, so no walk is disturbed. Stale files
    // go first: an old file "a" would stand in the way of a new "a/b".
    for (const std::string& path : PathsBelow(folder)) {
        if (!files.contains(path)) fs::remove(folder / path);
    }
    for (const auto& [path, content] : files) {
        const Result<Bytes> present = Files::Read(folder / path);
        // Equal content is not written again, which keeps the file's time of change.
        if (!present || *present != content) Files::Write(folder / path, content).OrThrow();
    }
}

void Merge(FileSet& all, FileSet files, const std::string& prefix) {
    for (auto& [path, content] : files) {
        // The insertion refuses a path that is taken, so nothing is overwritten.
        if (!all.try_emplace(prefix + path, std::move(content)).second)
            throw Error(prefix + path + ": two sources make this file");
    }
}

}  // namespace ContentTool
