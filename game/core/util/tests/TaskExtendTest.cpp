/*
 * Runs the task helpers on a test application: how long an action is kept, which results reach the
 * failure step, and what cancelling does to a loop that is waiting in that step.
 */
#include "core/util/TaskExtend.h"

#include <gmock/gmock.h>

#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

using namespace Engine;
using TaskExtend::PromiseSucceessful;

TEST(Do, KeepsTheCapturesOfItsActionAcrossAWaitAndNoLonger) {
    Testing::TestApplication app;
    const auto captured = std::make_shared<int>(7);
    // The lambda is a temporary that is gone after this statement, so its capture can be read
    // after the wait only from the copy `Do` holds.
    const Task<int> task = TaskExtend::Do([captured]() -> Task<int> {
        co_await NextFrame();
        co_return *captured;
    });
    EXPECT_GT(captured.use_count(), 1);
    EXPECT_EQ(app.Await(task), 7);
    // The task object still exists here, so it is the end of the task that lets the capture go.
    EXPECT_EQ(captured.use_count(), 1);
    EXPECT_THROW(app.Await(TaskExtend::Do([]() -> Task<> { throw FormatError("broke"); })), FormatError);
}

TEST(PromiseSucceessful, ShowsEachRefusedResultAndHandsBackTheAcceptedOne) {
    Testing::TestApplication app;
    // The tries give 1, 2 and 3; the first two are refused, and the third comes back as a text.
    int tries = 0;
    std::vector<int> refused;
    const auto task =
        PromiseSucceessful([&] { return Done(++tries); }, [](int result) { return result == 3; },
                           [](int result) { return std::to_string(result); },
                           [&](int result) {
                               refused.push_back(result);
                               return Task<>();
                           });
    EXPECT_EQ(app.Await(task), "3");
    EXPECT_THAT(refused, testing::ElementsAre(1, 2));
}

TEST(PromiseSucceessful, CancellingLetsTheFailureStepEndAndTriesNoMore) {
    Testing::TestApplication app;
    const CancelSource cancel;
    // Left incomplete, it holds the loop inside its failure step.
    const CompletionSource<> message;
    int tries = 0;
    const auto fail = [&] {
        ++tries;
        return Done(false);
    };
    const Task<> task = PromiseSucceessful(fail, [&] { return message.GetTask(); }, cancel.Token());
    cancel.Cancel();
    // Cancelling does not break off the failure step, which was not given the token.
    EXPECT_TRUE(task.IsPending());
    message.Complete();
    // Completing the message takes the loop to its wait for the next frame, where the token ends
    // it before a second try.
    EXPECT_THROW(task.Result(), Cancelled);
    EXPECT_EQ(tries, 1);
}

}  // namespace
}  // namespace Zentile
