#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"

namespace Engine {

/// Keys, hosts and certificates: the settings of one flat YAML file, never of the source.
class Configuration {
public:
    static Result<Configuration> Load(const std::filesystem::path& file);
    /// The configuration of the running `Application`.
    static Configuration& Current();

    /// The setting's text; empty when it is not set.
    std::string Text(std::string_view name) const;
    /// A key written in hexadecimal digits. Throws `Error` unless it is set and `size` bytes long.
    Bytes Key(std::string_view name, std::size_t size) const;
    /// A file named relative to the configuration file; empty when it is not set.
    std::filesystem::path Path(std::string_view name) const;

    /// Changes a setting for this run only; the file stays as it is.
    void Set(std::string name, std::string value) { _settings[std::move(name)] = std::move(value); }

private:
    std::filesystem::path _folder;
    std::map<std::string, std::string, std::less<>> _settings;
};

}  // namespace Engine
