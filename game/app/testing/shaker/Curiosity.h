#pragma once

#include <unordered_map>

#include "app/testing/shaker/Dice.h"
#include "app/testing/shaker/View.h"

namespace Zentile::Shaker {

/// Chooses what to touch: preferably what was touched least, or what led to such things before. So a door is
/// used again for as long as there is something new behind it.
class Curiosity {
public:
    /// The view must have a target.
    const Target& Choose(const View& view, Dice& dice);
    /// Tells what the target that was chosen last has led to.
    void See(const View& view);

private:
    struct Memory {
        int touches = 0;
        /// The most that was promised by a target which it brought into view, from 0 to 1.
        double beyond = 0;
    };

    /// From 0 to 1, which is that of a target that was never touched.
    double PromiseOf(const Target& target);

    std::unordered_map<std::string, Memory> _memories;
    /// Null once its outcome has been seen.
    Memory* _chosen = nullptr;
    std::vector<Target> _seenBefore;
};

}  // namespace Zentile::Shaker
