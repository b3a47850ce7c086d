/*
 * Checks what becomes of a play that is paused, loses the focus, sleeps, is killed or meets a
 * failing service. The fixture is itself a PlayRig, so the tests call the rig's steps directly.
 * They compare what the screen shows, the copies stored on the device and the player's record at
 * the service. Restart stands for a new run of the game, after which only what was stored remains.
 */
#include <gmock/gmock.h>

#include "assets/AssetLoader.h"
#include "audio/playback/TonwelEngine.h"
#include "engine/outside/AudioRoute.h"
#include "play/testing/ChartBuilder.h"
#include "play/views/SequenceGraphView.h"
#include "records/local/CacheAssets.h"
#include "records/local/PlaySessionCache.h"
#include "scenes/play/testing/PlayRig.h"
#include "shared/playing/controls/PlayStartPopup.h"

namespace Zentile {
namespace {

using namespace Engine;
using testing::ElementsAre;

class Interruptions : public testing::Test, public Zentile::Testing::PlayRig {
protected:
    /// As on a desktop, frames run on without the focus.
    Interruptions()
        : PlayRig({.settings = [](ApplicationSettings& settings) {
              settings.background = Background::WhenHidden;
          }}) {}

    static constexpr auto kUnlimited = MusicPlayCategory::Unlimited;

    static bool IsMenuOpen() { return Shows("ポーズ"); }
    // One file for each stored play, named after its session.
    static std::vector<std::string> StoredFiles() { return CacheAssets::Get("Play/Cache/AbortPlay"); }

    // A frame runs after each event, so the loss is handled before the focus returns.
    void LoseFocusForAMoment() {
        App().Inject(LifeEvent::FocusLost);
        App().Step();
        App().Inject(LifeEvent::FocusGained);
        App().Step();
    }

    Request::PlayCommand BeginAndPause(MusicPlayCategory category) {
        const Request::PlayCommand command = Admit(Official(), category);
        Begin(command);
        Tap("Screen/Pause");
        // Drops the requests made so far, so that a test sees only those that follow the pause.
        service.TakeRequests();
        return command;
    }

    /// Plays on in a session that the service has given up.
    void GoOnAfterARetryWithoutAReply() {
        BeginAndPause(kUnlimited);
        // The service carries out the cancel, but the game never hears of it.
        service.script.LoseReply("stage.Cancel");
        App().Tap("PauseMenu/Window/Body/Retry");
        // Waits until the service has closed the play. Only then is it stopped, so the game sees a
        // failed connection for a cancel that took effect.
        Until([&] { return StoredPlayer().openPlay.id.empty(); });
        service.Stop();
        Settle();
        TapLabel("OK");
        service.Restart();
        App().Tap("PauseMenu/Window/Body/Continue");
        UntilPlaying();
    }

    // The first tap chooses the exit in the menu, the second confirms it.
    void Exit() {
        TapLabel("プレーを終了する");
        TapLabel("終了する");
    }
};

TEST_F(Interruptions, ButtonBackKeyAndFocusEachOpenOneMenuAndContinuingCountsIn) {
    // The notes run from 180 to 2460 units, 0.6 to 8.2 s, which leaves song enough for three
    // pauses.
    Begin(Admit(Official(ChartBuilder(3000).Run(180, 20, 120).Build())));
    const std::function<void()> kPauses[] = {[&] { Tap("Screen/Pause"); }, [&] { PressBack(); },
                                             [&] { LoseFocusForAMoment(); }};
    for (const auto& pause : kPauses) {
        pause();
        Settle();
        ASSERT_TRUE(IsMenuOpen() && !Session().IsPlaying());
        // An arcade play is offered no retry.
        EXPECT_FALSE(Shows("やり直す"));
        Shoot("pause-arcade");

        const std::int64_t position = Session().CurrentPosition();
        App().Tap("PauseMenu/Window/Body/Continue");
        Wait(1);
        Shoot("resume-count-in");
        EXPECT_TRUE(IsShown("Screen/ResumeCountIn") && !IsMenuOpen());
        // One second into the count-in the song must not have moved yet.
        EXPECT_EQ(Session().CurrentPosition(), position);
        UntilPlaying();
    }
}

TEST_F(Interruptions, ALostSoundDevicePausesAndAHoldCanBeTakenUpAgain) {
    Begin(Admit(Official(ChartBuilder(900).Hold(150, 4, 600).Build())));
    // The hold lasts from 0.5 to 2.5 s. This touch would end at 1.1 s, but the pause comes at 1 s,
    // while it is still down.
    Hand().At(SongStart() + 0.5).Hold(Panel(4), 0.6);
    PlayTo(1000);
    Tonwel::TonwelEngine::OnChangeRoute(0);
    Settle();
    EXPECT_NEAR(Session().CurrentPosition(), 1000, 50);

    App().Tap("PauseMenu/Window/Body/Continue");
    // Touches the panel again during the count-in and stays on it for the remaining 1.5 s of the
    // hold. The full combo shows that the break cost nothing.
    Hand().Wait(1).Hold(Panel(4), 4);
    UntilControls();
    EXPECT_TRUE(Session().PlayResult().IsFullCombo);
}

// The focus does not come back here, so the song must not start behind the player's back. The copy
// exists although the song stands at 0, as storing begins with the count-in.
TEST_F(Interruptions, ACountInThatEndsWithoutTheFocusPauses) {
    const Request::PlayCommand command = Admit(Official());
    BeginToOpen(command);
    Until([] { return Find<PlayStartPopup>("Screen/CountIn").IsPlaying(); });
    App().Inject(LifeEvent::FocusLost);
    Until(IsMenuOpen);
    EXPECT_EQ(Session().CurrentPosition(), 0);
    EXPECT_TRUE(PlaySessionCache::Contains(command.Session));
}

TEST_F(Interruptions, ASleepOfTheMachinePausesTheSongAndTheCountIn) {
    BeginToOpen(Admit(Official()));
    Until([] { return Find<PlayStartPopup>("Screen/CountIn").IsPlaying(); });
    // An hour passes on the clock at once. Neither the count-in nor, further down, the song may
    // run on through it.
    App().clock.Sleep(3600);
    Until(IsMenuOpen);
    Settle();
    EXPECT_EQ(Session().CurrentPosition(), 0);

    App().Tap("PauseMenu/Window/Body/Continue");
    UntilPlaying();
    App().clock.Sleep(3600);
    Settle();
    EXPECT_TRUE(IsMenuOpen() && !Session().IsPlaying());
}

TEST_F(Interruptions, AFocusThatWasLostBeforeTheSceneAlsoPausesAfterTheCountIn) {
    const Request::PlayCommand command = Admit(Official());
    // The event is over before the scene listens for it, so the pause has to come from the state
    // of the focus and not from the event.
    App().Inject(LifeEvent::FocusLost);
    App().Step();
    BeginToOpen(command);
    Until(IsMenuOpen);
    EXPECT_EQ(Session().CurrentPosition(), 0);
}

TEST_F(Interruptions, ARetryTakesANewSessionAndAnExitAsksFirstAndLeavesNothingStored) {
    const Request::PlayCommand first = BeginAndPause(kUnlimited);
    Shoot("pause-unlimited");
    App().Tap("PauseMenu/Window/Body/Retry");
    // A command with another session shows that the scene was entered anew, not merely continued.
    Until([&] { return Arrival<Request::PlayCommand>().Session != first.Session; });
    Wait(0.5);
    UntilPlaying();
    EXPECT_THAT(service.TakeRequests(), ElementsAre("stage.Cancel", "stage.StartStage"));
    EXPECT_EQ(Arrival<Request::PlayCommand>().PlayCategory, kUnlimited);

    LoseFocusForAMoment();
    Settle();
    // Makes sure that there is a copy, so that the empty list after the exit proves its removal.
    EXPECT_EQ(StoredFiles().size(), 1);
    TapLabel("プレーを終了する");
    Shoot("exit-question");
    TapLabel("終了する");
    EXPECT_TRUE(StoredFiles().empty());
    EXPECT_EQ(Arrival<Request::AlbumSelectCommand>().Fumen, first.Fumen);
    EXPECT_EQ(StoredPlayer().openPlay.id, "");
}

TEST_F(Interruptions, TheBackKeyDoesNotTakeAConfirmedExitBack) {
    BeginAndPause(kUnlimited);
    TapLabel("プレーを終了する");
    // The back key comes 0.1 s after the confirmation, while the exit is under way.
    Play(Hand().Tap(Labelled("終了する")).Wait(0.1).Back());
    EXPECT_EQ(CurrentScene(), ActivityScene::AlbumMusicSelect);
}

TEST_F(Interruptions, AFailedRetryLeavesAWayOn) {
    BeginAndPause(kUnlimited);
    // The cancel gets no reply, so the menu must return and the play remain.
    service.Stop();
    TapLabel("はじめからやり直す");
    EXPECT_TRUE(Shows("サーバーに接続できませんでした"));
    TapLabel("OK");
    ASSERT_TRUE(IsMenuOpen());

    service.Restart();
    // Now the cancel succeeds and the new session is refused. With no play left to go on with, the
    // way leads to the music selection.
    service.script.Refuse("stage.StartStage");
    TapLabel("はじめからやり直す");
    TapLabel("OK");
    EXPECT_EQ(CurrentScene(), ActivityScene::AlbumMusicSelect);
}

// The service has closed the session in which the song is played to its end. One recorded play
// shows that the result was sent in a reopened session, and not twice.
TEST_F(Interruptions, APlayThatWentOnAfterARetryWithoutAReplyStillCounts) {
    GoOnAfterARetryWithoutAReply();
    UntilControls();
    EXPECT_EQ(StoredPlayer().plays.size(), 1);
}

TEST_F(Interruptions, AnExitToASceneThatCannotBeLoadedLeadsToTheTitle) {
    MakeReal(ActivityScene::AlbumMusicSelect);
    // Without its bundle the selection scene cannot load, so the exit has to end in a reboot.
    Baskel::AssetLoader::Remove({"scene_albummusicselect", Baskel::BundlePathCategory::BundleName});
    BeginAndPause(MusicPlayCategory::Arcade);
    Exit();
    EXPECT_TRUE(HasRebooted());
}

// The play is entered afresh for each refusal, since the one before ended in a reboot. The loading
// popup must be gone by the time the reason shows.
TEST_F(Interruptions, ARefusedExitShowsWhyAndReboots) {
    for (const Server::Refusal& refusal : {Server::Refusals::kMalformed, Server::Refusals::kMaintenance}) {
        service.script.Refuse("stage.Cancel", refusal);
        BeginAndPause(kUnlimited);
        Exit();
        EXPECT_TRUE(Shows(refusal.message));
        EXPECT_FALSE(IsShown("Overlays/Loading"));
        TapLabel("OK");
        EXPECT_TRUE(HasRebooted());
    }
}

TEST_F(Interruptions, APlayThatIsLeftOnADeadLineIsStoredWhereItStood) {
    const Request::PlayCommand command = Admit(Official());
    Begin(command);
    PlayTo(700);
    Tap("Screen/Pause");
    const std::int64_t position = Session().CurrentPosition();
    // Stopped after the pause, so the cancel gets no reply. The copy written just before the
    // request must survive the reboot with the paused position.
    service.Stop();
    Exit();
    TapLabel("OK");
    EXPECT_TRUE(HasRebooted());
    EXPECT_EQ(PlaySessionCache::Get(command.Session).PlaybackPosition, position);
}

TEST_F(Interruptions, AKilledPlayIsResumedWhereItStoodAndEndsAtHome) {
    Request::PlayCommand command = Admit(Official());
    Begin(command);
    // The chart's taps are 250 ms apart from 600 ms on, so the first four, up to 1350 ms, are hit
    // before the play is broken off at 1450 ms.
    TouchNotes([](const INote& note) { return note.Position.MillisecondTime() < 1450; });
    PlayTo(1450);
    LoseFocusForAMoment();
    Settle();
    // Position, score and graph together show whether the judgements came back as well as the
    // place in the song.
    const auto state = [] {
        return std::tuple(Session().CurrentPosition(), TextAt("Screen/Status/Score"),
                          Find<SequenceGraphView>("Screen/Graph").Ranks());
    };
    const auto before = state();
    EXPECT_THAT(StoredFiles(), ElementsAre(command.Session.ToString()));

    Restart();
    command.IsResume = true;
    BeginToOpen(command);
    App().Step();
    // The focus is lost while the resumed play still loads at its beginning. Storing then would
    // replace the good copy with an empty start.
    LoseFocusForAMoment();
    EXPECT_EQ(PlaySessionCache::Get(command.Session).PlaybackPosition, std::get<0>(before));
    Until([] { return IsShown("Screen/CountIn/Ready"); });
    EXPECT_EQ(state(), before);

    UntilPlaying();
    // Queues only the four taps that are left. The full score is reached only if the first four
    // kept their judgements.
    TouchNotes();
    UntilControls();
    EXPECT_EQ(TextAt("Screen/Result/Sheet/Score"), "1000000");
    // The play is over and its copy removed; a lost focus must not write it again.
    LoseFocusForAMoment();
    EXPECT_TRUE(StoredFiles().empty());
    TapLabel("次へ");
    Until([] { return Shows("宝箱がひとつずつ増えますよ！"); });
    Tap("Rewards/Tutorial");
    TapLabel("OK");
    // A resumed play ends at home, not at a music selection.
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
}

TEST_F(Interruptions, AFinishedPlayThatTheServerHasNotTakenIsResumedAtItsResult) {
    const auto outcome = [] {
        std::vector<std::string> tally;
        for (const char* figure : {"Perfect", "Great", "Good", "Bad", "Miss", "MaxCombo"})
            tally.push_back(TextAt(fmt::format("Screen/Result/Sheet/Tally/{}/Value", figure)));
        return std::tuple(Session().PlayResult(), Session().JudgedPlayPoints(), tally,
                          Find<SequenceGraphView>("Screen/Graph").Ranks());
    };
    // The second round adds a session that has to be reopened before the result is sent.
    for (const bool isSessionInDoubt : {false, true}) {
        isSessionInDoubt ? GoOnAfterARetryWithoutAReply() : Begin(Admit(Official(), kUnlimited));
        service.script.LeaveUnanswered("stage.Result");
        // One note is left out and the rest are 60 ms late, so that the compared outcome is not
        // simply a perfect one.
        TouchNotes([](const INote& note) { return note.Identifier != 5; }, 60);
        Until([] { return IsShown("Overlays/Error"); }, 300);
        const auto before = outcome();

        Restart();
        service.script.Restore("stage.Result");
        // Asked of the service, because a reopened play may have another session than the one it
        // began with.
        const SerializableGuid session = SerializableGuid::Parse(StoredPlayer().openPlay.id);
        BeginToOpen(Request::PlayCommand{
            .Fumen = Official(), .IsResume = true, .Session = session, .PlayCategory = kUnlimited});
        Until([] { return IsShown("Screen/CountIn") || IsShown("Screen/Result"); });
        // The song had ended when it was stored, so the resumed play goes to its result without a
        // count-in.
        EXPECT_FALSE(IsShown("Screen/CountIn"));
        UntilControls();
        EXPECT_EQ(outcome(), before);
        EXPECT_EQ(StoredPlayer().plays.back().basicScore, std::get<0>(before).BasicScore);
        EXPECT_TRUE(StoredFiles().empty());
    }
}

TEST_F(Interruptions, AResumedPlayThatIsRetriedStillEndsAtHome) {
    PassThrough(Request::EntryCommand{});
    SystemContext::Clear();
    Request::PlayCommand command = Admit(Official(), kUnlimited);
    // No copy was saved for this session, so the resumed play starts at the beginning.
    command.IsResume = true;
    Begin(command);
    Tap("Screen/Pause");
    App().Tap("PauseMenu/Window/Body/Retry");
    Until([&] { return Arrival<Request::PlayCommand>().Session != command.Session; });
    Wait(0.5);
    UntilPlaying();
    // The retried play must still be an unlimited one, shown as Plus.
    EXPECT_TRUE(IsShown("Screen/Song/Plus"));
    Tap("Screen/Pause");
    Exit();
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
}

TEST_F(Interruptions, APlayThatCannotBePutBackIsCancelled) {
    const auto resumeWithoutAChannel = [&] {
        Request::PlayCommand command = Admit(Official(), kUnlimited);
        command.IsResume = true;
        // Gives the play a copy to restore, at 1000 ms; without one it would start like a new play
        // and not fail.
        PlaySessionCache::Save(command.Session, 1, command.Fumen->Identifier, 1000, {});
        BeginToOpen(command);
        // Without its channel the song cannot be put back to the stored position, so restoring
        // fails.
        Session().GetObject().Get<Tonwel::TonwelChannel>()->Destroy();
        Settle();
        Shoot("resume-failure");
        EXPECT_TRUE(Shows("再開できません")) << Description();
        TapLabel("OK");
    };
    resumeWithoutAChannel();
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
    EXPECT_EQ(StoredPlayer().openPlay.id, "");
    EXPECT_TRUE(StoredFiles().empty());

    // The second time the cancel is refused as well. The player then sees the service's reason,
    // and the game reboots where it went home before.
    service.script.Refuse("stage.Cancel", Server::Refusals::kMalformed);
    resumeWithoutAChannel();
    EXPECT_TRUE(Shows(Server::Refusals::kMalformed.message));
    TapLabel("OK");
    EXPECT_TRUE(HasRebooted());
}

TEST_F(Interruptions, ClosingTheWindowStoresThePlay) {
    const Request::PlayCommand command = Admit(Official());
    Begin(command);
    PlayTo(700);
    App().Inject(LifeEvent::Quit);
    App().Step();
    // The copy is read after a restart, so it must have been written within the single frame that
    // followed the quit.
    Restart();
    EXPECT_NEAR(PlaySessionCache::Get(command.Session).PlaybackPosition, 700, 20);
}

TEST_F(Interruptions, ClosingTheWindowAsTheSongEndsStoresThePlay) {
    const Request::PlayCommand command = Admit(Official());
    Begin(command);
    // Only 10 ms of the song remain, so its end and the quit fall close together. The play has not
    // been submitted and must not be lost.
    PlayTo(Session().Sequence()->Duration().MillisecondTime() - 10);
    App().Inject(LifeEvent::Quit);
    App().Step();
    Restart();
    EXPECT_TRUE(PlaySessionCache::Contains(command.Session));
}

TEST_F(Interruptions, AnInterruptedAudioStopsTheSongStoresItAndReboots) {
    const Request::PlayCommand command = Admit(Official());
    Begin(command);
    PlayTo(700);
    AudioRoute::Current().ReportInterruption();
    Settle();
    Shoot("interruption");
    // Unlike a pause, broken audio opens no menu. Its message leads to a reboot, and the stored
    // copy allows the play to be resumed.
    EXPECT_FALSE(Session().IsPlaying() || IsMenuOpen());
    TapLabel("OK");
    EXPECT_TRUE(HasRebooted());
    EXPECT_NEAR(PlaySessionCache::Get(command.Session).PlaybackPosition, 700, 40);
}

}  // namespace
}  // namespace Zentile
