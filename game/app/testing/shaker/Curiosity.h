#pragma once

#include <unordered_map>

#include "app/testing/shaker/Dice.h"
#include "app/testing/shaker/View.h"

namespace Zentile::Shaker {

/// Chooses what to touch: preferably what was touched least, or what leads there. It learns which targets a
/// touch brings into view, so a door is used again for as long as there is something new behind it.
class Curiosity {
public:
    /// Chooses one of the view's targets, of which there must be at least one.
    const Target& Choose(const View& view, Dice& dice);
    /// Tells what the target that was chosen last has led to.
    void See(const View& view);
    /// The view's targets that have led to another scene before.
    std::vector<Target> Exits(const View& view) const;
    /// Makes the target that was chosen last an unlikely choice.
    void Regret();

private:
    struct Memory {
        /// Brings `promise` up to date with what lies behind.
        void Reconsider();

        int touches = 0;
        /// What it has brought into view, and how surely it will again, from 0 to 1.
        std::unordered_map<const Memory*, double> behind;
        bool leavesScene = false;
        /// How much a touch promises, from 0 to 1. A target that was never touched has 1.
        double promise = 1;
    };

    std::unordered_map<std::string, Memory> _memories;
    int _choices = 0;

    /// The target that was chosen last; null once its outcome has been seen.
    Memory* _chosen = nullptr;
    std::vector<const Memory*> _offered;
    ActivityScene _offeredIn{};
};

}  // namespace Zentile::Shaker
