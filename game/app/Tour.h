#pragma once

#include <filesystem>

#include "core/scene/ActivityScene.h"
#include "engine/task/Task.h"

namespace Zentile {

/// Goes through the running game with real touch events, where there is no display to do it by hand, and
/// leaves a picture of each stop. It fails when the game does not answer a touch as it should.
class Tour {
public:
    /// Without a folder no pictures are taken.
    explicit Tour(std::filesystem::path pictureFolder) : _pictureFolder(std::move(pictureFolder)) {}

    /// From the first frame: the start, the lobby, the settings, a reboot and, with a server, a whole song.
    /// After the play field's shortcut, just that song.
    Engine::Task<> Take();

private:
    Engine::Task<> WatchStart();
    Engine::Task<> TryLobby();
    Engine::Task<> TrySettings();
    Engine::Task<> PlaySong();

    Engine::Task<> TapInto(std::string button, ActivityScene scene);
    void Shoot(std::string_view name);

    std::filesystem::path _pictureFolder;
    int _pictures = 0;
};

}  // namespace Zentile
