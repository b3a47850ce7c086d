/*
 * Builds a history of scenes, leaves a play after its result, and checks which scene comes up.
 */
#include "shared/playing/flow/PlayExits.h"

#include <gtest/gtest.h>

#include "records/local/SceneTutorialRecords.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Request;

TEST(PlayExits, OnlyTheNormalModeLeadsPastItsHomeWhileThatHasATipToShow) {
    Testing::SceneRig rig;
    const auto destination = [&](const TransitionCommand& home, const TransitionCommand& selection) {
        // Home, selection and play are passed in this order, so both possible destinations lie
        // below the play.
        for (const TransitionCommand& command : {home, selection, TransitionCommand(PlayCommand{})})
            rig.PassThrough(command);
        rig.Await(PlayExits::BackAfterResult({}));
        return rig.CurrentScene();
    };
    EXPECT_EQ(destination(HomePlusCommand{}, MusicSelectCommand{}), ActivityScene::MusicSelect);
    EXPECT_EQ(destination(HomeCommand{}, AlbumSelectCommand{}), ActivityScene::Home);
    // The order of the cases matters: once the tip is read, the home scene is no longer a
    // destination. The Plus case runs while it is still unread, which shows that Plus ignores it.
    SceneTutorialRecords::Read(SceneTutorial::HomeSecond);
    EXPECT_EQ(destination(HomeCommand{}, AlbumSelectCommand{}), ActivityScene::AlbumMusicSelect);
}

}  // namespace
}  // namespace Zentile
