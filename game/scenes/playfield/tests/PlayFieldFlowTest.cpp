/*
 * Plays the packed scene from end to end with injected touches, keys and platform events, and
 * judges it by its stage, its label texts and its pictures. The tests share one pattern: make a
 * request, Start it, time the hands from the moment Start returns, run frames, then look. Most
 * pictures are merely saved; the last test alone compares them.
 */
#include "scenes/playfield/PlayFieldFlow.h"

#include <gmock/gmock.h>

#include "audio/playback/TonwelEngine.h"
#include "engine/canvas/Group.h"
#include "engine/input/Hand.h"
#include "engine/testing/Picture.h"
#include "play/testing/ChartBuilder.h"
#include "scenes/playfield/testing/PackedPlayField.h"

namespace Zentile {
namespace {

using namespace Engine;
using Engine::Testing::Picture;
using Stage = PlayFieldFlow::Stage;
using testing::HasSubstr;

// A fixture is constructed anew for each test, so every test begins with a freshly loaded scene.
class PlayField : public testing::Test, public Zentile::Testing::PackedPlayField {
protected:
    const std::string& Label(const std::string& path) { return app.Find<Text>("Canvas/" + path).GetText(); }
    bool IsOpen(const std::string& popup) { return app.Find<Group>("Canvas/" + popup).Alpha() == 1; }
    static Spot Panel(int lane) { return fmt::format("Canvas/Field/Panels/Lane{}", lane); }

    // Ends on leaving Playing for whatever stage, so callers still check what they got. The 0.3
    // seconds let the popup fade in, since IsOpen wants an alpha of exactly 1.
    void PlayToTheResult(double frame) {
        while (flow->CurrentStage() == Stage::Playing) app.Step(frame);
        app.StepFor(0.3);
    }
};

TEST_F(PlayField, TheAutomaticJudgePlaysTheSampleSongPerfectly) {
    PlayFieldRequest request = Sample(PlayDifficulty::Extreme);
    request.isAuto = true;
    Start(request);
    // Frames of a quarter second hurry through most of the song, and the last second before the
    // picture runs at the usual rate. The full score below also shows that such coarse frames cost
    // the automatic judge nothing.
    PlayTo(29'000, 0.25);
    PlayTo(30'000);
    Picture::Take().Save("playfield-auto");

    PlayToTheResult(0.25);
    Picture::Take().Save("playfield-excellent");
    EXPECT_TRUE(IsOpen("Result"));
    EXPECT_EQ(Label("Result/Window/Score"), "1,000,000");
    EXPECT_EQ(Label("Result/Window/Rank"), "EXCELLENT");
    // With nothing missed, the combo grows by one for every judgement point and must end at their
    // number.
    EXPECT_EQ(Label("Result/Window/MaxCombo/Value"), std::to_string(request.chart->JudgePointsCount()));
}

TEST_F(PlayField, FingersMouseAndKeysPlayThroughToTheResultAndAgain) {
    ChartBuilder chart(1200);
    // 300 positions make one second: the chord falls at 1.0 s, the tap on lane 9 at 1.4 s and the
    // one on lane 2 at 1.55 s. The holds last from 1.0 to 2.5 s and from 1.5 to 2.0 s.
    chart.Chord(300, {0, 3, 5, 6}).Hold(300, 12, 450, 15).Tap(420, 9).Hold(450, 7, 150, 11).Tap(465, 2);
    const double start = Start(With(chart.Build()));
    Picture::Take().Save("playfield-start");

    // Lane 0 is hit 10 ms late. The hold on lane 7 is pressed on time and let go at 2.1 s, after
    // its end.
    Hand(0).At(start + 1.01).Tap(Panel(0)).At(start + 1.5).Hold(Panel(7), 0.6);
    // 60 ms early, which gives the one Great.
    Hand(1).At(start + 0.94).Tap(Panel(3));
    // 100 ms late, which gives the one Good.
    Hand(FingerEvent::kMouse).At(start + 1.1).Tap(Panel(5));
    // Lane 6 is hit 200 ms early, which gives the one Bad; lane 2 is hit on time.
    Hand(2).At(start + 0.8).Tap(Panel(6)).At(start + 1.55).Tap(Panel(2));
    // This key stands for lane 12. It is down from 1.0 to 2.6 s and so outlasts the hold that ends
    // at 2.5 s.
    Hand(3).At(start + 1).Send(GridKeyEvent{3, 0, true}).Wait(1.6).Send(GridKeyEvent{3, 0, false});
    PlayTo(1150);
    Picture::Take().Save("playfield-judgements");
    PlayTo(1400);
    Picture::Take().Save("playfield-holds");

    PlayToTheResult(0.02);
    Picture::Take().Save("playfield-result");
    // The chart has ten judgement points, since a hold counts at its start and at its end. Both
    // holds and lanes 0 and 2 make six Perfects, and lane 9, which nobody touches, is the Miss.
    const std::pair<const char*, const char*> kFigures[] = {
        {"Perfect", "6"}, {"Great", "1"}, {"Good", "1"}, {"Bad", "1"}, {"Miss", "1"}, {"MaxCombo", "6"}};
    for (const auto [name, value] : kFigures)
        EXPECT_EQ(Label(fmt::format("Result/Window/{}/Value", name)), value) << name;
    EXPECT_EQ(Label("Status/Score"), "648,000");
    EXPECT_EQ(app.Find<SequenceGraphView>("Canvas/Status/Graph").Rank(42), MusicGraphRank::Bad);

    app.Tap("Canvas/Result/Window/Again");
    // With the default 1.5 seconds of getting ready, about half a second of song has passed, hence
    // a position below 1000.
    app.StepFor(2);
    EXPECT_EQ(flow->CurrentStage(), Stage::Playing);
    EXPECT_LT(session->CurrentPosition(), 1000);
    EXPECT_EQ(Label("Status/Score"), "0");
    // The same section was Bad in the first play, so this shows that its rank was cleared for the
    // second.
    EXPECT_EQ(app.Find<SequenceGraphView>("Canvas/Status/Graph").Rank(42), MusicGraphRank::None);
}

TEST_F(PlayField, AnInterruptionPausesAndAHoldCanBeTakenUpAgain) {
    const double start = Start(With(ChartBuilder(900).Hold(150, 4, 600).Build()));
    // The hold runs from 0.5 to 2.5 s, but this finger lifts at 1.1 s, when the play is already
    // paused at 1.0 s.
    Hand().At(start + 0.5).Hold(Panel(4), 0.6);
    PlayTo(1000);
    Tonwel::TonwelEngine::OnChangeRoute(0);
    app.StepFor(1);
    Picture::Take().Save("playfield-pause");
    EXPECT_TRUE(IsOpen("Pause"));
    EXPECT_THAT(Label("Pause/Window/Reason"), HasSubstr("音声"));
    // A whole second of frames has gone by since the interruption, yet the song must not have
    // moved.
    EXPECT_NEAR(session->CurrentPosition(), 1000, 50);

    app.Tap("Canvas/Pause/Window/Resume");
    // The finger is down from 1 to 4 s after resuming. The song goes on at about 1.5 s and the
    // hold ends 1.5 s later, at 3 s, so the finger is back before the song and stays past the end.
    Hand().Wait(1).Hold(Panel(4), 3);
    app.StepFor(4.5);
    EXPECT_TRUE(session->PlayResult().IsFullCombo);
}

TEST_F(PlayField, KeysAndFocusPauseAndGoOn) {
    Start(Sample());
    // The steps build on each other, each starting from the stage before. Losing the focus pauses
    // even while getting ready, and regaining it does not go on by itself.
    const std::pair<PlatformEvent::Detail, Stage> kSteps[] = {{KeyEvent{KeyEvent::Key::Back}, Stage::Paused},
                                                              {KeyEvent{KeyEvent::Key::Enter}, Stage::Ready},
                                                              {LifeEvent::FocusLost, Stage::Paused},
                                                              {LifeEvent::FocusGained, Stage::Paused},
                                                              {KeyEvent{KeyEvent::Key::Back}, Stage::Ready}};
    for (const auto& [event, stage] : kSteps) {
        app.Inject(event);
        // Shorter than the time for getting ready, so Ready has not yet turned into Playing when
        // it is checked.
        app.StepFor(0.3);
        EXPECT_EQ(flow->CurrentStage(), stage);
        EXPECT_FALSE(session->IsPlaying());
    }
}

TEST_F(PlayField, WhatIsBrokenIsToldOnTheScreen) {
    const auto withChart = [&](std::string text) {
        PlayFieldRequest request = Sample();
        request.chart = FumenData::Parse(text);
        return request;
    };
    PlayFieldRequest corruptSong = Sample();
    corruptSong.loadSong = []() -> Task<std::shared_ptr<Tonwel::ITonwelWaveform>> {
        co_return Tonwel::TonwelWaveform::CreateFromVorbis(ToBytes("OggS and no more"));
    };
    PlayFieldRequest lostSong = Sample();
    // Without a co_return this is no coroutine: the exception leaves the call itself and not an
    // awaited task, and Begin has to cope with that too.
    lostSong.loadSong = []() -> Task<std::shared_ptr<Tonwel::ITonwelWaveform>> {
        throw FileLoadError("no such file");
    };
    const struct {
        PlayFieldRequest request;
        const char *message, *detail;
    } kCases[] = {{corruptSong, "楽曲データ", "cannot be decoded"},
                  {lostSong, "楽曲データ", "no such file"},
                  {withChart("300,PLAY,1"), "曲の終わり", ""},
                  {withChart("300,PLAY,1\n600,PLAY,x"), "譜面データ", "line 2: the parameter is no integer"}};
    // All cases run on one flow, so a failed Begin must leave it fit for the next. An empty detail
    // matches any text and so checks nothing.
    for (const auto& [request, message, detail] : kCases) {
        app.Await(flow->Begin(request));
        app.StepFor(0.3);
        EXPECT_TRUE(IsOpen("Failure"));
        EXPECT_THAT(Label("Failure/Window/Message"), HasSubstr(message));
        EXPECT_THAT(Label("Failure/Window/Detail"), HasSubstr(detail));
    }
    Picture::Take().Save("playfield-failure");

    // Taken before the tap, so that the tap is what completes it.
    const Task<Unit> leaving = flow->OnLeave().First();
    app.Tap("Canvas/Failure/Window/Leave");
    EXPECT_FALSE(leaving.IsPending());
}

TEST_F(PlayField, ThePictureIsTheSameByPlayingAndBySeeking) {
    // The lines of the holds cross each other and the taps, so the order of drawing shows too.
    ChartBuilder chart(1200);
    // At 2000 ms, position 600, the tap on lane 6 is just due, the hold on lane 4 is under way
    // since 1850 ms, and the later notes are still to come.
    chart.Tap(540, 5)
        .Hold(555, 4, 300, 7)
        .Tap(600, 6)
        .Hold(630, 2, 30, 14)
        .Tap(690, 10)
        .Hold(720, 12, 90, 15);
    for (const int skin : {48, 1}) {
        PlayFieldRequest request = With(chart.Build());
        request.skin = Skin(skin);
        Start(request);
        // Nobody plays here, and judgements would depend on the way the position was reached;
        // without them the picture rests on the position alone.
        session->IsIgnoreJudge = true;
        PlayTo(2000, 1.0 / 144);
        const Picture played = Picture::Take();
        played.Save(fmt::format("playfield-skin{}", skin));

        session->Pause();
        // The first two lead back to 2000 and the last leads forward to it.
        for (const int from : {3500, 2300, 1750}) {
            session->Seek(from);
            app.StepFrames(3);
            // Guards the comparison below, which would prove nothing if seeking left the picture
            // as it was.
            EXPECT_GT(Picture::Take().Differences(played), 1000);
            session->Seek(2000);
            app.Step();
            EXPECT_EQ(Picture::Take().Differences(played), 0) << "skin " << skin << ", from " << from;
        }
    }
}

}  // namespace
}  // namespace Zentile
