#include "app/testing/TestGame.h"
#include "core/scene/SystemContext.h"
#include "engine/content/ObjectBuilder.h"
#include "engine/content/Resources.h"
#include "engine/testing/Measurement.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;

/// The milliseconds of a scene change between the home scene and the settings, from the call to the end of
/// the new scene's first frame.
double SceneChangeMs() {
    Zentile::Testing::TestGame game;
    game.LaunchIntoHome();
    const double thereAndBack = SecondsOf([&] {
        game.RunUntil(SystemContext::Forward(ActivityScene::Setting));
        game.RunUntil(SystemContext::Back());
    });
    return 1000 * thereAndBack / 2;
}

/// The milliseconds for parsing the play scene's file and building its objects, with the assets that it names
/// decoded already.
double LargestSceneMs() {
    Zentile::Testing::TestGame game;
    game.LaunchIntoHome();
    game.RunUntil(SystemContext::Reserve(ActivityScene::Play));
    AssetStore& bundle = *AssetStore::SearchOrder().front();
    const Bytes text = bundle.Read("play/game.scene").value();
    std::vector<Object*> built;
    const double seconds = SecondsOf([&] {
        const Node roots = Node::Parse(AsText(text), "game.scene", Resources::Theme());
        std::ranges::copy(ObjectBuilder::BuildScene(roots, bundle), std::back_inserter(built));
    });
    for (Object* root : built) root->Destroy();
    return 1000 * seconds;
}

const Measurement change{"scene.change", "ms", SceneChangeMs};
const Measurement load{"engine.load", "ms", LargestSceneMs};

}  // namespace
}  // namespace Zentile
