#pragma once

/// The start of the game in a running `Engine::Application`, whose configuration names the servers.
namespace Zentile::Initialize {

/// Starts every service, loads the first scene and puts it on the scene stack. Its flow starts with the first
/// frame.
void StartUp();

/// Before the first scene loads: makes the resident objects, and wires the reactions of the whole process.
void RegisterDatabase();
/// After the first scene has loaded: makes the overlay that lies over every scene.
void RegisterUserInterface();

}  // namespace Zentile::Initialize
