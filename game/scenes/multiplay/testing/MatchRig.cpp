/*
 * Drives the multiplayer scene for tests: it gives the service a chart, takes a seat in a room and
 * opens the play, enters the scene, adds partners on the hub and brings everyone into the song.
 * The calls build on each other: the command that `Admit` returns goes to `Enter`, and `BeginSong`
 * expects the room to be on screen. Frame-bound waits use `Until`, waits for the network use
 * `UntilHeard`.
 */
#include "scenes/multiplay/testing/MatchRig.h"

#include "engine/task/Inbox.h"
#include "matching/MatchingSystem.h"
#include "net/api/Matching.h"
#include "net/api/Stage.h"
#include "play/testing/ChartBuilder.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/player/PlayerProperty.h"
#include "shared/playing/testing/ScriptedChart.h"

namespace Zentile::Testing {

using namespace Engine;
using namespace GameRequest;

MatchRig::MatchRig(RigOptions options) : SceneRig(std::move(options)) {
    SceneTutorialRecords::Read(SceneTutorial::HomeSecond);
    SceneTutorialRecords::Read(SceneTutorial::PlayResult);
}

Record<FumenSpecification> MatchRig::Official(const FumenData& notes) {
    return ScriptedChart(service, kSong, PlayDifficulty::Basic, notes);
}

Record<FumenSpecification> MatchRig::ShortOfficial() {
    return Official(ChartBuilder(1800).Run(600, 12, 75).Build());
}

Request::MultiPlayCommand MatchRig::Admit(Record<FumenSpecification> fumen, MusicPlayCategory category) {
    return AdmitTo(Await(Matching::JoinRandomRoom(kSong)).Contents.value(), std::move(fumen), category);
}

Request::MultiPlayCommand MatchRig::AdmitTo(const MultiplayRoom& room, Record<FumenSpecification> fumen,
                                            MusicPlayCategory category) {
    // The order matters: the seat is reserved over the hub connection, and the stage is started
    // for that same room. A failed connection or a refused start throws here, so the test stops
    // before a scene is opened.
    if (!Await(
            MatchingSystem::Connect(room.ContainerEntryPoint, room.SecureConnection, room.ServerEntryPoint)))
        throw Error("the hub cannot be reached");
    Await(MatchingSystem::Reserve(PlayerProperty::Account(), room.Identifier));
    const auto started =
        Await(Stage::StartMultiStage(kSong, fumen->Identifier, room.Identifier, EntryModeOf(category)));
    if (!started.IsSuccess()) throw Error(started.Message);
    return {fumen, started.Contents, category, room};
}

void MatchRig::Enter(const Request::MultiPlayCommand& command) {
    BeginToOpen(command);
    UntilShown("Room/Floor/Hall/Seats/1/Member");
    Wait(1.5);
}

HubPartner& MatchRig::AddPartner(const std::string& name) {
    // A `std::list` keeps the returned reference valid while further partners are added or others
    // are removed.
    HubPartner& partner = partners.emplace_back(service, name);
    Await(partner.JoinRandomRoom(kSong));
    UntilHeard([&] { return Shows(name); });
    return partner;
}

void MatchRig::BeginSong() {
    if (IsShown("Room/Floor/Counter")) {
        for (HubPartner& partner : partners) Await(partner.Hub().RequestNext(true));
        // A full room closes without the player's word.
        const std::string next = "Room/Floor/Counter/Countdown/Next";
        if (IsShown(next)) App().Tap(next);
    }
    UntilHeard([] { return IsShown("Finish"); });
    for (HubPartner& partner : partners) Await(partner.Hub().RequestStart());
    Until([] { return !IsShown("Room"); });
    UntilHeard([] { return IsShown("Screen/CountIn"); });
    Until([] { return Session().IsPlaying(); });
}

void MatchRig::UntilHeard(const std::function<bool()>& condition) {
    constexpr int kPatienceFrames = 3600;
    // The condition is tested before the first wait, so one that already holds costs no frame.
    // After 3600 steps without success it throws, with the description of the screen.
    for (int frame = 0; !condition(); ++frame) {
        if (frame == kPatienceFrames) throw TimeoutError("nothing was heard. " + Description());
        Inbox::OfMainThread().WaitForWork(Engine::Testing::TestApplication::kFrame);
        App().Step();
    }
}

void MatchRig::UntilShown(const std::string& path) {
    Until([&] { return IsShown(path); }, 60);
}

}  // namespace Zentile::Testing
