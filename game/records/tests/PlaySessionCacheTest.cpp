/*
 * Checks that an interrupted play can be picked up after the game ends: what was last saved for a
 * session is read back by a newly created cache, and removal takes away both the entry and its
 * file. The fixture imitates a restart by destroying the cache object and instantiating its
 * resource again, while the files stay where they are.
 */
#include "records/local/PlaySessionCache.h"

#include <gmock/gmock.h>

#include "engine/content/Template.h"
#include "engine/testing/TestApplication.h"
#include "records/local/CacheAssets.h"

namespace Zentile {
namespace {

using testing::ElementsAre;

class InterruptedPlays : public testing::Test {
protected:
    InterruptedPlays() { StartAnew(); }

    // The guard is for the call from the constructor, which may find no cache alive yet.
    void StartAnew() {
        if (PlaySessionCache::IsAlive()) PlaySessionCache::Instance()->GetObject().Destroy();
        Engine::Template::InstantiateResource("System/SessionPlayDataCache");
        app.Step();
    }

    static constexpr const char* kFolder = "Play/Cache/AbortPlay";
    Engine::Testing::TestApplication app;
    const SerializableGuid session = SerializableGuid::New();
};

TEST_F(InterruptedPlays, TheLastSaveOfASessionOutlivesTheGameUntilItIsRemoved) {
    const std::vector<JudgedPlayPoint> points{{3, Lane::Lane5, 1, 900, {Judgement::LateGreat, 50, 950}}};
    PlaySessionCache::Save(session, 7, "chart", 100, {});
    PlaySessionCache::Save(session, 7, "chart", 1234, points);
    EXPECT_EQ(PlaySessionCache::Get(session).PlaybackPosition, 1234);
    EXPECT_THAT(CacheAssets::Get(kFolder), ElementsAre(session.ToString()));

    StartAnew();
    const PlaySessionCache::Cache play = PlaySessionCache::Get(session);
    // The second save replaced the first, so 1234 is read and not 100.
    EXPECT_EQ(std::tie(play.Music, play.Fumen, play.PlaybackPosition), std::tuple(7, "chart", 1234));
    EXPECT_EQ(play.Judgements, points);

    PlaySessionCache::Remove(session);
    EXPECT_FALSE(PlaySessionCache::Contains(session));
    EXPECT_FALSE(PlaySessionCache::Get(session).Session.IsValid());
    EXPECT_TRUE(CacheAssets::Get(kFolder).empty());
}

TEST_F(InterruptedPlays, FilesThatNameNoSessionAreSkippedAndStayUntilAllAreCleared) {
    const std::pair<const char*, const char*> kFiles[] = {
        {"array", "[]"},
        {"broken", "{"},
        {"nameless", R"({"session": "", "music": 1})"},
        {"sound", R"({"session": "other", "judgements": [1, {"note": 4}, "x", {"note": 2}]})"}};
    // The fixture has already started a cache, so these files are read at the next StartAnew.
    for (const auto [name, text] : kFiles) CacheAssets::Save(fmt::format("{}/{}", kFolder, name), text);
    StartAnew();

    EXPECT_FALSE(PlaySessionCache::Contains(SerializableGuid("")));
    // The 1 and the "x" are dropped because they are not objects; the notes keep the file's order,
    // 4 before 2.
    EXPECT_THAT(PlaySessionCache::Get(SerializableGuid("other")).Judgements,
                ElementsAre(JudgedPlayPoint{.Note = 4}, JudgedPlayPoint{.Note = 2}));
    EXPECT_EQ(CacheAssets::Get(kFolder).size(), 4);

    // Clearing also deletes the files that gave no session.
    PlaySessionCache::Clear();
    EXPECT_FALSE(PlaySessionCache::Contains(SerializableGuid("other")));
    EXPECT_TRUE(CacheAssets::Get(kFolder).empty());
}

}  // namespace
}  // namespace Zentile
