#pragma once

#include <filesystem>
#include <string>
#include <string_view>

/// A text in a file, under the device's storage cipher.
namespace Baskel::Cache {

/// Replaces the file in one step. False when it cannot.
bool Save(const std::filesystem::path& path, std::string_view contents);

/// The file's text; empty when the file is missing, unreadable or does not decipher.
std::string Load(const std::filesystem::path& path);

void Remove(const std::filesystem::path& path);

}  // namespace Baskel::Cache
