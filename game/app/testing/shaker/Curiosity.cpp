#include "app/testing/shaker/Curiosity.h"

namespace Zentile::Shaker {

const Target& Curiosity::Choose(const View& view, Dice& dice) {
    std::unordered_map<std::string_view, int> namesakes;
    for (const Target& target : view.targets) ++namesakes[target.name];
    const Target& chosen = dice.OneOf(view.targets, [&](const Target& target) {
        return std::pow(PromiseOf(target), 2) / namesakes[target.name];
    });

    _chosen = &_memories[chosen.name];
    ++_chosen->touches;
    _seenBefore = view.targets;
    return chosen;
}

void Curiosity::See(const View& view) {
    if (!_chosen || view.targets.empty()) return;
    double best = 0;
    for (const Target& target : view.targets) {
        const bool isNew = std::ranges::find(_seenBefore, target.name, &Target::name) == _seenBefore.end();
        if (isNew) best = std::max(best, PromiseOf(target));
    }
    std::exchange(_chosen, nullptr)->beyond = best;
}

double Curiosity::PromiseOf(const Target& target) {
    constexpr double kKeptThroughADoor = 0.7;
    const Memory& memory = _memories[target.name];
    return std::max(1.0 / (1 + memory.touches), kKeptThroughADoor * memory.beyond);
}

}  // namespace Zentile::Shaker
