/*
 * Drives the menu bar by taps, holds and the back key, and checks the scene, mode and page that
 * result. The scenes hold the bar, a flow that announces the mode, and a `BackReturn` that shares
 * the lock and focus of `Overlays`. A test enters a scene first, since the fixture starts in the
 * empty `Entry`. As all the menu scenes hold the same roots, a test can go on pressing after each
 * move.
 */
#include "ui/bar/MenuBar.h"

#include "engine/content/Registration.h"
#include "records/local/UserOptionContext.h"
#include "ui/bar/tests/BarsFixture.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using enum ActivityMode;
using enum ActivityScene;
using testing::ElementsAre;
using testing::IsEmpty;

/// Announces the mode, as the flow of each menu scene does.
class BareFlow final : public Component {
    // The bar must be listening before the mode is announced, or neither half would be chosen;
    // hence the start order of a flow.
    int StartOrder() const override { return kFlowStartOrder; }
    void Start() override {
        GetObject().Get<ActivityModeHolder>()->SetCurrentMode(SystemContext::CurrentMode());
    }
};
const Registration<BareFlow> registration;

class MenuBarTest : public BarsFixture {
protected:
    // The `set` part adds an Arcade tile to the popup and names it as `arcadeButton`, so that this
    // optional choice can be tested too.
    MenuBarTest()
        : BarsFixture(R"(
- {name: Flow, ActivityModeHolder: , BareFlow: , BackReturn: {mutex: Overlays, focusHierarchy: Overlays}}
- name: MenuBar
  template: Ui/Bars/MenuBar.template
  MenuBar: {mutex: Overlays, modeHolder: Flow}
  set:
    MenuPopup: {MenuPopup: {arcadeButton: ./Window/Pages/Arcade}}
    MenuPopup/Window/Pages: {children: [{name: Arcade, template: Ui/Bars/MenuTile.template}]}
)") {}

    void Press(const std::string& button) { Tap("MenuBar/Bar/" + button); }

    /// The tabs whose light can be seen.
    static std::vector<std::string> LitTabs() {
        std::vector<std::string> tabs;
        for (const Ref<Rect>& rect : Scenes::FindObject("MenuBar/Bar")->GetAllInTree<Rect>()) {
            // The light is an object named "On" below its tab, so the parent's name tells which
            // tab it is.
            if (rect->GetObject().Name() == "On") tabs.push_back(rect->GetObject().Parent()->Name());
        }
        return tabs;
    }
};

// The steps form one journey, and their order matters. A step presses a button in the half that
// the step before has left showing, so "Normal/Mode" has to come before the Plus tabs, and
// "Plus/Mode" leads back.
TEST_F(MenuBarTest, EachTabLeadsToItsSceneInTheRightModeAndIsLitThere) {
    struct Step {
        std::string button;
        ActivityScene scene;
        ActivityMode mode;
        std::string lit;
    };
    const Step steps[] = {
        {"Normal/Tabs/Home", Home, Normal, "Home"},
        {"Normal/Tabs/Select", AlbumMusicSelect, Normal, "Select"},
        {"Normal/Tabs/Gacha", Jukebox, Normal, "Gacha"},
        {"Normal/Tabs/Shop", Purchase, Normal, "Shop"},
        {"Normal/Tabs/MusicPlayer", MusicPlayer, Normal, "MusicPlayer"},
        {"Normal/Tabs/Lab", Lab, Normal, "Lab"},
        {"Normal/Mode", MusicSelect, Plus, "Select"},
        {"Plus/Tabs/Home", HomePlus, Plus, "Home"},
        {"Plus/Tabs/Shop", Store, Plus, "Shop"},
        {"Plus/Tabs/Lab", Lab, Plus, "Lab"},
        {"Plus/Tabs/Select", MusicSelect, Plus, "Select"},
        {"Plus/Mode", Home, Normal, "Home"},
    };
    // The style decides where the Select tab leads: `CasualSelect` to `AlbumMusicSelect`, and
    // `ListSelect` further down to `MusicSelect`.
    UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::CasualSelect);
    Enter(Event);
    EXPECT_THAT(LitTabs(), IsEmpty());
    for (const Step& step : steps) {
        Press(step.button);
        ASSERT_EQ(CurrentScene(), step.scene) << step.button;
        EXPECT_EQ(SystemContext::CurrentMode(), step.mode) << step.button;
        EXPECT_THAT(LitTabs(), ElementsAre(step.lit)) << step.button;
    }

    // The last step ended in `Home`, so this press asks for the present scene and must start no
    // load.
    departures = 0;
    Press("Normal/Tabs/Home");
    EXPECT_EQ(departures, 0);
    UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::ListSelect);
    Press("Normal/Tabs/Select");
    EXPECT_EQ(CurrentScene(), MusicSelect);
}

TEST_F(MenuBarTest, EachChoiceOfThePopupsOpensItsPage) {
    const std::pair<std::string, MenuType> pages[] = {{"Present", MenuType::Present},
                                                      {"Profile", MenuType::Profile},
                                                      {"Notice", MenuType::Notice},
                                                      {"Friend", MenuType::Friend},
                                                      {"Mission", MenuType::Mission},
                                                      {"Arcade", MenuType::Profile},
                                                      {"Item", MenuType::Item},
                                                      {"Policy", MenuType::PolicyCheck},
                                                      {"Transfer", MenuType::VarnexTransit},
                                                      {"HowTo", MenuType::HowTo},
                                                      {"Contact", MenuType::Contact}};
    Enter(Home);
    for (const auto& [tile, page] : pages) {
        Press("Menu");
        // Holds in the first round only, as the later rounds start from the `Menu` scene.
        if (CurrentScene() == Home) SavePicture("bar-normal-menu");
        Tap("MenuBar/MenuPopup/Window/Pages/" + tile);
        ASSERT_EQ(CurrentScene(), Menu);
        EXPECT_EQ(SystemContext::CurrentCommand().Arguments<Request::MenuCommand>().Mode, page) << tile;
    }
    EXPECT_THAT(LitTabs(), ElementsAre("Menu"));

    Press("Normal/Setting");
    Tap("MenuBar/SettingPopup/Window/Judge");
    EXPECT_EQ(SystemContext::CurrentCommand().Arguments<Request::SettingCommand>().Mode, SettingType::Judge);
    EXPECT_THAT(LitTabs(), ElementsAre("SettingLight"));

    Enter(HomePlus);
    Press("Plus/Setting");
    SavePicture("bar-plus-settings");
    Tap("MenuBar/PlusSettingPopup/Window/Volume");
    EXPECT_EQ(SystemContext::CurrentCommand().Arguments<Request::SettingCommand>().Mode, SettingType::Volume);
    EXPECT_EQ(SystemContext::CurrentMode(), Plus);
}

TEST_F(MenuBarTest, WhatIsPressedUnderTheLockIsDroppedForGoodAndWorksAfterwards) {
    Enter(Home);
    {
        // The lock lasts to the end of this block, so what follows the block would show a press
        // that had merely been put off.
        const MutexLock lock = Lock();
        Press("Normal/Tabs/Lab");
        Press("Menu");
        Tap("MenuBar/MenuPopup/Window/Pages/Friend");
    }
    auto& popup = app.Find<MenuPopup>("MenuBar/MenuPopup");
    // The test opens the popup itself to read its answer. Had the tap on Friend been kept,
    // `Selected` would be true here, although the popup is closed without a choice.
    const Task<MenuChoice> answer = popup.Open();
    popup.Close();
    EXPECT_FALSE(app.Await(answer).Selected);
    EXPECT_EQ(departures, 0);

    Press("Normal/Tabs/Lab");
    EXPECT_EQ(CurrentScene(), Lab);
}

TEST_F(MenuBarTest, APopupClosesOnATapOutsideOnTheBackKeyAndOnASecondPressHoweverLong) {
    Enter(Home);
    Press("Menu");
    ASSERT_TRUE(IsOpen("MenuBar/MenuPopup"));
    TapOutside();
    EXPECT_FALSE(IsOpen("MenuBar/MenuPopup"));

    Press("Menu");
    app.Play(Hand().Back());
    Settle();
    EXPECT_FALSE(IsOpen("MenuBar/MenuPopup"));

    // The press closes the popup as a press outside it, and the click at the lift must not open it
    // again. After 0.05 seconds the popup may still be closing, while after 1 second it is long
    // gone; the click has to mean `Close` in both cases.
    for (const double seconds : {0.05, 1.0}) {
        Press("Menu");
        ASSERT_TRUE(IsOpen("MenuBar/MenuPopup"));
        app.Play(Hand().Hold("MenuBar/Bar/Menu", seconds));
        Settle();
        EXPECT_FALSE(IsOpen("MenuBar/MenuPopup")) << seconds;
    }
    EXPECT_EQ(departures, 0);
}

TEST_F(MenuBarTest, APressOfTheBackKeyClosesOnlyWhatLiesOnTop) {
    Enter(Home);
    Press("Menu");
    const Vector2 tile = Spot("MenuBar/MenuPopup/Window/Pages/Friend").position;
    // The finger goes down on a tile but lifts elsewhere, so no page is chosen and the menu stays
    // open beneath the message.
    app.Play(Hand().Press(tile).MoveTo(Vector2{20, 1500}, 0.1).Lift());
    app.Find<MessagePopup>("Overlays/Message").Open("通信できませんでした。");
    Settle();
    // The first press of the back key closes the message and leaves the menu; the second closes
    // the menu. Neither may reach the scene's own way back, as the count of departures confirms.
    for (const bool isMenuLeft : {true, false}) {
        ASSERT_TRUE(IsOpen("MenuBar/MenuPopup"));
        app.Play(Hand().Back());
        Settle();
        EXPECT_FALSE(IsOpen("Overlays/Message"));
        EXPECT_EQ(IsOpen("MenuBar/MenuPopup"), isMenuLeft);
    }
    EXPECT_EQ(departures, 0);
}

TEST_F(MenuBarTest, AMoveThatFailsReboots) {
    // Replaces the Lab scene with one that names an unknown component, so that loading it fails
    // after the press was accepted.
    Write(Lab, "[{name: Broken, NoSuchComponent: }]");
    Enter(Home);
    Press("Normal/Tabs/Lab");
    EXPECT_TRUE(SystemContext::CurrentCommand().Arguments<Request::EntryCommand>().IsReboot);
}

TEST_F(MenuBarTest, AWayBackThatFailsReboots) {
    // The fixture writes no `Edit` scene, so entering it throws. The way back from `Home` then
    // fails as well, and has to end in a reboot instead of a stuck scene.
    EXPECT_THROW(Enter(Edit), std::exception);
    Enter(Home);
    app.Play(Hand().Back());
    Settle();
    EXPECT_TRUE(SystemContext::CurrentCommand().Arguments<Request::EntryCommand>().IsReboot);
}

}  // namespace
}  // namespace Zentile::Testing
