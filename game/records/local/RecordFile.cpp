/*
 * Turns JSON into stored text and back. Both readers go through one template that checks the shape
 * and catches engine errors, so a damaged file costs a warning and the caller carries on.
 */
#include "records/local/RecordFile.h"

#include "engine/base/Log.h"
#include "records/local/CacheAssets.h"

using namespace Engine;

namespace Zentile::RecordFile {
namespace {

template <class Shape>
void ReadAs(std::string_view path, const auto& read) {
    const Json content = Json::Parse(CacheAssets::Load(path)).value_or(Json());
    try {
        // Content of another shape gives a null pointer and skips the callback silently; a warning
        // is logged only for a throw.
        if (const Shape* shaped = content.As<Shape>()) read(*shaped);
    } catch (const Error& error) {
        Log::Warning("{} is damaged and passed over: {}", path, error.what());
    }
}

}  // namespace

bool Save(std::string_view path, const Json& content) {
    return CacheAssets::Save(path, content.ToText());
}

void ReadArray(std::string_view path, const std::function<void(std::span<const Json>)>& read) {
    ReadAs<JsonArray>(path, read);
}

void ReadObject(std::string_view path, const std::function<void(const JsonObject&)>& read) {
    ReadAs<JsonObject>(path, read);
}

}  // namespace Zentile::RecordFile
