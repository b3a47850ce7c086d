#include <gtest/gtest.h>

#include <random>

#include "engine/stream/FramePoint.h"
#include "play/testing/ChartBuilder.h"
#include "play/testing/TestField.h"

namespace Zentile {
namespace {

using namespace Engine;
using Zentile::Testing::TestField;

struct Stroke {
    int lane;
    /// The timing error of the press, and for a hold of the lift, in ms.
    double error;
    std::optional<double> liftError;
    Judgement judgement;
};

using enum Judgement;

/// One note every 100 ms from 1 s on, so that the strokes overlap and meet the frames at every phase.
constexpr Stroke kStrokes[] = {
    {0, -300.4, {}, FastBad},     {1, -120.7, {}, FastGood},       {2, -42.3, {}, FastGreat},
    {3, -38.2, {}, FastPerfect},  {4, 2.6, {}, LatePerfect},       {5, 38.5, {}, LatePerfect},
    {6, 42.1, {}, LateGreat},     {7, 99.9, {}, LateGood},         {8, 280.2, {}, LateBad},
    {9, -300.4, -131.8, FastBad}, {10, -9.5, -250.1, FastPerfect}, {11, 7.3, -131.8, LatePerfect}};
constexpr int kHoldMs = 600;
/// How far a judged error may lie from the true one, in ms: the song's time is rounded to whole ms, and the
/// touch's age is cut to them.
constexpr double kRounding = 1.5;

double TimeOf(const Stroke& stroke) {
    return 1000 + 100 * stroke.lane;
}

std::shared_ptr<const FumenData> Chart() {
    ChartBuilder chart(900);
    for (const Stroke& stroke : kStrokes) {
        const int ticks = Sector::FromMillisecond(static_cast<std::int64_t>(TimeOf(stroke))).Value();
        if (stroke.liftError) {
            chart.Hold(ticks, stroke.lane, Sector::FromMillisecond(kHoldMs).Value());
        } else {
            chart.Tap(ticks, stroke.lane);
        }
    }
    return chart.Share();
}

/// Every other tap is so brief that it begins and ends inside one frame, and every third is a key.
void Strike(const Stroke& stroke, double start) {
    const double down = TimeOf(stroke) + stroke.error;
    const double up =
        stroke.liftError ? TimeOf(stroke) + kHoldMs + *stroke.liftError : down + (stroke.lane % 2 ? 2 : 70);
    Hand hand(stroke.lane);
    hand.At(start + down / 1000);
    if (stroke.lane % 3 == 0) {
        const auto [column, row] = LaneEnumExtend::Position(Lane{stroke.lane});
        hand.Send(GridKeyEvent{row, column, true})
            .At(start + up / 1000)
            .Send(GridKeyEvent{row, column, false});
    } else {
        hand.Hold(TestField::Panel(stroke.lane), (up - down) / 1000);
    }
}

/// The errors of all points, in the order of the strokes.
std::vector<std::int64_t> PlayWith(const std::function<double()>& nextFrame, double workBeforeJudging = 0) {
    TestField field;
    const Subscription work =
        At(FramePoint::AfterInput).Subscribe([&] { field.app.clock.Advance(workBeforeJudging); });
    const double start = field.Start(Chart());
    for (const Stroke& stroke : kStrokes) Strike(stroke, start);
    while (!field.session->IsOnEndPosition()) field.app.Step(nextFrame());

    std::vector<std::int64_t> errors;
    for (const Stroke& stroke : kStrokes) {
        const JudgeResult press = field.session->GetJudgedPoint(stroke.lane, 0)->Result;
        EXPECT_EQ(press.Judgement, stroke.judgement) << "lane " << stroke.lane;
        EXPECT_NEAR(errors.emplace_back(press.JudgeError), stroke.error, kRounding) << "lane " << stroke.lane;
        if (!stroke.liftError) continue;
        const JudgeResult lift = field.session->GetJudgedPoint(stroke.lane, 1)->Result;
        EXPECT_NEAR(errors.emplace_back(lift.JudgeError), *stroke.liftError, kRounding)
            << "lift on lane " << stroke.lane;
    }
    return errors;
}

TEST(Timing, TheSameTouchesGetTheSameErrorsAtAnyFrameRate) {
    std::mt19937 random(3);
    const auto uneven = [&] { return std::uniform_real_distribution(0.001, 0.09)(random); };
    const auto steady = [](double rate) { return [rate] { return 1 / rate; }; };
    const std::vector<std::int64_t> plays[] = {PlayWith(steady(30)),  PlayWith(steady(60)),
                                               PlayWith(steady(144)), PlayWith(uneven),
                                               PlayWith(uneven),      PlayWith(uneven, 0.007)};
    for (std::size_t point = 0; point < plays[0].size(); ++point) {
        const auto [least, most] =
            std::ranges::minmax_element(plays, {}, [&](const auto& play) { return play[point]; });
        EXPECT_LE((*most)[point] - (*least)[point], 1) << "point " << point;
    }
}

TEST(Timing, NotesThatShareAPanelAndPressesAtTheMissAreAlikeAtAnyFrameRate) {
    ChartBuilder chart(900);
    chart.Tap(300, 0).Tap(300, 1).Tap(300, 2).Tap(300, 3).Tap(330, 0).Tap(330, 1).Tap(465, 0);
    const struct {
        int lane;
        double at;
    } kPresses[] = {{0, 950.5}, {0, 1040.5}, {1, 500.5}, {1, 590.5}, {2, 1281.4}, {3, 1285.5}};
    // By note. The first press on panel 0 fits two notes; those on panel 1 fit one each.
    const std::pair<Judgement, std::optional<double>> kExpected[] = {
        {FastGreat, -49.5}, {FastBad, -499.5}, {LateBad, 281.4}, {Miss, {}},
        {FastGood, -149.5}, {FastBad, -509.5}, {FastBad, -509.5}};

    for (const double rate : {30, 60, 144}) {
        for (const double phase : {0.1, 0.4, 0.7}) {
            SCOPED_TRACE(testing::Message() << rate << " frames a second, phase " << phase);
            TestField field;
            const double start = field.Start(chart.Share());
            for (const auto [lane, at] : kPresses)
                Hand(lane).At(start + at / 1000).Hold(TestField::Panel(lane), 0.02);
            field.app.Step(phase / rate);
            while (field.session->CurrentPosition() < 1400) field.app.Step(1 / rate);

            for (int note = 0; const auto& [judgement, error] : kExpected) {
                const JudgedPlayPoint* point = field.session->GetJudgedPoint(note++, 0);
                ASSERT_TRUE(point) << "note " << note - 1;
                EXPECT_EQ(point->Result.Judgement, judgement) << "note " << point->Note;
                if (error) EXPECT_NEAR(point->Result.JudgeError, *error, kRounding) << "note " << point->Note;
            }
        }
    }
}

}  // namespace
}  // namespace Zentile
