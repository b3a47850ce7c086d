#pragma once

#include "app/testing/TestGame.h"
#include "app/tour/Tourist.h"
#include "core/scene/TransitionCommand.h"

namespace Zentile::Testing {

/// Leads the whole game through all eighteen scenes again and again, each time by the same way. Unlike the
/// tour it buys and makes nothing, so whatever differs after two rounds was left behind.
class SceneRounds {
public:
    /// `inScene` is called in each scene of a round, once that has loaded all that it shows.
    explicit SceneRounds(std::function<void()> inScene = [] {}) : _inScene(std::move(inScene)) {}

    /// Takes the new player of a game that was just launched through the title and the tutorial.
    Engine::Task<> Begin();
    /// Goes round from the home scene and back to rest there. On the way it plays a song to its rewards, sits
    /// in the room of a match, and reboots.
    Engine::Task<> Take(int rounds);

private:
    Engine::Task<> TakeOne();
    Engine::Task<> Visit(TransitionCommand command);
    Engine::Task<> PlaySong();
    Engine::Task<> SitInMatchRoom();
    Engine::Task<> Reboot();

    std::function<void()> _inScene;
    Tour::Tourist _tourist{{}};
};

}  // namespace Zentile::Testing
