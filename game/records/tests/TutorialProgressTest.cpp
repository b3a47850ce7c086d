/*
 * Feeds step lists to TutorialProgress and checks how it derives the progress and whether the
 * tutorial is done, and that only steps accepted by the server are added.
 */
#include "records/player/TutorialProgress.h"

#include "records/tests/RecordsFixture.h"

using testing::ElementsAre;

namespace Zentile::Testing {
namespace {

struct TutorialSteps : RecordsFixture {
    bool Load(std::string_view steps) {
        // Doubled braces are fmt's escape for single ones; the lone pair takes the steps.
        Server().Answer("tutorial.GetStep", fmt::format(R"({{"step_list": [{}]}})", steps));
        return Await(TutorialProgress::Reset());
    }
};

// The highest step decides, and among equals the first listed: 600 with kind 255 ends the tutorial
// if it stands before 600 with kind 0, but not after it.
TEST_F(TutorialSteps, AreDoneWhenTheFirstOfTheHighestIsAnEndStep) {
    const std::tuple<const char*, int, bool> cases[] = {
        {R"({"step": 600, "kind": 255}, {"step": 200, "kind": 1})", 600, true},
        {"", 0, false},
        {R"({"step": 600, "kind": 255}, {"step": 700, "kind": 0})", 700, false},
        {R"({"step": 600, "kind": 0}, {"step": 600, "kind": 255})", 600, false},
        {R"({"step": 600, "kind": 255}, {"step": 600, "kind": 0})", 600, true},
        {R"({"step": 600, "kind": 7})", 600, false},
    };
    for (const auto& [steps, progress, isDone] : cases) {
        SCOPED_TRACE(steps);
        ASSERT_TRUE(Load(steps));
        EXPECT_EQ(TutorialProgress::Progress(), progress);
        EXPECT_EQ(TutorialProgress::IsDone(), isDone);
    }
}

TEST_F(TutorialSteps, GrowOnlyByWhatTheServerAccepts) {
    ASSERT_TRUE(Load(R"({"step": 200, "kind": 1, "value": "no guid"})"));
    // A value that is no GUID reads as the all-zero one.
    EXPECT_EQ(TutorialProgress::Get(200)->Values(), "00000000-0000-0000-0000-000000000000");

    Server().Refuse("tutorial.SetStep", 500);
    EXPECT_FALSE(Await(TutorialProgress::Register(std::make_shared<TutorialEndStage>(600))).IsAccepted());
    Server().Answer("tutorial.SetStep", "{}");
    for (const int step : {200, 100})
        EXPECT_TRUE(Await(TutorialProgress::Register(std::make_shared<TutorialStage>(step))).IsAccepted());

    // Steps are kept sorted, and a repeated 200 stays twice. The refused 600 is absent.
    EXPECT_THAT(TutorialProgress::Steps(), ElementsAre(100, 200, 200));
    EXPECT_EQ(TutorialProgress::Get(200)->Category(), StagePropertyCategory::PlayResult);
    EXPECT_FALSE(TutorialProgress::Get(600));
}

}  // namespace
}  // namespace Zentile::Testing
