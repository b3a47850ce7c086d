#pragma once

#include <string>

#include "engine/stream/Stream.h"

/// Sets cross-promotion up, once in a process, from the `KestraneServiceConfig`.
namespace Zentile::KestraneService {

/// These are the plug-in's environments and log levels, in the same order.
enum class Environment { Product, Staging, Develop, Sandbox };
enum class Verbose { Off, ErrorOnly, All };

/// At start-up, after the first scene has loaded: loads the configuration.
void Initialize();

/// Configures `EngineKestrane`, unless that is done already. False when there is no configuration.
bool Reset(Environment environment, Verbose verbose);

void RegisterUser(std::string player);

/// Whether `Reset` has configured it.
bool IsAvailable();
/// Emits once, when it becomes available.
Engine::Stream<> OnPrepared();

}  // namespace Zentile::KestraneService
