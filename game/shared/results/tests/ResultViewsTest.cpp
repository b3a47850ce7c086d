/*
 * Checks the views around a play's result in a scene: the effect that counts up the score, the
 * missions that pass one by one, and the vote on a level. The effect test runs once for each
 * Outcome and compares the score with the door that drains beside it. The mission tests depend on
 * elapsed time, so their waits are part of what they check. The vote tests read the answer from
 * the task that Open returns.
 */
#include <gmock/gmock.h>

#include "shared/results/EditFumenLevelVotePopup.h"
#include "shared/results/effects/PlayResultEffectController.h"
#include "shared/results/missions/MissionResultPopup.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;

class ResultViews : public testing::Test, public Zentile::Testing::SceneRig {
protected:
    ResultViews() : SceneRig({.start = Zentile::Testing::Start::SignedOut}) {
        OpenText(R"(
- {name: Overlays, template: Ui/Overlays.template}
- {name: Screen, template: Results/Screen.template}
- {name: Vote, template: Results/LevelVote.template, EditFumenLevelVotePopup: {focusHierarchy: Overlays}}
)");
    }

    // A mission counts as new and achieved exactly when progress equals quota: 1 of 1 is achieved,
    // 3 of 5 is not.
    static Record<MissionResultPopup::Mission> Mission(std::string title, int progress, int quota) {
        MissionResultPopup::Mission mission;
        mission.Title = std::move(title);
        mission.Progress = progress;
        mission.Quota = quota;
        mission.TagType = MissionTagType::Daily;
        mission.IsNew = progress == quota;
        mission.Status = mission.IsNew ? MissionStatus::Achieved : MissionStatus::NotAchieved;
        return MakeRecord(mission);
    }
};

struct Outcome {
    const char* name;
    PlayResult result;
    const char* timeline;
    /// What celebrates it over the panels, if anything.
    const char* fanfare = "";

    // PrintToStringParamName builds the test names from this, so each name must be unique and made
    // of letters, digits or underscores.
    friend void PrintTo(const Outcome& outcome, std::ostream* out) { *out << outcome.name; }
};

class ResultEffect : public ResultViews, public testing::WithParamInterface<Outcome> {};

TEST_P(ResultEffect, PlaysItsOwnTimelineAndDrainsTheBonusIntoTheScore) {
    const Outcome& outcome = GetParam();
    PlayResultEffectController& effects = Find<PlayResultEffectController>();
    effects.Play(outcome.result);
    const Task<> finished = effects.WaitUntilFinished();
    // A named fanfare gets longer to appear before its picture is taken.
    Wait(*outcome.fanfare ? 1.5 : 0.3);
    if (*outcome.fanfare) Shoot(fmt::format("fanfare-{}", outcome.name));
    EXPECT_TRUE(Find<TimelinePlayer>(fmt::format("Screen/{}", outcome.timeline)).IsPlaying());
    // Both fanfares are looked up each time, so one that shows beside or instead of the expected
    // one fails too.
    for (const std::string fanfare : {"FullCombo", "Excellent"})
        EXPECT_EQ(IsShown("Screen/Result/" + fanfare), fanfare == outcome.fanfare) << fanfare;

    const Slider& door = Find<Slider>("Screen/Garden/Upper");
    // Stops in the middle of the draining, with more than half gone but the door not yet shut, so
    // that the score is caught while it is still moving.
    Until([&] { return door.Value() > 0 && door.Value() < outcome.result.Tension.Ratio() / 2; });
    // The door starts at the tension's ratio and falls to 0. At a quarter of that ratio, 0.75 is
    // drained, and three quarters of the bonus should be in the score. Measuring by the door
    // spares the test from knowing the animation's duration.
    const double drained = 1 - door.Value() / outcome.result.Tension.Ratio();
    EXPECT_NEAR(std::stoi(TextAt("Screen/Result/Sheet/Score")),
                outcome.result.BasicScore + drained * outcome.result.BonusScore, 2);

    // Only after the end must the score be exact; on the way a difference of 2 is allowed.
    Await(finished);
    Shoot(fmt::format("effect-{}", outcome.name));
    EXPECT_EQ(TextAt("Screen/Result/Sheet/Score"), std::to_string(outcome.result.Score()));
    EXPECT_EQ(door.Value(), 0);
    EXPECT_EQ(Find<RatingMark>("Screen/Result/Rank/Mark").Rating(), outcome.result.Rating);
    EXPECT_EQ(IsShown("Screen/Result/Rank/FullCombo"), outcome.result.IsFullCombo);
}

// A failed play with a full combo keeps the Failed timeline but still gets the FullCombo fanfare.
// The fullcombo and excellent results differ only in their first figure, 861'000 against 900'000,
// and that alone changes timeline and fanfare.
INSTANTIATE_TEST_SUITE_P(
    , ResultEffect,
    testing::Values(Outcome{"clear", {790'123, PlayTension(800), 10, false}, "Clear"},
                    Outcome{"failed", {512'000, PlayTension(200), 10, false}, "Failed"},
                    Outcome{"fullcombo", {861'000, PlayTension(1024), 300, true}, "Clear", "FullCombo"},
                    Outcome{"failedfullcombo", {400'000, PlayTension(900), 300, true}, "Failed", "FullCombo"},
                    Outcome{"excellent", {900'000, PlayTension(1024), 300, true}, "Excellent", "Excellent"}),
    testing::PrintToStringParamName());

TEST_F(ResultViews, MissionsPassOneAfterTheOtherAndATapHurriesThem) {
    MissionResultPopup& popup = Find<MissionResultPopup>();
    // The end is awaited from before the opening, so it cannot be missed.
    const Task<> ended = popup.OnEnd().First();
    popup.Open({Mission("楽曲を5回プレーしよう", 3, 5), Mission("フルコンボを達成しよう", 1, 1),
                Mission("三つ目", 1, 2)});
    Wait(0.5);
    Shoot("mission-running");
    EXPECT_TRUE(Shows("3/5") && Shows("デイリー") && !Shows("ミッション達成"));

    App().Tap("Screen/Missions/Mission");
    Wait(0.5);
    Shoot("mission-achieved");
    EXPECT_TRUE(Shows("ミッション達成") && !Shows("3/5"));

    // The same tap as before must now do nothing: after the same half second the third mission is
    // not there yet, and it comes later by itself.
    popup.SetTouchable(false);
    App().Tap("Screen/Missions/Mission");
    Wait(0.5);
    EXPECT_FALSE(Shows("三つ目"));
    Until([] { return Shows("三つ目"); });
    Wait(1);
    // The last mission stays for a while, so a second after it appears the end is still to come.
    // By then its view must be gone as well.
    EXPECT_TRUE(ended.IsPending());
    Await(ended);
    EXPECT_TRUE(FindAll<MissionResult>().empty());
}

TEST_F(ResultViews, ASecondOpeningIsNotHurriedByTheWaitsOfTheFirst) {
    MissionResultPopup& popup = Find<MissionResultPopup>();
    popup.Open({Mission("古い", 1, 2), Mission("古い", 1, 2)});
    Wait(1.5);
    popup.Open({Mission("一つ目", 1, 2), Mission("二つ目", 1, 2)});
    // A wait left over from the first opening is 1.5 seconds older and would end early, moving the
    // new list on. The first new mission must still be the only one shown.
    Wait(1.8);
    ASSERT_EQ(FindAll<MissionResult>().size(), 1);
    EXPECT_EQ(Find<MissionResult>().TitleText(), "一つ目");
}

TEST_F(ResultViews, TheVoteStartsFromAWholeEarlierLevelAndCanBeTakenBack) {
    EditFumenLevelVotePopup& popup = Find<EditFumenLevelVotePopup>();
    // The second 30 leaves the list as it stands, so that no change of it lights the button.
    for (const int earlier : {30, 30, 100}) {
        const auto vote = popup.Open(earlier);
        Settle();
        TapLabel("投票する");
        EXPECT_EQ(vote.Result(), earlier);
    }
    // Unlike 30 and 100, these values select no level, so the vote button leaves the task pending.
    // Back then ends it without a value.
    for (const int earlier : {0, 35, 110}) {
        const auto vote = popup.Open(earlier);
        Settle();
        TapLabel("投票する");
        EXPECT_TRUE(vote.IsPending() && Shows("レベルを選ぶ"));
        PressBack();
        EXPECT_EQ(vote.Result(), std::nullopt);
    }
    // A level that could be voted for at once must not be sent when the popup is closed: the
    // result is empty and not 70.
    const auto vote = popup.Open(70);
    Settle();
    TapLabel("閉じる");
    EXPECT_EQ(vote.Result(), std::nullopt);
}

}  // namespace
}  // namespace Zentile
