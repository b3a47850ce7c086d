/*
 * Pins down the lives of objects and components: the order of callbacks, destruction from within
 * them, handles to what is gone, look-ups and scene changes. Most tests let a Probe write its
 * callbacks to a shared log and compare that log as one line of text. Make builds a named object
 * with a Probe, and TakeLog empties the log, so each check covers only what came since the last.
 * Start and update callbacks come only when a test steps the application, while wake, on, off and
 * destroyed come at once.
 */
#include "engine/object/Object.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "engine/stream/Subject.h"
#include "engine/task/Waits.h"
#include "engine/testing/Probe.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using Testing::Probe;

struct Label : Component {
    // Writes after the wait to its own component, which may have been destroyed meanwhile, and
    // through a handle to another one.
    Task<> WriteAfter(Task<> operation, Ref<Label> other) {
        co_await operation;
        text = "written long after the end, into memory that must still be there";
        other->text = text;
    }
    Task<> WaitForOwnEvent() { co_await onEvent.AsStream().First(); }

    std::string text;
    Subject<> onEvent{*this};
};

class Objects : public testing::Test {
protected:
    Object& Make(std::string name, Object* parent = nullptr, Probe::Actions actions = {}) {
        Object& object = parent ? parent->CreateChild(std::move(name)) : Object::Create(std::move(name));
        object.Add<Probe>(log, std::move(actions));
        return object;
    }

    // Exchanges the log for an empty one, so nothing is reported twice; with no entries the result
    // is "".
    std::string TakeLog() { return fmt::format("{}", fmt::join(std::exchange(log, {}), " ")); }

    // Declared before the application, so it outlives the Probes that may still write to it during
    // teardown.
    std::vector<std::string> log;
    Testing::TestApplication app;
};

TEST_F(Objects, AnInactiveObjectWakesWhenFirstActiveAndStartsOnce) {
    Object& page = Object::Create("page");
    page.SetActive(false);
    Make("row", &page);
    app.Step();
    EXPECT_EQ(TakeLog(), "");

    // Wake and on come at once, but start needs a frame, and by then the object is inactive again.
    page.SetActive(true);
    page.SetActive(false);
    app.Step();
    EXPECT_EQ(TakeLog(), "row.wake row.on row.off");

    // The first round starts and updates; the second only updates.
    for (int round = 0; round < 2; ++round) {
        page.SetActive(true);
        app.Step();
        page.SetActive(false);
    }
    EXPECT_EQ(TakeLog(), "row.on row.start row.update row.end row.off row.on row.update row.end row.off");
}

TEST_F(Objects, DestroyingInsideAnyOwnCallbackIsSafeAndNoCallbackFollows) {
    // Each case names the callback that destroys the object and the whole log expected. Destroyed
    // in "on", it still gets off; destroyed in "wake", it was never enabled and gets none.
    const std::pair<const char*, const char*> cases[] = {
        {"wake", "a.wake a.destroyed"},
        {"on", "a.wake a.on a.off a.destroyed"},
        {"start", "a.wake a.on a.start a.off a.destroyed"},
        {"update", "a.wake a.on a.start a.update a.off a.destroyed"},
    };
    for (const auto& [callback, expected] : cases) {
        Object& object = Object::Create("a");
        object.Add<Probe>(log, Probe::Actions{{callback, [&] { object.Destroy(); }}});
        app.StepFrames(2);
        EXPECT_EQ(TakeLog(), expected);
    }
}

TEST_F(Objects, AComponentIsEnabledOnlyWhenItsWakeHasReturned) {
    Object& object = Object::Create("a");
    // Switches the object off and on while Wake still runs. Neither shows in the log before
    // "woken", and on comes once, after it.
    const auto blink = [&] {
        object.SetActive(false);
        object.SetActive(true);
        log.push_back("woken");
    };
    object.Add<Probe>(log, Probe::Actions{{"wake", blink}});
    EXPECT_EQ(TakeLog(), "a.wake woken a.on");
}

TEST_F(Objects, DestroyCallbacksStillSeeTheirTreeAndMayDestroyItsParent) {
    Object& top = Make("top");
    // Filled in after the callback below is made, which therefore captures it by reference.
    Ref<Object> leaf;
    Object& middle = Make("middle", &top, {{"destroyed", [&] {
                                                log.push_back(leaf->Path());
                                                top.Destroy();
                                            }}});
    leaf = Make("leaf", &middle);
    TakeLog();
    middle.Destroy();
    // The leaf still has its full path while its parent's callback runs. Destroying top from there
    // puts top's callbacks before the leaf's.
    EXPECT_EQ(TakeLog(),
              "middle.off middle.destroyed top/middle/leaf top.off top.destroyed leaf.off leaf.destroyed");
    EXPECT_FALSE(leaf);
    EXPECT_TRUE(Scenes::Top().Roots().empty());
}

TEST_F(Objects, AParentHearsOnceOfChildrenDestroyedTogetherAndSeesNoneOfThem) {
    struct Watcher : Component {
        void HierarchyChanged() override { childCounts.push_back(GetObject().Children().size()); }
        std::vector<std::size_t> childCounts;
    };
    Object& list = Object::Create("list");
    for (int row = 0; row < 3; ++row) list.CreateChild("row").CreateChild("label");
    // Added after the rows, so it hears nothing of their creation.
    const Watcher& watcher = list.Add<Watcher>();
    list.DestroyChildren();
    // Telling the parent after each row would give 2, 1, 0 instead of a single 0.
    EXPECT_THAT(watcher.childCounts, ElementsAre(0));
}

TEST_F(Objects, WhatIsDestroyedReadsAsNoneAndIsHarmless) {
    const Census before = Census::Take();
    {
        const Ref<Object> object = Object::Create("a");
        const Ref<Label> label = object->Add<Label>();
        label->text = "old";
        object->Destroy();
        app.Step();

        label->text = "new";
        object->CreateChild("child").Add<Probe>(log);
        EXPECT_EQ(label, nullptr);
        EXPECT_EQ(label->text, "");
        EXPECT_FALSE(label->GetObject().IsActive());
        EXPECT_EQ(label->WaitForOwnEvent().Status(), TaskStatus::Dropped);
        EXPECT_EQ(TakeLog(), "");
    }
    app.Step();
    EXPECT_EQ(Census::Take(), before);
}

TEST_F(Objects, ATaskKeepsItsComponentsMemoryButNotAWaitOnItsOwnStream) {
    const CompletionSource<> operation;
    const Census before = Census::Take();
    Object& object = Object::Create("a");
    object.Add<Label>().WriteAfter(operation.GetTask(), object.Add<Label>());
    object.Add<Label>().WaitForOwnEvent();
    object.Destroy();
    app.Step();
    // The pending WriteAfter accounts for the two that remain, as completing its operation lets
    // them go.
    EXPECT_EQ(Census::Take().objects, before.objects + 2);

    operation.Complete();
    app.Step();
    EXPECT_EQ(Census::Take().objects, before.objects);
}

TEST_F(Objects, LookUpsKeepToTheirOwnRulesOnInactiveObjects) {
    Object& top = Make("top");
    Object& hidden = Make("hidden", &top);
    Object& leaf = Make("leaf", &Make("shown", &top));
    Make("unseen", &hidden);
    hidden.SetActive(false);
    const auto names = [](const std::vector<Ref<Probe>>& probes) {
        std::string names;
        for (const auto& probe : probes) names += probe->GetObject().Name() + ' ';
        return names;
    };
    // A search of the tree leaves out hidden and what lies below it. The search of children takes
    // direct children only, but inactive ones too, and the search of ancestors goes upwards
    // without the leaf itself.
    EXPECT_EQ(names(top.GetAllInTree<Probe>()), "top shown leaf ");
    EXPECT_EQ(names(top.GetAllInChildren<Probe>()), "hidden shown ");
    EXPECT_EQ(names(leaf.GetAllInAncestors<Probe>()), "shown top ");
    // An index beyond the last child puts it at the end.
    hidden.SetSiblingIndex(9);
    EXPECT_EQ(names(top.GetAllInChildren<Probe>()), "shown hidden ");

    hidden.Add<Label>();
    EXPECT_FALSE(Scenes::FindActive<Label>());
    TakeLog();
    // Unlike FindActive, a look-up by path and a sent message do reach an object below an inactive
    // one.
    EXPECT_TRUE(Scenes::FindObject("top/hidden/unseen")->Send("Say", "hello"));
    EXPECT_FALSE(top.Send("Sing"));
    EXPECT_EQ(TakeLog(), "unseen.hello");
}

TEST_F(Objects, AResidentObjectAndItsTasksSurviveTheScene) {
    std::vector<Task<>> waits;
    const Probe::Actions waitAtStart{{"start", [&] { waits.push_back(WaitSeconds(9)); }}};
    Make("passing", nullptr, waitAtStart);
    Object& resident = Object::Create("resident");
    Make("child", &resident, waitAtStart);
    // Moves the child too, before the first step, so its wait begins when it already belongs to
    // the resident scene.
    resident.MakeResident();
    app.Step();
    TakeLog();

    app.LoadScene("");
    EXPECT_EQ(TakeLog(), "passing.off passing.destroyed");
    // Waits are listed in the order of the starts: 0 is that of passing, 1 that of the resident's
    // child.
    EXPECT_EQ(waits.at(0).Status(), TaskStatus::Dropped);
    EXPECT_TRUE(waits.at(1).IsPending());
}

}  // namespace
}  // namespace Engine
