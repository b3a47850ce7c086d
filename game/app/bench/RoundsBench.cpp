#include <malloc.h>

#include <fstream>

#include "app/testing/SceneRounds.h"
#include "core/scene/SystemContext.h"
#include "engine/canvas/Card.h"
#include "engine/canvas/Drawing.h"
#include "engine/lifetime/Census.h"
#include "engine/testing/Measurement.h"
#include "engine/time/Time.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using Zentile::Testing::SceneRounds;
using Zentile::Testing::TestGame;

using SecondsByScene = std::map<ActivityScene, double>;

/// The worst scene's time in ms. Its name goes to the log.
double Worst(const SecondsByScene& scenes, std::string_view what) {
    Tour::Expect(scenes.size() == StringValuesOf(ActivityScene{}).size(), "a figure for every scene");
    const auto [scene, seconds] = *std::ranges::max_element(scenes, {}, &SecondsByScene::value_type::second);
    fmt::print(stderr, "{}: {}\n", what, Tour::SceneName(scene));
    return 1000 * seconds;
}

/// A scene is being entered from the call that changes to it until its opening animations have ended. The
/// title is entered by a reboot, since its first time belongs to the start of the game.
SecondsByScene LongestFramesOfEntries() {
    constexpr double kOpeningSeconds = 3;
    SecondsByScene longest;
    ActivityScene entered = ActivityScene::None;
    double until = 0;

    TestGame game;
    game.Launch();
    SystemContext::OnBeginLoadScene().Subscribe(Process(), [&](SceneChange change) {
        entered = change.next;
        until = INFINITY;
    });
    SystemContext::OnEndLoadScene().Subscribe(Process(), [&] { until = Time::Game() + kOpeningSeconds; });
    game.TimeFrames([&](double seconds) {
        if (Time::Game() < until) longest[entered] = std::max(longest[entered], seconds);
    });
    SceneRounds rounds;
    game.RunUntil(rounds.Begin());
    game.RunUntil(rounds.Take(1));
    return longest;
}

/// Each run is that of a new player with nothing loaded yet. The median of a scene's runs leaves out a frame
/// that the system has interrupted, but none that is long by itself.
double WorstFrameMs() {
    std::array<SecondsByScene, 3> runs;
    std::ranges::generate(runs, LongestFramesOfEntries);
    SecondsByScene medians;
    for (const auto& [scene, first] : runs[0]) {
        std::array seconds{first, runs[1].at(scene), runs[2].at(scene)};
        std::ranges::sort(seconds);
        medians[scene] = seconds[1];
    }
    return Worst(medians, "The longest frame");
}

void Draw() {
    Drawing::Present();
    // Reading a pixel that is drawn later makes the renderer finish its work.
    Object& empty = Object::Create("Empty");
    Drawing::TakePicture(empty.Add<Card>(), 1, 1);
    empty.Destroy();
}

double SlowestPictureMs() {
    SecondsByScene pictures;
    TestGame game;
    game.Launch();
    SceneRounds rounds([&] { pictures[SystemContext::CurrentCommand().Scene()] = SecondsOf(Draw, 5); });
    game.RunUntil(rounds.Begin());
    game.RunUntil(rounds.Take(1));
    return Worst(pictures, "The slowest to draw");
}

/// What the system says of this process under that name, in MB.
double Megabytes(std::string_view name) {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;) {
        if (double kilobytes = 0; word == name && status >> kilobytes) return kilobytes / 1024;
    }
    throw Error(fmt::format("the system does not tell {}", name));
}

/// Without this the game could grow unseen into what earlier measurements have freed, and would inherit their
/// peak.
void ForgetEarlierMemory() {
    malloc_trim(0);
    std::ofstream("/proc/self/clear_refs") << "5";
}

struct Growth {
    int things = 0;
    double memoryRatio = 0;
    double peakMegabytes = 0;
};

/// Measures from the end of the first round to the end of the fifth. Each scene is drawn, so that its
/// textures count.
Growth MeasureGrowth() {
    ForgetEarlierMemory();
    TestGame game;
    game.Launch();
    SceneRounds rounds(Draw);
    game.RunUntil(rounds.Begin());
    game.RunUntil(rounds.Take(1));
    const Census things = Census::Take();
    const double resident = Megabytes("VmRSS:");
    game.RunUntil(rounds.Take(4));
    return {Census::Take().Total() - things.Total(), Megabytes("VmRSS:") / resident, Megabytes("VmHWM:")};
}

const Growth& GrowthOverRounds() {
    static const Growth growth = MeasureGrowth();
    return growth;
}

const Measurement worst{"scene.worst", "ms", WorstFrameMs};
const Measurement draw{"scene.draw", "ms", SlowestPictureMs};
const Measurement leak{"game.leak", "things", [] { return GrowthOverRounds().things; }};
const Measurement memory{"game.memory", "ratio", [] { return GrowthOverRounds().memoryRatio; }};
const Measurement peak{"game.peak", "MB", [] { return GrowthOverRounds().peakMegabytes; }};

}  // namespace
}  // namespace Zentile
