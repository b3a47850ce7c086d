#include "engine/testing/Measurement.h"
#include "play/testing/ChartBuilder.h"
#include "scenes/playfield/testing/PackedPlayField.h"

namespace Zentile {
namespace {

using namespace Engine::Testing;

/// Ten notes a second, every tenth a hold.
FumenData Chart(int notes) {
    ChartBuilder chart(300 + notes * 30);
    for (int i = 0; i < notes; ++i) {
        const int position = 150 + i * 30;
        const int lane = i * 7 % kLaneCount;
        i % 10 == 0 ? chart.Hold(position, lane, 120) : chart.Tap(position, lane);
    }
    return chart.Build();
}

/// The frames of the chart's last twenty seconds, undrawn, with all that came before them judged.
double SecondsOfFrames(Testing::PackedPlayField& field, int notes) {
    const FumenData chart = Chart(notes);
    PlayFieldRequest request = field.With(chart);
    request.isAuto = true;
    field.Start(request);
    field.session->Seek(chart.Duration().MillisecondTime() - 23'000);
    field.app.StepFor(1);
    return SecondsOf([&] { field.app.StepFor(1); }, 20);
}

const Measurement kFrame{"play.frame", "ratio", [] {
                             // The two cannot be played side by side, so they take turns and the quietest
                             // turn of each counts.
                             Testing::PackedPlayField field;
                             double longChart = INFINITY;
                             double shortChart = INFINITY;
                             for (int turn = 0; turn < 7; ++turn) {
                                 longChart = std::min(longChart, SecondsOfFrames(field, 3000));
                                 shortChart = std::min(shortChart, SecondsOfFrames(field, 300));
                             }
                             return longChart / shortChart;
                         }};

/// A whole undrawn play of the worst chart that can be read: all its notes at one instant.
double MillisecondsOfCrowd() {
    Testing::PackedPlayField field;
    PlayFieldRequest request = field.With(ChartBuilder(600).Run(300, FumenData::kMaxNotes, 0).Build());
    request.isAuto = true;
    const auto play = [&] {
        field.Start(request);
        field.PlayTo(2000);
    };
    return 1000 * SecondsOf(play, 1);
}

const Measurement kCrowd{"play.crowd", "ms", MillisecondsOfCrowd};

}  // namespace
}  // namespace Zentile
