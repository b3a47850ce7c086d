#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/storage/LocalStore.h"
#include "engine/task/Task.h"

/// The enciphered store of the game's small texts: one file for each, under the `StorageCipher`, in the
/// persistent data folder. A store path such as "Play/MusicList" is relative to that folder; one that would
/// leave it names nothing. Main thread only.
namespace Zentile::CacheAssets {

/// Replaces the text in one step, so a crash or a full disk leaves the old one or the new one. False when it
/// could not be written.
bool Save(std::string_view path, std::string_view text);

/// The text at a store path; empty for a file that is missing, unreadable or damaged.
std::string Load(std::string_view path);
/// Loads a text as `Load` does, but on a worker.
Engine::Task<std::string> LoadAsync(std::string_view path);
/// The first `size` bytes of the text or a few more, without reading the rest of a long file. Empty also for
/// a file that was cut short.
std::string LoadStart(std::string_view path, std::size_t size);

/// The names of the files directly in a folder, sorted; none when it is missing.
std::vector<std::string> Get(std::string_view folder);

/// Deletes a file; false when there was none. Throws when it cannot be deleted.
bool Remove(std::string_view path);

/// The bytes that are free for the store and for downloads. Throws when the system cannot tell.
std::int64_t GetAvailableStorage();

/// This store as the service of the folders below.
std::shared_ptr<LocalStore> AsLocalStore();

}  // namespace Zentile::CacheAssets
