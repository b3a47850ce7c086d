/*
 * Keeps a map from lower-case relative path to a file, which is either a path on disk or bytes
 * added by code. The constructor only lists the folder; contents are read when an asset is loaded.
 * Names and NamesMatching work on the map's keys alone.
 */
#include "engine/content/Resources.h"

#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "engine/lifetime/Services.h"

namespace Engine {

Resources::Resources(const std::filesystem::path& folder) {
    std::error_code absent;
    // With the error code given, a folder that cannot be opened yields the end iterator instead of
    // throwing.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, absent)) {
        if (!entry.is_regular_file() || Files::IsUnfinished(entry.path())) continue;
        _files[ToLower(entry.path().lexically_relative(folder).generic_string())] = {entry.path()};
    }
}

const Node& Resources::Theme() {
    Resources& resources = Current();
    if (!resources._theme) {
        // A missing theme is parsed as empty text. The result is kept, so a theme added after the
        // first call is not seen.
        resources._theme = Node::Parse(AsText(resources.Read("theme.yaml").value_or(Bytes())), "theme.yaml");
    }
    return *resources._theme;
}

Resources& Resources::Current() {
    return Services::Get<Resources>();
}

void Resources::Add(std::string_view path, Bytes content) {
    // The empty disk path tells Read to take the added bytes.
    _files[ToLower(path)] = {{}, std::move(content)};
}

std::vector<std::string> Resources::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, file] : _files) names.push_back(name);
    return names;
}

std::optional<Bytes> Resources::Read(const std::string& name) const {
    const auto file = _files.find(name);
    if (file == _files.end()) return std::nullopt;
    if (file->second.onDisk.empty()) return file->second.added;
    Result<Bytes> content = Files::Read(file->second.onDisk);
    if (!content) throw ContentError(content.Why().message);
    return *std::move(content);
}

std::vector<std::string> Resources::NamesMatching(std::string_view path) const {
    std::vector<std::string> names{ToLower(path)};
    // The dot keeps "card" from matching "cardboard.template". Sorted keys put all matches side by
    // side.
    const std::string stem = names.front() + '.';
    for (auto file = _files.lower_bound(stem); file != _files.end() && file->first.starts_with(stem);
         ++file) {
        names.push_back(file->first);
    }
    return names;
}

}  // namespace Engine
