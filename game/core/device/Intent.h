#pragma once

#include "engine/outside/LaunchUrl.h"

/// The address with which the game was last launched: how an account link comes back from the browser.
namespace Zentile::Intent {

/// Empty when there is none.
inline std::string GetRedirect() {
    return Engine::LaunchUrl::Current().Get();
}

/// Once the address has been acted on.
inline void Reset() {
    Engine::LaunchUrl::Current().Clear();
}

}  // namespace Zentile::Intent
