#pragma once

#include <nlohmann/json.hpp>

namespace Server {

/// The tree in which the service holds the messages of its commands and of its hub.
using Json = nlohmann::json;

}  // namespace Server
