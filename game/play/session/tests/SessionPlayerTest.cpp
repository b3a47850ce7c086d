/*
 * Plays small charts on a real field and checks what the session judges, draws and reports. The
 * usual path is to set options, Start a chart, queue touches at `start` plus a song time, then
 * PlayTo a position and look. Touches are queued before the frames that cover their time. Chart
 * positions are ticks, 300 to the second, while PlayTo, errors and offsets are in ms: Tap(600, 6)
 * falls at 2000 ms.
 */
#include "play/session/SessionPlayer.h"

#include <gmock/gmock.h>

#include "engine/stream/FramePoint.h"
#include "play/testing/ChartBuilder.h"
#include "play/testing/HostileChart.h"
#include "play/testing/TestField.h"

namespace Zentile {
namespace {

using namespace Engine;
using testing::ElementsAre;
using testing::IsEmpty;

class Session : public testing::Test, public Zentile::Testing::TestField {
protected:
    template <class T>
    T& OnField(const std::string& path) {
        return app.Find<T>("Canvas/Field/" + path);
    }
    // Index 0 is a tap or the head of a hold, 1 the hold's tail. A point without a record reads as
    // None.
    Judgement JudgementOf(int note, int index = 0) {
        const JudgedPlayPoint* point = session->GetJudgedPoint(note, index);
        return point ? point->Result.Judgement : Judgement::None;
    }
};

/// A chart whose notes a test replaces while it is played.
struct EditedChart final : IFumenSequence {
    // A view of the vector itself, so an element assigned in place is seen at the next read.
    // Adding elements could move the storage and leave an earlier span dangling.
    std::span<const INote> Notes() const override { return notes; }
    std::span<const ShortNote> ShortNotes() const override { return {}; }
    std::span<const LongNote> LongNotes() const override { return {}; }
    Sector Duration() const override { return Sector(3000); }
    std::span<const MusicalSign> MusicalSigns() const override { return {}; }
    std::span<const MusicalSign> SectionSigns() const override { return {}; }
    std::span<const TempoSeparator> Tempos() const override { return {}; }
    bool IsEditable() const override { return true; }

    std::vector<INote> notes;
};

TEST_F(Session, AMarkerLiesOnItsPanelFromJustBeforeItsLifeUntilItIsJudged) {
    session->DrawOffset = 100;
    const double start = Start(ChartBuilder(1200).Tap(600, 6).Share());
    // The note is due at 2000 ms and its life begins about 516 ms before, at 1484. Drawing runs
    // 100 ms ahead, which makes that 1384 in song time, and the marker is laid down some 30 ms
    // earlier still.
    PlayTo(1353);
    EXPECT_THAT(Markers(), IsEmpty());
    PlayTo(1354);
    ASSERT_THAT(Markers(), ElementsAre("Marker No.0"));
    EXPECT_EQ(OnField<Rect>("Markers/Marker No.0").WorldBounds(), (*console)[Lane::Lane6]);
    EXPECT_EQ(OnField<Animator>("Markers/Marker No.0").CurrentState(), "Wait");
    PlayTo(1900);
    EXPECT_FLOAT_EQ(OnField<Animator>("Markers/Marker No.0").NormalizedTime(), 0.64625f);

    Hand().At(start + 1.95).Tap(Panel(6));
    PlayTo(1960);
    EXPECT_THAT(Markers(), IsEmpty());
    EXPECT_EQ(OnField<Animator>("Effects/Judge Effect Lane6").CurrentState(), "Great");
}

TEST_F(Session, AnUnjudgedMarkerOutstaysItsAnimationALittle) {
    // Without judging there is no miss to take the marker away, so only its age can. Its life runs
    // from about 484 to 1284, and it stays some 80 ms longer.
    session->IsIgnoreJudge = true;
    Start(ChartBuilder(1200).Tap(300, 6).Share());
    PlayTo(1362);
    EXPECT_EQ(OnField<Animator>("Markers/Marker No.0").CurrentState(), "Wait");
    PlayTo(1364);
    EXPECT_THAT(Markers(), IsEmpty());
}

TEST_F(Session, AHoldDrawsItsChipInWhileItIsHeld) {
    app.Inject(ResizeEvent{{540, 960}});
    app.Step();
    const double start = Start(ChartBuilder(1200).Hold(300, 7, 300, 5).Share());
    const auto chipAt = [&] {
        return OnField<Rect>("Markers/Hold No. 0/Content/LineArea/Chip").WorldPosition();
    };
    const auto chip = [&]() -> Animator& {
        return OnField<Animator>("Markers/Hold No. 0/Content/LineArea/Chip");
    };
    PlayTo(484 + 58);
    EXPECT_LT((chipAt() - Panel(5).position).Length(), 0.01);
    EXPECT_EQ(chip().CurrentState(), "First");
    EXPECT_FLOAT_EQ(chip().NormalizedTime(), 0.5f);

    Hand().At(start + 0.9995).Hold(Panel(7), 1.2);
    // Stops at 999 and 1000 put the press at 999.5 into a frame of 1 ms, so the head is judged at
    // a known position and 83 ms of widening can be compared exactly.
    PlayTo(999);
    PlayTo(1000);
    PlayTo(1083);
    EXPECT_EQ(chip().CurrentState(), "Second");
    EXPECT_FLOAT_EQ(chip().NormalizedTime(), 0.5f);
    // Half the hold is left, (2000 - 1500) / (2000 - 1000) = 0.5, so the chip is midway from panel
    // 5 to panel 7, on panel 6.
    PlayTo(1500);
    EXPECT_LT((chipAt() - Panel(6).position).Length(), 0.01);
    EXPECT_EQ(chip().CurrentState(), "Active");
    PlayTo(2000);
    EXPECT_EQ(JudgementOf(0, 1), Judgement::FastPerfect);
    EXPECT_THAT(Markers(), IsEmpty());
}

TEST_F(Session, OnlyTouchesShowTheirErrors) {
    app.Find<PlayJudgeErrorView>("Canvas/Field").ErrorScale = JudgeErrorScale::Millisecond;
    const double start =
        Start(ChartBuilder(1200).Hold(300, 0, 120).Hold(300, 1, 120).Hold(300, 2, 120).Share());
    // All three holds run from 1000 to 1400 ms. A lift at 2020 is past the tail, so the tile keeps
    // the head's 20 ms; a lift at 1320 is 80 ms early. Late shows as minus, early as plus.
    Hand(0).At(start + 1.02).Hold(Panel(0), 1);
    Hand(1).At(start + 1.02).Hold(Panel(1), 0.3);
    PlayTo(1500);
    const auto errorOn = [&](int lane) {
        return OnField<Text>(fmt::format("Panels/Lane{}/Tile/Error", lane)).GetText();
    };
    EXPECT_EQ(errorOn(0), "-20 ms") << "a kept hold";
    EXPECT_EQ(errorOn(1), "+80 ms") << "a hold that was let go";
    EXPECT_EQ(errorOn(2), "") << "a missed hold";
}

TEST_F(Session, AHoldWithoutLengthOrDirectionIsStillANumber) {
    Start(ChartBuilder(1200).Hold(300, 5, 0, 5).Share());
    PlayTo(900);
    HoldMarkerView& hold = OnField<HoldMarkerView>("Markers/Hold No. 0");
    hold.SetTiming(900);
    // With timing and head both at 900 and no length, the held span is 0. Ratio must answer 0 for
    // it, as dividing would put NaN into the size.
    hold.Head = JudgeResult{Judgement::LatePerfect, 0, 900};
    hold.Refresh();
    EXPECT_EQ(OnField<Rect>("Markers/Hold No. 0/Content/LineArea").Size().y, 0);
    EXPECT_EQ(OnField<Rect>("Markers/Hold No. 0/Content").Rotation(), 0);
}

TEST_F(Session, ItPausesOnceAtTheEndOfTheChart) {
    std::string events;
    session->OnPlay().Subscribe(*session, [&] { events += "play "; });
    session->OnPause().Subscribe(*session, [&] { events += "pause "; });
    Start(ChartBuilder(150).Share());
    session->Play();
    PlayTo(499);
    EXPECT_FALSE(session->IsOnEndPosition());
    // Runs from 499 over the end at 500, where the session pauses by itself; the Pause below then
    // adds no event.
    app.StepFor(0.2);
    session->Pause();
    EXPECT_TRUE(session->IsOnEndPosition());
    EXPECT_EQ(events, "play pause ");
}

TEST_F(Session, AHoldToTheChartsEndIsJudgedWithAnyOffset) {
    for (const std::int64_t offset : {-100, 0, 100}) {
        session->SetJudgeOffset(offset);
        const double start = Start(ChartBuilder(450).Hold(300, 7, 150).Share());
        // The judge stands at the song's position plus the offset, so with 100 the press is due at
        // 900. Holding for 0.7 s outlasts the 0.5 s note in each case.
        Hand().At(start + static_cast<double>(1000 - offset) / 1000).Hold(Panel(7), 0.7);
        while (!session->IsOnEndPosition()) app.Step();
        EXPECT_TRUE(session->PlayResult().IsFullCombo) << offset;
    }
}

TEST_F(Session, APauseBeforeTheJudgeHasReachedTheEndIsNotTheEnd) {
    session->SetJudgeOffset(-100);
    Start(ChartBuilder(450).Share());
    // The song is past the chart's 1500 ms, but the judge is only at 1550 - 100 = 1450.
    PlayTo(1550);
    session->Pause();
    session->IsIgnoreJudge = true;
    app.Step();
    EXPECT_FALSE(session->IsOnEndPosition());
}

TEST_F(Session, APauseInTheChartsLastInstantIsItsEnd) {
    for (const double late : {0.0, 0.002}) {
        Start(ChartBuilder(150).Share());
        PlayTo(490);
        bool wasEnd = false;
        const Subscription pauses =
            session->OnPause().Subscribe([&] { wasEnd = session->IsOnEndPosition(); });
        const Subscription player = At(FramePoint::AfterInput).Subscribe([&] {
            app.clock.Advance(late);
            session->Pause();
        });
        // In one case the frame itself crosses the end at 500: 490 + 20 = 510. In the other it
        // comes to 499, and the clock's extra 2 ms make it 501 just before the pause.
        app.Step(late > 0 ? 0.009 : 0.02);
        EXPECT_TRUE(wasEnd) << late;
        app.Step();
        EXPECT_TRUE(session->IsOnEndPosition()) << late;
    }
}

TEST_F(Session, ANewAssetKeepsNothingOfAPlayThatWasCutOff) {
    const double start = Start(ChartBuilder(1200).Hold(450, 0, 600).Tap(600, 5).Share());
    Hand().At(start + 1.5).Hold(Panel(0), 0.5);
    PlayTo(1700);

    // From inside a frame, which has seen the old song's time: beyond the new chart's end.
    const Subscription swap = At(FramePoint::AfterInput).Subscribe([&, done = false]() mutable {
        // The new chart ends at 1500 ms, short of the 1700 the old song has reached, so a leftover
        // position would end it at once. Its tap at 5000 ms is too far off to supply a marker or
        // candidate itself.
        if (!std::exchange(done, true)) Start(ChartBuilder(450).Tap(1500, 9).Share());
    });
    app.Step();
    EXPECT_TRUE(session->IsPlaying());
    EXPECT_THAT(Markers(), IsEmpty());
    EXPECT_THAT(Scenes::FindObject("Canvas/Field/Effects")->Children(), IsEmpty());
    EXPECT_THAT(session->JudgeCandidates(), IsEmpty());
    EXPECT_THAT(session->JudgedPlayPoints(), IsEmpty());
    EXPECT_EQ(session->PlayResult(), PlayResult::Default);
}

TEST_F(Session, AListenerMayBeginANewPlayBetweenTheNotesOfAChord) {
    session->SetAuto(true);
    Start(ChartBuilder(600).Chord(30, {0, 1, 2}).Share());
    // The first of three notes at 100 ms replaces the chart, so judging must not go on to score
    // the rest of the chord. Load does not start a play, so the new tap adds nothing.
    session->OnJudgePlayPoint().Subscribe(*session, [&] { Load(ChartBuilder(600).Tap(300, 0).Share()); });
    app.StepFor(0.2);
    EXPECT_EQ(session->PlayResult(), PlayResult::Default);
}

TEST_F(Session, SeekingBackReopensThePointsJudgedSinceButKeepsTheScore) {
    session->SetAuto(true);
    Start(ChartBuilder(1200).Tap(150, 0).Tap(450, 1).Hold(450, 2, 600).Share());
    // Three points are judged by now: the taps at 500 and 1500 and the hold's head at 1500.
    // Seeking to 1200 leaves only the first.
    PlayTo(1700);
    const int score = session->PlayResult().BasicScore;

    ASSERT_TRUE(session->Seek(1200));
    app.Step();
    EXPECT_EQ(session->JudgedPlayPoints().size(), 1u);
    EXPECT_EQ(session->PlayResult().BasicScore, score);
    EXPECT_THAT(Markers(), ElementsAre("Hold No. 2", "Marker No.1"));
    EXPECT_FALSE(OnField<HoldMarkerView>("Markers/Hold No. 2").Head);
    EXPECT_EQ(session->JudgeCandidates().size(), 3u);
    PlayTo(1600);
    EXPECT_EQ(session->JudgedPlayPoints().size(), 3u);
}

TEST_F(Session, AnInterruptedPlayIsRestoredWhateverTheOrderOfItsRecords) {
    const auto chart = ChartBuilder(1200).Tap(150, 0).Tap(300, 1).Tap(450, 2).Tap(900, 3).Share();
    const double start = Start(chart);
    Hand().At(start + 1.06).Tap(Panel(1)).At(start + 1.5).Tap(Panel(2));
    PlayTo(2000);
    const PlayResult before = session->PlayResult();
    std::vector<JudgedPlayPoint> saved = session->JudgedPlayPoints();
    // Counted in this order, the miss at 500 ms would come last and break the combo of 2 that
    // followed it.
    std::ranges::reverse(saved);
    ASSERT_EQ(before.Combo, 2);

    Load(chart);
    ASSERT_TRUE(session->Seek(2000, saved));
    session->Play();
    PlayTo(2500);
    EXPECT_EQ(session->PlayResult(), before);
}

TEST_F(Session, ARestoredPlayShowsTheHoldThatItWasInTheMiddleOf) {
    const auto chart = ChartBuilder(1200).Hold(300, 7, 450).Hold(330, 4, 60).Tap(360, 1).Share();
    Start(chart);
    session->SetAuto(true);
    // The second hold, 1100 to 1300, and the tap at 1200 are finished here; only the first hold,
    // 1000 to 2500, is still open.
    PlayTo(1500);
    const std::vector<JudgedPlayPoint> saved = session->JudgedPlayPoints();

    session->SetAuto(false);
    Load(chart);
    ASSERT_TRUE(session->Seek(1500, saved));
    EXPECT_THAT(Markers(), ElementsAre("Hold No. 0"));
    EXPECT_TRUE(OnField<HoldMarkerView>("Markers/Hold No. 0").Head);
    Hand().Hold(Panel(7), 2);
    session->Play();
    PlayTo(2600);
    EXPECT_EQ(JudgementOf(0, 1), Judgement::FastPerfect);
    EXPECT_THAT(Markers(), IsEmpty());
}

TEST_F(Session, APressInTheVeryFirstFrameOfASongCounts) {
    session->IsIgnoreJudge = true;
    session->OnPlay().Subscribe(*session, [this] { session->IsIgnoreJudge = false; });
    Load(ChartBuilder(1200).Tap(600, 3).Share());
    session->Seek(1990);
    app.StepFrames(2);
    session->Play();
    // The song starts at 1990, so this press meets the note at 2000 exactly; an error of zero
    // counts as late.
    Hand().At(app.clock.RealSeconds() + 0.01).Tap(Panel(3));
    PlayTo(2100);
    EXPECT_EQ(JudgementOf(0), Judgement::LatePerfect);
}

TEST_F(Session, TheStartHintMarksTheFirstNotesAndFadesBeforeTheirMarkers) {
    Load(ChartBuilder(1200).Tap(0, 1).Chord(600, {2, 3}).Tap(601, 4).Share());
    session->ShowStartPositionSuggest();
    const auto hint = [&](int lane) -> Animator& {
        return OnField<Animator>(fmt::format("Panels/Lane{}/Tile/Hint", lane));
    };
    session->Play();
    // The chord's markers begin at about 1484. The hint fades over the 333 ms before that, so 334
    // ahead it is still shown, and 111 ahead it is 1 - 111/333 = 2/3 through.
    PlayTo(1484 - 334);
    for (const int lane : {1, 2, 3, 4})
        EXPECT_EQ(hint(lane).CurrentState() == "Show", lane == 2 || lane == 3) << lane;
    PlayTo(1484 - 111);
    EXPECT_EQ(hint(3).CurrentState(), "Hide");
    EXPECT_NEAR(hint(3).NormalizedTime(), 2.0 / 3, 1e-4);
}

TEST_F(Session, APreviewFollowsTheEditsOfItsChartAndJudgesNothing) {
    const auto chart = std::make_shared<EditedChart>();
    chart->notes = {ShortNote{0, Sector(90), Lane::Lane0}, ShortNote{1, Sector(120), Lane::Lane1}};
    session->IsIgnoreJudge = true;
    Load(chart);
    app.Step();
    EXPECT_THAT(Markers(), ElementsAre("Marker No.0", "Marker No.1"));

    // Assigned in place without another Load: the next frame has to pick up the change.
    chart->notes[0] = LongNote{2, Sector(60), Lane::Lane0, Sector(30), Lane::Lane1};
    app.Step();
    EXPECT_THAT(Markers(), ElementsAre("Hold No. 2", "Marker No.1"));

    session->Play();
    PlayTo(900);
    EXPECT_THAT(Markers(), IsEmpty());
    EXPECT_THAT(session->JudgedPlayPoints(), IsEmpty());
}

TEST_F(Session, AnyChartThatCanBeReadCanBePlayed) {
    for (unsigned seed = 0; seed < 12; ++seed) {
        session->SetAuto(seed % 2 == 0);
        // The text ends with a newline, so the added END is a line of its own. Random lines may
        // carry END at INT_MAX, which the loop below could not reach.
        const double start = Start(std::make_shared<FumenData>(HostileChartText(seed) + "900,END"));
        session->ShowStartPositionSuggest();
        Hand().At(start + 0.5).Drag(Panel(0), Panel(15), 1);
        while (!session->IsOnEndPosition()) app.Step(0.2);
        EXPECT_LE(session->PlayResult().Score(), PlayResult::PlayScoreMax) << seed;
    }
}

TEST_F(Session, ACrowdOfNotesIsJudgedWholeButShownInPart) {
    ChartBuilder chart(300);
    // Interval 0 puts all 1000 taps at 300 ms. The full combo below needs those without a marker
    // judged too.
    chart.Run(90, 1000, 0);
    session->SetAuto(true);
    Start(chart.Share());
    app.Step();
    EXPECT_EQ(Markers().size(), NoteViews::kMostMarkers);
    PlayTo(300);
    EXPECT_THAT(Markers(), IsEmpty());
    EXPECT_TRUE(session->PlayResult().IsFullCombo);
}

TEST_F(Session, WithoutItsPartsItDoesNothing) {
    EXPECT_FALSE(session->Seek(0));
    // Replacing the fixture's reference sends Start to a player whose object has no field around
    // it.
    session = Object::Create("Bare").Add<SessionPlayer>();
    Start(ChartBuilder(300).Tap(0, 0).Share());
    session->ShowStartPositionSuggest();
    app.StepFrames(2);
    EXPECT_FALSE(session->IsPlaying());
    EXPECT_FALSE(session->Seek(100));
}

}  // namespace
}  // namespace Zentile
