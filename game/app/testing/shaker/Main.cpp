#include <fmt/core.h>

#include "app/testing/shaker/Shake.h"
#include "app/tour/Tourist.h"
#include "engine/base/Strings.h"

using namespace Zentile;

/// Shakes the game with one seed. It prints its counts as lines of "name count", and a finding as an error.
int main(int argc, char** argv) {
    const auto seed = Engine::ParseNumber<int>(argc == 3 ? argv[1] : "");
    const auto actions = Engine::ParseNumber<int>(argc == 3 ? argv[2] : "");
    if (!seed || !actions) {
        fmt::print(stderr, "usage: zentile-shake SEED ACTIONS\n");
        return 2;
    }

    Shaker::Report report = Shaker::Shake(*seed, *actions);
    fmt::print("seeds 1\nactions {}\nplays.finished {}\naudits {}\n", report.actions, report.finishedPlays,
               report.audits);
    for (const auto& scene : StringValuesOf(ActivityScene{}))
        fmt::print("entered.{} {}\n", Tour::SceneName(scene.value), report.entries[scene.value]);
    if (report.finding) fmt::print(stderr, "{}\n", *report.finding);
    return report.finding ? 1 : 0;
}
