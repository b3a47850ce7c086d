#include <thread>

#include "engine/testing/Measurement.h"
#include "matching/MatchingSystem.h"
#include "play/testing/ChartBuilder.h"
#include "scenes/multiplay/testing/MatchRig.h"
#include "scenes/play/testing/PlayRig.h"
#include "shared/playing/PlayOptions.h"

namespace Zentile {
namespace {

using namespace Engine::Testing;
using namespace Zentile::Testing;

constexpr int kNotes = 60;
constexpr int kFramesPerNote = 6;
/// A window's pace. In that time the messages of a note arrive, and the processor turns to other work, as it
/// does between the frames of a real match.
constexpr std::chrono::milliseconds kBetweenFrames{16};

FumenData Chart() {
    return ChartBuilder(600 + kNotes * 30).Run(150, kNotes, 30).Build();
}

/// The median duration of the undrawn frames from one note to the next. What `beforeNote` does is not timed.
double SecondsPerNote(SceneRig& rig, const std::function<void(int note)>& beforeNote) {
    int note = 0;
    return MedianOf(kNotes, [&] {
        beforeNote(note++);
        double span = 0;
        for (int frame = 0; frame < kFramesPerNote; ++frame) {
            std::this_thread::sleep_for(kBetweenFrames);
            span += SecondsOnce([&] { rig.App().Step(); });
        }
        return span;
    });
}

double SecondsAlone() {
    PlayRig rig;
    PlayOptions::Current().isAuto = true;
    rig.Begin(rig.Admit(rig.Official(Chart())));
    return SecondsPerNote(rig, [](int) {});
}

/// Each of three partners sends a score and a combo for every note.
double SecondsInMatch() {
    MatchRig rig;
    PlayOptions::Current().isAuto = true;
    rig.Enter(rig.Admit(rig.Official(Chart())));
    for (const char* name : {"あおい", "れん", "そら"}) rig.AddPartner(name);
    rig.BeginSong();
    for (HubPartner& partner : rig.partners) partner.StopListening();
    const double seconds = SecondsPerNote(rig, [&](int note) {
        for (HubPartner& partner : rig.partners) {
            partner.Hub().FireAndForget().SendScore(note * 3000);
            partner.Hub().FireAndForget().SendCombo(note);
        }
    });
    if (MatchingSystem::TotalCombo() < 3 * kNotes) throw Engine::Error("the partners were not heard");
    return seconds;
}

double MatchOverSinglePlay() {
    return QuietestRatioOf(SecondsInMatch, SecondsAlone, 3);
}

const Measurement kFrame{"match.frame", "ratio", MatchOverSinglePlay};
const Measurement kFrameTime{"match.frame.time", "ms",
                             [] { return 1000 * SecondsInMatch() / kFramesPerNote; }};

}  // namespace
}  // namespace Zentile
