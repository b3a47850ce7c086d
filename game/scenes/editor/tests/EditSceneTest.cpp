/*
 * Drives the editor scene through taps, drags, keys and window events, and checks the chart, the
 * timeline, the song, the sound and the stored drafts that result. A test opens the editor on a
 * new chart or a draft, seeks or plays, and then edits. While the song stands still, `SeekTo`
 * fixes the tick at which the next panel tap sets its note, or removes the one that lies there on
 * that lane. Notes are placed in ticks, 300 to the second, while the song counts milliseconds, so
 * tick 600 is 2000 ms.
 */
#include <gmock/gmock.h>

#include "core/sound/SoundVolumeProperty.h"
#include "engine/app/Application.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/testing/FullDisk.h"
#include "engine/time/Time.h"
#include "net/transport/NetEnvironment.h"
#include "play/analysis/MusicLevelAnalyzer.h"
#include "play/testing/ChartBuilder.h"
#include "play/testing/TestField.h"
#include "records/local/CacheAssets.h"
#include "records/player/PlayConfigProperty.h"
#include "records/songs/FumenRecords.h"
#include "scenes/editor/testing/EditorRig.h"
#include "startup/testing/ChangeSong.h"

namespace Zentile {
namespace {

using namespace Engine;
using testing::Contains;
using testing::SizeIs;

class EditScene : public testing::Test, public Zentile::Testing::EditorRig {
protected:
    /// As on a desktop, frames run on without the focus.
    EditScene()
        : EditorRig({.settings = [](ApplicationSettings& settings) {
              settings.background = Background::WhenHidden;
          }}) {}

    // Copies the notes out of a `FumenData` made from the chart, so that a list taken before an
    // edit still stands after it. Tests that index the list count on its order by time.
    static std::vector<INote> Notes() {
        const FumenData sorted(Chart());
        return {sorted.Notes().begin(), sorted.Notes().end()};
    }

    static int RedColumns() {
        const auto columns = ObjectAt("Canvas/Graph/Bars").GetAllInChildren<Image>();
        return std::ranges::count_if(
            columns, [](const Ref<Image>& bar) { return bar->IsEnabled() && bar->GetColor().r > 0.9f; });
    }

    /// A chart of the builder's notes, with the beats and the length of the song's template.
    FumenData OnTemplate(const ChartBuilder& builder) {
        const FumenData notes = builder.Build();
        const FumenData base = Load(FumenKind::EditBase);
        return FumenData(notes.ShortNotes(), notes.LongNotes(), base.Duration(), base.Tempos(),
                         base.MusicalSigns());
    }

    void Divide(std::string_view option) {
        Tap("Canvas/Header/Division");
        TapLabel(option);
    }

    void ChooseInMenu(std::string_view label) {
        if (!Find<SaveWindow>().IsVisible()) Tap("Canvas/Header/Menu");
        TapLabel(label);
    }

    /// Whether that many clicks on the window's close button, taken in one frame, close it.
    bool CloseWindow(int clicks = 1) {
        // All the clicks go in before the one step, so they reach the app in the same frame; two
        // calls of this method take two frames.
        for (int click = 0; click < clicks; ++click) App().Inject(LifeEvent::Quit);
        App().Step();
        return Application::Current().IsQuitting();
    }

    /// The song's positions, in ms, at which a sound began while it played that long.
    std::vector<double> HeardOnsets(double seconds) {
        ManualSink& device = Services::Get<ManualSink>();
        const double from = static_cast<double>(Song().CurrentPosition());
        device.Record();
        Wait(seconds);
        const std::vector<float> samples = device.TakeRecording();
        std::vector<double> onsets;
        double lastLoud = -1000;
        // The samples are stereo pairs, so a step of 2 reads one channel. Index 96,000 is frame
        // 48,000, which at 48 frames a millisecond lies 1000 ms after the start.
        for (std::size_t sample = 0; sample < samples.size(); sample += 2) {
            if (std::abs(samples[sample]) < 0.01f) continue;
            const double time = from + sample / 2 / 48.0;
            // The gap runs from the last loud sample, not from the last onset, so a sound that
            // rings for 300 ms counts once. Only after more than 150 ms of quiet is a loud sample
            // a new onset. The start value of -1000 lets a sound at 0 count.
            if (time - std::exchange(lastLoud, time) > 150) onsets.push_back(time);
        }
        return onsets;
    }
};

TEST_F(EditScene, TapsDuringTheSongBecomeNotesThatShowEverywhereAndATapOnOneRemovesIt) {
    OpenNew();
    Shoot("empty");
    service.TakeRequests();
    Tap("Canvas/Controls/Play");
    const std::int64_t pressedAt = Song().CurrentPosition();
    App().Play(Hand().Tap(Panel(5)).Wait(0.1));
    Shoot("tap");
    App().Play(Hand().Wait(0.3).Tap(Panel(5)).Wait(0.3).Tap(Panel(10)).Wait(0.1));
    Tap("Canvas/Controls/Play");
    EXPECT_FALSE(Song().IsPlaying());
    EXPECT_THAT(service.TakeRequests(), testing::ElementsAre("lab.CountUpSoundPlay"));

    ASSERT_THAT(Notes(), SizeIs(3));
    EXPECT_NEAR(Notes()[0].Position.MillisecondTime(), pressedAt, 20);
    SeekTo(Notes()[1].Position);
    EXPECT_EQ(RedColumns(), 2);
    ASSERT_THAT(FindAll<PreviewNoteMarker>(), SizeIs(3));
    EXPECT_NEAR(
        ObjectAt("Canvas/Timeline/Viewport/Content/Lanes/Lane10/Tap/Point").Get<Rect>()->WorldPosition().x,
        PlaceOf(Notes()[2].Position).x, 0.5);
    Shoot("overlap");

    // The song has stood on this note since the seek, so the tap hits it and removes it instead of
    // adding a fourth.
    Tap(Panel(5));
    EXPECT_THAT(Notes(), SizeIs(2));
    EXPECT_THAT(FindAll<PreviewNoteMarker>(), SizeIs(2));
    EXPECT_EQ(RedColumns(), 0);

    Tap("Canvas/Header/Editable");
    Tap(Panel(0));
    Tap("Canvas/Controls/Undo");
    EXPECT_THAT(Notes(), SizeIs(2));
}

TEST_F(EditScene, EachJudgeTimingClapsOnTimeUnlessTheClapsAreOff) {
    OpenDraft(OnTemplate(ChartBuilder().Chord(600, {0, 1}).Tap(750, 2).Hold(900, 4, 180)));
    Song().SetVolume(0);
    // The first tap takes one note out of the chord, and the other still claps at 600. The second
    // removes the only note at 750, so 2500 ms stays silent. The hold claps at both ends: 900 is
    // 3000 ms, and 900 + 180 = 1080 is 3600 ms.
    SeekTo(Sector(600));
    Tap(Panel(0));
    SeekTo(Sector(750));
    Tap(Panel(2));
    SeekTo(Sector::Zero);
    Tap("Canvas/Controls/Play");
    Until([] { return Song().CurrentPosition() > 1500; });
    // A clap starts with a frame, and the test's device has no latency.
    const auto at = [](double time) { return testing::DoubleNear(time - 10, 18); };
    // Each time may come up to 28 ms early or 8 ms late: 2000 stands for 1972 to 2008.
    EXPECT_THAT(HeardOnsets(2.5), testing::ElementsAre(at(2000), at(3000), at(3600)));

    Tap("Canvas/Header/Clap");
    // Playback goes on from 1500 ms. After the waits the recording starts near 1900 ms, before the
    // first of the three claps, and its 2 s reach past the last.
    SeekTo(Sector(450));
    Wait(0.3);
    EXPECT_THAT(HeardOnsets(2), testing::IsEmpty());
}

TEST_F(EditScene, NotesAlongTheSongLieWhereAPlayJudgesTheirTouchesPerfectAndChordsTogether) {
    PlayConfigProperty::SetDisplayJudgeOffsetLevel(-20);
    OpenNew();
    Tap("Canvas/Controls/Play");
    const std::int64_t judgedAt = Song().CurrentPosition() + PlayConfigProperty::JudgeOffset();
    // The real time at which a touch would be judged at tick 0. Adding touch / 300 s to it aims
    // each press at its tick, whatever the offset is.
    const double start = Time::Real() - static_cast<double>(judgedAt) / 1000;
    // Two thumbs, each of which lifts as the other comes down; then, in one frame, a chord and another note.
    const struct {
        int lane, touch, note;
    } touches[] = {{3, 600, 600}, {2, 630, 630}, {1, 660, 660}, {0, 690, 690},
                   {9, 900, 900}, {8, 906, 900}, {7, 914, 900}, {6, 918, 918}};
    for (const auto& [lane, touch, _] : touches) Hand(lane).At(start + touch / 300.0).Hold(Panel(lane), 0.1);
    Zentile::Testing::PlayTo(App(), Song(), 3070);
    // One frame of 90 ms is long enough for the presses from 900 to 918, which span 60 ms. When
    // they arrive together, only their own times can sort them into a chord and a separate note.
    Zentile::Testing::PlayTo(App(), Song(), 4000, 0.09);

    const std::vector<INote> notes = Notes();
    ASSERT_THAT(notes, SizeIs(std::size(touches)));
    for (const auto& [lane, _, note] : touches)
        EXPECT_NEAR(std::ranges::find(notes, Lane{lane}, &INote::Lane)->Position.Value(), note, 1) << lane;
}

TEST_F(EditScene, TheTimingAdjustmentTakesNoNoteOutOfTheSong) {
    OpenNew();
    const Sector last = Chart().Duration() - Sector(1);
    // With this offset a press right at the start would be judged before tick 0; the opposite
    // offset then pushes one made 15 ticks before the last tick past the end. Both are held at the
    // nearest tick inside the song.
    PlayConfigProperty::SetDisplayJudgeOffsetLevel(-20);
    Song().Play();
    Play(Hand().Tap(Panel(0)));
    Song().Pause();
    PlayConfigProperty::SetDisplayJudgeOffsetLevel(20);
    SeekTo(last - Sector(15));
    Song().Play();
    Play(Hand().Tap(Panel(1)));

    ASSERT_THAT(Notes(), SizeIs(2));
    EXPECT_EQ(Notes()[0].Position, Sector::Zero);
    EXPECT_EQ(Notes()[1].Position, last);
}

TEST_F(EditScene, AHoldAlongTheSongBeginsWithItsOwnPress) {
    OpenNew();
    Tap("Canvas/Controls/Play");
    const std::int64_t pressedAt = Song().CurrentPosition();
    // The other finger presses and lifts while panel 5 is still down. It begins a chord of its
    // own, and the hold must keep the position stored with its own press.
    Hand(1).Wait(0.3).Tap(Panel(0));
    Play(Hand(2).Hold(Panel(5), 1));
    Tap(Panel(6));
    Tap("Canvas/Input/Stop/Decide");
    ASSERT_THAT(Notes(), SizeIs(2));
    EXPECT_EQ(Notes()[0].Lane, Lane::Lane5);
    EXPECT_NEAR(Notes()[0].Position.MillisecondTime(), pressedAt, 20);
}

TEST_F(EditScene, AHoldTakesALongPressAChipInLineAndAnEndFarEnoughAway) {
    OpenNew();
    SeekTo(Sector(1200));
    // The thumb rolls onto a panel from which the disc could come.
    Play(Hand().Press(Panel(5)).Wait(1.5).MoveTo(Panel(6), 0.1).Wait(0.1).Lift());
    Shoot("chip");
    // Panel 10 shares neither row nor column with 5, so the choice goes on. Panel 9 is in the same
    // column and 7 in the same row; going back (戻る) lets the second choice replace the first.
    Tap(Panel(10));
    EXPECT_FALSE(IsShown("Canvas/Input/Stop"));
    Tap(Panel(9));
    TapLabel("戻る");
    Tap(Panel(7));

    SeekTo(Sector(1354));
    // 1354 - 1200 = 154 ticks is too short for a hold, while the 155 reached by the next seek are
    // enough.
    Tap("Canvas/Input/Stop/Decide");
    EXPECT_THAT(Notes(), SizeIs(0));
    Shoot("stop-too-early");
    SeekTo(Sector(1355));
    Settle();
    Shoot("stop");
    Tap("Canvas/Input/Stop/Decide");
    ChooseInMenu("保存する");
    EXPECT_EQ(FumenRecords::Temporaries().at(0)->Sequence->Notes()[0].AsLong(),
              (LongNote{0, Sector(1200), Lane::Lane5, Sector(155), Lane::Lane7}));
}

TEST_F(EditScene, ADraggedTimelineRestsOnTheGridAndASelectionIsCopiedPastedDeletedAndUndone) {
    OpenDraft(Load(FumenKind::Extreme));
    App().Inject(ResizeEvent{540, 1200});
    const std::vector<INote> first = Notes();
    // The last option stays in force, so the drag below snaps to quarter beats. Index 2 of an
    // option is the digit after the stroke, which names the picture.
    for (const std::string_view option : {"1/2拍", "1/8拍", "1/3拍", "1/6拍", "1/4拍"}) {
        SeekTo(Sector(3000));
        Divide(option);
        Shoot(fmt::format("division-{}", option[2]));
    }
    // At this song's tempo a beat is 125 ticks.
    Play(Hand().Drag(PlaceOf(Sector(3300)), PlaceOf(Sector(3190))));
    // Tick 3000 is on the quarter grid itself, so the first check shows that the drag moved the
    // song at all: 10,200 ms is tick 3060. The second allows one tick of distance from a multiple
    // of 31.25.
    EXPECT_GT(Song().CurrentPosition(), 10'200);
    EXPECT_NEAR(std::remainder(Song().CurrentPosition() * 0.3, 125 / 4.0), 0, 1);

    Divide("1拍");
    SeekTo(Sector(3000));
    Tap("Canvas/Controls/Select");
    const std::string band = "Canvas/Timeline/Viewport/Content/Selection/Band/";
    Play(Hand().Drag(band + "Stop", PlaceOf(Sector(3360))));
    Play(Hand().Drag(band + "Start", PlaceOf(Sector(2890))));
    // Both ends go to the nearest beat: 3360 / 125 = 26.9 gives 27 × 125 = 3375, and 2890 / 125 =
    // 23.1 gives 23 × 125 = 2875.
    EXPECT_EQ(Timeline().SelectedTimespan(), (ValueRange{Sector(2875), Sector(3375)}));
    const std::vector<INote> copied = Timeline().SelectedNotes();
    ASSERT_FALSE(copied.empty());
    Shoot("selection");

    TapLabel("コピー");
    SeekTo(Sector(6000));
    Shoot("paste");
    TapLabel("貼り付け");
    // The start of the range, not its first note, lands on the song's position, so the notes move
    // by 6000 - 2875 = 3125.
    for (const INote& note : copied) {
        EXPECT_TRUE(std::ranges::any_of(Notes(), [&](const INote& pasted) {
            return pasted.Lane == note.Lane && pasted.End() == note.End() + Sector(3125);
        }));
    }

    const std::size_t before = Notes().size();
    // A long press selects the beat under the finger rather than the nearest line: 6190 lies
    // between 49 × 125 = 6125 and 50 × 125 = 6250.
    Play(Hand().Hold(PlaceOf(Sector(6190)), 5.1));
    EXPECT_EQ(Timeline().SelectedTimespan(), (ValueRange{Sector(6125), Sector(6250)}));
    TapLabel("削除");
    EXPECT_LT(Notes().size(), before);
    const std::vector<INote> edited = Notes();
    ChooseInMenu("ノーツを全削除");
    Shoot("clear-question");
    TapLabel("はい");
    PressBack();
    EXPECT_THAT(Notes(), SizeIs(0));

    // There are three edits to take back: the paste, the deletion and the clearing. The fourth
    // undo finds nothing and must change nothing. Two redos then stop short of the clearing, which
    // gives the state kept in `edited`.
    for (int step = 0; step < 4; ++step) Tap("Canvas/Controls/Undo");
    EXPECT_THAT(Notes(), SizeIs(first.size()));
    EXPECT_EQ(FumenSequenceSupport::GetJudgePointCount(&Chart()),
              Load(FumenKind::Extreme).JudgePointsCount());
    for (int step = 0; step < 2; ++step) Tap("Canvas/Controls/Redo");
    EXPECT_THAT(Notes(), SizeIs(edited.size()));

    SeekTo(Chart().Duration());
    Play(Hand().Hold(PlaceOf(Chart().Duration() - Sector(20)), 5.1));
    EXPECT_FALSE(IsShown(band + "Start"));
}

TEST_F(EditScene, TheTimelineFollowsTheSongAtUnevenFramesWithoutMovingItAndTheBarAndWheelSeek) {
    OpenDraft(Load(FumenKind::Extreme));
    Tap("Canvas/Controls/Play");
    // The real time at which the song stood at 0. If the timeline moved the song while following
    // it, the position after 30 s could stray from this by more than the 2 ms allowed below.
    const double songStart = Time::Real() - Song().CurrentPosition() / 1000.0;
    for (int frame = 0; Song().CurrentPosition() < 30'000; ++frame) {
        App().Step(std::array{0.004, 0.016, 0.09, 0.033}[frame % 4]);
        ASSERT_NEAR(Timeline().CurrentPosition().MillisecondTime(), Song().CurrentPosition(), 50);
    }
    EXPECT_NEAR(Song().CurrentPosition(), (Time::Real() - songStart) * 1000, 2);
    EXPECT_LT(FindAll<PreviewNoteMarker>().size(), 60u);
    Shoot("playing");

    Play(Hand().Drag("Canvas/Timeline", {"Canvas/Timeline", {0.7f, 0.5f}}));
    EXPECT_TRUE(Song().IsPlaying());
    Play(Hand().Send(LifeEvent::FocusLost).Send(LifeEvent::FocusGained));
    EXPECT_FALSE(Song().IsPlaying());

    Play(Hand().Tap({"Canvas/Graph", {0.25f, 0.5f}}));
    const std::int64_t quarter = Chart().Duration().MillisecondTime() / 4;
    EXPECT_NEAR(Timeline().CurrentPosition().MillisecondTime(), quarter, 60);
    Play(Hand().Wheel("Canvas/Timeline", {0, -3}));
    EXPECT_NEAR(Song().CurrentPosition(), Timeline().CurrentPosition().MillisecondTime(), 5);
    EXPECT_GT(std::abs(Song().CurrentPosition() - quarter), 500);
}

TEST_F(EditScene, TheWheelStepsAlongTheGridSoThatNotesLandOnTheBeat) {
    constexpr int kBeat = 125;
    OpenNew();
    Shoot("guide");
    // Each row goes on from where the one before stopped. A turn back at the start stays at 0,
    // five notches give beat 5, and two back give 3. Half a notch moves nothing but is kept: the
    // next half makes the step to 4. Then come 5 and 4 again, and beat 4 is tick 500.
    const struct {
        Spot spot;
        float notches;
        int beat;
    } turns[] = {{"Canvas/Timeline", 1, 0},
                 {"Canvas/Timeline", -5, 5},
                 {Panel(6), 2, 3},
                 {"Canvas/Header/Title", -0.5f, 3},
                 {"Canvas/Controls/Play", -0.5f, 4},
                 {"Canvas/Graph", -1, 5},
                 {{"Canvas/Background", {0.01f, 0.5f}}, 1, 4}};
    for (const auto& [spot, notches, beat] : turns) {
        Play(Hand().Wheel(spot, {0, notches}));
        EXPECT_NEAR(Timeline().CurrentPosition().Value(), beat * kBeat, 1) << notches;
    }
    Tap(Panel(0));
    EXPECT_EQ(Chart().Notes()[0].Position, Sector(4 * kBeat));

    // The grid ends before the song does.
    SeekTo(Chart().Duration());
    Play(Hand().Wheel("Canvas/Timeline", {0, -1}));
    EXPECT_NEAR(Timeline().CurrentPosition().Value(), Chart().Duration().Value(), 1);
}

TEST_F(EditScene, AtItsEndTheSongPlaysFromTheBeginning) {
    OpenNew();
    SeekTo(Chart().Duration() - Sector(30));
    Tap("Canvas/Controls/Play");
    Until([] { return !Song().IsPlaying(); });
    service.TakeRequests();
    Tap("Canvas/Controls/Play");
    EXPECT_TRUE(Song().IsPlaying());
    EXPECT_LT(Song().CurrentPosition(), 2000);
    EXPECT_THAT(service.TakeRequests(), testing::ElementsAre("lab.CountUpSoundPlay"));
}

TEST_F(EditScene, FingersThatGoOnAfterTheSongSetNoNotes) {
    OpenNew();
    // Seeks straight to the end, without the extra millisecond of `SeekTo`. There a press asks for
    // a note at the song's full length, and none is set.
    Song().Seek(Chart().Duration().MillisecondTime());
    Tap(Panel(0));
    EXPECT_THAT(Notes(), SizeIs(0));
}

TEST_F(EditScene, EachFingerSetsOneNoteWhereverItComesDown) {
    OpenNew();
    // One finger gives one note: at the very edge of a panel, when it slides on to the next one,
    // and when two come down together, so the count goes 1, 2, 4.
    Play(Hand().Tap({Panel(5), {0.99f, 0.5f}}));
    EXPECT_THAT(Notes(), SizeIs(1));
    SeekTo(Sector(1000));
    Play(Hand().Drag({Panel(5), {0.95f, 0.5f}}, {Panel(6), {0.1f, 0.5f}}, 0.05));
    EXPECT_THAT(Notes(), SizeIs(2));
    SeekTo(Sector(2000));
    Hand(1).Tap(Panel(5));
    Play(Hand(2).Tap(Panel(6)));
    EXPECT_THAT(Notes(), SizeIs(4));
}

TEST_F(EditScene, TheShortcutsUndoAndRedoWhileNothingLiesOverTheEditor) {
    OpenNew();
    Tap(Panel(0));
    Play(Hand().Key(KeyEvent::Key::Undo));
    EXPECT_THAT(Notes(), SizeIs(0));
    Play(Hand().Key(KeyEvent::Key::Redo));
    EXPECT_THAT(Notes(), SizeIs(1));
    // The menu is up from here on, and the key must no longer reach the chart.
    PressBack();
    Play(Hand().Key(KeyEvent::Key::Undo));
    EXPECT_THAT(Notes(), SizeIs(1));
}

TEST_F(EditScene, TheHandlesCloseInOnTheFinestStepOfTheGrid) {
    OpenDraft(Load(FumenKind::Extreme));
    const std::string band = "Canvas/Timeline/Viewport/Content/Selection/Band/";
    Divide("1/4拍");
    SeekTo(Sector(3000));
    Tap("Canvas/Controls/Select");
    // Dropped onto the start, the end stays one step away: a quarter beat is 31.25 ticks, and 3000
    // + 31.25 becomes 3031 in whole ticks. The start can still move off to 2750, which is beat 22.
    Play(Hand().Drag(band + "Stop", PlaceOf(Sector(3000))));
    Shoot("selection-finest");
    EXPECT_EQ(Timeline().SelectedTimespan(), (ValueRange{Sector(3000), Sector(3031)}));
    Play(Hand().Drag(band + "Start", PlaceOf(Sector(2750))));
    EXPECT_EQ(Timeline().SelectedTimespan(), (ValueRange{Sector(2750), Sector(3031)}));
}

TEST_F(EditScene, ARangeThatIsLetGoLeavesTheChartAndWhatWasCopied) {
    OpenDraft(OnTemplate(ChartBuilder().Tap(30, 0)));
    const std::string band = "Canvas/Timeline/Viewport/Content/Selection/Band";
    Tap("Canvas/Controls/Select");
    TapLabel("やめる");
    EXPECT_FALSE(IsShown(band) || Shows("コピー") || Shows("貼り付け"));
    Tap("Canvas/Controls/Select");
    TapLabel("コピー");
    Tap("Canvas/Controls/Select");
    TapLabel("やめる");
    SeekTo(Sector(600));
    TapLabel("貼り付け");
    EXPECT_THAT(Notes(), SizeIs(2));
}

TEST_F(EditScene, ARangeEndsBeforeTheNextNoteAndReachesTheLastOneOfTheSong) {
    const int end = Load(FumenKind::EditBase).Duration().Value();
    // `Run` sets five notes at 0, 125, 250, 375 and 500. The range from 0 to 500 leaves out the
    // note at 500 and holds four. At the end of the song no further range could take the last
    // note, so there it is included and both notes count.
    OpenDraft(OnTemplate(ChartBuilder().Run(0, 5, 125).Tap(end - 1, 0).Tap(end, 1)));
    const auto notesBetween = [this](int start, int stop) {
        SeekTo(Sector(start));
        Tap("Canvas/Controls/Select");
        Play(Hand().Drag("Canvas/Timeline/Viewport/Content/Selection/Band/Stop", PlaceOf(Sector(stop))));
        return Timeline().SelectedNotes().size();
    };
    EXPECT_EQ(notesBetween(0, 500), 4u);
    TapLabel("やめる");
    Play(Hand().Hold(PlaceOf(Sector(500)), 5.1));
    EXPECT_THAT(Timeline().SelectedNotes(), SizeIs(1)) << "the beat that begins under the finger";
    TapLabel("やめる");
    EXPECT_EQ(notesBetween(end - 600, end), 2u);
}

TEST_F(EditScene, WhatWasCopiedCanBePastedAfterItWasDeleted) {
    OpenDraft(OnTemplate(ChartBuilder().Tap(30, 0)));
    for (const std::string_view action : {"コピー", "削除"}) {
        Tap("Canvas/Controls/Select");
        TapLabel(action);
    }
    EXPECT_THAT(Notes(), SizeIs(0));
    TapLabel("貼り付け");
    EXPECT_THAT(Notes(), SizeIs(1));
}

TEST_F(EditScene, OneYesAnswersOneQuestion) {
    OpenNew();
    Tap(Panel(0));
    PressBack();
    // Two fingers press two menu entries at once, leaving without saving and deleting all notes.
    // The one yes (はい) must not answer both questions: the one about leaving is still there
    // afterwards.
    Hand(1).Tap(Labelled("保存せずに終了"));
    Play(Hand(2).Tap(Labelled("ノーツを全削除")));
    TapLabel("はい");
    EXPECT_EQ(CurrentScene(), ActivityScene::Edit);
    EXPECT_TRUE(Shows("編集を終了しますか？"));
}

TEST_F(EditScene, TheSecondHalfOfADoubleTapPressesNothingBeneath) {
    OpenNew();
    Tap(Panel(0));
    const struct {
        std::string_view opener, closer;
    } popups[] = {
        {"ノーツを全削除", "いいえ"}, {"保存せずに終了", "いいえ"}, {"保存する", "OK"}, {"", "編集に戻る"}};
    for (const auto& [opener, closer] : popups) {
        // The second half of the double tap falls where the popup was. A further message, a scene
        // that was left or a changed number of notes would show that it got through.
        for (const double gap : {0.2, 0.3}) {
            if (!Find<SaveWindow>().IsVisible()) Tap("Canvas/Header/Menu");
            if (!opener.empty()) TapLabel(opener);
            Play(Hand().Tap(Labelled(closer)).Wait(gap).Tap(Labelled(closer)));
            EXPECT_EQ(CurrentScene(), ActivityScene::Edit) << opener;
            EXPECT_FALSE(Shows("保存しました") || Shows("終了しますか")) << opener;
            EXPECT_THAT(Notes(), SizeIs(1)) << opener;
        }
    }
}

TEST_F(EditScene, ASongThatIsPausedDuringADragDoesNotResumeWhenTheFingerLifts) {
    OpenNew();
    // The back key comes last, as the menu that it opens is still up when the loop ends.
    const std::function<void()> interruptions[] = {
        [&] { Play(Hand().Send(LifeEvent::FocusLost).Send(LifeEvent::FocusGained)); }, [&] { PressBack(); }};
    for (const auto& interrupt : interruptions) {
        Tap("Canvas/Controls/Play");
        Hand finger(1);
        Play(finger.Press("Canvas/Timeline").Wait(0.1).MoveTo({"Canvas/Timeline", {0.3f, 0.5f}}));
        ASSERT_TRUE(Timeline().IsUserControl());
        interrupt();
        Play(finger.Lift());
        EXPECT_FALSE(Timeline().IsUserControl());
        EXPECT_FALSE(Song().IsPlaying());
    }
}

TEST_F(EditScene, APasteNearTheEndLeavesOutWhatDoesNotFitAndTheRestIsSavedAndUndone) {
    OpenDraft(OnTemplate(ChartBuilder().Tap(30, 0).Hold(60, 1, 300, 2)));
    Tap("Canvas/Controls/Select");
    TapLabel("コピー");
    Play(Hand().Drag("Canvas/Graph", {"Canvas/Graph", {1.02f, 0.5f}}));
    ASSERT_NEAR(Timeline().CurrentPosition().Value(), Chart().Duration().Value(), 15);
    TapLabel("貼り付け");
    EXPECT_THAT(Notes(), SizeIs(2));
    // The copied range begins at 0, so here the tap lands 170 ticks before the end and fits. The
    // hold begins 140 before the end and lasts 300, which is 160 too far, and is left out.
    SeekTo(Chart().Duration() - Sector(200));
    TapLabel("貼り付け");
    ChooseInMenu("保存する");
    EXPECT_TRUE(Shows("保存しました"));
    PressBack();
    PressBack();
    Tap("Canvas/Controls/Undo");
    EXPECT_THAT(Notes(), SizeIs(2));

    Restart();
    ASSERT_THAT(FumenRecords::Temporaries(), SizeIs(1));
    EXPECT_EQ(FumenRecords::Temporaries()[0]->Sequence->Notes().size(), 3u);
}

TEST_F(EditScene, ADraftOutlastsTheRunKeepsWhatItCitesAndIsReplacedByItsNextSave) {
    PassThrough(Request::HomePlusCommand{});
    PassThrough(Request::LabCommand{});
    Open(Request::EditCommand{
        .Mode = EditEntryCommand::Quate, .Fumen = SpecificationOf(FumenKind::Basic), .Cited = "quoted"});
    Resize();
    SeekTo(Sector(5000));
    Shoot("plus-tall");
    Tap(Panel(3));
    const std::vector<INote> saved = Notes();
    ChooseInMenu("保存して終了");
    Shoot("saved");
    PressBack();
    EXPECT_EQ(CurrentScene(), ActivityScene::Lab);

    Restart();
    ASSERT_THAT(FumenRecords::Temporaries(), SizeIs(1));
    Open(Request::EditCommand{.Mode = EditEntryCommand::Temporary,
                              .Temporary = FumenRecords::Temporaries()[0]});
    EXPECT_EQ(Notes(), saved);
    Tap(Panel(12));
    ChooseInMenu("保存する");
    ASSERT_THAT(FumenRecords::Temporaries(), SizeIs(1));
    EXPECT_EQ(FumenRecords::Temporaries()[0]->Sequence->Notes().size(), saved.size() + 1);
    EXPECT_EQ(FumenRecords::Temporaries()[0]->CitedFumen, "quoted");
}

TEST_F(EditScene, AChartHasTheLengthAndTheBeatsThatItsSongHasNow) {
    const auto older = ChartBuilder(900).Tap(600, 0).Share();
    PassThrough(Request::HomePlusCommand{});
    // The request stays unanswered, so the editor opens within the limit below only if it does not
    // wait for the answer. The chart then keeps its own length of 900.
    service.script.LeaveUnanswered("music.GetOfficialFumenData");
    Net::NetEnvironment::Instance().Connection.NetworkRetryWait = 20;
    BeginToOpen(Request::EditCommand{
        .Mode = EditEntryCommand::Temporary,
        .Temporary = MakeRecord<IncompleteEditFumen>({SerializableGuid::New(), 1, older})});
    Until([] { return Shows("First Light"); }, 4);
    EXPECT_EQ(Chart().Duration(), older->Duration()) << "a downloaded song is edited without a line, too";
    service.script.Restore("music.GetOfficialFumenData");

    const FumenData present = Load(FumenKind::EditBase);
    OpenDraft(*older);
    EXPECT_EQ(Chart().Duration(), present.Duration());
    EXPECT_EQ(Chart().MusicalSigns().size(), present.MusicalSigns().size());
    EXPECT_THAT(Notes(), SizeIs(1));
    EXPECT_FALSE(Shows("失われます"));

    const FumenSpecification quoted{.Identifier = "quoted", .Music = 1, .Kind = FumenKind::EditBasic};
    ASSERT_TRUE(CacheAssets::Save("Edits/Data/quoted", "900,END,0\n"));
    Open(Request::EditCommand{.Mode = EditEntryCommand::Quate, .Fumen = MakeRecord(quoted)});
    EXPECT_EQ(Chart().Duration(), present.Duration());

    // The tap at 50,000 and the hold lie beyond the song's present length and are announced as
    // lost; the tap at 600 remains.
    OpenDraft(ChartBuilder(60'000).Tap(600, 0).Tap(50'000, 1).Hold(59'000, 2, 300).Build());
    EXPECT_TRUE(Shows("2ノーツは、保存すると失われます"));
    Shoot("song-became-shorter");
    EXPECT_THAT(Notes(), SizeIs(1));
}

TEST_F(EditScene, ClosingTheWindowOverUnsavedChangesOpensTheMenuFirst) {
    OpenNew();
    Tap(Panel(0));
    // The first close is refused and opens the menu. The next one comes a frame later, before the
    // menu has settled, and is refused as well. Only once the menu has been on view does a close
    // go through.
    EXPECT_FALSE(CloseWindow());
    EXPECT_FALSE(CloseWindow()) << "a double click";
    Settle();
    EXPECT_TRUE(Shows("保存して終了"));
    Shoot("window-closed");
    PressBack();
    EXPECT_FALSE(CloseWindow(2)) << "a double click that a slow frame held up";
    Settle();
    EXPECT_TRUE(CloseWindow());
}

TEST_F(EditScene, AWindowOutOfSightStaysOpenUntilItsMenuWasSeen) {
    OpenNew();
    Tap(Panel(0));
    const auto staysOpenBetween = [this](LifeEvent leaves, LifeEvent returns) {
        App().Inject(leaves);
        // No close counts while the window is out of sight, however long the wait, because the
        // menu could not be seen; it is there on return.
        EXPECT_FALSE(CloseWindow(2));
        App().StepFor(1);
        EXPECT_FALSE(CloseWindow());
        App().Inject(returns);
        Settle();
        EXPECT_TRUE(Shows("保存して終了"));
    };
    staysOpenBetween(LifeEvent::Hidden, LifeEvent::Shown);
    PressBack();
    // Some desktops let a window on another workspace run on.
    staysOpenBetween(LifeEvent::FocusLost, LifeEvent::FocusGained);
    EXPECT_TRUE(CloseWindow());
}

TEST_F(EditScene, AMenuThatOpensUnderAMessageHasOfferedNothingYet) {
    ChartBuilder almostFull;
    // The notes lie from tick 1000 on, so the two taps at the beginning hit none of them and would
    // be additions. With 1998 notes there already, they bring up an error message.
    for (int tick = 0; tick < 1998; ++tick) almostFull.Tap(1000 + tick, tick % 16);
    OpenDraft(OnTemplate(almostFull));
    Tap(Panel(1));
    Tap(Panel(2));
    EXPECT_FALSE(CloseWindow(2));
    Settle();
    EXPECT_FALSE(CloseWindow());
    Tap("Overlays/Error/Window/Buttons/Close");
    EXPECT_TRUE(Shows("保存して終了"));
    EXPECT_TRUE(CloseWindow());
}

TEST_F(EditScene, ASaveThatFailsSaysSoAndTheEditorStays) {
    OpenNew();
    ChooseInMenu("保存して終了");
    EXPECT_TRUE(Shows("ノーツがひとつもない"));
    Shoot("nothing-to-save");
    PressBack();
    PressBack();

    Tap(Panel(0));
    {
        const Engine::Testing::FullDisk disk(16);
        ChooseInMenu("保存して終了");
    }
    EXPECT_TRUE(Shows("保存できませんでした"));
    Shoot("save-failed");
    PressBack();
    EXPECT_EQ(CurrentScene(), ActivityScene::Edit);
    TakeErrors();

    // Panels 0 and 15 share neither row nor column, so this hold cannot be saved. The empty list
    // of drafts at the end shows that no failed save left one behind.
    const auto slanted = std::make_shared<const FumenData>(OnTemplate(ChartBuilder().Hold(900, 0, 300, 15)));
    Open(Request::EditCommand{.Mode = EditEntryCommand::Temporary,
                              .Temporary = std::make_shared<IncompleteEditFumen>(
                                  IncompleteEditFumen{SerializableGuid::New(), 1, slanted})});
    ChooseInMenu("保存して終了");
    EXPECT_TRUE(Shows("保存できませんでした"));
    EXPECT_THAT(FumenRecords::Temporaries(), SizeIs(0));
}

TEST_F(EditScene, APasteThatWouldOverflowChangesNothingAndLeavingAfterAnEditAsks) {
    OpenDraft(OnTemplate(ChartBuilder().Run(0, 1996, 6)));
    Tap("Canvas/Controls/Select");
    TapLabel("コピー");
    TapLabel("貼り付け");
    EXPECT_TRUE(Shows("上限"));
    Shoot("overflow");
    EXPECT_THAT(Notes(), SizeIs(1996));
    PressBack();

    const FumenData official = Load(FumenKind::Advance);
    OpenDraft(official);
    Tap(Panel(0));
    Tap("Canvas/Controls/Play");
    PressBack();
    EXPECT_FALSE(Song().IsPlaying());
    EXPECT_EQ(Find<SaveWindow>().Level(), MusicLevelAnalyzer::CalculateLevel(official));
    EXPECT_EQ(Find<SaveWindow>().Attribute(), FumenAttribute::ThumbPattern);
    Shoot("menu");
    TapLabel("保存せずに終了");
    Shoot("leave-question");
    TapLabel("いいえ");
    EXPECT_EQ(CurrentScene(), ActivityScene::Edit);
    TapLabel("保存せずに終了");
    TapLabel("はい");
    EXPECT_EQ(CurrentScene(), ActivityScene::Lab);
}

TEST_F(EditScene, AHeapOfNotesGetsOnlySoManyMarkers) {
    ChartBuilder heap;
    // All 3000 notes begin at the same tick, so leaving out what is off the screen would not help:
    // only the limit on markers can keep their number down.
    for (int pair = 0; pair < 1500; ++pair) heap.Tap(100, 0).Hold(100, 0, 200);
    OpenDraft(OnTemplate(heap));
    EXPECT_THAT(FindAll<PreviewNoteMarker>(), SizeIs(TimelineNotes::kMostMarkers));
    EXPECT_THAT(FindAll<PreviewChipMarker>(), SizeIs(TimelineNotes::kMostMarkers));
}

TEST_F(EditScene, AStartThatFailsSaysWhyAboveTheShutterAndReboots) {
    const auto expectFailure = [&](const Request::EditCommand& command, std::string_view message) {
        Open(command);
        EXPECT_TRUE(Shows(message));
        Shoot("start-failed");
        Tap("Overlays/Error/Window/Buttons/Close");
        EXPECT_TRUE(HasRebooted());
    };
    expectFailure({.Mode = EditEntryCommand::Quate, .EditSource = SpecificationOf(FumenKind::EditBase)},
                  "楽曲データを読み込めません");

    const auto draftOf = [&](int song) {
        const auto draft = IncompleteEditFumen{SerializableGuid::New(), song, ChartBuilder(900).Share()};
        return Request::EditCommand{.Mode = EditEntryCommand::Temporary,
                                    .Temporary = std::make_shared<IncompleteEditFumen>(draft)};
    };
    expectFailure(draftOf(9999), "楽曲データを読み込めません");

    ChangeSong(*this, 3, "streaming_kind", static_cast<int>(SoundSourceKind::Download));
    expectFailure(draftOf(3), "楽曲データを読み込めません");
    // Without the service song 1 fails for want of its chart data, and song 2 for want of its song
    // data, each with its own message.
    service.Stop();
    expectFailure({.EditSource = SpecificationOf(FumenKind::EditBase)}, "譜面データを読み込めません");
    expectFailure(draftOf(2), "楽曲データを読み込めません");
    TakeErrors();
}

}  // namespace
}  // namespace Zentile
