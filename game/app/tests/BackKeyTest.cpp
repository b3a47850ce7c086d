/*
 * Opens a menu, a pack or a prompt in one scene after another and presses back twice in quick
 * succession. The first press must close what was opened, and the second must not fall through to
 * the scene and leave it. A case's buttons are tapped in order, so a case with two of them has to
 * pass the first to reach the second.
 */
#include <gtest/gtest.h>

#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"
#include "startup/testing/SceneRig.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;

TEST(BackKeyTest, ADoublePressClosesWhatWasOpenedAndDoesNothingMore) {
    SceneRig rig;
    const Request::EditCommand newChart{.EditSource =
                                            FumenRecords::GetOfficialFumen(1, PlayDifficulty::Basic)};
    const Request::JukeboxGetCommand won{.Acquisitions = {{MusicRecords::Get(4), PlayDifficulty::Basic}},
                                         .Jukebox = GachaRecords::Get(2),
                                         .Type = GachaType::One};
    const std::pair<TransitionCommand, std::vector<std::string_view>> cases[] = {
        {Request::HomePlusCommand{}, {"メニュー"}},    {Request::StoreCommand{}, {"メニュー"}},
        {Request::StoreCommand{}, {"冬の便りパック"}}, {Request::MusicPlayerCommand{}, {"メニュー"}},
        {Request::LabCommand{}, {"メニュー"}},         {newChart, {"Canvas/Header/Menu"}},
        {won, {"スキップ", "もう一度まわす"}}};
    for (const auto& [scene, buttons] : cases) {
        rig.Open(scene);
        for (const std::string_view button : buttons)
            button.starts_with("Canvas/") ? rig.Tap(button) : rig.TapLabel(button);
        // A quarter of a second lies between the two presses.
        rig.Play(Hand().Back().Wait(0.25).Back());
        // Stops the test at once, since a wrong scene would make the cases after it meaningless.
        ASSERT_EQ(rig.CurrentScene(), scene.Scene()) << buttons.back();
        EXPECT_TRUE(rig.Find<FocusHierarchyContext>("Overlays").IsEmpty()) << buttons.back();
    }
}

}  // namespace
}  // namespace Zentile::Testing
