/*
 * Plays the exchange scene by taps and labels and checks what the screen shows, which requests
 * were sent and what the server has stored. A test enters through `Open`, finds an offer by name
 * with `Card` or `ButtonOf`, and runs a whole exchange with `Take`. To bring about a failure or a
 * changed offer, it scripts single server commands through `rig.service.script` before the tap
 * that sends them. The figures rest on a starting purse of 150 free blocks unless a test sets
 * another.
 */
#include <gmock/gmock.h>

#include "engine/stream/FramePoint.h"
#include "records/local/UserOptionContext.h"
#include "records/store/ExchangeRecords.h"
#include "scenes/store/exchange/ExchangeAlertPopup.h"
#include "scenes/store/exchange/ExchangePopup.h"
#include "scenes/store/exchange/PurchaseCard.h"
#include "server/rules/Inventory.h"
#include "startup/testing/Outage.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Zentile::Testing;
using namespace Server::Inventory;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::string_view kExchange = "user.ExchangeItem";
constexpr std::string_view kDetail = "user.ExchangeCoinDetail";
constexpr std::string_view kCoins = "コイン 100枚";
constexpr std::string_view kOwnText = "交換を確認できませんでした";

class PurchaseFlowTest : public testing::Test {
protected:
    void Open(ForwardOptions options = {}) {
        rig.Open(Request::PurchaseCommand{PurchaseMode::Exchange}, options);
    }

    // Throws for an unknown name, so a test with a wrong offer stops with that name in its
    // message.
    PurchaseCard& Card(std::string_view name) {
        for (const auto& card : rig.FindAll<PurchaseCard>()) {
            if (card->Name() == name) return *card;
        }
        throw Error("no card is called " + std::string(name));
    }

    Object& ButtonOf(std::string_view name) { return *Card(name).GetObject().Find("Take"); }

    // Taps the offer, the confirmation and the closing message. A question that follows, such as
    // whether to go where the item is used, is left open for the test to answer.
    void Take(std::string_view name) {
        rig.Tap(ButtonOf(name));
        rig.TapLabel("交換する");
        rig.TapLabel("OK");
    }

    SceneRig rig;
};

TEST_F(PurchaseFlowTest, OpenedFirstItHasHomeBelowIt) {
    Open();
    EXPECT_TRUE(rig.Shows("交換"));
    // No scene was passed on the way here, so going back has to supply Home by itself.
    rig.Await(SystemContext::Back());
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
}

TEST_F(PurchaseFlowTest, TheHeaderDoesNotOpenTheExchangeOverItself) {
    Open();
    rig.Tap("Header/Bar/Coins");
    EXPECT_TRUE(rig.IsShown("Header/CoinPopup"));
    // The coin popup still opens from the header, but here it must come without its button to the
    // shop.
    EXPECT_FALSE(rig.Shows("ショップへ"));
    rig.Shoot("exchange-purse");
}

TEST_F(PurchaseFlowTest, CoinsAreConfirmedByTheirSharesAndLeadBackToTheLottery) {
    rig.ChangePlayer([](Server::Player& player) { player.items = {{kFreeBlock, 3}, {kPaidBlock, 50}}; });
    // The lottery is visited first and kept by `backup`, which is what makes the scene offer the
    // way back to it.
    rig.PassThrough(Request::JukeboxCommand{});
    Open({.backup = true});
    rig.Tap(ButtonOf(kCoins));
    std::vector<std::string> figures;
    for (const char* box : {"Blocks", "Coins"}) {
        for (const char* line : {"Sum", "First", "Second"})
            figures.push_back(rig.TextAt(fmt::format("CoinChange/Window/Body/{}/{}/Value", box, line)));
    }
    // The price is 10 blocks, but only 3 free ones are held, so 7 paid ones make up the rest. The
    // 100 coins are split in the same proportion, 70 to 30.
    EXPECT_THAT(figures, ElementsAre("10", "7", "3", "100", "70", "30"));
    rig.Shoot("exchange-coins");
    rig.TapLabel("交換する");
    rig.Shoot("exchange-done");
    rig.TapLabel("OK");
    EXPECT_EQ(rig.TextAt("Header/Bar/Coins/Count"), "100");
    rig.Shoot("exchange-to-lottery");
    rig.TapLabel("はい");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Jukebox);

    Open();
    Take(kCoins);
    EXPECT_TRUE(IsFree(rig)) << "the lottery is no longer loaded, so nothing is asked";
    // The way back still leads to the lottery, even though it was not kept loaded.
    rig.PressBack();
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Jukebox);
}

TEST_F(PurchaseFlowTest, ALimitedOfferIsTakenUntilItsCardIsDead) {
    constexpr std::string_view kOffer = "ピックアップチケット";
    Open();
    Take(kOffer);
    // The restriction holds what is left and then the limit: one of two exchanges remains after
    // the first.
    EXPECT_EQ(Card(kOffer).PurchaseRestriction(), (PurchaseCard::Restriction{1, 2}));
    Take(kOffer);
    EXPECT_TRUE(rig.Shows("残り 0/2回"));
    // A tap on the used-up card must open nothing. The two requests checked below are those of the
    // two exchanges before it.
    rig.Tap(ButtonOf(kOffer));
    EXPECT_TRUE(IsFree(rig));
    EXPECT_THAT(rig.service.script.Sent(kExchange),
                ElementsAre(R"({"convert_id":5,"count":1})", R"({"convert_id":5,"count":1})"));
    rig.Shoot("exchange");
}

TEST_F(PurchaseFlowTest, ATicketOffersTheWayToWhereItIsUsed) {
    Open();
    rig.Tap(ButtonOf("音楽チケット"));
    rig.Shoot("exchange-item");
    rig.TapLabel("交換する");
    rig.TapLabel("OK");
    rig.Shoot("exchange-to-player");
    rig.TapLabel("はい");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::MusicPlayer);

    UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::ListSelect);
    // A selection that was kept loaded returns with its Extreme difficulty. One that was not kept
    // is opened anew and starts at Basic.
    for (const bool isKept : {false, true}) {
        rig.PassThrough(Request::MusicSelectCommand{.Difficulty = PlayDifficulty::Extreme});
        Open({.backup = isKept});
        Take("スキップチケット 3枚");
        rig.Shoot("exchange-to-selection");
        rig.TapLabel("はい");
        EXPECT_EQ(rig.Arrival<Request::MusicSelectCommand>().Difficulty,
                  isKept ? PlayDifficulty::Extreme : PlayDifficulty::Basic);
    }
}

TEST_F(PurchaseFlowTest, InPlusASkipTicketLeadsToTheSelectionOfTheNormalMode) {
    UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::ListSelect);
    // Home Plus lies below the selection, so the mode has to change on the way and cannot simply
    // be carried over.
    rig.PassThrough(Request::HomePlusCommand{});
    rig.PassThrough(Request::MusicSelectCommand{});
    Open({.backup = true});
    Take("スキップチケット 3枚");
    rig.Shoot("exchange-to-selection-plus");
    rig.TapLabel("はい");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::MusicSelect);
    EXPECT_EQ(SystemContext::CurrentMode(), ActivityMode::Normal);
}

TEST_F(PurchaseFlowTest, ADeclinedConfirmationSendsNothingAndASecondTapIsDropped) {
    Open();
    // Each offer is left once by its decline button and once by the back button, and both must
    // free the screen without a request.
    for (const std::string_view offer : {kCoins, std::string_view("一服のお茶")}) {
        rig.Tap(ButtonOf(offer));
        rig.TapLabel("やめる");
        rig.Tap(ButtonOf(offer));
        rig.PressBack();
        EXPECT_TRUE(IsFree(rig));
    }
    // Two hands tap two offers together. One decline frees the screen afterwards, so only one of
    // the taps may have opened a popup.
    Hand(1).Tap(ButtonOf(kCoins));
    rig.Play(Hand(2).Tap(ButtonOf("一服のお茶")));
    rig.TapLabel("やめる");
    EXPECT_TRUE(IsFree(rig));
    EXPECT_THAT(rig.service.script.Sent(kExchange), IsEmpty());
    rig.Tap("Canvas/Back");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
}

TEST_F(PurchaseFlowTest, EachFailedRequestSaysWhyAndCostsNothing) {
    // The detail is requested by the tap on the coins and the exchange by the confirmation. The
    // outage therefore has to begin before a different tap for each command.
    for (const std::string_view command : {kDetail, kExchange}) {
        Open();
        for (const Outage outage : kOutages) {
            SCOPED_TRACE(fmt::format("{} {}", command, static_cast<int>(outage)));
            // For the exchange the popup must be open before the outage starts, or the request for
            // the detail would be in its way.
            if (command == kExchange) rig.Tap(ButtonOf(kCoins));
            During(rig, outage, command, [&] {
                if (command == kExchange) {
                    rig.TapLabel("交換する");
                } else {
                    rig.Tap(ButtonOf(kCoins));
                }
            });
            EXPECT_TRUE(rig.Shows(MessageOf(outage, kOwnText)));
            rig.TapLabel("OK");
            // Maintenance restarts the game once the message is closed, while the other outages
            // leave the scene ready for the next try.
            EXPECT_TRUE(outage == Outage::Maintenance ? rig.HasRebooted() : IsFree(rig));
        }
    }
    EXPECT_EQ(rig.StoredPlayer().items[kFreeBlock], 150);
}

TEST_F(PurchaseFlowTest, AnExchangeWhoseReplyIsLostIsSeenInThePurseBeforeTheMessage) {
    Open();
    rig.Tap(ButtonOf("ピックアップチケット"));
    // The server carries out the exchange, but the game gets no answer and has to learn the
    // outcome from its refresh.
    rig.service.script.LoseReply(kExchange);
    rig.TapLabel("交換する");
    ASSERT_TRUE(rig.IsShown("Overlays/Error"));
    rig.Shoot("exchange-reply-lost");
    // The ticket costs 30 of the 150 blocks. The header reads 120 while the error is still up, so
    // the purse was refreshed before the message appeared.
    EXPECT_EQ(rig.TextAt("Header/Bar/Blocks/Count"), "120");
    EXPECT_EQ(rig.StoredPlayer().items[kFreeBlock], 120) << "repeated attempts pay once";
    EXPECT_EQ(Card("ピックアップチケット").PurchaseRestriction(), (PurchaseCard::Restriction{1, 2}));
}

TEST_F(PurchaseFlowTest, AnExchangeThatIsTriedAgainAfterAnOutageIsPaidOnceAndTheNextVisitPaysAgain) {
    constexpr std::string_view kTicket = "音楽チケット", kProfile = "user.GetSelfProfile";
    Open();
    rig.Tap(ButtonOf(kTicket));
    rig.service.script.LoseReply(kExchange);
    // With the profile unanswered too, the refresh cannot reveal the exchange either, so the
    // header stays at 150 although the server has taken its 20.
    rig.service.script.LeaveUnanswered(kProfile);
    rig.TapLabel("交換する");
    rig.TapLabel("OK");
    EXPECT_EQ(rig.TextAt("Header/Bar/Blocks/Count"), "150");
    rig.service.script.Restore(kExchange);
    rig.service.script.Restore(kProfile);
    // No tap is needed here: once the server answers again, the purse catches up by itself while
    // the time passes.
    rig.Wait(11);
    EXPECT_EQ(rig.TextAt("Header/Bar/Blocks/Count"), "130");

    Take(kTicket);
    rig.TapLabel("いいえ");
    // The repeat within the same visit counts as the exchange whose outcome was unknown, so the
    // stored purse stays at 130.
    EXPECT_EQ(rig.StoredPlayer().items[kFreeBlock], 130);
    rig.PressBack();
    // A new visit starts a new exchange, which costs 20 again: 130 becomes 110.
    Open();
    Take(kTicket);
    EXPECT_EQ(rig.StoredPlayer().items[kFreeBlock], 110);
}

TEST_F(PurchaseFlowTest, APriceThatChangedMeanwhileIsTheOneThatIsAskedFor) {
    rig.service.script.Answer("item.GetExchangeInfo",
                              R"({"item_info_list": [{"convert_id": 6, "name": "音楽チケット",
        "convert_kind": 2, "cost": [{"item_id": 2, "count": 1}], "converted": [{"item_id": 12, "count": 1}]}]})");
    // The scripted price of 1 has to be in the records before the scene opens, so that the card is
    // built with it.
    rig.RefreshRecords();
    Open();
    EXPECT_EQ(Card("音楽チケット").Price(), "1");
    // The server now asks 20 again while the card still says 1. The tap looks the offer up anew,
    // and the popup must show the newer price.
    rig.service.script.Restore("item.GetExchangeInfo");
    rig.Tap(ButtonOf("音楽チケット"));
    EXPECT_TRUE(rig.Shows("zBlock 20個"));
    EXPECT_TRUE(rig.Shows("所持数 150個"));
}

TEST_F(PurchaseFlowTest, AnOfferThatWasWithdrawnMeanwhileIsSaidToHaveEnded) {
    Open();
    // The list is emptied only after the scene has opened, so the card is still there to be
    // tapped.
    rig.service.script.Answer("item.GetExchangeInfo", R"({"item_info_list": []})");
    rig.Tap(ButtonOf(kCoins));
    EXPECT_TRUE(rig.Shows("この交換は終了しました。"));
    rig.Shoot("exchange-withdrawn");
}

TEST_F(PurchaseFlowTest, TheIconsStayWhileAnOfferIsLookedUp) {
    Open();
    int framesWithoutIcons = 0;
    // The subscription has to live in a variable for as long as frames are counted.
    const Subscription watch = At(FramePoint::BeforeDraw).Subscribe([&] {
        // A sprite at most 1 wide counts as a missing icon. `any_of` gives a bool, so a frame adds
        // one at most, however many cards lack theirs.
        framesWithoutIcons += std::ranges::any_of(rig.FindAll<PurchaseCard>(), [](const auto& card) {
            return card->Icon()->GetSprite()->Size().x <= 1;
        });
    });
    rig.Tap(ButtonOf(kCoins));
    EXPECT_TRUE(rig.IsShown("CoinChange"));
    EXPECT_EQ(framesWithoutIcons, 0);
}

TEST_F(PurchaseFlowTest, APriceThatIsNotToldIsAFailureButNotAnExchangeAndAnUnknownItemHasNoIcon) {
    rig.service.script.Answer("item.GetExchangeInfo", R"({"item_info_list": [
        {"convert_id": 1, "name": "コイン 100枚", "convert_kind": 1, "cost": [], "converted": []},
        {"convert_id": 2, "name": "謎", "convert_kind": 2, "converted": [{"item_id": 99, "count": 1}],
         "cost": [{"item_id": 2, "count": 12345}, {"item_id": 1, "count": 5}]}]})");
    rig.RefreshRecords();
    Open();
    // The detail comes back as valid JSON without content, which has to end in the error message
    // and not in a popup without a price.
    rig.service.script.Answer(kDetail, "null");
    rig.Tap(ButtonOf(kCoins));
    EXPECT_TRUE(rig.IsShown("Overlays/Error"));
    rig.TapLabel("OK");

    // The card shows only the first of the two costs, while the popup adds them up: 12345 + 5 =
    // 12350.
    EXPECT_EQ(Card("謎").Price(), "12,345");
    rig.Tap(ButtonOf("謎"));
    EXPECT_TRUE(rig.Shows("zBlock 12350個"));
    // An empty object is answer enough for an exchange, so no error may follow.
    rig.service.script.Answer(kExchange, "{}");
    rig.TapLabel("交換する");
    EXPECT_FALSE(rig.IsShown("Overlays/Error"));
    rig.TapLabel("OK");
    EXPECT_TRUE(IsFree(rig));
}

TEST_F(PurchaseFlowTest, LongTextsFitOnATallScreen) {
    const std::string name = "四季をめぐる夜の庭の、期間限定スペシャルスキップチケット 100枚セット";
    // `fmt::format` needs the braces of the JSON doubled. The long name goes in four times, once
    // as the name and three times in the comment.
    rig.service.script.Answer("item.GetExchangeInfo", fmt::format(R"({{"item_info_list": [
        {{"convert_id": 6, "name": "{0}", "comment": "{0}です。{0}です。{0}です。", "convert_kind": 2,
          "limit_num": 1000, "rest_num": 999, "converted": [{{"item_id": 10, "count": 100}}],
          "cost": [{{"item_id": 2, "count": 1234567}}]}}]}})",
                                                                  name));
    rig.RefreshRecords();
    // The new size is set before the scene opens, so the cards and the popup are laid out for the
    // tall screen from the start.
    rig.Resize(2400);
    Open();
    rig.Shoot("exchange-tall");
    rig.Tap(ButtonOf(name));
    rig.Shoot("exchange-tall-item");
    rig.TapLabel("やめる");
    EXPECT_TRUE(IsFree(rig));
}

TEST_F(PurchaseFlowTest, ThePopupsThatNoSceneOpensWork) {
    // The popups are placed in a small tree of their own, with the overlays that the exchange
    // popup names for its result.
    rig.OpenText(R"(
- {name: Overlays, template: Ui/Overlays.template}
- {name: Alert, template: Store/Exchange/Alert.template}
- name: Exchange
  template: Store/Exchange/Exchange.template
  ExchangePopup: {focusHierarchy: Overlays, resultPopup: Overlays/Message})",
                 {"scene_purchase"});
    const Task<bool> alert = rig.Find<ExchangeAlertPopup>().Open();
    rig.Settle();
    rig.Shoot("exchange-alert");
    rig.TapLabel("交換する");
    EXPECT_TRUE(rig.Await(alert));

    const Task<> exchange = rig.Find<ExchangePopup>().Open(ExchangeRecords::ExchangePacks().at(3));
    rig.Settle();
    EXPECT_TRUE(rig.Shows("zBlock ×10\nを使って\nスキップチケット ×3\nと交換しますか？"));
    rig.Shoot("exchange-popup");
    rig.TapLabel("交換する");
    // The task ends only when the result message is closed and not already when the exchange has
    // succeeded.
    EXPECT_TRUE(exchange.IsPending());
    rig.TapLabel("OK");
    EXPECT_FALSE(exchange.IsPending());
    // The offer takes 10 blocks, so 150 becomes 140. The alert before it has cost nothing.
    EXPECT_EQ(rig.StoredPlayer().items[kFreeBlock], 140);
}

}  // namespace
}  // namespace Zentile
