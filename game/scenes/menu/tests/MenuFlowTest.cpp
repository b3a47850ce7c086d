/*
 * Opens the menu at each of its pages and follows the ways out of it: the back button, the back
 * key, the link to the home scene and the service's web pages. The rig first passes through other
 * scenes where the history matters, since that history decides where a way back ends. Slow
 * loading, a double tap and a scene that cannot be loaded test that one wish to leave causes one
 * step back, or a reboot if the step fails.
 */
#include <gmock/gmock.h>

#include "core/scene/SceneDeployments.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "engine/task/Waits.h"
#include "scenes/menu/testing/MenuRig.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

using testing::ElementsAre;
using testing::EndsWith;

TEST(MenuFlowTest, EachCommandOpensItsPageAlone) {
    using enum MenuType;
    // Items have no page of their own and share the profile's, which is also the fallback for a
    // value outside the enumeration.
    const std::pair<MenuType, std::string> kPages[] = {{Profile, "Profile"},
                                                       {Item, "Profile"},
                                                       {Friend, "Friend"},
                                                       {Present, "Present"},
                                                       {Notice, "Notice"},
                                                       {VarnexTransit, "Link"},
                                                       {Contact, "Contact"},
                                                       {HowTo, "HowTo"},
                                                       {PolicyCheck, "Policy"},
                                                       {Mission, "Mission"},
                                                       {static_cast<MenuType>(99), "Profile"}};
    MenuRig rig;
    for (const auto& [type, name] : kPages) {
        rig.OpenPage(type);
        // Compares by name, because Profile stands in the table three times and must count as
        // shown for each of those entries.
        for (const auto& [_, other] : kPages)
            EXPECT_EQ(rig.IsShown("Canvas/Pages/" + other), other == name) << name;
        EXPECT_TRUE(rig.IsShown("MenuBar/Bar/Menu/On"));
        rig.Shoot("page-" + name);
        rig.PressBack();
        // The next round opens its page from Home, so going on from another scene would only add
        // failures that follow from this one.
        ASSERT_EQ(rig.CurrentScene(), ActivityScene::Home);
    }
}

TEST(MenuFlowTest, TwoTapsOnBackGoBackOnceAndTheBarFollowsTheMode) {
    MenuRig rig;
    // The Plus home lies before the Lab in the history. The bar must still show the Plus mode when
    // the menu is entered from the Lab.
    rig.PassThrough(Request::HomePlusCommand{});
    rig.PassThrough(Request::LabCommand{});
    rig.Resize();
    rig.OpenPage(MenuType::HowTo);
    EXPECT_TRUE(rig.IsShown("Canvas/Bar/Plus"));
    EXPECT_FALSE(rig.IsShown("Canvas/Bar/Normal"));
    rig.Shoot("page-HowTo-tall");

    const Spot back("Canvas/Back");
    rig.Play(Hand().Hold(back, 0).Hold(back, 0));
    // If both taps counted, the Plus home would follow the Lab in this list.
    EXPECT_THAT(rig.TakeVisits(), ElementsAre(ActivityScene::Lab));
}

TEST(MenuFlowTest, TheBackKeyDuringASlowWayBackGoesNoFurther) {
    struct SlowDisk final : BundleReserver {
        Task<Subscription> Reserve(Baskel::BundlePath) override {
            co_await WaitSeconds(1);
            co_return Subscription();
        }
    };
    MenuRig rig;
    rig.PassThrough(Request::HomeCommand{});
    rig.PassThrough(Request::LabCommand{});
    rig.OpenPage(MenuType::HowTo);
    // Scenes are reserved one at a time, so the way back waits behind this one.
    Services::Provide<BundleReserver>(std::make_shared<SlowDisk>());
    SystemContext::Reserve(ActivityScene::Store);

    // The key comes 0.2 seconds after the tap, while the one-second reservation still holds up the
    // way back. Counted as a second step it would lead past the Lab to Home.
    rig.Play(Hand().Tap("Canvas/Back").Wait(0.2).Back().Wait(1));
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Lab);
}

TEST(MenuFlowTest, TheMissionsPageLeadsHomeWhereTheMissionsAre) {
    MenuRig rig;
    rig.OpenPage(MenuType::Mission);
    rig.TapLabel("ホームへ");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
}

TEST(MenuFlowTest, AWayBackThatFailsReboots) {
    MenuRig rig;
    rig.PassThrough(Request::LabCommand{});
    rig.OpenPage(MenuType::Profile);
    // This program does not have the Lab's components, so the real scene cannot be loaded.
    rig.MakeReal(ActivityScene::Lab);
    rig.Tap("Canvas/Back");
    EXPECT_TRUE(rig.HasRebooted());
}

TEST(MenuFlowTest, ContactAndPoliciesOpenTheServicesPages) {
    MenuRig rig;
    rig.OpenPage(MenuType::PolicyCheck);
    rig.TapLabel("ゲーム内通貨について");
    EXPECT_TRUE(rig.Shows("換金もできません"));
    rig.PressBack();

    rig.OpenPage(MenuType::Contact);
    rig.TapLabel("サポートページを開く");
    EXPECT_TRUE(rig.Shows("窓口はありません"));
    rig.Shoot("contact-web");
}

TEST(MenuFlowTest, TheSupportPageIsToldWhoAsks) {
    Engine::Testing::ScriptedWebView* web = nullptr;
    // The scripted view is provided while the rig is being built, so the pointer is set before the
    // page opens and must be declared ahead of the rig.
    MenuRig rig({.beforeStartUp = [&] { web = &Engine::Testing::ScriptedWebView::Provide(); }});
    rig.OpenPage(MenuType::Contact);
    rig.TapLabel("サポートページを開く");
    EXPECT_THAT(web->loads, ElementsAre(EndsWith("player_id=" + rig.PlayerId())));
}

}  // namespace

}  // namespace Zentile::Testing
