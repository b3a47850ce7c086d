/*
 * Checks how the lock of a scene object's mutex passes between waiters, how it filters a stream of
 * taps, and what is left of it once the object is destroyed. The tests ask for locks as tasks and
 * step frames by hand, because a waiter resumes only as the application runs. A lock is given back
 * by `End` or by leaving its scope.
 */
#include <gmock/gmock.h>

#include "core/scene/LockGuard.h"
#include "core/util/TaskExtend.h"
#include "engine/task/Combinators.h"
#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

using namespace Engine;

class SceneLock : public testing::Test {
protected:
    Testing::TestApplication app;
    Ref<ContextMutex> mutex = Object::Create("Flow").Add<ContextMutex>();
};

TEST_F(SceneLock, OfTwoWaitersOneGetsItForEachRelease) {
    MutexLock held = LockGuard::Lock(mutex).Result();
    const auto first = LockGuard::Lock(mutex);
    const auto second = LockGuard::Lock(mutex);
    held.End();
    EXPECT_TRUE(first.IsPending());
    app.StepFrames(3);
    held = first.Result();
    // The lock already sits in the finished `first`, so three frames have not let the second
    // waiter in.
    EXPECT_TRUE(second.IsPending());
    held.End();
    app.Step();
    EXPECT_FALSE(second.IsPending());
}

TEST_F(SceneLock, TapsDuringAnOperationAreLostAndAFailingOneFreesIt) {
    Subject<int> taps;
    std::vector<int> served;
    taps.AsStream().Filter(LockGuard::WhileUnlocked(mutex)).Subscribe(*mutex, [&](int tap) -> Task<> {
        const MutexLock lock = co_await LockGuard::Lock(mutex);
        served.push_back(tap);
        co_await NextFrame();
        if (tap == 1) throw Error("broke");
    });
    // Tap 1 takes the lock, so the filter drops tap 2. The step resumes the handler, whose throw
    // unwinds `lock`, and tap 3 passes.
    taps.Emit(1);
    taps.Emit(2);
    app.Step();
    taps.Emit(3);
    EXPECT_THAT(served, testing::ElementsAre(1, 3));
    EXPECT_EQ(app.TakeErrors().size(), 1u);
}

TEST_F(SceneLock, AMissingOrDestroyedMutexNeverBlocks) {
    const MutexLock held = LockGuard::Lock(mutex).Result();
    const auto waiting = LockGuard::Lock(mutex);
    mutex->Destroy();
    EXPECT_TRUE(LockGuard::IsUnlocked(mutex));
    // `held` is still alive here, yet with the mutex gone a new request finishes at once and the
    // old waiter ends with an empty lock.
    EXPECT_FALSE(LockGuard::Lock(mutex).IsPending());
    EXPECT_FALSE(app.Await(waiting));
}

TEST_F(SceneLock, ASceneThatEndsInAnEndlessRetryFinishesItsRequestAndSendsNoMore) {
    int sent = 0;
    int answered = 0;
    bool guardRan = false;
    const auto request = [&]() -> Task<bool> {
        co_await InProcessHome();
        ++sent;
        co_await WaitFrames(3);
        ++answered;
        co_return false;
    };
    Subject<> tap;
    tap.AsStream().Subscribe(*mutex, [&]() -> Task<> {
        const MutexLock lock = co_await LockGuard::Lock(mutex);
        const Subscription guard([&] { guardRan = true; });
        co_await Any({TaskExtend::PromiseSucceessful(request, [] { return Task<>(); }), WaitSeconds(99)});
        ADD_FAILURE() << "the handler went on";
    });
    tap.Emit();
    app.StepUntil([&] { return sent == 2; });
    app.LoadScene("");
    app.StepFrames(20);
    // The scene goes while the second request is under way. That request still gets its answer, no
    // third is sent, and the guard shows that the suspended handler was unwound.
    EXPECT_EQ(std::tuple(sent, answered, guardRan), std::tuple(2, 2, true));
}

}  // namespace
}  // namespace Zentile
