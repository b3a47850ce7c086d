#pragma once

#include "app/Options.h"
#include "app/ServiceProcess.h"
#include "engine/app/Application.h"
#include "engine/base/FolderLock.h"
#include "engine/time/ManualClock.h"
#include "engine/time/SystemClock.h"

namespace Zentile {

/// The whole game as the command line asks for it, with the local service if no other server is configured.
/// The constructor starts the game up, and throws whatever prevents that.
class Game {
public:
    /// When the options carry an address, passes it on to the running game that waits for one. Returns false
    /// when there is no address, or no game runs, so that one has to be started. Throws `Error` when this
    /// player's game runs but waits for none.
    static bool HandOverLaunchUrl(const Options& options);

    Game(const Options& options, std::string version);

    /// Runs a game that has a window, until the player quits.
    void Run() { _application->Run(); }

    /// Runs a game that has no window: it makes frames of 1/60 s until the task has ended, as fast as the
    /// network and the workers allow, but in real time while a call to the hub is open. A local service that
    /// this game started keeps the same time. The task's failure is thrown.
    void RunUntil(const Engine::Task<>& task);
    /// From now on `RunUntil` tells after each frame how many seconds of the device's clock it has taken.
    void TimeFrames(std::function<void(double)> onFrame) { _onFrame = std::move(onFrame); }

private:
    Engine::ApplicationSettings Settle(const Options& options, std::string version);
    /// Waits until the next off-screen frame is due, and returns the seconds by which the clock is to move.
    double AwaitNextFrame();

    Engine::FolderLock _folderLock;
    Engine::SystemClock _deviceClock;
    Engine::ManualClock _offScreenClock;
    /// When the last off-screen frame began, in seconds on the device's clock.
    double _lastFrameAt = 0;
    std::function<void(double)> _onFrame;
    std::unique_ptr<ServiceProcess> _service;
    std::optional<Engine::Application> _application;
};

}  // namespace Zentile
