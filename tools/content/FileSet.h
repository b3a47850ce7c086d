#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "engine/base/Bytes.h"

/// The content tool. Whatever it cannot do is thrown as an `Engine::Error` that names the file.
namespace ContentTool {

/// Files by their paths below some folder, with "/" between the steps.
using FileSet = std::map<std::string, Engine::Bytes>;

/// All files at any depth but hidden ones. A folder that is not there holds none.
FileSet ReadFolder(const std::filesystem::path& folder);

/// Makes the folder hold these files and no others. One that is already right is left untouched.
void WriteFolder(const std::filesystem::path& folder, const FileSet& files);

/// Moves `files` into `all`, each with `prefix` before its path, which no file there may have yet.
void Merge(FileSet& all, FileSet files, const std::string& prefix = "");

}  // namespace ContentTool
