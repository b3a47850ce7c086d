/*
 * Drives the menu's present page through a simulated game and service. A test seeds the player's
 * presents, opens the page, taps rows or labels, and then checks the texts on screen, the items on
 * the receipt and sometimes the commands that reached the service. Failures are scripted per
 * command, so the receipt and the reload of the box that follows it can fail separately. The last
 * two tests cover a service that is down or under maintenance before the page opens.
 */
#include <gmock/gmock.h>

#include "scenes/menu/present/PresentPanel.h"
#include "scenes/menu/profile/ItemPanel.h"
#include "scenes/menu/testing/MenuRig.h"
#include "startup/testing/Outage.h"
#include "ui/card/ItemShelf.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

using testing::ElementsAre;

// These names serve both to compare recorded requests and to choose the command whose reply a
// script spoils.
constexpr const char* kReceive = "present.ReceivePresent";
constexpr const char* kBox = "present.GetPresentBoxStatus";

// Rows count from 0 in the order in which the panels are found. A row that is absent throws from
// `at`, and the part has to exist because the result of `Find` is dereferenced at once.
Object& PartOfRow(int row, std::string_view part) {
    return *Screen::FindAll<PresentPanel>().at(row)->GetObject().Find(part);
}

/// What the cards in the message read.
std::vector<std::string> ItemsReceived(SceneRig& rig) {
    // Names and counts alternate in tree order, so one item yields two words, such as "コイン" and
    // "×12,000".
    std::vector<std::string> words;
    for (const auto& text : rig.Find<ItemShelf>().GetObject().GetAllInTree<Text>())
        words.push_back(text->GetText());
    return words;
}

// Leaves exactly three presents: two of the default ones and one of 12,000 coins that has no
// description. It expects the default player to have at least one present, whose deadline the new
// one shares.
void AddPresentWithoutDescription(Server::Player& player) {
    player.presents.resize(2);  // The welcome tickets.
    // The new present is built in full, with the deadline read from `at(0)`, before the vector
    // grows and may move its elements.
    player.presents.push_back({.id = 100,
                               .title = "とても長い名前のついた、特別な記念日のプレゼント",
                               .content = {4, 12'000},
                               .expiresAt = player.presents.at(0).expiresAt});
}

TEST(MenuPresentTest, OneIsReceivedAndThenAll) {
    MenuRig rig({.player = AddPresentWithoutDescription});
    rig.OpenPage(MenuType::Present);
    const std::size_t itemsBefore = rig.FindAll<ItemPanel>().size();
    rig.Shoot("presents");
    rig.TapLabel("受け取り履歴");
    EXPECT_TRUE(rig.Shows("履歴はありません"));
    EXPECT_FALSE(rig.Shows("すべて受け取る"));
    rig.TapLabel("未受け取り");
    // Empties the record, so that the list checked further down holds only what the receipts sent.
    rig.service.TakeRequests();

    rig.Tap(PartOfRow(0, "Receive"));
    EXPECT_TRUE(rig.Shows("プレゼントを受け取りました。"));
    EXPECT_THAT(ItemsReceived(rig), ElementsAre("1回チケット", "×1"));
    rig.Shoot("present-receipt");
    rig.TapLabel("OK");
    rig.TapLabel("すべて受け取る");
    EXPECT_THAT(ItemsReceived(rig), ElementsAre("ピックアップチケット", "×1", "コイン", "×12,000"));
    rig.Shoot("present-receipt-of-all");
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.Shows("プレゼントは届いていません"));
    rig.Shoot("presents-empty");
    // With nothing left to receive, this tap must send nothing: the list below has one group of
    // three commands for the single receipt and one for the receipt of all, but no third.
    rig.TapLabel("すべて受け取る");

    EXPECT_THAT(rig.service.TakeRequests(),
                ElementsAre(kReceive, kBox, "user.GetSelfProfile", kReceive, kBox, "user.GetSelfProfile"));
    // Three presents are received, yet only two panels are added to those counted before.
    EXPECT_EQ(rig.FindAll<ItemPanel>().size(), itemsBefore + 2);
    rig.TapLabel("受け取り履歴");
    EXPECT_THAT(rig.Texts(), testing::Contains("受け取り済み").Times(3));
    EXPECT_FALSE(rig.Shows("受け取る"));
    rig.Shoot("presents-received");
}

TEST(MenuPresentTest, APresentWithoutADescriptionDoesNotShowAnothers) {
    MenuRig rig({.player = AddPresentWithoutDescription});
    rig.OpenPage(MenuType::Present);
    // A present that has a description is opened first, so that its text would be there to
    // reappear if the next present wrongly opened the window.
    rig.Tap(PartOfRow(1, "Information"));
    EXPECT_TRUE(rig.Shows("はじめての方への贈り物です。"));
    rig.Shoot("present-description");
    rig.PressBack();

    // The row is found by its count, which the page writes as "12000" while the receipt writes
    // "×12,000".
    rig.Tap(*rig.Labelled("12000").Parent()->Find("Information"));
    EXPECT_FALSE(rig.IsShown("Description"));
}

TEST(MenuPresentTest, WhatHadExpiredIsToldApartFromWhatCame) {
    MenuRig rig({.player = [](Server::Player& player) {
        AddPresentWithoutDescription(player);
        player.presents.back().expiresAt -= Server::kDay;
    }});
    rig.OpenPage(MenuType::Present);
    // The skip has to land between the two deadlines. If the tickets last 30 days, the coins,
    // which end a day sooner, are gone after 29, and 29.5 lies between.
    rig.SkipTime(29.5 * Server::kDay);
    rig.TapLabel("すべて受け取る");
    EXPECT_TRUE(rig.Shows("受け取りました。"));
    // The shelf lists only what came. The expired coins appear in the message's text instead.
    EXPECT_THAT(ItemsReceived(rig), ElementsAre("1回チケット", "×1", "ピックアップチケット", "×1"));
    EXPECT_TRUE(rig.Shows("期限が切れていました。\nコイン ×12,000"));
    rig.Shoot("present-expired");
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.Shows("プレゼントは届いていません"));
}

TEST(MenuPresentTest, TheReceiptOfEveryKindOfItemFitsOnTheScreen) {
    MenuRig rig({.player = [](Server::Player& player) {
        // Copied before the list is cleared, since the present it is read from is gone afterwards.
        const Server::Seconds limit = player.presents.at(0).expiresAt;
        player.presents.clear();
        // Items 2 to 12 are added once per deadline, which makes 22 presents with the ids 1 to 22.
        // After 29.5 days, 11 of them can still be received and 11 have expired, so both parts of
        // the receipt are at their longest.
        for (const Server::Seconds expiresAt : {limit, limit - Server::kDay}) {
            for (int item = 2; item <= 12; ++item) {
                const int id = static_cast<int>(player.presents.size()) + 1;
                player.presents.push_back({.id = id, .content = {item, 1}, .expiresAt = expiresAt});
            }
        }
    }});
    rig.OpenPage(MenuType::Present);
    rig.SkipTime(29.5 * Server::kDay);
    rig.TapLabel("すべて受け取る");
    rig.Shoot("present-receipt-of-every-kind");
    EXPECT_LT(rig.Find<Rect>("Receipt/Window").Size().y, 1800);
}

TEST(MenuPresentTest, APresentThatExpiredOnThePageIsToldAndTakenAway) {
    MenuRig rig({.player = [](Server::Player& player) { player.presents.resize(1); }});
    rig.OpenPage(MenuType::Present);
    // Time passes with the page already open, so the row is still there to be tapped although its
    // present has run out.
    rig.SkipTime(30 * Server::kDay);
    rig.Tap(PartOfRow(0, "Receive"));
    EXPECT_TRUE(rig.Shows("期限が切れていました。"));
    EXPECT_FALSE(rig.Shows("受け取りました。"));
    rig.Shoot("present-only-expired");
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.Shows("プレゼントは届いていません"));
}

TEST(MenuPresentTest, AFailedReceiptLeavesTheTruthOnThePageAndMaintenanceReboots) {
    MenuRig rig;
    rig.OpenPage(MenuType::Present);
    rig.service.TakeRequests();
    rig.service.script.Refuse(kReceive, Server::Refusals::kLimitReached);
    rig.Tap(PartOfRow(0, "Receive"));
    EXPECT_TRUE(rig.Shows("プレゼントを受け取れませんでした。\n上限に達しています。"));
    rig.Shoot("present-refused");
    rig.TapLabel("OK");
    // A refused receipt is followed by the same reload of box and profile as a successful one, so
    // the page shows what the service holds.
    EXPECT_THAT(rig.service.TakeRequests(), ElementsAre(kReceive, kBox, "user.GetSelfProfile"));
    EXPECT_TRUE(IsFree(rig));

    // Compares whole texts, so "すべて受け取る" is not counted, only the label of a single present.
    const auto waiting = [&] { return std::ranges::count(rig.Texts(), "受け取る"); };
    const auto before = waiting();
    // Here the receipt counts although its reply is lost: success is told and one present fewer
    // waits.
    rig.service.script.LoseReply(kReceive);
    rig.Tap(PartOfRow(0, "Receive"));
    EXPECT_TRUE(rig.Shows("プレゼントを受け取りました。"));
    rig.TapLabel("OK");
    EXPECT_EQ(waiting(), before - 1);
    // Clearing the time of receipt makes presents wait again on the service's side, and the open
    // page has to follow.
    rig.ChangePlayer([](Server::Player& player) {
        for (Server::Present& present : player.presents) present.receivedAt = 0;
    });
    EXPECT_EQ(waiting(), before);
    rig.Tap(PartOfRow(0, "Receive"));
    rig.TapLabel("OK");
    EXPECT_EQ(waiting(), before - 1) << "one that was put back can be received again";

    // Unlike a lost reply, a command left unanswered changes nothing, so the count of waiting
    // presents stays the same.
    rig.service.script.LeaveUnanswered(kReceive);
    rig.TapLabel("すべて受け取る");
    EXPECT_TRUE(rig.Shows("通信に失敗しました。"));
    rig.TapLabel("OK");
    EXPECT_EQ(waiting(), before - 1);

    rig.service.script.Refuse(kReceive, Server::Refusals::kMaintenance);
    rig.TapLabel("すべて受け取る");
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.HasRebooted());
}

TEST(MenuPresentTest, AfterAReceiptInDoubtTheNextShowsOnlyWhatItBrought) {
    MenuRig rig({.player = AddPresentWithoutDescription});
    rig.OpenPage(MenuType::Present);
    // With the reply to the receipt and that of the box both lost, the page cannot learn whether
    // the first ticket came.
    for (const char* command : {kReceive, kBox}) rig.service.script.LoseReply(command);
    rig.Tap(PartOfRow(0, "Receive"));
    rig.TapLabel("OK");
    for (const char* command : {kReceive, kBox}) rig.service.script.Restore(command);
    rig.TapLabel("すべて受け取る");
    // The first ticket arrived during the doubt and must not be listed again, so only the other
    // two presents appear.
    EXPECT_THAT(ItemsReceived(rig), ElementsAre("ピックアップチケット", "×1", "コイン", "×12,000"));
}

TEST(MenuPresentTest, WhatWasReceivedBeforeTheLineWentIsNotToldAsReceivedAgain) {
    MenuRig rig;
    rig.OpenPage(MenuType::Present);
    // Only the reload of the box fails. The receipt itself is answered, so success is told while
    // the row stays on the page.
    During(rig, Outage::NoAnswer, kBox, [&] { rig.Tap(PartOfRow(0, "Receive")); });
    EXPECT_TRUE(rig.Shows("プレゼントを受け取りました。"));
    rig.TapLabel("OK");
    // Taps the stale row. The service has nothing left to give for it, which must be told as such
    // and not as a second receipt.
    rig.Tap(PartOfRow(0, "Receive"));
    EXPECT_FALSE(rig.Shows("プレゼントを受け取りました。"));
    EXPECT_TRUE(rig.Shows("受け取れるものがありません。"));
}

TEST(MenuPresentTest, TheShutterStaysUntilTheServiceIsBack) {
    MenuRig rig;
    rig.service.Stop();
    rig.OpenPage(MenuType::Present);
    rig.Shoot("presents-unreachable");
    // The first OK leads only to the page's own message, while the shutter stays. The OK after the
    // restart is the one that gets the page loaded.
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.Shows("プレゼントボックスを読み込めませんでした。"));
    EXPECT_TRUE(rig.IsShown("Overlays/Shutter"));

    rig.service.Restart();
    rig.TapLabel("OK");
    EXPECT_FALSE(rig.IsShown("Overlays/Shutter"));
    EXPECT_TRUE(rig.Shows("ようこそ"));
}

TEST(MenuPresentTest, MaintenanceAtTheStartIsToldOverTheShutter) {
    MenuRig rig;
    // The fault is set before the page opens, so the very first loading meets it. The page opened
    // here is another than that of presents.
    rig.service.SetFault(Server::Fault::Maintenance);
    rig.OpenPage(MenuType::Friend);
    EXPECT_TRUE(rig.Shows("メンテナンス中"));
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.HasRebooted());
}

}  // namespace

}  // namespace Zentile::Testing
