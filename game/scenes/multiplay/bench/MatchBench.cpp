#include "engine/testing/Measurement.h"
#include "play/testing/ChartBuilder.h"
#include "scenes/multiplay/testing/MatchRig.h"
#include "scenes/play/testing/PlayRig.h"
#include "shared/playing/PlayOptions.h"

namespace Zentile {
namespace {

using namespace Engine::Testing;
using namespace Zentile::Testing;

constexpr int kNotes = 200;
constexpr int kFramesPerNote = 6;

FumenData Chart() {
    return ChartBuilder(600 + kNotes * 30).Run(150, kNotes, 30).Build();
}

/// The median duration of the undrawn frames from one note to the next. What `beforeNote` does is not timed.
double SecondsPerNote(SceneRig& rig, const std::function<void(int note)>& beforeNote) {
    std::vector<double> spans;
    for (int note = 0; note < kNotes; ++note) {
        beforeNote(note);
        spans.push_back(SecondsOnce([&] { rig.App().StepFrames(kFramesPerNote); }));
    }
    std::ranges::sort(spans);
    return spans[spans.size() / 2];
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
    return SecondsPerNote(rig, [&](int note) {
        for (HubPartner& partner : rig.partners) {
            partner.Hub().SendScore(note * 3000);
            partner.Hub().SendCombo(note);
        }
    });
}

double MatchOverSinglePlay() {
    double match = INFINITY;
    double alone = INFINITY;
    for (int turn = 0; turn < 3; ++turn) {
        match = std::min(match, SecondsInMatch());
        alone = std::min(alone, SecondsAlone());
    }
    return match / alone;
}

const Measurement kFrame{"match.frame", "ratio", MatchOverSinglePlay};

}  // namespace
}  // namespace Zentile
