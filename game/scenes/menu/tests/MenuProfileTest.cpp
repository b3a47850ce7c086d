/*
 * Checks the profile card, the item panels with their detail window, and the renaming of the
 * player. Tests seed the player on the simulated service or script a reply, open a page, and read
 * texts by their path in the scene. The rename tests also compare the page with what the service
 * stored, and look at a lost reply and at maintenance. Where data changes behind the game's back
 * before a page opens, the records are refreshed first.
 */
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "records/songs/FumenRecords.h"
#include "scenes/menu/profile/ItemPanel.h"
#include "scenes/menu/testing/MenuRig.h"
#include "startup/testing/Outage.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

// A string with a trailing slash, so that the name of a part can be appended with `+`.
const std::string kCard = "Canvas/Pages/Profile/Card/";
constexpr const char* kNameField = "Rename/Window/Body/Field";
constexpr const char* kRefusal = "Rename/Window/Body/Notes/Refusal";
constexpr int kTea = 5;

TEST(MenuProfileTest, TheCountdownRunsUntilTheGaugeIsFull) {
    MenuRig rig;
    // Taken from the service's clock, so that the stamina's time stamp agrees with the time the
    // service reckons with.
    const auto now = rig.service.clock.UtcNow().UnixSeconds();
    rig.ChangePlayer([&](Server::Player& player) {
        player.experience = 40;
        // One point short of the 50 that fill the gauge, so a single recovery ends the countdown.
        player.stamina = {49, now};
    });
    rig.OpenPage(MenuType::Profile);
    EXPECT_EQ(rig.TextAt(kCard + "Id"), rig.PlayerId());
    EXPECT_EQ(rig.TextAt(kCard + "Experience/Count"), "40/100");
    EXPECT_EQ(rig.TextAt(kCard + "Stamina/Count"), "49/50");
    // Only the tens of the seconds are given, so anything from 00:50 to 00:59 matches and the time
    // spent on opening the page does no harm.
    EXPECT_TRUE(rig.Shows("次の回復まで 00:5"));
    rig.Shoot("profile-recovering");

    rig.SkipTime(30);
    // Gives the page frames in which to write the new time. About 29 of the 60 seconds are then
    // left, which fits "00:2".
    rig.Wait(0.6);
    EXPECT_TRUE(rig.Shows("次の回復まで 00:2"));
    rig.SkipTime(30);
    rig.Wait(0.6);
    EXPECT_EQ(rig.TextAt(kCard + "Stamina/Count"), "50/50");
    EXPECT_FALSE(rig.Shows("次の回復まで"));
    EXPECT_TRUE(rig.IsShown(kCard + "Stamina/Max"));
}

TEST(MenuProfileTest, TheHighestLevelHasNoExperienceToCount) {
    MenuRig rig({.player = [](Server::Player& player) {
        // Ten characters, the longest name that is kept, as the rename test shows. With the large
        // counts below it puts the layout under strain.
        player.name = "あいうえおかきくけこ";
        player.level = 30;
        for (int item = 1; item <= 11; ++item) player.items[item] = 9'999'999;
    }});
    rig.Resize();
    rig.OpenPage(MenuType::Profile);
    EXPECT_TRUE(rig.IsShown(kCard + "Experience/Cap"));
    EXPECT_EQ(rig.TextAt(kCard + "Experience/Count"), "");
    rig.Shoot("profile-highest-tall");
}

TEST(MenuProfileTest, ACurrencyShowsItsTwoKindsAndAnItemItsCount) {
    // Items 1 and 2 are the paid and the free kind of one currency and share a panel: 30 + 150 =
    // 180. Item 6 has a count of 0 and gets no panel, so two remain.
    MenuRig rig(
        {.player = [](Server::Player& player) { player.items = {{1, 30}, {2, 150}, {kTea, 2}, {6, 0}}; }});
    rig.OpenPage(MenuType::Item);
    const auto panels = rig.FindAll<ItemPanel>();
    // Asserted, not just expected, because the lines below index the panels.
    ASSERT_EQ(panels.size(), 2u);
    EXPECT_EQ(panels[0]->Count(), 180);

    rig.Tap(panels[0]->GetObject());
    EXPECT_EQ(rig.TextAt("ItemDetail/Window/Body/Charge/Paid/Count"), "30");
    EXPECT_EQ(rig.TextAt("ItemDetail/Window/Body/Charge/Free/Count"), "150");
    EXPECT_FALSE(rig.Shows("所持数"));
    rig.Shoot("item-currency");
    rig.PressBack();
    // Closing the detail window must also take the selection off the panel that opened it.
    EXPECT_FALSE(panels[0]->IsSelected());

    rig.Tap(panels[1]->GetObject());
    EXPECT_EQ(rig.TextAt("ItemDetail/Window/Body/Normal/Count"), "2");
    EXPECT_FALSE(rig.Shows("有償"));
    rig.Shoot("item-tea");
    rig.TapLabel("閉じる");
    EXPECT_FALSE(rig.IsShown("ItemDetail"));
}

TEST(MenuProfileTest, AnItemThatRunsOutSaysWhen) {
    MenuRig rig;
    const DateTime deadline = *DateTimeConverter::Parse("2031-03-04 05:06");
    // A genuine reply serves as the base, so that only the item list has to be made up and the
    // other fields keep a valid form.
    nlohmann::json profile =
        rig.service.Command("user.GetSelfProfile", nlohmann::json::object(), rig.AddPlayer("ゼン").session);
    // The two entries for tea stay apart because only one has a deadline, and the unknown item 999
    // is left out, hence two panels.
    profile["item_list"] = {{{"item_id", kTea}, {"count", 1}, {"deadline", deadline.UnixSeconds()}},
                            {{"item_id", kTea}, {"count", 4}, {"deadline", -1}},
                            {{"item_id", 999}, {"count", 1}, {"deadline", -1}}};
    rig.service.script.Answer("user.GetSelfProfile", profile.dump());
    rig.RefreshRecords();
    rig.OpenPage(MenuType::Profile);

    EXPECT_EQ(rig.FindAll<ItemPanel>().size(), 2u);
    // Exactly one text may end this way: a deadline of -1 means none and must not be written out.
    EXPECT_THAT(rig.Texts(), testing::Contains(testing::EndsWith(" まで")).Times(1));
    EXPECT_TRUE(rig.Shows("03/04 05:06 まで"));
    rig.Shoot("item-deadline");
}

TEST(MenuProfileTest, ANameIsRefusedAndAnotherTaken) {
    MenuRig rig;
    rig.OpenPage(MenuType::Profile);
    rig.Tap(kCard + "Edit");
    rig.Shoot("rename");
    rig.TapLabel("変更する");
    EXPECT_TRUE(rig.IsShown(kRefusal));
    rig.Shoot("rename-refused");

    // Twelve characters are typed, of which the first ten are stored.
    rig.Type(kNameField, "いろはにほへとちりぬるを");
    rig.TapLabel("変更する");
    EXPECT_EQ(rig.StoredPlayer().name, "いろはにほへとちりぬ");
    EXPECT_FALSE(rig.IsShown(kRefusal));
    rig.Shoot("rename-done");
    rig.TapLabel("OK");
    EXPECT_FALSE(rig.Find<Button>("Rename/Window/Buttons/Set").IsInteractableItself());

    rig.PressBack();
    EXPECT_EQ(rig.TextAt(kCard + "Name"), "いろはにほへとちりぬ");
    EXPECT_TRUE(IsFree(rig));
}

TEST(MenuProfileTest, ThePlayersOwnChartsCarryTheNewNameAtOnce) {
    MenuRig rig;
    rig.service.Change([id = rig.PlayerId()](Server::World& world) {
        // Makes the player the author of a chart and puts that chart on the player's own list,
        // where its author's name is read at the end.
        world.lab.front().author = id;
        world.players.back().myList[world.lab.front().id] = 1;
    });
    rig.RefreshRecords();
    rig.OpenPage(MenuType::Profile);
    rig.Tap(kCard + "Edit");
    rig.Type(kNameField, "みか");
    rig.TapLabel("変更する");
    // The records are not refreshed after the rename, so the rename itself has to update the name
    // in charts already loaded.
    EXPECT_EQ(FumenRecords::MyList()->at(0)->AuthorName, "みか");
}

TEST(MenuProfileTest, ANewNameWhoseReplyIsLostIsShownOnceItIsKnown) {
    MenuRig rig;
    rig.OpenPage(MenuType::Profile);
    rig.Tap(kCard + "Edit");
    // The service takes the name but its reply is lost. The card can show it because the profile
    // can still be read.
    rig.service.script.LoseReply("user.SetUserName");
    rig.Type(kNameField, "みか");
    rig.TapLabel("変更する");
    rig.TapLabel("OK");
    EXPECT_EQ(rig.TextAt(kCard + "Name"), "みか");

    // Now the profile cannot be read either, so the outcome stays unknown and the refusal shows.
    rig.service.script.LeaveUnanswered("user.GetSelfProfile");
    rig.Type(kNameField, "ゆき");
    rig.TapLabel("変更する");
    EXPECT_TRUE(rig.IsShown(kRefusal));
    rig.service.script.Restore("user.GetSelfProfile");
    // Nothing is tapped from here on: the page has to find out by itself that the name was taken,
    // and withdraw the refusal.
    rig.Wait(11);
    EXPECT_FALSE(rig.IsShown(kRefusal));
    EXPECT_EQ(rig.TextAt(kCard + "Name"), "ゆき");
}

TEST(MenuProfileTest, MaintenanceDuringARenameReachesThePage) {
    MenuRig rig;
    rig.OpenPage(MenuType::Profile);
    rig.service.script.Refuse("user.SetUserName", Server::Refusals::kMaintenance);
    rig.Tap(kCard + "Edit");
    // No name is typed. The untouched field is submitted too, so the command is sent and meets the
    // scripted maintenance.
    rig.TapLabel("変更する");
    EXPECT_TRUE(rig.Shows("メンテナンス中"));
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.HasRebooted());
}

}  // namespace

}  // namespace Zentile::Testing
