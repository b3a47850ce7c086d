/*
 * Plays the whole offer through a scene with a scripted server: `Offer` starts it, taps on rows
 * and buttons drive it, and the shown texts, the records and the sent requests are checked. zBlock
 * is row 0, and the tea or dango is row 1. One use of zBlock costs 10 and restores 50, and one tea
 * restores 20; the numbers in the tests build on this.
 */
#include <gmock/gmock.h>

#include "engine/content/Resources.h"
#include "records/player/PlayerProperty.h"
#include "shared/stamina/StaminaRecovery.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

using testing::IsEmpty;

constexpr int kZBlock = 2;
constexpr int kTea = 5;
constexpr int kDango = 6;
constexpr std::string_view kScene = R"(
- {name: StaminaAlert, template: Stamina/Alert.template, StaminaAlertPopup: {focusHierarchy: Overlays}}
- {name: Recovery, template: Stamina/Result.template, RecoveryResultPopup: {focusHierarchy: Overlays}}
- {name: Overlays, template: Ui/Overlays.template}
)";

/// A player without stamina, who holds 150 zBlock and two cups of tea.
class StaminaRecoveryTest : public testing::Test {
protected:
    StaminaRecoveryTest() { rig.OpenText(kScene); }

    Task<RecoveryStaminaAction> Offer() {
        // Drops the requests sent so far, so that a test's later look sees only those since this
        // offer.
        rig.service.TakeRequests();
        const EntryPopups popups{rig.Find<NowLoadingPopup>(), rig.Find<MessagePopup>("Overlays/Error")};
        const auto noAnswer = Resources::Get<SimpleMessage>("Messages/NoAnswer.asset");
        const auto offer = OfferRecovery({popups, Alert(), rig.Find<RecoveryResultPopup>(), noAnswer}, 7);
        rig.Settle();
        return offer;
    }

    StaminaAlertPopup& Alert() { return rig.Find<StaminaAlertPopup>(); }
    RecoveryStaminaItemPanel& Row(int index) { return *rig.FindAll<RecoveryStaminaItemPanel>().at(index); }
    void TapIn(int row, std::string_view part) { rig.Tap(*Row(row).GetObject().Find(part)); }

    SceneRig rig{{.player = [](Server::Player& player) { player.stamina.points = 0; }}};
};

TEST_F(StaminaRecoveryTest, AnItemIsPaidByItsIdAndZBlockByItsAbilityDownToTheLast) {
    Alert().SetVisibleAdvertise(true);
    const auto tea = Offer();
    EXPECT_TRUE(rig.Shows("スタミナが 7 足りません。"));
    rig.Shoot("alert");
    TapIn(1, "Use");
    EXPECT_TRUE(rig.Shows("スタミナが 20 回復しました。"));
    rig.Shoot("restored");
    rig.TapLabel("OK");
    EXPECT_EQ(tea.Result(), RecoveryStaminaAction::Item);

    // The first use left one cup and 20 points, so this one ends at 70 points, and 150 zBlock fall
    // to 140.
    Offer();
    EXPECT_EQ(Row(1).Count(), 1);
    TapIn(0, "Use");
    EXPECT_TRUE(rig.Shows("スタミナが 50 回復しました。"));
    EXPECT_EQ(PlayerProperty::Stamina(), 70);
    EXPECT_EQ(PlayerProperty::Count(kZBlock), 140);
    rig.TapLabel("OK");

    // A holding of exactly one use's price must still be usable, and must end at 0.
    rig.ChangePlayer([](Server::Player& player) { player.items[kZBlock] = 10; });
    Offer();
    TapIn(0, "Use");
    EXPECT_EQ(PlayerProperty::Count(kZBlock), 0);
}

TEST_F(StaminaRecoveryTest, AnItemThatRestoresAShareOfTheCapacityPromisesWhatItGives) {
    rig.ChangePlayer([](Server::Player& player) {
        player.level = 3;
        // Only the dango is held, yet two rows follow, as zBlock is listed even at a count of 0.
        player.items = {{kDango, 1}};
    });
    Offer();
    ASSERT_EQ(rig.FindAll<RecoveryStaminaItemPanel>().size(), 2);
    const int promised = Row(1).Recovery();
    rig.Shoot("alert-dango");
    TapIn(1, "Use");
    EXPECT_EQ(promised, 54);
    EXPECT_TRUE(rig.Shows("スタミナが 54 回復しました。"));
}

TEST_F(StaminaRecoveryTest, AFailedItemShowsAMessageAndLeavesNothingOpen) {
    rig.service.script.Refuse("user.RecoveryStamina");
    const auto offer = Offer();
    TapIn(1, "Use");
    EXPECT_TRUE(rig.Shows("通信に失敗しました。"));
    rig.TapLabel("OK");
    EXPECT_FALSE(offer.IsPending());
    EXPECT_THAT(rig.Texts(), IsEmpty());
    // The refresh follows a refusal too, so the profile is asked for after the failed use.
    EXPECT_THAT(rig.service.TakeRequests(),
                testing::ElementsAre("user.RecoveryStamina", "user.GetSelfProfile"));
}

TEST_F(StaminaRecoveryTest, AnItemWhoseReplyIsLostIsToldAsWhatItWas) {
    // The reply is lost but the payment is not: the item's count falls and the stamina rises, so
    // the gain stands in for the reply.
    for (const auto& [row, restored] : {std::pair{0, 50}, {0, 50}, {1, 20}}) {
        Offer();
        rig.service.script.LoseReply("user.RecoveryStamina");
        TapIn(row, "Use");
        EXPECT_TRUE(rig.Shows(fmt::format("スタミナが {} 回復しました。", restored)));
        rig.TapLabel("OK");
    }
    Offer();
    // Here nothing is carried out, so count and stamina stay as they were and the failure shows.
    rig.service.script.LeaveUnanswered("user.RecoveryStamina");
    TapIn(1, "Use");
    EXPECT_TRUE(rig.Shows("通信に失敗しました。"));
    rig.TapLabel("OK");

    // The game shows more stamina than there is, so the refresh does not tell what the item has restored.
    rig.service.Change([](Server::World& world) { world.players.back().stamina.points = 0; });
    // The records still say 120 points from the three uses above, so 50 after the refresh is no
    // gain.
    rig.service.script.LoseReply("user.RecoveryStamina");
    for (const char* outcome : {"通信に失敗しました。", "スタミナが 50 回復しました。"}) {
        Offer();
        TapIn(0, "Use");
        EXPECT_TRUE(rig.Shows(outcome));
        rig.TapLabel("OK");
        rig.service.script.Restore("user.RecoveryStamina");
    }
    EXPECT_EQ(PlayerProperty::Count(kZBlock), 120) << "the second try is not paid again";
}

TEST_F(StaminaRecoveryTest, WhatCannotBeUsedGivesNoAnswerButTheShopDoes) {
    // 9 zBlock are one short of the price, and a tea count of 0 drops its row, which leaves one
    // row.
    rig.ChangePlayer([](Server::Player& player) { player.items = {{kZBlock, 9}, {kTea, 0}}; });
    const auto offer = Offer();
    ASSERT_EQ(rig.FindAll<RecoveryStaminaItemPanel>().size(), 1);
    TapIn(0, "Use");
    // The advert was not made visible in this test, so its button gives no answer.
    rig.Tap("StaminaAlert/Window/Body/Advert");
    EXPECT_TRUE(offer.IsPending());

    TapIn(0, "Shop");
    EXPECT_EQ(offer.Result(), RecoveryStaminaAction::Purchase);
    EXPECT_THAT(rig.Texts(), IsEmpty());
    EXPECT_THAT(rig.service.TakeRequests(), IsEmpty());
}

TEST_F(StaminaRecoveryTest, EveryWayOutAnswersNone) {
    const auto cancelled = Offer();
    rig.TapLabel("閉じる");
    EXPECT_EQ(cancelled.Result(), RecoveryStaminaAction::None);
    const auto left = Offer();
    rig.PressBack();
    EXPECT_EQ(left.Result(), RecoveryStaminaAction::None);
    // The alert is closed by now, so the wait must answer at once.
    EXPECT_EQ(Alert().WaitUntilSelected().Result(), StaminaAlertPopup::Answer{});
}

TEST_F(StaminaRecoveryTest, OnlyAnItemThatExpiresShowsADeadline) {
    rig.Resize();
    Offer();
    EXPECT_FALSE(rig.Shows("まで"));
    // The held items have no deadline, so the date is put straight on the row.
    Row(1).SetDeadline(DateTimeConverter::Parse("2024-03-05 09:07"));
    rig.Settle();
    EXPECT_TRUE(rig.Shows("03/05 09:07 まで"));
    rig.Shoot("alert-deadline-tall");
}

}  // namespace

}  // namespace Zentile::Testing
