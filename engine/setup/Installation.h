#pragma once

#include <filesystem>

/// Where the running program finds what was built with it.
namespace Engine::Installation {

/// The folder of the programs.
std::filesystem::path Programs();
/// The packed content: "resources" ships with the game, "served" is what the servers hand out.
std::filesystem::path Content();
/// What belongs to this checkout alone: "config.yaml", certificates, saved data.
std::filesystem::path Local();

inline std::filesystem::path ConfigurationFile() {
    return Local() / "config.yaml";
}

}  // namespace Engine::Installation
