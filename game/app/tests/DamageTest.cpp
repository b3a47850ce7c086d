/*
 * Overwrites stored files with junk and checks where the game notices and gets over it: on a retry
 * from the title, at the next start, or while a song loads. SetUp first launches into the home
 * scene, so that the files exist before a test damages them. A new launch then works on the same
 * persistent folder and meets the damage.
 */
#include <gtest/gtest.h>

#include "app/testing/TestGame.h"
#include "app/tour/EntryVisit.h"
#include "audio/songs/SoundAssetPool.h"
#include "core/scene/SystemContext.h"
#include "engine/base/Files.h"
#include "engine/object/Scenes.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "net/account/AccountFile.h"
#include "records/songs/MusicRecords.h"
#include "startup/testing/Screen.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Files that were sound when they were downloaded, and are no longer.
class DamagedFiles : public testing::Test, public Zentile::Testing::TestGame {
protected:
    void SetUp() override { LaunchIntoHome(); }

    static std::filesystem::path Stored(std::string_view path) {
        return Application::Current().PersistentFolder() / path;
    }

    // The file stays in place with other content, so looking whether it exists cannot reveal the
    // damage.
    static void Damage(const std::filesystem::path& file) { *Files::Write(file, AsBytes("damaged")); }

    /// Whether the sample song loads in a new run of the game.
    bool SampleSongLoads() {
        LaunchIntoHome({"--chart", "basic"});
        const auto countsIn = [] { return Zentile::Testing::Screen::IsShown("Screen/CountIn"); };
        const auto hasFailed = [] { return Zentile::Testing::Screen::IsShown("Overlays/Error"); };
        // Either outcome ends the wait, so a failed load returns false at once and does not use up
        // the limit of 600.
        RunUntil(EndsWithin(WaitUntil([&] { return countsIn() || hasFailed(); }), 600));
        return countsIn();
    }
};

TEST_F(DamagedFiles, ASceneIsFetchedAnewWhenThePlayerTriesAgain) {
    Damage(Stored("ab/scene_home.bundle"));
    Launch();
    Tour::Tourist tourist({});
    EXPECT_THROW(RunUntil(Tour::PassTitle(tourist)), Error);
    // Closing the error leads back to the entry scene, from where the same tourist passes the
    // title a second time, now with success.
    RunUntil(tourist.TapInto("Overlays/Error/Window/Buttons/Close", ActivityScene::Entry));
    RunUntil(Tour::PassTitle(tourist));
    EXPECT_TRUE(Tour::IsIn(ActivityScene::Home));
}

TEST_F(DamagedFiles, ASkinIsFetchedAnewAtTheNextStart) {
    Damage(Stored("ab/marker_0048.bundle"));
    // The first new run still fails on the damaged skin. Only the run after it has a sound one,
    // which is why the helper is called twice with opposite expectations.
    EXPECT_FALSE(SampleSongLoads());
    TakeErrors();
    EXPECT_TRUE(SampleSongLoads());
}

TEST_F(DamagedFiles, ASongIsFetchedAnewAsItLoads) {
    RunUntil(SoundAssetPool::Download(MusicRecords::Get(1)));
    // The listing is copied into a vector before the first write, so the folder is not being
    // iterated while its files change.
    for (const auto& file : std::vector(std::filesystem::directory_iterator(Stored("Sounds")), {}))
        Damage(file);
    EXPECT_TRUE(SampleSongLoads());
    EXPECT_TRUE(SoundAssetPool::IsDownloaded(MusicRecords::Get(1)));
}

TEST_F(DamagedFiles, AnAccountIsReplacedAtTheTitleOnlyAndNotOnAShortcut) {
    Damage(Net::AccountFile::Path());
    LaunchIntoHome({"--chart", "basic"});
    EXPECT_TRUE(Tour::IsIn(ActivityScene::Home));
}

}  // namespace
}  // namespace Zentile
