/*
 * Checks what subscribers hear when they act during an emission, when sources end and when
 * handlers are tasks. Handlers made by `Note` append their name and the value to one shared log,
 * so the expected log shows both who heard a value and in which order.
 */
#include "engine/stream/Stream.h"

#include <gmock/gmock.h>

#include "engine/stream/ReactiveValue.h"
#include "engine/task/Waits.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Streams : public testing::Test {
protected:
    auto Note(std::string name) {
        return [this, name](int value) { log.push_back(name + std::to_string(value)); };
    }

    // Declared first and so destroyed last, because the handlers write to it through `this`.
    std::vector<std::string> log;
    Testing::TestApplication app;
    Subject<int> subject;
    SubscriptionGroup all;
};

TEST_F(Streams, SubscribersMayAddRemoveEmitAndThrowDuringAnEmission) {
    Subscription removed;
    subject.AsStream().Subscribe(all, [&](int value) {
        Note("a")(value);
        if (value != 1) return;
        subject.AsStream().Subscribe(all, Note("added"));
        removed.End();
        subject.Emit(2);
        throw Error("broke");
    });
    removed = subject.AsStream().Subscribe(Note("removed"));
    subject.AsStream().Subscribe(all, Note("b"));

    // "a" hears 1 and ends "removed" before its turn. The nested 2 reaches "added" too, which the
    // outer 1 passes by. The throw is logged, and "b" still gets its 1.
    subject.Emit(1);
    EXPECT_THAT(log, ElementsAre("a1", "a2", "b2", "added2", "b1"));
    EXPECT_THAT(app.TakeErrors(), ElementsAre(HasSubstr("broke")));
}

TEST_F(Streams, ASubscriberMayDestroyItsOwnerAndTheSubjectItself) {
    auto source = std::make_unique<Subject<int>>();
    Object& owner = Object::Create("Owner");
    source->AsStream().Subscribe(owner, [&] { owner.Destroy(); });
    source->AsStream().Subscribe(owner, Note("owned"));
    source->AsStream().Subscribe(all, [&] { source.reset(); });
    source->AsStream().Subscribe(all, Note("late"));
    const Task<int> first = source->AsStream().First();

    // "owned" goes with its owner. The reset then ends the subject inside its own emission, so
    // "late" misses the 1 and `First` is dropped.
    source->Emit(1);
    EXPECT_THAT(log, ElementsAre());
    EXPECT_EQ(first.Status(), TaskStatus::Dropped);
}

TEST_F(Streams, AReactiveValueReplaysThenTellsRealChangesOnly) {
    ReactiveValue<int> value(1);
    value.Values().Subscribe(all, Note("v"));
    value.Changes().Subscribe(all, Note("c"));
    // Equal to the current value, so nobody is told, whereas `Replace(2)` tells both again.
    value.Set(1);
    value.Set(2);
    value.Replace(2);
    EXPECT_THAT(log, ElementsAre("v1", "v2", "c2", "v2", "c2"));
    EXPECT_EQ(value.Values().First().Result(), 2);
}

TEST_F(Streams, OperatorsAreEvaluatedAtEmissionWithAStateForEachSubscription) {
    bool isOpen = false;
    // The 0 comes in after the filter, so it passes although `isOpen` is false.
    const Stream<int> steps =
        subject.AsStream().Filter([&] { return isOpen; }).StartWith(0).Map([last = 0](int value) mutable {
            return value - std::exchange(last, value);
        });
    steps.Subscribe(all, Note("a"));
    subject.Emit(1);
    isOpen = true;
    subject.Emit(5);
    steps.Subscribe(all, Note("b"));
    // "a" last saw 5, so 7 gives 2; "b" has its own `last`, still 0, and gets 7.
    subject.Emit(7);
    EXPECT_THAT(log, ElementsAre("a0", "a5", "b0", "a2", "b7"));
}

TEST_F(Streams, AMergeSkipsMissingSourcesAndEndsWithTheLast) {
    Subject<int> other;
    const Stream<int> merged = Merge(Stream<int>(), subject.AsStream(), other.AsStream());
    const Task<int> first = merged.First();
    subject.End();
    other.Emit(4);
    EXPECT_EQ(first.Result(), 4);

    const Task<int> second = merged.First();
    other.End();
    EXPECT_EQ(second.Status(), TaskStatus::Dropped);
    EXPECT_EQ(Merge(std::vector<Stream<int>>()).First().Status(), TaskStatus::Dropped);
}

TEST_F(Streams, EachValueStartsATaskOfItsOwnThatOutlivesItsSubscription) {
    const std::string captured = "a text too long to lie inside the string itself ";
    subject.AsStream().Subscribe(all, [this, captured](const int& value) -> Task<> {
        co_await WaitFrames(value);
        Note(captured)(value);
    });
    subject.Emit(2);
    subject.Emit(1);
    // Both tasks are still waiting here, so `captured` and `value` must outlast the subscription
    // and the emission.
    all.End();
    app.StepFrames(2);
    EXPECT_THAT(log, ElementsAre(captured + "1", captured + "2"));
}

}  // namespace
}  // namespace Engine
