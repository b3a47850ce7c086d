/*
 * Drives the small views of the play screen through their own methods and checks what is shown
 * after a stretch of time. The fixture opens one screen for each test, and the tests find its
 * parts by type or path. Several tests depend on the order of their steps, since a view's state
 * carries over from one step to the next.
 */
#include <gtest/gtest.h>

#include "engine/content/Resources.h"
#include "records/player/PlayConfigProperty.h"
#include "shared/playing/controls/PanelInputBlocker.h"
#include "shared/playing/controls/PlayStartPopup.h"
#include "shared/playing/display/ComboCounter.h"
#include "shared/playing/display/PlayLevelMark.h"
#include "shared/playing/display/PlayProgressView.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;

class PlayViews : public testing::Test, public Zentile::Testing::SceneRig {
protected:
    PlayViews() : SceneRig({.start = Zentile::Testing::Start::SignedOut}) {
        // Only these three parts are added here. The combo, the count-in and the panels come with
        // the screen's own template.
        OpenText(R"(
- name: Screen
  template: Play/Screen.template
  children:
    - {name: Rival, template: Play/Progress.template, Rect: {top: 360, left: 24}}
    - {name: Level, template: Play/LevelMark.template, Rect: {top: 360, right: 24}}
    - {name: Blocker, template: Play/InputBlocker.template, Rect: {bottom: 48}}
)");
    }
};

TEST_F(PlayViews, TheComboShowsFromFiveOnAndWaitsOutItsBreak) {
    ComboCounter& combo = Find<ComboCounter>();
    const auto isShownAt = [&](int value) {
        combo.SetCombo(value);
        // Longer than the break of a combo, so the check sees the settled state.
        Wait(0.4);
        return IsShown(combo.GetObject().Path() + "/Count");
    };
    EXPECT_FALSE(isShownAt(4));
    EXPECT_TRUE(isShownAt(5));

    // The break starts at 0. A combo of 2 set after 0.1 is held back, so the counter still reads
    // 0. At 0.4 in all the break is over and the 2 appears, delayed but not lost.
    combo.SetCombo(0);
    Wait(0.1);
    combo.SetCombo(2);
    EXPECT_EQ(combo.Combo(), 0);
    Wait(0.3);
    EXPECT_EQ(combo.Combo(), 2);

    PlayConfigProperty::SetComboVisibility(Visibility::Invisible);
    // 50 is far above the threshold of five, so only the setting can hide it.
    EXPECT_FALSE(isShownAt(50));
}

TEST_F(PlayViews, TheCountInCanBeFrozenTakenUpAndCutShort) {
    PlayStartPopup& count = Find<PlayStartPopup>("Screen/CountIn");
    // The task is kept without being awaited, because the count has to be interrupted while it
    // runs.
    const Task<> first = count.Open();
    Wait(0.5);
    count.Pause();
    // Ten times as long as the count has run so far. That it is still pending afterwards shows
    // that the pause holds it.
    Wait(5);
    EXPECT_TRUE(first.IsPending() && count.IsPlaying());
    count.Close();
    EXPECT_FALSE(first.IsPending() || count.IsPlaying());

    // A second opening runs to its own end, so neither the pause nor the early close lingers.
    Await(count.Open());
    EXPECT_FALSE(count.IsPlaying());
}

TEST_F(PlayViews, AProgressPanelBurstsOnlyForAGainWhileItRuns) {
    PlayProgressView& panel = Find<PlayProgressView>();
    const Particles& burst = Find<Particles>("Screen/Rival/Burst");
    panel.SetPlayer("とても長い名前のプレーヤー");
    panel.SetScore(900'000);
    panel.Play();
    // A fall from 900,000 to 800,000 while the panel runs must not set off the burst.
    panel.SetScore(800'000);
    EXPECT_FALSE(burst.IsPlaying());

    panel.SetScore(1'000'000);
    panel.SetCombo(1024);
    EXPECT_TRUE(burst.IsPlaying());
    // Right after the gain the displayed number still lags behind the score. The wait below lets
    // it catch up.
    EXPECT_LT(panel.DisplayedScore(), panel.Score());
    Wait(0.6);
    EXPECT_EQ(TextAt("Screen/Rival/Score"), "1000000");
    Shoot("progress");
}

TEST_F(PlayViews, ALevelsBandIncludesItsUpperEnd) {
    // 2 still belongs to Lowest and 2.01 already to Low. In the same way 8 is High and 8.5 is
    // Highest.
    const std::pair<float, const char*> kCases[] = {
        {2, "Lowest"}, {2.01f, "Low"}, {6, "Middle"}, {8, "High"}, {8.5f, "Highest"}};
    for (const auto [level, picture] : kCases) {
        Find<PlayLevelMark>().SetLevel(level);
        EXPECT_EQ(Find<Image>("Screen/Level").GetSprite(),
                  Resources::Get<Sprite>(fmt::format("Play/Levels/{}.png", picture)));
    }
}

TEST_F(PlayViews, TheBlockerKeepsFingersFromThePanelsOnlyWhileItIsOpen) {
    const char* kPanel = "Screen/Field/Panels/Lane5";
    // Shows that the panel can be reached at first, so the failure after Open is the blocker's
    // doing.
    EXPECT_NO_THROW(Tap(kPanel));
    Find<PanelInputBlocker>().Open();
    EXPECT_ANY_THROW(Tap(kPanel));
    Find<PanelInputBlocker>().Close();
    EXPECT_NO_THROW(Tap(kPanel));
}

}  // namespace
}  // namespace Zentile
