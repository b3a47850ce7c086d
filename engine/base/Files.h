#pragma once

#include <filesystem>
#include <string_view>

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"

/// Reading and writing whole files. Any thread may call these.
namespace Engine::Files {

Result<Bytes> Read(const std::filesystem::path& path);

/// Replaces the file in one step, making its folder when needed: after a crash or on a full disk the old or
/// the new content is there, never a part. The file is readable by its owner only.
Result<> Write(const std::filesystem::path& path, ByteView content);

/// True for a file that a write left behind when it was cut off. Listings skip these.
bool IsUnfinished(const std::filesystem::path& path);
/// Deletes such files at any depth, as far as it can. Call it at the start, before anything writes there.
void RemoveUnfinished(const std::filesystem::path& folder);

/// True when a path that came from outside names something inside the folder it will be joined to.
bool StaysInside(std::string_view relativePath);

}  // namespace Engine::Files
