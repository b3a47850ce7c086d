#pragma once

#include "app/Game.h"
#include "core/scene/ActivityScene.h"
#include "engine/testing/LoggedErrors.h"
#include "engine/testing/TemporaryFolder.h"

namespace Zentile::Testing {

/// One device: the whole game off-screen with its local service, started as often as a test likes on the same
/// data folder.
class TestGame {
public:
    /// Ends the former run and begins one with these words on its command line. No frame has run yet.
    void Launch(std::vector<std::string_view> words = {});
    /// Launches as `Launch` does, then taps through the title and runs frames until the next scene has
    /// started. A new device first gets a player who is past the tutorial. With `--chart` that scene is the
    /// play.
    void LaunchIntoHome(std::vector<std::string_view> words = {});

    void RunUntil(const Engine::Task<>& task) { _game->RunUntil(task); }
    void TimeFrames(std::function<void(double)> onFrame) { _game->TimeFrames(std::move(onFrame)); }

    /// The lines that the local service has logged since the last call: one for each command or file.
    std::vector<std::string> TakeServiceLog();
    /// The errors that the game has logged since the last call. One that is left fails the test.
    std::vector<std::string> TakeErrors() { return _errors.Take(); }

private:
    Engine::Testing::TemporaryFolder _data;
    Engine::Testing::LoggedErrors _errors;
    std::size_t _loggedBytes = 0;
    std::optional<Game> _game;
};

}  // namespace Zentile::Testing
