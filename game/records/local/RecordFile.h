#pragma once

#include <functional>
#include <span>
#include <string_view>

#include "core/util/Parser.h"

/// JSON files in the `CacheAssets` store.
namespace Zentile::RecordFile {

/// Writes the JSON to a store path. False when it could not be written.
bool Save(std::string_view path, const Engine::Json& content);

/// These hand `read` the file's content when it has that shape. A file that is missing or has another counts
/// as absent, and so does one at which `read` throws: let it change nothing before it has read all.
void ReadArray(std::string_view path, const std::function<void(std::span<const Engine::Json>)>& read);
void ReadObject(std::string_view path, const std::function<void(const Engine::JsonObject&)>& read);

/// An array of what `write` makes of each record.
template <class Records, class Write>
Engine::JsonArray ArrayOf(const Records& records, Write write) {
    Engine::JsonArray array;
    for (const auto& record : records) array.emplace_back(write(*record));
    return array;
}

}  // namespace Zentile::RecordFile
