#pragma once

#include "app/testing/shaker/View.h"

namespace Zentile::Shaker {

/// Notices a state from which nothing leads on: a lock, a popup or a scene that stays whatever the player
/// does, and however long they wait.
class DeadEndWatch {
public:
    /// Call it before each of the player's turns. Throws `Engine::Error` in a dead end.
    void See(const View& view);

    /// Whether the player has been in one place for so long that they should look for the way out.
    bool IsLingering() const;

private:
    struct Stay {
        /// Counts a turn at that place. In another place than before, the stay begins anew.
        void Continue(std::string_view now);
        bool IsEndless() const;

        std::string place;
        int turns = 0;
        /// When the stay began, in real seconds.
        double since = 0;
    };

    Stay _inSituation;
    /// The stay under a scene's lock, whatever popups come and go meanwhile.
    Stay _underLock;
    Stay _inScene;
};

}  // namespace Zentile::Shaker
