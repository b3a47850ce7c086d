/*
 * Checks that opening a session or a match with a song that has no chart ends in an error that
 * says so.
 */
#include "app/Shortcut.h"

#include <gmock/gmock.h>

#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;
using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(ShortcutTest, AMissingChartIsSaidToBeMissing) {
    Testing::SceneRig rig;
    // The record is made on the spot and no chart is made to go with it.
    const auto song = MakeRecord<Music>({.Identifier = 999});
    const auto isMissing = ThrowsMessage<Error>(HasSubstr("no such chart"));
    EXPECT_THAT([&] { rig.Await(OpenSession(song, PlayDifficulty::Basic)); }, isMissing);
    EXPECT_THAT([&] { rig.Await(OpenMatch(song, PlayDifficulty::Basic)); }, isMissing);
}

}  // namespace
}  // namespace Zentile
