#pragma once

#include <string>
#include <string_view>

#include "engine/base/Result.h"
#include "server/state/World.h"

/// The world as JSON, by the names of its fields. A field that an older file lacks keeps its default.
namespace Server::WorldText {

std::string Write(const World& world);
Engine::Result<World> Read(std::string_view text);

}  // namespace Server::WorldText
