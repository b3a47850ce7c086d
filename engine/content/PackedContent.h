#pragma once

#include <filesystem>

/// Where the build has put the packed content: in "content" beside the folder of the running program, be that
/// the game, the local service or a test.
namespace Engine::PackedContent {

/// The resource folder, which is shipped with the game.
std::filesystem::path ResourceFolder();

/// What the content server serves, laid out as its addresses are.
std::filesystem::path ServedFolder();

}  // namespace Engine::PackedContent
