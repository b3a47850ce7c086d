#pragma once

#include "app/Options.h"
#include "app/ServiceProcess.h"
#include "engine/app/Application.h"
#include "engine/base/FolderLock.h"
#include "engine/time/ManualClock.h"
#include "engine/time/SystemClock.h"

namespace Zentile {

/// The whole game as the command line asks for it, with the local service if no other server is configured.
/// It has started up when it is constructed; what prevents that is thrown.
class Game {
public:
    /// When the options carry an address and this player's game is running already, passes it on to that
    /// game. False when there is a game to start instead.
    static bool HandOverLaunchUrl(const Options& options);

    Game(const Options& options, std::string version);

    /// False where there is no display, or none was wanted.
    bool HasWindow() const;

    /// With a window: until the player quits.
    void Run() { _application->Run(); }

    /// Without one: runs frames of 1/60 s until the task has ended, as fast as the network and the workers
    /// allow, but in real time while a call to the hub is open. A local service that it started keeps the
    /// same time. Throws what the task does.
    void RunUntil(const Engine::Task<>& task);

private:
    Engine::ApplicationSettings Settle(const Options& options, std::string version);
    /// Without a window: gives the seconds by which the clock is to move.
    double AwaitNextFrame();

    Engine::FolderLock _folderLock;
    Engine::SystemClock _deviceClock;
    Engine::ManualClock _offScreenClock;
    /// On the device's clock.
    double _lastFrameAt = 0;
    std::unique_ptr<ServiceProcess> _service;
    std::optional<Engine::Application> _application;
};

}  // namespace Zentile
