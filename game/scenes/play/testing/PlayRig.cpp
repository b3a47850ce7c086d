/*
 * Drives the play scene for tests: it opens a session at the test service, enters the scene with
 * the resulting command, queues touches and runs frames until a wanted state is reached. Touches
 * are timed from the running song, so they are queued after Begin.
 */
#include "scenes/play/testing/PlayRig.h"

#include "engine/time/Time.h"
#include "net/api/Stage.h"
#include "play/testing/ChartBuilder.h"
#include "play/testing/TestField.h"
#include "records/local/SceneTutorialRecords.h"
#include "shared/playing/testing/ScriptedChart.h"
#include "startup/testing/DeviceSetUp.h"

namespace Zentile::Testing {

using namespace Engine;

PlayRig::PlayRig(RigOptions options) : SceneRig(std::move(options)) {
    ChangePlayer([](Server::Player& player) { player.packs = {1, 2, 3, 4, 5}; });
    DeviceSetUp::PlaceSongs();
    SceneTutorialRecords::Read(SceneTutorial::HomeSecond);
}

FumenData PlayRig::ShortChart() {
    // With 300 units to a second, the taps lie at 180, 255 and so on to 705, which is every 250 ms
    // from 600 to 2350 ms.
    return ChartBuilder(900).Run(180, 8, 75).Build();
}

Record<FumenSpecification> PlayRig::Official(const FumenData& notes, PlayDifficulty difficulty) {
    return ScriptedChart(service, 1, difficulty, notes);
}

Request::PlayCommand PlayRig::Admit(Record<FumenSpecification> fumen, MusicPlayCategory category) {
    const auto started = Await(
        GameRequest::Stage::StartStage(fumen->Music, fumen->Identifier, GameRequest::EntryModeOf(category)));
    // A refused session fails the test here, before the scene is entered with a useless command.
    if (!started.IsSuccess()) throw Error(started.Message);
    return {.Fumen = fumen, .Session = started.Contents, .PlayCategory = category};
}

void PlayRig::Begin(const Request::PlayCommand& command) {
    BeginToOpen(command);
    UntilPlaying();
}

void PlayRig::UntilPlaying() {
    Until([] { return Session().IsPlaying(); });
}

double PlayRig::SongStart() {
    // Holds only while the song runs, since a paused position stands still as the clock goes on.
    // At 12.5 s with the song at 2000 ms, the answer is 10.5.
    return Time::Real() - Session().CurrentJudgePosition() / 1000.0;
}

void PlayRig::TouchNotes(const std::function<bool(const INote&)>& hits, double lateMs) {
    for (const INote& note : Session().Sequence()->Notes()) {
        const std::int64_t due = note.Position.MillisecondTime();
        // An empty `hits` accepts each note. Notes already passed are skipped, so a second call
        // after a resume touches just the rest.
        if (due <= Session().CurrentPosition() || (hits && !hits(note))) continue;
        const double length = (note.End() - note.Position).MillisecondTime() / 1000.0;
        const int lane = static_cast<int>(note.Lane);
        // Each lane has its own hand, so holds in different lanes can overlap. A note due at 1350
        // ms and 60 ms late is touched 1.41 s after the song's start.
        Hand(lane + 1).At(SongStart() + (due + lateMs) / 1000).Hold(Panel(lane), length + 0.05);
    }
}

void PlayRig::PlayTo(std::int64_t position, double frame) {
    Testing::PlayTo(App(), Session(), position, frame);
}

void PlayRig::UntilControls() {
    Until([] { return IsShown("Screen/Controls"); }, 300);
    Wait(1);
}

void PlayRig::PlayToControls(const Request::PlayCommand& command) {
    Begin(command);
    TouchNotes();
    UntilControls();
}

}  // namespace Zentile::Testing
