#include "app/testing/TestGame.h"
#include "core/scene/SystemContext.h"
#include "engine/object/Scenes.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "engine/testing/Measurement.h"
#include "net/api/Stage.h"
#include "records/player/TutorialProgress.h"
#include "records/songs/FumenRecords.h"
#include "scenes/tutorial/TutorialFlow.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using Zentile::Testing::TestGame;

/// The seconds taken by sixty undrawn frames of the song that the present scene plays, with the judge playing
/// by itself.
double SecondsOfFrames(TestGame& game) {
    const Ref<SessionPlayer> session = Scenes::FindActive<SessionPlayer>();
    game.RunUntil(EndsWithin(WaitUntil([&] { return session->IsPlaying(); }), 600));
    session->SetAuto(true);
    return SecondsOf([&] { game.RunUntil(WaitFrames(60)); });
}

double InTheTutorial(TestGame& game) {
    game.RunUntil(SystemContext::Forward(ActivityScene::Tutorial));
    return SecondsOfFrames(game);
}

double InThePlayScene(TestGame& game) {
    const auto fumen = FumenRecords::GetOfficialFumen(TutorialPlay::kMusic, PlayDifficulty::Basic);
    const auto opened =
        GameRequest::Stage::StartStage(fumen->Music, fumen->Identifier, GameRequest::PlayEntryMode::Tutorial);
    game.RunUntil(opened);
    game.RunUntil(
        SystemContext::Forward(Request::PlayCommand{.Fumen = fumen, .Session = opened.Result().Contents}));
    return SecondsOfFrames(game);
}

/// The two scenes play the tutorial's chart in turns.
double TutorialOverPlay() {
    TestGame game;
    // The shortcut fetches every scene, and leaves the tutorial undone.
    game.LaunchIntoHome({"--chart", "basic"});
    game.RunUntil(TutorialProgress::Register(
        std::make_shared<TutorialStage>(TutorialFlow::TutorialStep::WelcomeMessage)));
    return QuietestRatioOf([&] { return InTheTutorial(game); }, [&] { return InThePlayScene(game); }, 7);
}

const Measurement frame{"tutorial.frame", "ratio", TutorialOverPlay};

}  // namespace
}  // namespace Zentile
