#pragma once

#include "engine/outside/KeyStore.h"

namespace Zentile::KeyChain {

/// What an earlier installation left in the device's key chain. None where the platform has no such store.
inline std::optional<std::string> Get(std::string_view key) {
    return Engine::KeyStore::Current().Get(key);
}

}  // namespace Zentile::KeyChain
