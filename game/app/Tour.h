#pragma once

#include <filesystem>

#include "core/scene/ActivityScene.h"
#include "engine/task/Task.h"

namespace Zentile {

/// Goes through the running game with real touch events, where there is no display to do it by hand, and
/// leaves a picture of each stop. It fails when the game does not answer a touch as it should.
class Tour {
public:
    /// Removes the pictures of an earlier tour. Without a folder none are taken.
    explicit Tour(std::filesystem::path pictureFolder);

    /// From the first frame: the start, the lobby, the settings, a reboot and, with a server, a whole song.
    /// After the play field's shortcut, just that song.
    Engine::Task<> Take();

private:
    Engine::Task<> WatchStart();
    Engine::Task<> TryLobby();
    Engine::Task<> TrySettings();
    Engine::Task<> PlaySong();

    Engine::Task<> TapInto(std::string button, ActivityScene scene);
    void Shoot(std::string_view stop) const;
    std::filesystem::path PictureOf(std::string_view stop) const;

    std::filesystem::path _pictureFolder;
};

}  // namespace Zentile
