/*
 * Plays the pack store from the list through a pack's page to the purchase and back, and compares
 * the screen with what the server has stored. `SetUp` opens the store above Home Plus, `Rows`
 * reads which packs a tab lists, and `AskToBuy` goes as far as the open question, so a test can
 * script the server before it confirms. Most purchases concern pack 3, which costs 100 of the 150
 * free blocks at the start, so 50 in the purse means paid once.
 */
#include <gmock/gmock.h>

#include "engine/controls/InputField.h"
#include "records/songs/MusicRecords.h"
#include "records/store/MusicPackRecords.h"
#include "scenes/store/packs/PackCatalogue.h"
#include "scenes/store/packs/StorePackList.h"
#include "scenes/store/packs/StorePurchasedPackList.h"
#include "server/rules/Inventory.h"
#include "startup/testing/Outage.h"
#include "startup/testing/SceneRig.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Zentile::Testing;
using namespace Server::Inventory;
using testing::ElementsAre;

constexpr std::string_view kBuy = "billing.BuyzBlockPack";
constexpr std::string_view kSearch = "Canvas/ForSale/Search";

std::vector<int> IdsOf(const RecordList<MusicPack>& packs) {
    std::vector<int> ids;
    for (const Record<MusicPack>& pack : packs) ids.push_back(pack->Identifier);
    return ids;
}

class StoreFlowTest : public testing::Test {
protected:
    // Home Plus is passed first so that going back from the store has a scene to return to.
    void SetUp() override {
        rig.PassThrough(Request::HomePlusCommand{});
        rig.Open(Request::StoreCommand{});
    }

    /// The packs that have a row in the tab.
    std::vector<int> Rows(std::string_view tab = "Canvas/ForSale") {
        std::vector<int> ids;
        for (const auto& card : rig.ObjectAt(tab).GetAllInTree<StorePackCard>())
            ids.push_back(card->Identifier());
        return ids;
    }

    // Nothing is sent yet when this returns. The purchase itself needs the button inside the
    // popup.
    void AskToBuy(std::string_view pack) {
        rig.TapLabel(pack);
        rig.TapLabel("購入");
    }

    SceneRig rig;
};

TEST_F(StoreFlowTest, APackIsFoundHeardAndBoughtAndItsSongsStayPlayable) {
    // Pack 1 is missing because the player owns it from the start, as the other tab shows further
    // down.
    EXPECT_THAT(Rows(), ElementsAre(2, 3, 4, 5));
    rig.Shoot("for-sale");
    rig.Tap("Canvas/ForSale/Genre");
    rig.Shoot("genres");
    rig.TapLabel("クラシック");
    EXPECT_THAT(Rows(), ElementsAre(3, 4));
    rig.Type(kSearch, "ゆき🎵あかり");
    // The input field drops the emoji, so the search runs on the remaining text and finds pack 3
    // within the chosen genre.
    EXPECT_EQ(rig.Find<InputField>(kSearch).GetText(), "ゆきあかり");
    EXPECT_THAT(Rows(), ElementsAre(3));
    // An unclosed bracket is no valid pattern. The rows found before must stay instead of giving
    // way to an empty list.
    rig.Play(Hand().Tap(kSearch).Type("[").Key(KeyEvent::Key::Enter));
    EXPECT_THAT(Rows(), ElementsAre(3));

    rig.TapLabel("冬の便りパック");
    rig.TapLabel("雪あかりの手紙");
    // The clip has to be fetched first, so the test waits for the sound rather than for a number
    // of frames.
    rig.Until([&] { return rig.Find<PreviewClipPlayer>().IsPlaying(); });
    rig.TapLabel("購入");
    rig.Shoot("buy");
    rig.TapLabel("購入する");
    rig.Shoot("bought");
    rig.TapLabel("OK");
    EXPECT_EQ(rig.StoredPlayer().items[kFreeBlock], 50);
    // The button stays on the page with a new label, and a tap on it must no longer open the
    // question.
    rig.TapLabel("購入済み");
    EXPECT_FALSE(rig.IsShown("Buy"));
    rig.Shoot("page-owned");

    rig.PressBack();
    EXPECT_FALSE(rig.Find<PreviewClipPlayer>().IsPlaying());
    EXPECT_FALSE(rig.IsShown("Canvas/Back"));
    // The search is still in force and its only hit is now owned, so the list is empty. Other
    // packs are for sale, hence this notice and not the sold-out one.
    EXPECT_TRUE(rig.Shows("該当するパックはありません"));
    rig.Shoot("nothing-found");
    rig.TapLabel("購入したパック");
    EXPECT_THAT(Rows("Canvas/Owned"), ElementsAre(1, 3));
    rig.Shoot("owned");
    rig.PressBack();
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::HomePlus);

    rig.Restart();
    // After the restart the song can only be playable because the server has kept the purchase.
    EXPECT_TRUE(MusicSupport::IsPlayable(MusicRecords::Get(6), PlayCapability::Unlimited));
}

TEST_F(StoreFlowTest, ASearchInAScrolledListBeginsWithItsFirstHit) {
    std::string packs;
    // Packs 11 to 19 are called night and 20 to 30 day. The id is the displayed name, so the test
    // can tell which rows are in view.
    for (int id = 11; id <= 30; ++id) {
        packs += fmt::format(
            R"({}{{"pack_id": {}, "price": 1, "zblock_flg": 3, "disp_pack_name": "{}", "pack_name": "{}"}})",
            packs.empty() ? "" : ",", id, id, id < 20 ? "night" : "day");
    }
    rig.service.script.Answer("music.GetPackInfo", R"({"pack_info": {"pack_info_list": [)" + packs + "]}}");
    rig.Await(MusicPackRecords::Reset());
    rig.Play(Hand().Wheel("Canvas/ForSale/Rows", {0, -40}));
    EXPECT_TRUE(rig.Shows("30"));
    // The list stands at its end when the search cuts it to nine rows. Pack 11 is visible only if
    // the list scrolls back to the top.
    rig.Type(kSearch, "night");
    EXPECT_TRUE(rig.Shows("11"));
}

TEST_F(StoreFlowTest, WhoHasEveryPackIsNotToldToSearch) {
    rig.ChangePlayer([](Server::Player& player) { player.packs = {1, 2, 3, 4, 5}; });
    rig.Shoot("sold-out");
    EXPECT_TRUE(rig.Shows("販売中のパックはありません"));
    // The hint to search belongs to the empty area, which the sold-out notice replaces.
    EXPECT_FALSE(rig.Shows("探してみてください"));
}

TEST_F(StoreFlowTest, APageTellsWhichBlocksPayAndATabClosesIt) {
    // An empty limit equals neither badge name, so for a pack that takes both kinds the loop
    // expects both badges hidden.
    for (const auto& [pack, limit] :
         {std::pair{"夜ふかしパック", ""}, {"休日パック", "FreeOnly"}, {"挑戦者パック", "PaidOnly"}}) {
        rig.TapLabel(pack);
        for (const std::string badge : {"FreeOnly", "PaidOnly"})
            EXPECT_EQ(rig.IsShown("Canvas/Pages/Page/Card/" + badge), badge == limit) << pack;
        rig.Shoot(std::string("page") + limit);
        rig.Tap("Canvas/Back");
    }
    rig.TapLabel("挑戦者パック");
    // Changing the tab must close the page and take the back button away with it.
    rig.TapLabel("購入したパック");
    EXPECT_FALSE(rig.IsShown("Canvas/Pages"));
    EXPECT_FALSE(rig.IsShown("Canvas/Back"));
}

TEST_F(StoreFlowTest, TheSearchIsAPatternOnTheNameOrAWordOfASong) {
    // Song 999 stands in both packs without giving a hit, so only song 5 can explain why a word of
    // a song finds pack 2.
    const RecordList<MusicPack> packs = {
        MakeRecord<MusicPack>({.Identifier = 1, .Name = "Night Pack", .DispName = "夜", .Musics = {999}}),
        MakeRecord<MusicPack>({.Identifier = 2, .Name = std::string(40, 'a') + '!', .Musics = {999, 5}})};
    using Found = std::optional<std::vector<int>>;
    // An empty vector means no hits, while `nullopt` means that the pattern cannot be used. The
    // name is matched without regard to case, but the displayed name is not searched, so 夜 finds
    // nothing. The last pattern nests repeats, which 40 letters and a final `!` turn into a huge
    // number of attempts for a backtracking matcher, so it has to be given up.
    const std::pair<std::string, Found> cases[] = {
        {"", {{1, 2}}},      {"^NIGHT.*k$", {{1}}}, {"夜", std::vector<int>{}},
        {"ぽけっと", {{2}}}, {"(", std::nullopt},   {"(a+)+$", std::nullopt}};
    for (const auto& [text, expected] : cases) {
        const auto found = PackCatalogue::Search(packs, text);
        EXPECT_EQ(found ? Found(IdsOf(*found)) : std::nullopt, expected) << text;
    }
}

TEST_F(StoreFlowTest, APackThatIsTooDearChangesNothing) {
    const Server::Player before = rig.StoredPlayer();
    AskToBuy("夜ふかしパック");
    rig.TapLabel("購入する");
    EXPECT_TRUE(rig.Shows(Server::Refusals::kShortOfItems.message));
    rig.Shoot("too-dear");
    // Going back once from the message also ends the popup, but the pack's page below stays open.
    rig.PressBack();
    EXPECT_FALSE(rig.IsShown("Buy"));
    EXPECT_TRUE(rig.IsShown("Canvas/Pages"));
    EXPECT_EQ(rig.StoredPlayer().items, before.items);
}

TEST_F(StoreFlowTest, AFailedPurchaseSaysWhyAndCanBeTriedAgain) {
    rig.TapLabel("冬の便りパック");
    for (const Outage outage : kOutages) {
        SCOPED_TRACE(static_cast<int>(outage));
        rig.TapLabel("購入");
        // Only the purchase command is hit by the outage, so the page and its button remain usable
        // for the next round.
        During(rig, outage, kBuy, [&] { rig.TapLabel("購入する"); });
        EXPECT_TRUE(rig.Shows(MessageOf(outage, "購入を確認できませんでした")));
        // The loading overlay must be gone after a failure too, or it would cover the scene.
        EXPECT_FALSE(rig.IsShown("Overlays/Loading"));
        rig.TapLabel("OK");
        EXPECT_TRUE(outage == Outage::Maintenance ? rig.HasRebooted() : IsFree(rig) && !rig.IsShown("Buy"));
    }
    EXPECT_EQ(rig.StoredPlayer().items[kFreeBlock], 150);
}

TEST_F(StoreFlowTest, APaidPackIsNeverPaidAgainWhateverBecomesOfTheRefresh) {
    AskToBuy("冬の便りパック");
    // Two refusals stay below the three failures that bring up a message, so they are repeated
    // silently. The owned packs then arrive in a form that cannot be read, which ends the attempt
    // with the general failure message.
    rig.service.script.Refuse("music.GetMusicInfo", Server::Refusals::kBroken, 2);
    rig.service.script.Answer("billing.GetPurchasedPackList", R"({"purchased_pack_list": ["three"]})");
    // The second tap meets locked buttons, so a single request is sent.
    rig.Play(Hand().Tap("Buy/Window/Buttons/Accept").Tap("Buy/Window/Buttons/Accept"));
    EXPECT_TRUE(rig.Shows("購入を確認できませんでした"));
    rig.TapLabel("OK");
    EXPECT_TRUE(IsFree(rig));
    EXPECT_FALSE(rig.IsShown("Buy"));
    EXPECT_EQ(rig.service.script.Sent(kBuy).size(), 1u);
    // The songs were refreshed at the third try, so the pack is playable although the list of
    // owned packs never arrived.
    EXPECT_TRUE(MusicSupport::IsPlayable(MusicRecords::Get(6), PlayCapability::Unlimited));
}

TEST_F(StoreFlowTest, AnOutageAfterThePaymentIsToldUntilThePackHasArrived) {
    constexpr std::string_view kPacks = "billing.GetPurchasedPackList";
    AskToBuy("冬の便りパック");
    // Without a count the refusal lasts until `Restore`, so the message about the refresh returns
    // after each three failures.
    rig.service.script.Refuse(kPacks, Server::Refusals::kBroken);
    rig.TapLabel("購入する");
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.Shows("データを更新できませんでした"));

    rig.service.script.Restore(kPacks);
    // Closing the message lets the next try run, and that one now succeeds and leads to the result
    // of the purchase.
    rig.PressBack();
    EXPECT_TRUE(rig.Shows("パックを購入しました"));
    rig.TapLabel("OK");
    EXPECT_TRUE(IsFree(rig));
    EXPECT_THAT(Rows(), ElementsAre(2, 4, 5));
    EXPECT_EQ(rig.service.script.Sent(kBuy).size(), 1u);
}

TEST_F(StoreFlowTest, APurchaseWhoseReplyIsLostIsToldAsWhatItWas) {
    AskToBuy("冬の便りパック");
    EXPECT_EQ(rig.TextAt("Header/Bar/Blocks/Count"), "150");
    rig.service.script.LoseReply(kBuy);
    rig.TapLabel("購入する");
    // With no reply to go by, the refreshed list of owned packs decides, and pack 3 is in it.
    EXPECT_TRUE(rig.Shows("パックを購入しました"));
    EXPECT_EQ(rig.TextAt("Header/Bar/Blocks/Count"), "50");
    EXPECT_THAT(Rows(), ElementsAre(2, 4, 5));
    EXPECT_TRUE(MusicSupport::IsPlayable(MusicRecords::Get(6), PlayCapability::Unlimited));
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.Shows("購入済み"));

    // The first purchase is settled by now. Buying the pack once more must count as a new purchase
    // and take 100 again, not pass as a repeat of the old one.
    rig.ChangePlayer([](Server::Player& player) {
        player.packs.clear();
        player.items[kFreeBlock] = 150;
    });
    rig.TapLabel("購入");
    rig.TapLabel("購入する");
    EXPECT_EQ(rig.TextAt("Header/Bar/Blocks/Count"), "50") << "a pack that was taken back is paid again";
}

TEST_F(StoreFlowTest, APurchaseThatIsTriedAgainAfterAnOutageIsPaidOnce) {
    AskToBuy("冬の便りパック");
    rig.service.script.LoseReply(kBuy);
    // The refresh fails as well, so the game cannot find out that the server has taken the
    // payment.
    rig.service.script.LeaveUnanswered("music.GetMusicInfo");
    rig.TapLabel("購入する");
    EXPECT_TRUE(rig.Shows("通信に失敗しました"));
    rig.TapLabel("OK");
    rig.service.script.Restore(kBuy);
    rig.service.script.Restore("music.GetMusicInfo");
    rig.TapLabel("購入");
    // Only 50 blocks are left, too few to pay 100 twice. The success shows that the server takes
    // this attempt for the first one.
    rig.TapLabel("購入する");
    EXPECT_TRUE(rig.Shows("パックを購入しました"));
    EXPECT_EQ(rig.TextAt("Header/Bar/Blocks/Count"), "50");
}

TEST_F(StoreFlowTest, ARefusalThatShowsTheGameOutOfDateBringsItUpToDate) {
    // The pack is given on the server behind the game's back, so the store still offers it.
    rig.service.Change([](Server::World& world) { world.players.back().packs.insert(3); });
    AskToBuy("冬の便りパック");
    rig.TapLabel("購入する");
    EXPECT_TRUE(rig.Shows(Server::Refusals::kAlreadyOwned.message));
    // The refusal is followed by a refresh like any other answer, and the pack leaves the list.
    EXPECT_THAT(Rows(), ElementsAre(2, 4, 5));
}

TEST_F(StoreFlowTest, APriceThatChangedMeanwhileIsShownAfterTheRefusalAndCanBePaid) {
    rig.service.script.Answer("music.GetPackInfo", R"({"pack_info": {"pack_info_list": [{"pack_id": 3,
        "price": 1, "zblock_flg": 3, "disp_pack_name": "冬の便りパック", "pack_name": "冬"}]}})");
    // The game now holds a price of 1, while the restored server asks 100. The purchase sends the
    // 1 and is refused instead of being charged at the higher price.
    rig.Await(MusicPackRecords::Reset());
    rig.service.script.Restore("music.GetPackInfo");
    AskToBuy("冬の便りパック");
    EXPECT_EQ(rig.TextAt("Buy/Window/Body/Cost/Sum/Value"), "1");
    rig.TapLabel("購入する");
    EXPECT_TRUE(rig.Shows(Server::Refusals::kPriceChanged.message));
    rig.TapLabel("OK");
    EXPECT_EQ(rig.TextAt("Canvas/Pages/Page/Card/Price/Count"), "100");
    // The scripted list held pack 3 alone, so four rows prove that the refresh brought the full
    // list back.
    EXPECT_THAT(Rows(), ElementsAre(2, 3, 4, 5));

    rig.TapLabel("購入");
    EXPECT_EQ(rig.TextAt("Buy/Window/Body/Cost/Sum/Value"), "100");
    rig.TapLabel("購入する");
    EXPECT_TRUE(rig.Shows("パックを購入しました"));
}

TEST_F(StoreFlowTest, APackThatWasWithdrawnMeanwhileIsRefusedAtEachTry) {
    rig.TapLabel("冬の便りパック");
    rig.service.script.Answer("music.GetPackInfo", R"({"pack_info": {"pack_info_list": []}})");
    rig.service.script.Refuse(kBuy);
    // The first refusal already empties the list through its refresh. The open page keeps its
    // pack, so the second round can ask again and must get the same answer.
    for (int attempt = 0; attempt < 2; ++attempt) {
        rig.TapLabel("購入");
        rig.TapLabel("購入する");
        EXPECT_TRUE(rig.Shows(Server::Refusals::kNotOffered.message));
        rig.TapLabel("OK");
    }
    EXPECT_THAT(Rows(), testing::IsEmpty());
}

TEST_F(StoreFlowTest, TheQuestionTellsThePriceAndTheBlocksThatCanPayIt) {
    // The two amounts differ from each other and from the prices below, so finding the figure on
    // the screen tells which row is visible.
    rig.ChangePlayer([](Server::Player& player) { player.items = {{kFreeBlock, 120}, {kPaidBlock, 30}}; });
    constexpr std::string_view kPaid = "Buy/Window/Body/Cost/Held/Paid",
                               kFree = "Buy/Window/Body/Cost/Held/Free";
    const std::tuple<const char*, const char*, bool, bool> cases[] = {{"夜ふかしパック", "200", true, true},
                                                                      {"休日パック", "150", false, true},
                                                                      {"挑戦者パック", "250", true, false}};
    for (const auto& [pack, price, takesPaid, takesFree] : cases) {
        AskToBuy(pack);
        EXPECT_EQ(rig.TextAt("Buy/Window/Body/Cost/Sum/Value"), price);
        EXPECT_EQ(std::pair(rig.IsShown(kPaid), rig.IsShown(kFree)), std::pair(takesPaid, takesFree)) << pack;
        EXPECT_EQ(rig.Shows("30"), takesPaid);
        EXPECT_EQ(rig.Shows("120"), takesFree);
        rig.Shoot(fmt::format("question-{}", price));
        rig.TapLabel("やめる");
        rig.Tap("Canvas/Back");
    }
}

TEST_F(StoreFlowTest, AnOpenQuestionFollowsThePurse) {
    AskToBuy("冬の便りパック");
    // The purse changes while the question is open, and the popup has to rewrite its counts
    // without being opened again.
    rig.ChangePlayer([](Server::Player& player) { player.items = {{kFreeBlock, 50}}; });
    EXPECT_EQ(rig.TextAt("Buy/Window/Body/Cost/Held/Free/Value"), "50");
}

TEST_F(StoreFlowTest, APopupThatWasJustDeclinedBuysNothing) {
    AskToBuy("冬の便りパック");
    // Both hands act together, the first on cancel and the second on accept. The decline wins, and
    // no request may go out.
    Hand(1).Tap("Buy/Window/Buttons/Cancel");
    rig.Play(Hand(2).Tap("Buy/Window/Buttons/Accept"));
    EXPECT_TRUE(rig.service.script.Sent(kBuy).empty());
}

TEST_F(StoreFlowTest, APreviewThatCannotBeFetchedSaysSo) {
    rig.TapLabel("挑戦者パック");
    // The service stops only once the page is open, so the preview is the one thing that fails.
    rig.service.Stop();
    rig.TapLabel("Thorn Citadel");
    rig.Until([&] { return rig.Shows("試聴を再生できませんでした"); });
    // The failed fetch is also reported as an error that names the clip, and the test collects it
    // here.
    EXPECT_THAT(rig.TakeErrors(), ElementsAre(testing::HasSubstr("12_preview")));
    rig.Settle();
    rig.TapLabel("OK");
    EXPECT_TRUE(IsFree(rig));
}

TEST_F(StoreFlowTest, LongNamesFitOnATallScreen) {
    const std::string name = "とても長い名前の、四季をめぐる夜の庭のスペシャルセレクションパック 第二集";
    // The list of charts holds a value that the game does not know. The song must still appear on
    // the page under its title.
    rig.service.script.Answer("music.GetPackInfo", R"({"pack_info": {"pack_info_list": [{
        "pack_id": 9, "price": 99999, "zblock_flg": 1, "category": [1], "recommended_pack": [],
        "music_list": [{"music_id": 11, "fumen_list": ["unknown"]}], "disp_pack_name": ")" +
                                                       name + R"("}]}})");
    rig.RefreshRecords();
    rig.Resize(2400);
    // `SetUp` has opened the store at the usual size, so it is opened again for the new records
    // and the tall screen.
    rig.Open(Request::StoreCommand{});
    rig.Shoot("tall-list");
    rig.TapLabel(name);
    EXPECT_TRUE(rig.Shows("Paper Boat Shuffle"));
    rig.Shoot("tall-page");
    rig.TapLabel("購入");
    rig.Shoot("tall-buy");
}

}  // namespace
}  // namespace Zentile
