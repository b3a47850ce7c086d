#pragma once

#include <filesystem>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace Composer {

/// A fault in a score. The message begins with "file:line:" wherever one place is to blame.
struct ScoreError : std::runtime_error {
    using runtime_error::runtime_error;
};

/// A value of a YAML file that remembers where it was written. Whatever cannot be given throws ScoreError.
struct YamlNode {
    std::string file;
    size_t line = 0;
    std::string key;                 ///< Its name, when it is the member of a map.
    std::string text;                ///< The text of a scalar; empty for maps and lists.
    std::vector<YamlNode> children;  ///< Members or items, in the order written.

    static YamlNode Load(const std::filesystem::path& file);
    static YamlNode Parse(std::string_view yaml, const std::string& file);

    const YamlNode* Find(std::string_view name) const;
    const YamlNode& operator[](std::string_view name) const;
    double Number(double least, double most) const;
    void AllowOnly(std::span<const std::string_view> names) const;
    [[noreturn]] void Fail(std::string_view message) const;
};

}  // namespace Composer
