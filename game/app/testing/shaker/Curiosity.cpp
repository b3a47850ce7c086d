#include "app/testing/shaker/Curiosity.h"

namespace Zentile::Shaker {
namespace {

// The shares of a promise that reach through a door. A scene is finished before the next is begun.
constexpr double kThroughADoor = 0.85;
constexpr double kThroughAnExit = 0.35;
/// What is left of a certainty when the door has led elsewhere.
constexpr double kAfterADisappointment = 0.7;
/// The higher, the more surely the most promising target is the one chosen.
constexpr double kGreed = 5;
constexpr int kChoicesBetweenReviews = 8;

}  // namespace

const Target& Curiosity::Choose(const View& view, Dice& dice) {
    if (++_choices % kChoicesBetweenReviews == 0) {
        for (auto& [name, memory] : _memories) memory.Reconsider();
    }
    _offered.clear();
    _offeredIn = view.scene;
    for (const Target& target : view.targets) _offered.push_back(&_memories[target.name]);

    const Target& chosen = dice.OneOf(view.targets, [&](const Target& target) {
        Memory& memory = _memories[target.name];
        memory.Reconsider();
        return std::pow(memory.promise, kGreed) / std::count(_offered.begin(), _offered.end(), &memory);
    });
    _chosen = &_memories[chosen.name];
    ++_chosen->touches;
    return chosen;
}

void Curiosity::See(const View& view) {
    if (!_chosen || view.targets.empty()) return;
    Memory& chosen = *std::exchange(_chosen, nullptr);
    // The way back to the title is no door but a mishap, and a slow one.
    if (view.scene == ActivityScene::Entry && view.scene != _offeredIn) return;

    chosen.leavesScene |= view.scene != _offeredIn;
    for (auto& [next, certainty] : chosen.behind) certainty *= kAfterADisappointment;
    for (const Target& target : view.targets) {
        const Memory* memory = &_memories[target.name];
        if (std::ranges::find(_offered, memory) == _offered.end()) chosen.behind[memory] = 1;
    }
}

std::vector<Target> Curiosity::Exits(const View& view) const {
    std::vector<Target> exits;
    std::ranges::copy_if(view.targets, std::back_inserter(exits), [this](const Target& target) {
        const auto memory = _memories.find(target.name);
        return memory != _memories.end() && memory->second.leavesScene;
    });
    return exits;
}

void Curiosity::Regret() {
    if (_chosen) _chosen->touches += 100;
}

void Curiosity::Memory::Reconsider() {
    const double share = leavesScene ? kThroughAnExit : kThroughADoor;
    promise = (leavesScene ? kThroughAnExit : 1) / (1 + touches);
    for (const auto& [next, certainty] : behind)
        promise = std::max(promise, share * certainty * next->promise);
}

}  // namespace Zentile::Shaker
