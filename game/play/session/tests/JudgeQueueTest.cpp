/*
 * Checks the queue frame by frame: when points become candidates, what a press or a miss settles,
 * and what a rescan brings back. Chart positions count 300 to the second, so 300 is 1000 ms, and
 * an error is the frame's position minus the point's. `At` judges before it admits, so a point can
 * be judged from the frame after its admission.
 */
#include "play/session/JudgeQueue.h"

#include <gmock/gmock.h>

#include "play/testing/ChartBuilder.h"

namespace Zentile {
namespace {

using enum Judgement;
using testing::ElementsAre;
using testing::IsEmpty;

MATCHER_P4(IsJudged, note, index, judgement, error, "") {
    return arg.Note == note && arg.PointIndex == index && arg.Result.Judgement == judgement &&
           arg.Result.JudgeError == error;
}

MATCHER_P2(IsPoint, note, index, "") {
    return arg.Note.Identifier == note && arg.PointIndex == index;
}

struct Play {
    explicit Play(const FumenData& chart) : schedule(chart) {
        refree.SetThresholdMode(JudgeThresholdMode::Normal);
    }

    /// One frame in which every panel is in the same phase.
    std::vector<JudgedPlayPoint> At(std::int64_t position, LanePhase phase = LanePhase::None) {
        const auto panels = [&](Lane) { return ILaneInputProperty{0, 0, phase}; };
        const std::vector<JudgedPlayPoint> judged = queue.Judge(refree, {position, 0}, panels, records);
        queue.Admit(schedule, records, position);
        return judged;
    }

    NoteSchedule schedule;
    PlayNoteRefree refree;
    JudgedRecords records;
    JudgeQueue queue;
};

// Points enter 800 ms ahead: those at 1000 ms in the frame at 200, the one at 2000 ms at 1200. A
// tail comes in with its head but is queued by its own time.
TEST(JudgeQueue, PointsAreLetInEarlyAndInTimeOrderWhateverTheTextsOrder) {
    Play play(FumenData("600,PLAY,0\n300,LONG,153712\n300,PLAY,2\n"));
    play.At(199);
    EXPECT_THAT(play.queue.Candidates(), IsEmpty());
    play.At(200);
    EXPECT_THAT(play.queue.Candidates(), ElementsAre(IsPoint(2, 0), IsPoint(1, 0), IsPoint(1, 1)));
    play.At(1199);
    EXPECT_EQ(play.queue.Candidates().size(), 3u);
    play.At(1200);
    EXPECT_THAT(play.queue.Candidates(),
                ElementsAre(IsPoint(2, 0), IsPoint(1, 0), IsPoint(0, 0), IsPoint(1, 1)));
}

TEST(JudgeQueue, OnePressCountsForEveryPointThatItFits) {
    Play play(ChartBuilder().Tap(300, 0).Tap(330, 0).Tap(450, 0).Build());
    play.At(900);
    EXPECT_THAT(play.At(950, LanePhase::Press),
                ElementsAre(IsJudged(0, 0, FastGreat, -50), IsJudged(1, 0, FastGood, -150)));
    EXPECT_THAT(play.queue.Candidates(), ElementsAre(IsPoint(2, 0)));
}

TEST(JudgeQueue, ATailWaitsForItsHeadAndSharesItsMiss) {
    Play play(ChartBuilder().Hold(300, 0, 900).Build());
    play.At(200);
    EXPECT_THAT(play.At(1282), IsEmpty());
    // The head at 1000 ms may be 282 ms late but not 283, and a panel already held down is no
    // press. The tail at 4000 ms is missed with it, at 1283 - 4000 = -2717.
    EXPECT_THAT(play.At(1283, LanePhase::Pressed),
                ElementsAre(IsJudged(0, 0, Miss, 283), IsJudged(0, 1, Miss, -2717)));
}

TEST(JudgeQueue, AJumpForwardMissesWhatItPassedAndARescanOffersItOnceMore) {
    Play play(ChartBuilder().Tap(300, 0).Tap(1500, 1).Build());
    EXPECT_THAT(play.At(5000), IsEmpty());
    EXPECT_THAT(play.At(5000), ElementsAre(IsJudged(0, 0, Miss, 4000)));

    // The miss was judged at 5000, so this takes it back; the rescan then lets its point in again.
    play.records.RemoveJudgedAfter(4999);
    play.queue.Rescan();
    play.At(4999);
    EXPECT_THAT(play.queue.Candidates(), ElementsAre(IsPoint(0, 0), IsPoint(1, 0)));
}

}  // namespace
}  // namespace Zentile
