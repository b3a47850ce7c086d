#include "engine/content/Template.h"
#include "engine/motion/animator/Animator.h"
#include "engine/testing/Measurement.h"
#include "engine/testing/TestApplication.h"

namespace Engine::Testing {
namespace {

constexpr int kFrames = 1000;

/// Popups that have opened and come to rest, or else are held at another moment in each frame, as markers
/// are.
double SecondsOfFrames(int animators, bool areDriven) {
    TestApplication app;
    std::vector<Ref<Animator>> all;
    while (std::ssize(all) < animators) {
        all.emplace_back(Template::InstantiateResource("Ui/Popup").Get<Animator>())->SetBool("Play", true);
    }
    app.StepFor(1);
    if (!areDriven) all.clear();
    return SecondsOf([&] {
        for (int frame = 0; frame < kFrames; ++frame) {
            for (const Ref<Animator>& animator : all) animator->Play("Show", 1.f * frame / kFrames);
            app.Step();
        }
    });
}

const Measurement rest{"engine.animator.rest", "ratio",
                       [] { return SecondsOfFrames(2000, false) / SecondsOfFrames(1, false); }};
const Measurement driven{"engine.animator.driven", "us",
                         [] { return 1e6 * SecondsOfFrames(100, true) / kFrames; }};

}  // namespace
}  // namespace Engine::Testing
