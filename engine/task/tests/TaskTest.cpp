/*
 * Checks how tasks complete, fail, are cancelled and are dropped, for the most part by the order
 * of entries in a log. Follow awaits a task under a guard that writes "~name" when it ends, so a
 * bare name means that the coroutine went on, and a lone "~name" that it was destroyed at its
 * wait. Frames are stepped by hand, so a test knows in which frame a wait is due.
 */
#include "engine/task/Task.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/stream/Subject.h"
#include "engine/task/Combinators.h"
#include "engine/task/Semaphore.h"
#include "engine/task/Waits.h"
#include "engine/task/Workers.h"
#include "engine/testing/TestApplication.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Tasks : public testing::Test {
protected:
    Subscription Guard(std::string name) {
        return Subscription([this, name] { log.push_back("~" + name); });
    }

    /// Awaits `task` under a guard and logs how that ended.
    Task<> Follow(std::string name, Task<> task) {
        // A local of the coroutine, so it ends after the entry below is written: "first" comes
        // before "~first".
        const Subscription guard = Guard(name);
        try {
            co_await task;
            log.push_back(name);
        } catch (const Error& error) {
            log.push_back(name + " " + error.what());
        }
    }

    static Task<> ProcessOperation(int frames) {
        // From here on the coroutine no longer belongs to the scene it was called in, and the end
        // of that scene does not drop it.
        co_await InProcessHome();
        co_await WaitFrames(frames);
    }

    static Task<> FailLater(int frames) {
        co_await WaitFrames(frames);
        throw Error("broke");
    }

    // Declared before the application and so destroyed after it: a guard that ends with the
    // application can still write here.
    std::vector<std::string> log;
    Testing::TestApplication app;
};

TEST_F(Tasks, WaitersResumeInOrderInsideTheCompletingCall) {
    const CompletionSource<int> source;
    Follow("first", source.GetTask());
    Follow("second", source.GetTask());
    source.Complete(7);
    // The task has settled with 7, so this changes neither the result nor the log.
    source.Complete(8);
    EXPECT_THAT(log, ElementsAre("first", "~first", "second", "~second"));
    EXPECT_EQ(source.GetTask().Result(), 7);
}

TEST_F(Tasks, AwaitingFinishedTasksCostsNoStack) {
    const auto sum = []() -> Task<int> {
        int total = 0;
        // If each await went on in a nested call, this many rounds would overflow the stack.
        for (int i = 0; i < 200'000; ++i) total += co_await Done(1);
        co_return total;
    };
    EXPECT_EQ(sum().Result(), 200'000);
}

TEST_F(Tasks, OnlyAFailureThatNobodySawIsLogged) {
    const CancelSource cancel;
    Follow("seen", FailLater(1));
    FailLater(1);
    WaitFrames(5, cancel.Token());
    cancel.Cancel();
    app.Step();
    // One entry, from the second FailLater: Follow caught the failure of the first, and the
    // cancelled wait counts as no failure.
    EXPECT_THAT(app.TakeErrors(), ElementsAre(HasSubstr("broke")));
}

TEST_F(Tasks, CancellingEndsTheWaitInsideTheCall) {
    const CancelSource cancel;
    Follow("timer", WaitSeconds(5, cancel.Token()));
    Follow("other", UnlessCancelled(ProcessOperation(3), cancel.Token()));
    cancel.Cancel();
    // The token is cancelled already, so this wait ends without a frame being stepped.
    Follow("late", NextFrame(cancel.Token()));
    EXPECT_THAT(log, testing::IsSupersetOf({"timer cancelled", "other cancelled", "late cancelled"}));
}

TEST_F(Tasks, TheEndOfASceneDropsItsWaitsInnerGuardsFirstAndThrowsNothing) {
    {
        // Tasks that begin within this scope belong to the top scene and are dropped when it ends.
        const Home::Scope scene(Scenes::Top().TaskHome());
        Follow("outer", Follow("inner", WaitSeconds(5)));
        Follow("any", Any({NextFrame(), WaitUntil([] { return false; })}));
        Follow("all", All({ProcessOperation(1), NextFrame()}));
    }
    Scenes::EndAllButResident();
    EXPECT_THAT(log, ElementsAre("~inner", "~outer", "~any", "~all"));
}

TEST_F(Tasks, TheGuardOfADroppedTaskWakesNoOtherTaskOfItsScene) {
    for (const bool isDroppedWithAnObject : {false, true}) {
        const Scene& scene = app.LoadScene("");
        const Subject<> ofAnObject(Object::Create("Popup"));
        const Subject<> subject;
        const CancelSource cancel;
        Semaphore semaphore(1);
        const auto holder = [&]() -> Task<> {
            const Subscription slot = co_await semaphore.Acquire();
            // The coroutine's locals end in reverse order, so this runs first and the slot is
            // given back after it. Each of the three, the cancelling, the emitting and the freed
            // slot, could wake one of the tasks followed below.
            const Subscription guard([&] {
                cancel.Cancel();
                subject.Emit();
            });
            co_await (isDroppedWithAnObject ? ofAnObject.AsStream().First() : WaitSeconds(5));
        };
        {
            const Home::Scope scope(scene.TaskHome());
            holder();
            Follow("slot", semaphore.Acquire());
            Follow("timer", WaitSeconds(5, cancel.Token()));
            Follow("value", subject.AsStream().First());
        }
        // Begun outside the scope, so it outlives the scene. It queues behind "slot" and gets the
        // semaphore only if that dropped waiter does not take it.
        const auto ofTheProcess = semaphore.Acquire();
        Scenes::EndAllButResident();
        // No bare names and no "cancelled": nobody resumed. The exchange also empties the log for
        // the second round.
        EXPECT_THAT(std::exchange(log, {}), testing::UnorderedElementsAre("~slot", "~timer", "~value"));
        EXPECT_EQ(ofTheProcess.Status(), TaskStatus::Done);
    }
}

TEST_F(Tasks, AProcessOperationResumesATaskOfAnEndedSceneWhoseNextWaitIsDropped) {
    const auto handler = [this]() -> Task<> {
        const Subscription guard = Guard("handler");
        // NextFrame, at index 0, is dropped with the scene, while the operation at index 1 lives
        // on and ends two frames later. Hence "branch 1".
        log.push_back(fmt::format("branch {}", co_await Any({NextFrame(), ProcessOperation(2)})));
        co_await NextFrame();
        log.push_back("never");
    };
    {
        const Home::Scope scene(Scenes::Top().TaskHome());
        handler();
        // The handler is suspended inside an operation that changed its own home, and the caller's
        // must not have changed with it.
        EXPECT_EQ(Home::Current(), Scenes::Top().TaskHome());
    }
    Scenes::EndAllButResident();
    // The handler still waits for the operation, so not even its guard has ended.
    EXPECT_THAT(log, IsEmpty());
    app.StepFrames(2);
    EXPECT_THAT(log, ElementsAre("branch 1", "~handler"));
}

TEST_F(Tasks, ATaskTiedToAnObjectIsDroppedWithIt) {
    Object& row = Object::Create("Row");
    const auto blink = [&]() -> Task<> {
        co_await TiedTo(row);
        co_await Follow("blink", WaitSeconds(5));
    };
    const Task<> task = blink();
    row.Destroy();
    // The guard sits in the inner Follow, so the drop has reached the awaited task as well.
    EXPECT_THAT(log, ElementsAre("~blink"));
    EXPECT_EQ(task.Status(), TaskStatus::Dropped);
}

TEST_F(Tasks, AnyAndAllFailWithTheFirstFailureWhileTheOthersRunOn) {
    Follow("any", Any({Follow("slow", WaitFrames(3)), FailLater(1)}));
    Follow("all", All({WaitFrames(9), FailLater(2)}));
    app.StepFrames(3);
    // Frame 1 fails "any", frame 2 fails "all", and in frame 3 "slow" ends by itself, though the
    // Any that held it has long failed.
    EXPECT_THAT(log, ElementsAre("any broke", "~any", "all broke", "~all", "slow", "~slow"));
    EXPECT_THAT(AllResults<int>({Done(1), Done(2)}).Result(), ElementsAre(1, 2));
}

TEST_F(Tasks, WaitsEndInTheFrameTheyAreDue) {
    const Task<> second = WaitSeconds(1);
    const Task<> limited = EndsWithin(WaitSeconds(5), 1);
    const Task<> inTime = EndsWithin(NextFrame(), 1);
    EXPECT_FALSE(WaitUntil([] { return true; }).IsPending());
    // The application's step is a sixtieth of a second, so a wait of one second is still pending
    // after 59 steps and ends with the 60th.
    app.StepFrames(59);
    EXPECT_TRUE(second.IsPending() && limited.IsPending());
    app.Step();
    EXPECT_EQ(second.Status(), TaskStatus::Done);
    EXPECT_EQ(inTime.Status(), TaskStatus::Done);
    EXPECT_THROW(limited.Result(), TimeoutError);
}

TEST_F(Tasks, AStallCountsInFullOnlyInRealTime) {
    const Task<> game = WaitSeconds(1);
    const Task<> real = WaitRealSeconds(1);
    // A single frame of 30 seconds. Game time takes in less than one second of it, real time all
    // of it.
    app.Step(30);
    EXPECT_TRUE(game.IsPending());
    EXPECT_FALSE(real.IsPending());
}

TEST_F(Tasks, ASemaphoreServesInOrderAndSkipsThoseWhoGaveUp) {
    Semaphore semaphore(1);
    const CancelSource cancel;
    Subscription held = semaphore.Acquire().Result();
    const auto gaveUp = semaphore.Acquire(cancel.Token());
    const auto second = semaphore.Acquire();
    const auto third = semaphore.Acquire();
    cancel.Cancel();
    // The slot passes over the cancelled place and goes to `second`, so `third` has to wait for
    // another End.
    held.End();
    held = second.Result();
    EXPECT_TRUE(third.IsPending());
    held.End();
    EXPECT_EQ(third.Status(), TaskStatus::Done);
}

TEST_F(Tasks, ALongQueueAtASemaphoreCostsNoStack) {
    constexpr int kQueued = 20'000;
    Semaphore semaphore(1);
    int served = 0;
    const auto passThrough = [&](int place) -> Task<> {
        const Subscription slot = co_await semaphore.Acquire();
        // Counts only those served in turn. A single one out of order would leave the count below
        // kQueued.
        if (place == served) ++served;
    };
    Subscription held = semaphore.Acquire().Result();
    for (int place = 0; place < kQueued; ++place) passThrough(place);
    // This sets off the whole chain: each coroutine gives its slot back as it returns, which
    // serves the next one.
    held.End();
    EXPECT_EQ(served, kQueued);
}

TEST_F(Tasks, WorkersHandResultsAndFailuresBackToTheMainThread) {
    // A unique_ptr cannot be copied, so this also shows that a result is moved all the way.
    const auto where =
        Workers::Run([] { return std::make_unique<std::thread::id>(std::this_thread::get_id()); });
    const auto broken = Workers::Run([] { throw FormatError("bad"); });
    // Holds even if the worker is done by now, since the result arrives only through the main
    // thread's inbox.
    EXPECT_TRUE(where.IsPending());
    EXPECT_NE(*app.Await(where), std::this_thread::get_id());
    EXPECT_THROW(app.Await(broken), FormatError);
}

}  // namespace
}  // namespace Engine
