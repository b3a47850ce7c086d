/*
 * Loads small scenes from text into a `TestApplication` and checks two controls: that the tabs
 * report a choice only when it changes, and that the edition toggles are reached by number.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestApplication.h"
#include "scenes/select/list/PlayCapabilityTabSelect.h"
#include "scenes/select/list/options/SoftVersionComboBox.h"

namespace Zentile {
namespace {

using namespace Engine;

TEST(PlayCapabilityTabSelect, BeginsOnItsCategoryAndTellsOfEachTappedTab) {
    Engine::Testing::TestApplication app;
    app.LoadScene(R"(
- name: Tabs
  Canvas:
  HorizontalLayout:
  PlayCapabilityTabSelect:
    {arcadeCategoryButton: ./Arcade, unlimitedCategoryButton: ./Unlimited, currentSelected: Unlimited}
  children:
    - {name: Arcade, template: Ui/Buttons/Tab.template}
    - {name: Unlimited, template: Ui/Buttons/Tab.template}
)");
    auto& tabs = app.Find<PlayCapabilityTabSelect>("Tabs");
    std::vector<MusicPlayCategory> told;
    const Subscription listening =
        tabs.OnChangeSelected().Subscribe([&](MusicPlayCategory category) { told.push_back(category); });
    app.Step();

    // `Unlimited` is selected from the start, so the first of the three taps changes nothing and
    // only two changes are told.
    for (const char* tab : {"Tabs/Unlimited", "Tabs/Arcade", "Tabs/Unlimited"}) app.Tap(tab);
    EXPECT_THAT(told, testing::ElementsAre(MusicPlayCategory::Arcade, MusicPlayCategory::Unlimited));
    EXPECT_FALSE(app.Find<SelectableButton>("Tabs/Arcade").IsSelected());
}

TEST(SoftVersionComboBox, ReachesTheToggleOfEachEditionAndNoneForOtherNumbers) {
    Engine::Testing::TestApplication app;
    // The object is its own toggle for `nolvi`; the other twelve toggles stay unset.
    app.LoadScene("[{name: Box, Toggle: , SoftVersionComboBox: {nolvi: Box}}]");
    auto& box = app.Find<SoftVersionComboBox>("Box");
    // 13 is one past `Nolvi`, which is 12, so this call must leave the last toggle off.
    box.CheckOn(SoftwareVersion{13});
    EXPECT_FALSE(box.Get(SoftwareVersion{13}));
    EXPECT_FALSE(box.Get(SoftwareVersion::Nolvi));
    box.CheckOn(SoftwareVersion::Nolvi);
    EXPECT_EQ(box.VersionStatus().back(), std::pair(SoftwareVersion::Nolvi, true));
}

}  // namespace
}  // namespace Zentile
