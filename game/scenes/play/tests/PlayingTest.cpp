/*
 * Plays whole charts in the play scene and checks what is seen, heard and scored. A test usually
 * admits a chart, opens or begins the play and sets up its touches, then moves the song to
 * positions given in milliseconds and looks at the screen objects, the session or a picture. The
 * fixture takes these helpers from the rig it inherits and adds only the check for a message
 * followed by a reboot. Where a test compares two states, it first makes sure that the comparison
 * could fail.
 */
#include <gmock/gmock.h>

#include "audio/songs/SoundAssetPool.h"
#include "engine/canvas/Atlas.h"
#include "engine/controls/Slider.h"
#include "engine/platform/Platform.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/sound/testing/TestSounds.h"
#include "engine/testing/Picture.h"
#include "play/testing/ChartBuilder.h"
#include "play/views/SequenceGraphView.h"
#include "records/player/PlayConfigProperty.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/play/testing/PlayRig.h"
#include "shared/playing/PlayOptions.h"
#include "shared/playing/display/ComboCounter.h"
#include "shared/playing/display/PlayMusicInformation.h"

namespace Zentile {
namespace {

using namespace Engine;
using Engine::Testing::Picture;

/// How far the atlas has filled its shelves of each height, above that of the score's letters. A sprite that
/// is unpacked lands on one of them.
std::vector<float> FillOfSpriteShelves() {
    // The probes go into a copy of the atlas, so measuring does not fill the real one. Each probe
    // is one pixel wide, and the left edge of the place it gets tells how far that shelf is
    // filled.
    Renderer& renderer = Services::Get<Platform>().GetRenderer();
    std::vector<float> fill;
    for (int height = 88; height <= 264; height += 16)
        fill.push_back(Atlas(Atlas::Current()).Add(Bitmap(1, height), renderer)->uv.min.x);
    return fill;
}

class Playing : public testing::Test, public Zentile::Testing::PlayRig {
protected:
    // The message has to be on the screen already, since nothing here waits for it. The reboot
    // must follow from the tap on OK.
    void ExpectMessageThenReboot(std::string_view text) {
        EXPECT_TRUE(Shows(text)) << Description();
        TapLabel("OK");
        EXPECT_TRUE(HasRebooted());
    }
};

TEST_F(Playing, TheScreenFollowsARealChartFromItsShutterToItsEnd) {
    PlayOptions::Current().isAuto = true;
    BeginToOpen(Admit(FumenRecords::GetOfficialFumen(1, PlayDifficulty::Extreme)));
    App().StepFrames(2);
    Shoot("loading");
    // The count-in appears only after loading, so the test polls for it instead of counting
    // frames.
    Until([] { return IsShown("Screen/CountIn/Ready"); });
    Wait(0.5);
    Shoot("count-in");
    EXPECT_TRUE(Shows("ここから") && Shows(MusicRecords::Get(1)->Name));
    UntilPlaying();

    // The door is read at two points of the same play: below half at an eighth of the song, and
    // exactly 1 at three quarters.
    const Slider& door = Find<Slider>("Screen/Garden/Upper");
    const std::int64_t duration = Session().Sequence()->Duration().MillisecondTime();
    PlayTo(duration / 8, 0.25);
    Wait(0.5);
    Shoot("low-tension");
    EXPECT_LT(door.Value(), 0.5f);
    PlayTo(duration * 3 / 4, 0.25);
    Wait(0.5);
    Shoot("full-tension");
    EXPECT_EQ(door.Value(), 1);
    // Auto play misses nothing, so the running combo must equal the number of points judged so
    // far.
    EXPECT_EQ(Find<ComboCounter>().Combo(), Session().JudgedPlayPoints().size());

    Resize();
    // Long texts and another jacket are put in by hand to show how the layout copes with them in
    // the resized window.
    Find<PlayMusicInformation>().Reset(
        MakeRecord<Music>(
            {.JacketPath = MusicRecords::Get(12)->JacketPath,
             .DisplayOrientedArtist = "とても長い名前のアーティストと、その仲間たちによる特別編成の楽団",
             .DisplayOrientedTitle = "夜の庭で十六枚のタイルが見た、とても長い名前の夢 (Extended Mix)"}),
        FumenRecords::GetOfficialFumen(12, PlayDifficulty::Extreme));
    Wait(0.5);
    Shoot("tall");
    PlayTo(duration, 0.25);
    UntilControls();
    Shoot("tall-result");
    EXPECT_EQ(TextAt("Screen/Result/Sheet/Score"), "1000000");
    EXPECT_EQ(TextAt("Screen/Result/Sheet/Tally/MaxCombo/Value"),
              std::to_string(Session().JudgedPlayPoints().size()));
}

TEST_F(Playing, LowMemoryWhileTheSceneLoadsDoesNotSilenceTheSong) {
    // The test keeps its own handle on the song, which is one of the owners that the count below
    // includes.
    const auto song = Await(SoundAssetPool::LoadSource(MusicRecords::Get(1), SoundSourceKind::Streaming));
    BeginToOpen(Admit(Official()));
    Until([&] {
        // With more than two owners the scene is taken to hold the song as well. From then on
        // every poll raises the memory warning, until the song plays.
        const bool isTakenByScene = song.use_count() > 2;
        if (isTakenByScene) App()->RaiseLowMemory();
        return Session().IsPlaying();
    });
    PlayTo(500);
    ManualSink& device = Services::Get<ManualSink>();
    // Only the stretch from 500 to 1000 ms is recorded, and a peak above 0.1 shows that the song
    // is heard.
    device.Record();
    PlayTo(1000);
    EXPECT_GT(Engine::Testing::Peak(device.TakeRecording()), 0.1f);
}

TEST_F(Playing, FingersMouseAndKeysPlayThroughToTheResult) {
    ChartBuilder chart(1200);
    // The chart counts in ticks, 300 to the second here, so a note at 450 is due at start + 1.5. A
    // hold is judged at its start and at its end, so these 8 notes give 10 judgements.
    chart.Chord(300, {0, 3, 5, 6}).Hold(300, 12, 450, 15).Tap(420, 9).Hold(450, 7, 150, 11).Tap(465, 2);
    Begin(Admit(Official(chart.Build())));
    const double start = SongStart();
    // Panel 0 is hit 10 ms late, panel 3 60 ms early, panel 5 100 ms late and panel 6 200 ms
    // early. Panel 9 is left alone and becomes the miss.
    Hand(0).At(start + 1.01).Tap(Panel(0)).At(start + 1.5).Hold(Panel(7), 0.6);
    Hand(1).At(start + 0.94).Tap(Panel(3));
    Hand(FingerEvent::kMouse).At(start + 1.1).Tap(Panel(5));
    Hand(2).At(start + 0.8).Tap(Panel(6)).At(start + 1.55).Tap(Panel(2));
    // Row 3, column 0 is panel 3 * 4 + 0 = 12. Its hold lasts from 1.0 s to 2.5 s, and the key is
    // let go at 2.6 s.
    Hand(3).At(start + 1).Send(GridKeyEvent{3, 0, true}).Wait(1.6).Send(GridKeyEvent{3, 0, false});
    PlayTo(1150);
    Shoot("judgements");

    UntilControls();
    // The six Perfects are panel 0, panel 2 and both ends of the two holds.
    const std::pair<const char*, const char*> kFigures[] = {
        {"Perfect", "6"}, {"Great", "1"}, {"Good", "1"}, {"Bad", "1"}, {"Miss", "1"}, {"MaxCombo", "6"}};
    for (const auto [name, value] : kFigures)
        EXPECT_EQ(TextAt(fmt::format("Screen/Result/Sheet/Tally/{}/Value", name)), value) << name;
    EXPECT_EQ(TextAt("Screen/Status/Score"), "648000");
    EXPECT_EQ(Find<SequenceGraphView>("Screen/Graph").Ranks(),
              SequenceGraph(chart.Build()).Create(Session().JudgedPlayPoints()));
}

TEST_F(Playing, ATouchIsJudgedByItsOwnTimeAndThePlayersOffsetAtAnyFrameRate) {
    PlayConfigProperty::SetDisplayJudgeOffsetLevel(5);
    const auto fumen = Official();
    for (const double rate : {30, 60, 144}) {
        Begin(Admit(fumen, MusicPlayCategory::Unlimited));
        EXPECT_EQ(Session().JudgeOffset(), PlayConfigProperty::JudgeOffset());
        // At 30 frames a second a frame lasts 33 ms. Touches judged by the frame would scatter far
        // beyond the 1.5 ms allowed below.
        TouchNotes({}, 45.5);
        PlayTo(2800, 1 / rate);
        // Without the full count, the loop below could pass over an empty list.
        ASSERT_EQ(Session().JudgedPlayPoints().size(), 8);
        for (const JudgedPlayPoint& point : Session().JudgedPlayPoints()) {
            EXPECT_EQ(point.Result.Judgement, Judgement::LateGreat) << rate;
            EXPECT_NEAR(point.Result.JudgeError, 45.5, 1.5) << rate;
        }
    }
}

TEST_F(Playing, ThePanelsLookTheSameByPlayingAndBySeeking) {
    // The lines of the holds cross each other and the taps, so the order of drawing shows too.
    ChartBuilder chart(1200);
    chart.Tap(540, 5)
        .Hold(555, 4, 300, 7)
        .Tap(600, 6)
        .Hold(630, 2, 30, 14)
        .Tap(690, 10)
        .Hold(720, 12, 90, 15);
    const auto fumen = Official(chart.Build());
    for (const int skin : {48, 1}) {
        PlayConfigProperty::SetMarker(skin);
        Begin(Admit(fumen, MusicPlayCategory::Unlimited));
        // These parts are switched off so that the pictures compare the panels alone.
        for (const char* moving : {"Screen/Garden", "Screen/Graph", "Screen/Pause", "PauseMenu"})
            ObjectAt(moving).SetActive(false);
        Session().IsIgnoreJudge = true;
        PlayTo(2000, 1.0 / 144);
        const Picture played = Picture::Take();
        Shoot(fmt::format("skin-{}", skin));

        Session().Pause();
        // The seeks to 2000 come from both sides, twice from later in the song and once from
        // earlier.
        for (const int from : {3500, 2300, 1750}) {
            Session().Seek(from);
            App().StepFrames(3);
            // The picture must really have changed, or the equality after the seek back would
            // prove nothing.
            EXPECT_GT(Picture::Take().Differences(played), 1000);
            Session().Seek(2000);
            // A single frame has to be enough to restore the picture.
            App().Step();
            EXPECT_EQ(Picture::Take().Differences(played), 0) << "skin " << skin << ", from " << from;
        }
    }
}

TEST_F(Playing, NoPictureIsUnpackedWhileTheSongPlays) {
    Begin(Admit(Official(ChartBuilder(900).Hold(300, 15, 300, 12).Run(330, 6, 30).Build())));
    TouchNotes();
    // The frame is drawn before measuring, so that whatever it needs is already in the atlas.
    Picture::Take();
    const std::vector<float> loaded = FillOfSpriteShelves();
    // The hold lasts from 1000 to 2000 ms, so 700 lies before it and the other positions lie
    // within it.
    for (const int position : {700, 1050, 1350, 1700}) {
        PlayTo(position);
        Picture::Take();
    }
    EXPECT_EQ(FillOfSpriteShelves(), loaded);
}

TEST_F(Playing, WhatCannotBeLoadedIsToldAndReboots) {
    // A command without any values names no play at all.
    Open(Request::PlayCommand{});
    ExpectMessageThenReboot("プレーの情報を確認できませんでした");

    Request::PlayCommand command = Admit(Official());
    service.script.Refuse("music.GetOfficialFumenData");
    Open(command);
    Shoot("load-failure");
    ExpectMessageThenReboot("譜面データを読み込めませんでした");

    Official();
    // Only the category differs from the command that was admitted.
    command.PlayCategory = static_cast<MusicPlayCategory>(2);
    Open(command);
    ExpectMessageThenReboot("楽曲データを読み込めませんでした");
}

}  // namespace
}  // namespace Zentile
