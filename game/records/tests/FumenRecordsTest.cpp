/*
 * Checks the chart list, which holds the server's master list followed by the player's bookmarks,
 * and the drafts, which live on the device. Each draft is a file under `Edits/Edit` named by its
 * id, and the file `Uncompleted` beside them is the index that gives their order. Most draft tests
 * save, restart, refresh and then compare song ids, so they judge what reached the disk and not
 * what was in memory.
 */
#include "records/songs/FumenRecords.h"

#include <sys/resource.h>

#include <csignal>

#include "play/chart/FumenSerializer.h"
#include "play/testing/ChartBuilder.h"
#include "records/local/CacheAssets.h"
#include "records/tests/RecordsFixture.h"

using namespace Engine;
using testing::ElementsAre;

namespace Zentile::Testing {
namespace {

struct Charts : RecordsFixture {
    /// The song's id tells the versions of a draft apart.
    static bool SaveDraft(int number, int music, int notes = 2) {
        // The number of notes sets the size of the file, which is how a test gets a draft past a
        // size limit.
        const auto chart = ChartBuilder(300'000).Run(300, notes, 75).Share();
        return FumenRecords::SaveTemporary(SerializableGuid(SampleGuid(number)), music, chart, std::nullopt)
            .Result();
    }

    static std::vector<int> DraftSongs() {
        std::vector<int> songs;
        for (const auto& draft : FumenRecords::Temporaries()) songs.push_back(draft->Music);
        return songs;
    }

    // The refresh has to succeed, so the new server needs its answers, which a plain `Restart`
    // doesn't give it.
    std::vector<int> DraftSongsAtNextStart() {
        RestartOnline();
        EXPECT_TRUE(Await(FumenRecords::Reset()));
        return DraftSongs();
    }
};

TEST_F(Charts, LookUpsSearchTheMasterListThenTheBookmarks) {
    ASSERT_TRUE(Await(FumenRecords::Reset()));
    // Chart 10 is missing here because it is the base for editing, which `GetEditSource` finds
    // instead. The bookmark comes last.
    EXPECT_THAT(IdsOf(FumenRecords::GetMusicFumens(1)),
                ElementsAre(SampleGuid(11), SampleGuid(12), SampleGuid(19)));
    EXPECT_EQ(FumenRecords::GetEditSource(1), FumenRecords::Fumens().front());
    EXPECT_EQ(FumenRecords::Get(SampleGuid(19)), FumenRecords::Fumens().back());
    EXPECT_EQ(FumenRecords::GetOfficialFumen(1, PlayDifficulty::Basic), FumenRecords::Get(SampleGuid(11)));
    EXPECT_EQ(FumenRecords::GetOfficialFumen(1, PlayDifficulty::Extreme), nullptr)
        << "a player made that one";
    EXPECT_EQ(FumenRecords::Get(SampleGuid(99)), nullptr);
    EXPECT_EQ(FumenRecords::GetEditSource(2), nullptr);
}

TEST_F(Charts, TheMasterListStaysReplacedWhenTheBookmarksFail) {
    Server().Refuse("lab.GetMyList", 500);
    EXPECT_FALSE(Await(FumenRecords::Reset()));
    // The three are charts 10, 11 and 12; only the bookmark is lost, although the refresh as a
    // whole reports failure.
    EXPECT_EQ(FumenRecords::Fumens().size(), 3u);
    EXPECT_FALSE(FumenRecords::MyList());
}

TEST_F(Charts, DraftsAreSavedReplacedAndDeletedAcrossRestarts) {
    std::vector<std::size_t> heard;
    FumenRecords::OnChangeIncompletes().Subscribe(
        Process(), [&](const auto& drafts) { heard.push_back(drafts.size()); });
    const auto chart = ChartBuilder(900).Tap(300, 5).Hold(450, 2, 150).Share();
    EXPECT_TRUE(SaveDraft(1, 10) && SaveDraft(2, 20));
    EXPECT_TRUE(FumenRecords::SaveTemporary(SerializableGuid(SampleGuid(1)), 11, chart, "quoted").Result());
    // The third save replaces draft 1, so the count stays at 2, and in the index below the draft
    // keeps position 0.
    EXPECT_THAT(heard, ElementsAre(1, 2, 2));
    EXPECT_THAT(CacheAssets::Get("Edits/Edit"), ElementsAre(SampleGuid(1), SampleGuid(2), "Uncompleted"));
    EXPECT_EQ(Json::Parse(CacheAssets::Load("Edits/Edit/Uncompleted")),
              Json(JsonObject{{"0", SampleGuid(1)}, {"1", SampleGuid(2)}}));

    ASSERT_THAT(DraftSongsAtNextStart(), ElementsAre(11, 20));
    EXPECT_EQ(FumenSerializer::Serialize(*FumenRecords::Temporaries()[0]->Sequence),
              FumenSerializer::Serialize(*chart));
    EXPECT_EQ(FumenRecords::Temporaries()[0]->CitedFumen, "quoted");
    EXPECT_EQ(FumenRecords::Temporaries()[1]->CitedFumen, std::nullopt);

    EXPECT_TRUE(FumenRecords::DeleteTemporary(FumenRecords::Temporaries()[0]->Identifier));
    EXPECT_FALSE(FumenRecords::DeleteTemporary(SerializableGuid(SampleGuid(1))));
    EXPECT_TRUE(FumenRecords::DeleteTemporary(SerializableGuid(SampleGuid(2))));
    EXPECT_THAT(CacheAssets::Get("Edits/Edit"), ElementsAre("Uncompleted"));
    EXPECT_EQ(CacheAssets::Load("Edits/Edit/Uncompleted"), "{}");
}

TEST_F(Charts, ADraftIsReadWithoutNotesThatNobodyCanPlayAndThatCouldNotBePublished) {
    // The chart lasts 900. The hold from 600 ends exactly at 900 and stays; the one from 601 would
    // end at 901, and the taps at -1 and 901 lie outside. Saving accepts them all, so they are
    // dropped on reading.
    const auto chart = ChartBuilder(900).Tap(-1, 0).Hold(600, 1, 300).Hold(601, 2, 300).Tap(901, 3).Share();
    ASSERT_TRUE(FumenRecords::SaveTemporary(SerializableGuid(SampleGuid(1)), 10, chart, {}).Result());
    ASSERT_THAT(DraftSongsAtNextStart(), ElementsAre(10));
    EXPECT_THAT(FumenRecords::Temporaries()[0]->Sequence->Notes(),
                ElementsAre(LongNote{0, Sector(600), Lane::Lane1, Sector(300), Lane::Lane0}));
}

TEST_F(Charts, ASaveBeforeTheFirstRefreshKeepsTheDraftsOfEarlierRuns) {
    ASSERT_TRUE(SaveDraft(1, 10));
    Restart();
    // No refresh has read the drafts yet, so this save must take in the earlier ones first, or its
    // index would name draft 2 alone.
    ASSERT_TRUE(SaveDraft(2, 20));
    EXPECT_THAT(DraftSongsAtNextStart(), ElementsAre(10, 20));
}

TEST_F(Charts, AMissingOrUnreadableIndexIsRebuiltFromTheFiles) {
    const std::string index = "Edits/Edit/Uncompleted";
    ASSERT_TRUE(SaveDraft(1, 10) && SaveDraft(2, 20));
    const std::string sound = CacheAssets::Load(index);
    ASSERT_TRUE(CacheAssets::Remove(index));
    EXPECT_THAT(DraftSongsAtNextStart(), ElementsAre(10, 20));
    // The ids sort in the order of the saves, so the rebuilt index can equal the old one to the
    // letter.
    EXPECT_EQ(CacheAssets::Load(index), sound);

    // The index breaks off in the middle of its JSON, and a save comes before any refresh: it has
    // to recover drafts 1 and 2 from their files before it writes a new index.
    ASSERT_TRUE(CacheAssets::Save(index, "{\"0\": "));
    Restart();
    ASSERT_TRUE(SaveDraft(3, 30));
    EXPECT_THAT(DraftSongsAtNextStart(), ElementsAre(10, 20, 30));
}

TEST_F(Charts, OnAFullDiskTheOldDraftStays) {
    ASSERT_TRUE(SaveDraft(1, 10));
    {
        rlimit limit{};
        ::getrlimit(RLIMIT_FSIZE, &limit);
        // The lambda copies the limit before the next line lowers it, so the end of the block
        // restores the old value. Swapping the two lines would leave the limit at 1000 bytes for
        // the rest of the process.
        const Subscription freeTheDisk([limit] { ::setrlimit(RLIMIT_FSIZE, &limit); });
        limit.rlim_cur = 1000;
        // Writing past the limit raises this signal, which ends the process by default; ignored,
        // the write merely fails.
        std::signal(SIGXFSZ, SIG_IGN);
        ::setrlimit(RLIMIT_FSIZE, &limit);
        EXPECT_FALSE(SaveDraft(1, 11, 500));
        EXPECT_FALSE(SaveDraft(3, 30, 500));
    }
    // The failed saves must not show in memory either: song 11 has not replaced 10, and draft 3 is
    // absent.
    EXPECT_THAT(DraftSongs(), ElementsAre(10));
    EXPECT_THAT(DraftSongsAtNextStart(), ElementsAre(10));

    // Now the drafts themselves can be written and only the index cannot. Both saves must
    // therefore undo their draft file: the new one disappears, and the replaced one gets its old
    // text back.
    BlockWrites("Edits/Edit/Uncompleted");
    const std::string before = CacheAssets::Load("Edits/Edit/" + SampleGuid(1));
    EXPECT_FALSE(SaveDraft(2, 20)) << "the next start would not find it";
    EXPECT_FALSE(SaveDraft(1, 12));
    EXPECT_THAT(DraftSongs(), ElementsAre(10));
    EXPECT_THAT(CacheAssets::Get("Edits/Edit"), ElementsAre(SampleGuid(1)));
    EXPECT_EQ(CacheAssets::Load("Edits/Edit/" + SampleGuid(1)), before);
}

TEST_F(Charts, ADraftThatCannotBeReadLocksNobodyOutAndKeepsItsFile) {
    for (const int number : {1, 2, 3}) ASSERT_TRUE(SaveDraft(number, number));
    const std::string unreadable = R"({"music_id":1,"fumen":"no,chart,text"})";
    // Draft 1 now has a chart that doesn't parse, and draft 2 is in the index but has no file.
    // Neither may keep draft 3 from loading.
    ASSERT_TRUE(CacheAssets::Save("Edits/Edit/" + SampleGuid(1), unreadable));
    ASSERT_TRUE(CacheAssets::Remove("Edits/Edit/" + SampleGuid(2)));

    EXPECT_THAT(DraftSongsAtNextStart(), ElementsAre(3));
    EXPECT_TRUE(SaveDraft(4, 4));
    // The save of draft 4 rewrites the index but must leave the unreadable file as it is.
    EXPECT_EQ(CacheAssets::Load("Edits/Edit/" + SampleGuid(1)), unreadable);
}

}  // namespace
}  // namespace Zentile::Testing
