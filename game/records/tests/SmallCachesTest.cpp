/*
 * Runs the smaller record caches against a scripted server and checks what each holds and
 * publishes after a refresh. A typical test awaits Reset(), changes the server's next answer with
 * Answer() or Refuse(), and refreshes again to see what outlasts the failure. A refusal makes
 * Reset() give false, while malformed content makes the refresh throw. Tests of stored data also
 * call Restart() and then read the data back, either through the records or from CacheAssets.
 */
#include "records/community/FestivalRecords.h"
#include "records/community/FriendRecords.h"
#include "records/community/NotificationRecords.h"
#include "records/community/RandomMatchingRecords.h"
#include "records/local/CacheAssets.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/local/UserOptionContext.h"
#include "records/player/MissionRecords.h"
#include "records/player/PresentRecords.h"
#include "records/songs/MusicPlayerRecords.h"
#include "records/store/GachaRecords.h"
#include "records/store/ItemAttributeRecords.h"
#include "records/store/PurchasedPackRecords.h"
#include "records/tests/RecordsFixture.h"

using namespace Engine;
using testing::ElementsAre;

namespace Zentile::Testing {
namespace {

using SmallCaches = RecordsFixture;

// The sizes in `heard` stand for the order of publishing. The waiting list has 3 entries and 3
// comes last among the friend lists, so the friends are published before it. Their handler still
// finds the new waiting list, which holds only if all lists are replaced before the first is
// published.
TEST_F(SmallCaches, SeveralListsAreAllReplacedAndThenPublishedInOrder) {
    std::vector<std::size_t> heard;
    const auto hear = [&](const auto& list) { heard.push_back(list.size()); };
    FriendRecords::OnChangeWaitingFriends().Subscribe(Process(), hear);
    FriendRecords::OnChangeApplyingFriends().Subscribe(Process(), hear);
    FriendRecords::OnChangeFriends().Subscribe(Process(), hear);
    FriendRecords::OnChangeFriends().Subscribe(Process(), [] {
        EXPECT_EQ(FriendRecords::WaitingFriends().size(), 3u);
        EXPECT_EQ(FriendRecords::ReceivedCapacity(), 4);
    });
    PresentRecords::OnChangeReceivedPresents().Subscribe(Process(), hear);
    PresentRecords::OnChangePresents().Subscribe(Process(), hear);

    // Before the first Reset() the friends count as full.
    EXPECT_TRUE(FriendRecords::IsFullFriends());
    // `&&` awaits the friends before the presents are asked for, which fixes the order of the five
    // sizes.
    EXPECT_TRUE(Await(FriendRecords::Reset()) && Await(PresentRecords::Reset()));
    EXPECT_FALSE(FriendRecords::IsFullFriends());
    EXPECT_THAT(heard, ElementsAre(1, 2, 3, 1, 2));
}

// Subscribing delivers the present value at once, here nullopt because nothing is loaded yet. Two
// refreshes with equal content are both published, so listeners must bear repeats.
TEST_F(SmallCaches, OwnedPacksReplayEvenTheirAbsenceAndTellOfEveryRefresh) {
    std::vector<PurchasedPackRecords::PackIds> heard;
    PurchasedPackRecords::OnChangeRecords().Subscribe(Process(),
                                                      [&](const auto& packs) { heard.push_back(packs); });
    Await(PurchasedPackRecords::Reset());
    Await(PurchasedPackRecords::Reset());
    EXPECT_THAT(heard, ElementsAre(std::nullopt, std::vector{1}, std::vector{1}));
}

// A search goes from a song or a chart to its lottery. It gives null for an empty chart name and
// for a song whose lottery is locked.
TEST_F(SmallCaches, LotteriesAndArticlesAreFoundByTheirGroups) {
    ASSERT_TRUE(Await(GachaRecords::Reset()) && Await(NotificationRecords::Reset()));
    EXPECT_EQ(GachaRecords::Search(MakeRecord<Music>({.Identifier = 1})), GachaRecords::Get(2));
    EXPECT_EQ(GachaRecords::Search(MakeRecord<FumenSpecification>({"chart", 2})), GachaRecords::Get(2));
    EXPECT_EQ(GachaRecords::Search(MakeRecord<FumenSpecification>({"", 2})), nullptr);
    EXPECT_EQ(GachaRecords::Search(MakeRecord<Music>({.Identifier = 3})), nullptr) << "its lottery is locked";
    // Lottery 1 is held although none of the searches above returns it.
    EXPECT_NE(GachaRecords::Get(1), nullptr);

    EXPECT_THAT(IdsOf(NotificationRecords::BasicArticles()), ElementsAre(2, 3));
    EXPECT_THAT(IdsOf(NotificationRecords::EssentialArticles()), ElementsAre(4, 5));
    EXPECT_THAT(IdsOf(NotificationRecords::PickUpArticles()), ElementsAre(1));
}

// The second entry with id 1 throws instead of replacing the first. Items 5, 6 and 7 remain, so
// the new set must be complete before it takes the place of the old one.
TEST_F(SmallCaches, AnItemListedTwiceFailsTheRefresh) {
    ASSERT_TRUE(Await(ItemAttributeRecords::Reset()));
    Server().Answer("item.GetItemInfo", R"({"item_info_list": [{"item_id": 1}, {"item_id": 1}]})");
    EXPECT_THROW(Await(ItemAttributeRecords::Reset()), ArgumentError);
    EXPECT_THAT(IdsOf(ItemAttributeRecords::Items()), ElementsAre(5, 6, 7));
}

// A refused request gives false and keeps the old element. An answer without the list is a success
// and empties the cache.
TEST_F(SmallCaches, MatchingBandsOutlastARefusalButNotAnAbsentList) {
    ASSERT_TRUE(Await(RandomMatchingRecords::Reset()));
    Server().Refuse("matching.GetRandomMatchingInfo", 500);
    EXPECT_FALSE(Await(RandomMatchingRecords::Reset()));
    EXPECT_EQ(RandomMatchingRecords::Elements().size(), 1u);
    Server().Answer("matching.GetRandomMatchingInfo", "{}");
    EXPECT_TRUE(Await(RandomMatchingRecords::Reset()));
    EXPECT_TRUE(RandomMatchingRecords::Elements().empty());
}

// Reset() also needs the details, so a refusal of that second request fails the whole refresh and
// leaves festival 3 as it was.
TEST_F(SmallCaches, FestivalsComeWithTheirDetailsOrNotAtAll) {
    int published = 0;
    FestivalRecords::OnChange().Subscribe(Process(), [&] { ++published; });
    EXPECT_TRUE(Await(FestivalRecords::Reset()));
    EXPECT_THAT(IdsOf(FestivalRecords::Contents()), ElementsAre(3));
    EXPECT_THAT(FestivalRecords::GetFumenCreate(3)->TargetMusics, ElementsAre(1));

    Server().Refuse("festival.FumenCreateGetDetails", 500);
    EXPECT_FALSE(Await(FestivalRecords::Reset()));
    EXPECT_TRUE(FestivalRecords::GetFumenCreate(3)->IsEntry);

    // `music_list` is a number where a list belongs, so reading it throws. Neither this nor the
    // refused refresh publishes, which keeps the count at 1.
    Server().Answer("festival.FumenCreateGetDetails",
                    R"({"fumne_festival_data": [{"festival_id": 3, "music_list": 1}]})");
    EXPECT_THROW(Await(FestivalRecords::UpdateDetails()), Error);
    EXPECT_THAT(IdsOf(FestivalRecords::Contents()), ElementsAre(3));
    EXPECT_EQ(published, 1);
}

// After a refusal the change itself is the only command sent, so no refresh follows. The two tabs
// at the end come from the refresh after the accepted change.
TEST_F(SmallCaches, MissionsAreRefreshedOnlyWhenTheServerTookTheTabs) {
    Server().Refuse("mission.ChangeTagInfo", 500);
    EXPECT_FALSE(Await(MissionRecords::UpdateTagInfo({{}})).IsAccepted());
    EXPECT_THAT(Server().TakeCommands(), ElementsAre("mission.ChangeTagInfo"));
    Server().Answer("mission.ChangeTagInfo");
    EXPECT_TRUE(Await(MissionRecords::UpdateTagInfo({{}})).IsAccepted());
    EXPECT_EQ(MissionRecords::TagInfos().size(), 2u);
}

TEST_F(SmallCaches, FavouritesAreStoredByIdAndFoundAgainAmongTheNewTracks) {
    ASSERT_TRUE(Await(MusicPlayerRecords::Reset()));
    int published = 0;
    MusicPlayerRecords::OnChangePlayList().Subscribe(Process(), [&] { ++published; });
    // Registering 3 again adds no second entry but still publishes. The list becomes 3, 2, 1, and
    // removing index 1 leaves 3, 1: four calls and one removal make five notices.
    for (const int id : {3, 2, 3, 1}) MusicPlayerRecords::Register(MusicPlayerRecords::GetSound(id));
    MusicPlayerRecords::Remove(MusicPlayerRecords::PlayList()[1]);
    EXPECT_EQ(published, 5);
    EXPECT_EQ(CacheAssets::Load("MusicPlayer/Data/Favorites"), R"([{"music_id":3},{"music_id":1}])");

    Restart();
    Server().Answer(
        "music.GetMusicPlayerInfo",
        R"({"music_player_info": {"music_player_info_list": [{"music_list": [{"music_id": 1}]}]}})");
    ASSERT_TRUE(Await(MusicPlayerRecords::Reset()));
    // Favourite 3 is stored but no longer offered by the server, so it is left out of the list.
    EXPECT_THAT(MusicPlayerRecords::PlayList(), ElementsAre(MusicPlayerRecords::GetSound(1)));

    Server().Refuse("music.GetMusicPlayerInfo", 500);
    EXPECT_FALSE(Await(MusicPlayerRecords::Reset()));
    // A refused refresh drops the albums but keeps the play list. The stored ids still include 3,
    // as loading doesn't write the shortened list back.
    EXPECT_TRUE(MusicPlayerRecords::Albums().empty());
    EXPECT_THAT(IdsOf(MusicPlayerRecords::PlayList()), ElementsAre(1));
    EXPECT_EQ(CacheAssets::Load("MusicPlayer/Data/Favorites"), R"([{"music_id":3},{"music_id":1}])");
}

TEST_F(SmallCaches, ATipStaysReadOverARestart) {
    // The bare 7 and the entry without a kind are dropped when the file is next written; the valid
    // entry of kind 3 is kept.
    ASSERT_TRUE(CacheAssets::Save("Cache/TipsStatus", R"([{"kind":3,"status":0},7,{"status":1}])"));
    SceneTutorialRecords::Read(SceneTutorial::HomeFirst);
    EXPECT_EQ(CacheAssets::Load("Cache/TipsStatus"), R"([{"kind":3,"status":0},{"kind":1,"status":1}])");
    Restart();
    EXPECT_TRUE(SceneTutorialRecords::IsRead(SceneTutorial::HomeFirst));
    // Only one entry besides that of HomeFirst is stored, so at least one of these two tips has
    // none, and a missing entry counts as unread.
    EXPECT_TRUE(SceneTutorialRecords::IsUnread(SceneTutorial::AlbumSelect));
    EXPECT_TRUE(SceneTutorialRecords::IsUnread(SceneTutorial::PlusMode));
}

TEST_F(SmallCaches, MusicSelectionOpensInTheStyleUsedLastButAsAListInPlusMode) {
    const auto music = MakeRecord<Music>({.Identifier = 1});
    const auto open = [&](ActivityMode mode) {
        return UserOptionContext::Publish(mode, nullptr, music, PlayDifficulty::Extreme);
    };
    EXPECT_EQ(open(ActivityMode::Normal).Arguments<Request::AlbumSelectCommand>().Music, music);
    EXPECT_EQ(open(ActivityMode::Plus).Arguments<Request::MusicSelectCommand>().Music, music);
    // The list style is set only now, so the first Normal opening above shows the albums and this
    // one the list.
    UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::ListSelect);
    EXPECT_EQ(open(ActivityMode::Normal).Scene(), ActivityScene::MusicSelect);
    EXPECT_THROW(open(ActivityMode{2}), OutOfRangeError);
}

}  // namespace
}  // namespace Zentile::Testing
