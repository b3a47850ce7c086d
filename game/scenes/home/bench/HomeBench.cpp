#include "engine/controls/ScrollView.h"
#include "engine/testing/Measurement.h"
#include "scenes/home/testing/HomeRig.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;

/// Times undrawn frames in which the list moves to and fro over the same rows, whatever its length.
double SecondsOfScrolling(Zentile::Testing::HomeRig& rig, int missions) {
    constexpr float kRowStride = 176;
    constexpr int kFrames = 60;
    rig.ListMissions(missions);
    rig.OpenQuietly();
    rig.OpenMissions();
    ScrollView& list = rig.Find<ScrollView>("Missions/Window/Body/Pages/Daily/List");
    const float hidden = list.Content()->Size().y - list.Viewport()->Size().y;
    // The short list has only so far to go before its last rows are made.
    const float way = 2 * kRowStride / hidden;
    return SecondsOf([&] {
        for (int frame = 0; frame < kFrames; ++frame) {
            list.SetNormalizedPosition(Axis::Vertical, 1 - way * std::abs(2.0f * frame / kFrames - 1));
            rig.App().Step();
        }
    });
}

double ManyMissionsOverFew() {
    Zentile::Testing::HomeRig rig;
    return QuietestRatioOf([&] { return SecondsOfScrolling(rig, 1000); },
                           [&] { return SecondsOfScrolling(rig, 10); }, 5);
}

const Measurement kScroll{"home.scroll", "ratio", ManyMissionsOverFew};

}  // namespace
}  // namespace Zentile
