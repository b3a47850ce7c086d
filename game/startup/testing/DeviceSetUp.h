#pragma once

#include <string>

#include "engine/task/Task.h"

/// What the title scene does for a device, in short and without a screen. Whatever fails is thrown.
namespace Zentile::Testing::DeviceSetUp {

struct Credentials {
    std::string player;
    std::string token;
    std::string device;
};

/// Makes a new player on the service. The device's own account stays as it is.
Engine::Task<Credentials> Register();
/// Signs in with the device's account, which is registered first if there is none.
Engine::Task<> SignIn();

/// The names of all packed bundles but the music player's tracks, which are large and which it fetches
/// itself.
std::vector<std::string> BundleNames();
/// Fetches the catalogue and those bundles.
Engine::Task<> FetchBundles();
/// Loads a bundle for the rest of the run.
Engine::Task<> KeepLoaded(std::string bundle);
/// Links the packed audio of the playable songs into the device's folder, which is quicker than a download.
void PlaceSongs();

}  // namespace Zentile::Testing::DeviceSetUp
