#include "engine/testing/Measurement.h"
#include "play/testing/ChartBuilder.h"
#include "scenes/editor/testing/EditorRig.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using Zentile::Testing::EditorRig;

constexpr int kManyNotes = 1800;
constexpr int kFewNotes = 180;

/// Opens a chart with thirty notes a second from the start. It is equally long for any number of notes, so
/// the first six seconds look alike.
void OpenWith(EditorRig& rig, int notes) {
    rig.OpenDraft(ChartBuilder(kManyNotes * 10 + 300).Run(150, notes, 10).Build());
    if (rig.Chart().NoteCount() != notes) throw Error("the song is too short for the chart");
}

double ManyOverFew(double (*seconds)(EditorRig&)) {
    EditorRig rig;
    const auto measure = [&](int notes) {
        OpenWith(rig, notes);
        return seconds(rig);
    };
    return QuietestRatioOf([&] { return measure(kManyNotes); }, [&] { return measure(kFewNotes); }, 5);
}

double SecondsOfPlaying(EditorRig& rig) {
    rig.Song().Play();
    return SecondsOf([&] { rig.App().StepFor(0.35); }, 15);
}

/// Times the frame in which a tap changes the chart, and the next, which paints the graph.
double SecondsOfTap(EditorRig& rig) {
    return SecondsOf([&] {
        const int before = rig.Chart().NoteCount();
        Hand().Hold(rig.Panel(0), 0);
        rig.Until([&] { return rig.Chart().NoteCount() != before; });
        rig.App().Step();
    });
}

double MillisecondsOfClear() {
    EditorRig rig;
    OpenWith(rig, kManyNotes);
    std::vector<double> runs;
    const auto longestFrameUntil = [&](int notes) {
        return LongestUntil([&] { return rig.Chart().NoteCount() == notes; }, [&] { rig.App().Step(); });
    };
    for (int run = 0; run < 7; ++run) {
        rig.PressBack();
        rig.TapLabel("ノーツを全削除");
        Hand().Tap(rig.Labelled("はい"));
        const double clear = longestFrameUntil(0);
        rig.Settle();
        rig.PressBack();
        Hand().Tap("Canvas/Controls/Undo");
        runs.push_back(clear + longestFrameUntil(kManyNotes));
    }
    std::ranges::sort(runs);
    return 1000 * runs[runs.size() / 2];
}

const Measurement kFrame{"editor.frame", "ratio", [] { return ManyOverFew(SecondsOfPlaying); }};
const Measurement kTap{"editor.tap", "ratio", [] { return ManyOverFew(SecondsOfTap); }};
const Measurement kClear{"editor.clear", "ms", MillisecondsOfClear};

}  // namespace
}  // namespace Zentile
