/*
 * Plays the reward popup through in a scene and reads back its texts, boxes, items and focus. The
 * fixture puts the player where the gain has already brought them, offers the same five rewards at
 * each opening and counts the level-ups in levelUps. A test opens the popup, lets time pass or
 * taps, waits until it can be closed and compares the figures. The tests that are not about the
 * tutorial mark it as read beforehand, so that it does not hold up the show.
 */
#include "shared/results/rewards/PlayGiftPopup.h"

#include <gmock/gmock.h>

#include "engine/input/DoubleTapGuard.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/player/PlayerLevelRecords.h"
#include "records/player/PlayerProperty.h"
#include "shared/results/rewards/RarityEffect.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;
using MatchingPlay::BonusRarity;
using testing::ElementsAre;

// The limits belong to the lower rarity: 10 coins are still Common, and 11 are the first Uncommon.
static_assert(RarityOfCoins(10) == DropRarity::Common && RarityOfCoins(11) == DropRarity::Uncommon);
static_assert(RarityOfCoins(100) == DropRarity::HyperRare && RarityOfCoins(101) == DropRarity::SecretRare);

ItemPacket Coins(int count) {
    return ItemPacket::Of(EmbeddedItemCode::CoinFree, count);
}

class Rewards : public testing::Test, public Zentile::Testing::SceneRig {
protected:
    Rewards() {
        // The popup works backwards from the player's present level, so this is the end of the
        // gain and not its start.
        StandAt(5, 12);
        OpenText(R"(
- {name: Overlays, template: Ui/Overlays.template}
- {name: Screen, template: Results/Screen.template}
- name: Rewards
  template: Results/Rewards/Popup.template
  PlayGiftPopup: {focusHierarchy: Overlays}
  set: {Tutorial: {AnimationSequenceController: {focusHierarchy: Overlays}}}
)");
        popup = Find<PlayGiftPopup>();
        Find<LevelUpPopup>().OnEnd().Subscribe(*popup, [this] { ++levelUps; });
    }

    void StandAt(int level, int experience) {
        ChangePlayer([&](Server::Player& player) {
            player.level = level;
            player.experience = experience;
        });
    }

    // The third reward is no coin and must leave no box or item. The other four add up to 5 + 15 +
    // 40 + 120 = 180 coins, and only the last has an overflow.
    Task<bool> Open(LevelProperty acquired, std::optional<BonusRewards> bonus = std::nullopt) {
        const BoxRewards rewards{{Coins(5), 0, RewardBoxRarity::Normal},
                                 {Coins(15), 0, RewardBoxRarity::Bronze},
                                 {ItemPacket::Of(EmbeddedItemCode::zBlockFree, 3), 0, RewardBoxRarity::Gold},
                                 {Coins(40), 0, RewardBoxRarity::Silver},
                                 {Coins(120), 1, RewardBoxRarity::Gold}};
        return popup->Open(FumenSpecification::Default(), acquired, rewards, std::move(bonus));
    }

    /// A gain that has brought the player from 10 points into level 3 to where they stand.
    static LevelProperty TwoLevels() {
        // The sum is what was left of level 3 after 10 points, the whole of level 4, and 12 points
        // into level 5. It must agree with StandAt(5, 12), or the gauge would not start in level
        // 3.
        return {2, PlayerLevelRecords::Get(3) - 10 + PlayerLevelRecords::Get(4) + 12};
    }
    static std::string Growth(const std::string& label) {
        return TextAt("Rewards/Window/Body/Growth/" + label);
    }

    static std::string CoinSum() { return TextAt("Rewards/Window/Body/Coins/Heading/Sum"); }

    void WaitUntilItCanClose() {
        // The focus is polled because the show's length varies with skipping, level-ups and the
        // tutorial.
        Until([this] { return Find<FocusHierarchyContext>().Focused() == popup->GetObject(); });
        Wait(0.6);
    }

    // Holds for a show that ran in full and for a skipped one, since skipping may change the pace
    // but not the result. The boxes and items are compared in the order of the rewards.
    void ExpectFinalFigures() {
        EXPECT_EQ(Growth("Tile/Count"), "5");
        EXPECT_EQ(Growth("Growing/Current"), "12");
        EXPECT_EQ(Growth("Growing/Target"), std::to_string(PlayerLevelRecords::Get(5)));
        EXPECT_EQ(Growth("Growing/Gained/Number"), std::to_string(TwoLevels().Experience));
        std::vector<int> coins;
        for (const auto& box : FindAll<CoinboxPanel>()) coins.push_back(box->Count());
        EXPECT_THAT(coins, ElementsAre(5, 15, 40, 120));
        std::vector<bool> overflows;
        for (const auto& item : FindAll<GiftItem>()) overflows.push_back(item->Overflow());
        EXPECT_THAT(overflows, ElementsAre(false, false, false, true));
    }

    Ref<PlayGiftPopup> popup;
    int levelUps = 0;
};

TEST_F(Rewards, TheGaugeCrossesLevelsTheBoxesOpenAndTheTutorialComesOnce) {
    const Task<bool> shown = Open(TwoLevels());
    Wait(0.7);
    Shoot("rewards-counting");
    EXPECT_EQ(Growth("Tile/Count"), "3");
    // Back during the count must neither close the popup nor skip: the level-up to 4 still comes,
    // and both level-ups are counted in the end.
    App().Play(Hand().Back());
    Wait(1.2);
    Shoot("rewards-level-up");
    EXPECT_EQ(TextAt("Rewards/LevelUp/Badge/Level"), "4");

    Until([] { return Shows("宝箱がひとつずつ増えますよ！"); });
    Wait(0.5);
    Shoot("rewards-tutorial");
    Tap("Rewards/Tutorial");
    WaitUntilItCanClose();
    Shoot("rewards-open");
    // From level 3 to 5 there are two crossings, to 4 and to 5, with a level-up for each.
    EXPECT_EQ(levelUps, 2);
    EXPECT_EQ(CoinSum(), "180");
    ExpectFinalFigures();
    EXPECT_TRUE(SceneTutorialRecords::IsRead(SceneTutorial::PlayResult));
    PressBack();
    EXPECT_TRUE(shown.Result());
}

TEST_F(Rewards, ATapSkipsToTheSameFiguresAndTheDoubleMarkLastsOneOpening) {
    // After a skip the next opening is so quick that a level-up would come before the first tap that counts.
    DoubleTapGuard::SetSeconds(0);
    SceneTutorialRecords::Read(SceneTutorial::PlayResult);
    popup->SetAcquiredBonus(true);
    // The mark is set once, before the loop. The first round shows 2 * 180 = 360 coins, and
    // closing clears the mark, so the second round is back at 180.
    for (const bool isDoubled : {true, false}) {
        const Task<bool> shown = Open(TwoLevels());
        // The tap has to fall before the first level-up, because the test expects that a skipped
        // show brings none.
        Wait(0.25);
        TapLabel("OK");
        WaitUntilItCanClose();
        if (isDoubled) Shoot("rewards-doubled");
        EXPECT_EQ(Shows("コイン2倍"), isDoubled);
        EXPECT_EQ(CoinSum(), isDoubled ? "360" : "180");
        EXPECT_EQ(levelUps, 0);
        ExpectFinalFigures();
        TapLabel("OK");
        EXPECT_TRUE(shown.Result());
    }
}

TEST_F(Rewards, AtTheHighestLevelTheGaugeGivesWay) {
    SceneTutorialRecords::Read(SceneTutorial::PlayResult);
    const int cap = PlayerProperty::Account()->LevelCapacity;
    StandAt(cap, 0);
    // One level was gained to reach the cap, so the tile starts at cap - 1 and one level-up
    // follows. At the cap the growing gauge is replaced by the notice that experience no longer
    // rises.
    Open({1, 20});
    Wait(0.3);
    EXPECT_EQ(Growth("Tile/Count"), std::to_string(cap - 1));
    WaitUntilItCanClose();
    Shoot("rewards-cap");
    EXPECT_EQ(levelUps, 1);
    EXPECT_EQ(Growth("Tile/Count"), std::to_string(cap));
    EXPECT_TRUE(Shows("経験値は増えません"));
    EXPECT_FALSE(IsShown("Rewards/Window/Body/Growth/Growing"));
}

TEST_F(Rewards, AMatchShowsItsCubesOrThatItWonNone) {
    SceneTutorialRecords::Read(SceneTutorial::PlayResult);
    ObjectAt("Rewards/Window/Body/Bonus").SetActive(true);
    // An empty list, unlike std::nullopt, is a match without a prize and brings up the failed
    // cube.
    Open({}, BonusRewards{});
    WaitUntilItCanClose();
    Shoot("rewards-cubes-lost");
    EXPECT_TRUE(Shows("届きませんでした"));
    TapLabel("OK");

    Resize();
    // Rarity 6 has no prefab, so its 8 coins give no cube and are not counted: 180 + 7 + 9 = 196.
    Open({}, BonusRewards{{Coins(7), 0, BonusRarity::Second},
                          {Coins(8), 0, static_cast<BonusRarity>(6)},
                          {Coins(9), 0, BonusRarity::Sixth}});
    WaitUntilItCanClose();
    Shoot("rewards-cubes-won");
    std::vector<int> counts;
    for (const auto& box : FindAll<CoinboxPanel>()) counts.push_back(box->Count());
    // The four boxes come first and the cubes after them, as they stand in the scene.
    EXPECT_THAT(counts, ElementsAre(5, 15, 40, 120, 7, 9));
    EXPECT_EQ(CoinSum(), "196");
    EXPECT_FALSE(Shows("届きませんでした"));
}

}  // namespace
}  // namespace Zentile
