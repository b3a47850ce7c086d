/*
 * Reads a flat file into a map from name to text, and interprets a setting when it is asked for.
 * `Key` and `Path` both go through `Text`, so to all three a missing setting is the same as an
 * empty one.
 */
#include "engine/setup/Configuration.h"

#include "engine/base/Files.h"
#include "engine/data/Node.h"
#include "engine/lifetime/Services.h"

namespace Engine {

// The `try` spans the whole body, so an `Error` from any step becomes a `Failure`. Exceptions of
// other types pass through.
Result<Configuration> Configuration::Load(const std::filesystem::path& file) try {
    const Node document = Node::Parse(AsText(*Files::Read(file)), file.string());
    Configuration configuration;
    configuration._folder = file.parent_path();
    for (const Node& setting : document.Entries()) {
        configuration.Set(setting.Key(), setting.IsEmpty() ? "" : setting.Text());
    }
    return configuration;
} catch (const Error& error) {
    return Failure{error.what()};
}

Configuration& Configuration::Current() {
    return Services::Get<Configuration>();
}

std::string Configuration::Text(std::string_view name) const {
    const auto setting = _settings.find(name);
    return setting == _settings.end() ? "" : setting->second;
}

Bytes Configuration::Key(std::string_view name, std::size_t size) const {
    // Text that is not hexadecimal becomes an empty key and fails the same check as a wrong
    // length. A key of 16 bytes takes 32 digits.
    const Bytes key = FromHex(Text(name)).value_or(Bytes());
    if (key.size() != size)
        throw Error(fmt::format("the setting {} must be {} hexadecimal digits", name, 2 * size));
    return key;
}

std::filesystem::path Configuration::Path(std::string_view name) const {
    const std::string path = Text(name);
    // Joining an empty path would yield the folder itself, hence the check. An absolute path
    // replaces the folder.
    return path.empty() ? std::filesystem::path() : _folder / path;
}

}  // namespace Engine
