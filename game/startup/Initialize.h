#pragma once

/// The start of the game in a running `Engine::Application`, whose configuration names the servers.
namespace Zentile::Initialize {

/// Starts every service, loads the first scene and puts it on the scene stack. Its flow starts with the first
/// frame.
void StartUp();

/// Makes the resident objects, and wires the reactions of the whole process. It runs before the first scene
/// loads.
void RegisterDatabase();
/// Makes the overlay that lies over every scene. It runs after the first scene has loaded.
void RegisterUserInterface();

}  // namespace Zentile::Initialize
