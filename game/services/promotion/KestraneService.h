#pragma once

#include <string>

#include "engine/stream/Stream.h"

/// Sets cross-promotion up, once in a process, from the `KestraneServiceConfig`.
namespace Zentile::KestraneService {

/// These two enumerations mirror the plug-in's environments and log levels, in the same order.
enum class Environment { Product, Staging, Develop, Sandbox };
enum class Verbose { Off, ErrorOnly, All };

/// Loads the configuration. Start-up calls this after the first scene has loaded.
void Initialize();

/// Configures `EngineKestrane`, unless that is done already. Returns false when there is no configuration.
bool Reset(Environment environment, Verbose verbose);

void RegisterUser(std::string player);

/// Whether `Reset` has configured cross-promotion.
bool IsAvailable();
/// Emits once, when cross-promotion becomes available.
Engine::Stream<> OnPrepared();

}  // namespace Zentile::KestraneService
