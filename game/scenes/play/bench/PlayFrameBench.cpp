#include "engine/testing/Measurement.h"
#include "play/testing/ChartBuilder.h"
#include "records/songs/FumenRecords.h"
#include "scenes/play/testing/PlayRig.h"
#include "shared/playing/PlayOptions.h"
#include "shared/playing/controls/PlayStartPopup.h"

namespace Zentile {
namespace {

using namespace Engine::Testing;
using Testing::PlayRig;

constexpr auto kUnlimited = MusicPlayCategory::Unlimited;

/// A chart with ten notes a second, every tenth a hold.
FumenData Chart(int notes) {
    ChartBuilder chart(300 + notes * 30);
    for (int i = 0; i < notes; ++i) {
        const int position = 150 + i * 30;
        const int lane = i * 7 % kLaneCount;
        if (i % 10 == 0) {
            chart.Hold(position, lane, 120);
        } else {
            chart.Tap(position, lane);
        }
    }
    return chart.Build();
}

/// Times the frames of the chart's last twenty seconds, undrawn, with all that came before them judged.
double SecondsOfFrames(PlayRig& rig, int notes, PlayDifficulty slot) {
    const FumenData chart = Chart(notes);
    rig.Begin(rig.Admit(rig.Official(chart, slot), kUnlimited));
    rig.Session().Seek(chart.Duration().MillisecondTime() - 23'000);
    rig.App().StepFor(1);
    return SecondsOf([&] { rig.App().StepFor(1); }, 20);
}

double LongChartOverShort() {
    PlayRig rig;
    PlayOptions::Current().isAuto = true;
    return QuietestRatioOf([&] { return SecondsOfFrames(rig, 3000, PlayDifficulty::Extreme); },
                           [&] { return SecondsOfFrames(rig, 300, PlayDifficulty::Basic); }, 7);
}

/// The longest undrawn frame from the count-in to the end of the hardest chart, in a game that has played
/// nothing yet, with every note touched.
double SecondsOfWorstFrame() {
    PlayRig rig;
    const auto hardest = std::ranges::max(FumenRecords::Fumens(), {}, &FumenSpecification::Level);
    rig.BeginToOpen(rig.Admit(hardest, kUnlimited));
    rig.Until([&] { return rig.Find<PlayStartPopup>("Screen/CountIn").IsPlaying(); });

    const SessionPlayer& session = rig.Session();
    const auto step = [&] { rig.App().Step(); };
    const double countIn = LongestUntil([&] { return session.IsPlaying(); }, step);
    rig.TouchNotes();
    const std::int64_t lastFrame = session.Sequence()->Duration().MillisecondTime() - 17;
    return std::max(countIn, LongestUntil([&] { return session.CurrentPosition() >= lastFrame; }, step));
}

double WorstPartOfAFrame() {
    return MedianOf(5, SecondsOfWorstFrame) / TestApplication::kFrame;
}

/// Times a whole undrawn play of the worst chart that can be read: all its notes at one instant.
double MillisecondsOfCrowd() {
    PlayRig rig;
    PlayOptions::Current().isAuto = true;
    rig.Begin(rig.Admit(rig.Official(ChartBuilder(900).Run(300, FumenData::kMaxNotes, 0).Build())));
    return 1000 * SecondsOnce([&] { rig.PlayTo(2000); });
}

const Measurement kFrame{"play.frame", "ratio", LongChartOverShort};
const Measurement kWorst{"play.worst", "ratio", WorstPartOfAFrame};
const Measurement kCrowd{"play.crowd", "ms", MillisecondsOfCrowd};

}  // namespace
}  // namespace Zentile
