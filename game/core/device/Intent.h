#pragma once

#include "engine/outside/LaunchUrl.h"

/// The address with which the game was last launched: how an account link comes back from the browser.
namespace Zentile::Intent {

/// The launch address; empty when there is none.
inline std::string GetRedirect() {
    return Engine::LaunchUrl::Current().Get();
}

/// Forgets the launch address, once it has been acted on.
inline void Reset() {
    Engine::LaunchUrl::Current().Clear();
}

}  // namespace Zentile::Intent
