/*
 * Tests popups together with what they share in a scene: the focus hierarchy, the mutex, the back
 * key and the loading indicator. The fixture loads one scene with several popups, collects the
 * four events of `notice` in order and counts departures from the scene. Tests open and close
 * popups by call, tap or key, then step the application, because animations, input and focus
 * advance with its frames. The last test mixes all of this at random and checks that nothing is
 * left over.
 */
#include "ui/popup/Popup.h"

#include <gmock/gmock.h>

#include <random>

#include "core/scene/LockGuard.h"
#include "core/scene/SceneDeployments.h"
#include "core/scene/SystemContext.h"
#include "engine/canvas/Group.h"
#include "engine/content/Registration.h"
#include "engine/content/SceneLoader.h"
#include "engine/input/DoubleTapGuard.h"
#include "engine/lifetime/Services.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/testing/UnevenSteps.h"
#include "engine/testing/Picture.h"
#include "ui/focus/BackReturn.h"
#include "ui/popup/IPopupFrame.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/PopupOperation.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;
using testing::IsEmpty;

/// The least that keeps the promises of a popup with an answer.
struct Question final : Component, IPopupFrame<Unit()> {
    Ref<FocusHierarchyContext> focus;
    Ref<Animator> animator;

    void Describe(Fields& fields) override {
        fields.Required("focusHierarchy", focus);
        fields.Beside("animator", animator);
    }
    void Start() override {
        focus->OnBackFor(GetObject()).Subscribe(*this, [this] { Close(); });
    }
    Task<Unit> Open() override {
        focus->Push(GetObject());
        animator->SetBool("Play", true);
        // The answer is the next entry into the End state. Close merely flips the animator's flag,
        // so a caller goes on waiting until the closing has played out.
        return OnEnd().First();
    }
    void Close() override {
        focus->Remove(GetObject());
        animator->SetBool("Play", false);
    }
    Stream<> OnEnd() const override { return animator->OnEntered("End"); }
};
// Lets the scene text below name `Question` as a component.
const Registration<Question> registration;

// Stretches a change of scene by half a second, so that tests can watch what happens during it.
// The empty subscription means that there is nothing to give back.
struct SlowReserver final : BundleReserver {
    Task<Subscription> Reserve(Baskel::BundlePath) override {
        co_await WaitSeconds(0.5);
        co_return Subscription();
    }
};

// Siblings are drawn in this order, so Question covers Notice even when Notice opens later.
// Urgent's priority of 2 is what makes it refuse Notice.
constexpr std::string_view kScene = R"(
- name: Flow
  ContextMutex:
  FocusHierarchyContext:
  BackReturn: {mutex: ., focusHierarchy: .}
- name: Canvas
  Canvas:
  children:
    - {name: Ground, Image: {sprite: Ui/Background.png}}
    - {name: Open, Rect: {bottom: 0, height: 200}, Image: {color: $jade}, Button: , PopupLinkerControl: {control: Canvas/Notice}}
    - {name: OpenMenu, Rect: {top: 0, height: 200}, Image: {color: $raised}, Button: , PopupLinkerControl: {control: Canvas/Menu}}
    - name: Notice
      template: Ui/Popup.template
      Popup: {focusHierarchy: Flow}
      set:
        Window:
          children:
            - name: Close
              Rect: {bottom: $margin, width: 400, height: $buttonHeight}
              Image: {sprite: Ui/Rounded.png, color: $jade, corner: $corner}
              Button:
              PopupLinkerControl: {control: Canvas/Notice, operation: Close}
    - {name: Urgent, template: Ui/Popup.template, Popup: {focusHierarchy: Flow, priority: 2}}
    - {name: Menu, template: Ui/Popup.template, Image: {enabled: false}, ExclusivePopup: {focusHierarchy: Flow}}
    - {name: Question, template: Ui/Popup.template, Question: {focusHierarchy: Flow}}
    - {name: Loading, template: Ui/NowLoading.template, NowLoadingPopup: {focusHierarchy: Flow}}
)";

class PopupTest : public testing::Test {
protected:
    // The order matters: the scene text must be known before it is loaded, and the parts are
    // looked up only after Forward has put a new instance of the scene in place. Departures are
    // counted from after that Forward, so each test starts at 0.
    PopupTest() {
        app.AddResource("Entry.scene", kScene);
        SceneLoader::LoadNow("Entry");
        SystemContext::Initialize();
        // The scene lies on the stack twice, so that there is somewhere to go back to.
        app.Await(SystemContext::Forward(ActivityScene::Entry));
        // Bound to the process instead of a component of the scene, so that the count outlasts
        // scene changes.
        SystemContext::OnBeginLoadScene().Subscribe(Process(), [this] { ++departures; });
        FindParts();
        notice->OnAppear().Subscribe(*notice, [this] { _events.push_back("appear"); });
        notice->OnOpened().Subscribe(*notice, [this] { _events.push_back("opened"); });
        notice->OnClosed().Subscribe(*notice, [this] { _events.push_back("closed"); });
        notice->OnDisappear().Subscribe(*notice, [this] { _events.push_back("disappear"); });
    }

    // The references belong to the scene that is loaded now. Call this again after a reload, as
    // the random test does after each reboot.
    void FindParts() {
        focus = app.Find<FocusHierarchyContext>("Flow");
        mutex = app.Find<ContextMutex>("Flow");
        notice = app.Find<Popup>("Canvas/Notice");
        urgent = app.Find<Popup>("Canvas/Urgent");
        menu = app.Find<Popup>("Canvas/Menu");
        question = app.Find<Question>("Canvas/Question");
        loading = app.Find<NowLoadingPopup>("Canvas/Loading");
    }

    // The injected key takes effect in the step, so one call is one press in one frame.
    void PressBack() {
        app.Inject(KeyEvent{KeyEvent::Key::Back});
        app.Step();
    }

    // Hands over the events and empties the list, so each check sees only what came since the last
    // one.
    std::vector<std::string> Events() { return std::exchange(_events, {}); }
    static float AlphaOf(Component& popup) { return popup.GetObject().Get<Group>()->Alpha(); }

    TestApplication app;
    int departures = 0;
    Ref<FocusHierarchyContext> focus;
    Ref<ContextMutex> mutex;
    Ref<Popup> notice, urgent, menu;
    Ref<Question> question;
    Ref<NowLoadingPopup> loading;

private:
    std::vector<std::string> _events;
};

TEST_F(PopupTest, ButtonsOpenAndCloseItAndItKeepsTouchesFromTheSceneMeanwhile) {
    const Picture before = Picture::Take();
    app.Tap("Canvas/Open");
    app.StepFor(0.3);
    EXPECT_THAT(Events(), ElementsAre("appear", "opened"));
    EXPECT_TRUE(notice->IsVisible() && notice->IsFocused());
    Picture::Take().Save("Popup");

    // The open notice covers this button. The same tap works at the end of the test, once the
    // notice is gone.
    app.Tap("Canvas/OpenMenu");
    EXPECT_FALSE(menu->IsVisible());
    app.Tap("Canvas/Notice/Window/Close");
    app.StepFor(0.3);
    EXPECT_THAT(Events(), ElementsAre("closed", "disappear"));
    EXPECT_EQ(Picture::Take().Differences(before), 0);
    app.Tap("Canvas/OpenMenu");
    EXPECT_TRUE(menu->IsVisible());
}

TEST_F(PopupTest, OpenedAndClosedWithinAFrameItEndsUndrawn) {
    // The task is taken before Close, and it must still finish although the popup was never drawn.
    const Task<Unit> answer = question->Open();
    question->Close();
    notice->Open();
    notice->Close();
    app.Step();
    EXPECT_FALSE(answer.IsPending());
    // "opened" is missing because the appearing never completed, yet "appear" and "disappear"
    // still come as a pair.
    EXPECT_THAT(Events(), ElementsAre("appear", "closed", "disappear"));
    EXPECT_EQ(AlphaOf(*notice), 0);

    // Closing a closed popup is harmless and emits nothing.
    notice->Close();
    app.StepFor(0.5);
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(PopupTest, ClosedWhileAppearingItTurnsRoundAndReopenedWhileClosingItEndsFirst) {
    notice->Open();
    app.Step(0.05);
    const float reached = AlphaOf(*notice);
    notice->Close();
    // A step of a millisecond leaves hardly any time to fade, so the alpha must stay within 0.02
    // of where it was. A closing that began from full alpha would jump.
    app.Step(0.001);
    EXPECT_NEAR(AlphaOf(*notice), reached, 0.02);

    // The popup is still closing here, so its "disappear" must come before the second "appear".
    notice->Open();
    app.StepFor(0.5);
    EXPECT_THAT(Events(), ElementsAre("appear", "closed", "disappear", "appear", "opened"));
}

TEST_F(PopupTest, APressOfTheBackKeyEvenADoubleOneReachesOneOwnerWhichIsDrawnOnTop) {
    DoubleTapGuard::SetSeconds(0.4);
    const Task<Unit> answer = question->Open();
    notice->Open();
    app.StepFor(0.5);
    // The question gets the first press because it lies on top, although the notice was opened
    // after it.
    PressBack();
    EXPECT_FALSE(focus->Contains(question->GetObject()));
    EXPECT_TRUE(notice->IsVisible()) << "it was opened last, but under the question";
    PressBack();
    EXPECT_TRUE(notice->IsVisible()) << "it has only just come into sight";

    notice->Close();
    PressBack();
    EXPECT_EQ(departures, 0) << "pressed in the frame in which the last popup closed";
    app.StepFor(0.3);
    // Only 0.3 seconds have passed since the last press, less than the guard's 0.4, so this one
    // still counts as the second half of a double press.
    PressBack();
    EXPECT_EQ(departures, 0) << "the second half of a double press";

    app.StepFor(0.5);
    // A press under the lock is dropped, not kept for later. It does not start the guard's
    // interval either, since the press 0.1 seconds after the release is accepted.
    std::optional<MutexLock> lock = app.Await(mutex->Lock());
    PressBack();
    lock.reset();
    app.StepFor(0.1);
    EXPECT_EQ(departures, 0);
    PressBack();
    EXPECT_EQ(departures, 1);
    // Leaving the scene takes the mutex, which keeps other input out during the change.
    EXPECT_TRUE(mutex->IsLocked());
}

TEST_F(PopupTest, TheBackKeyLeadsHomeWhereNothingLiesBelow) {
    Services::Provide<BundleReserver>(std::make_shared<SlowReserver>());
    app.AddResource("Home.scene", "[{name: Flow}]");
    // Empties the stack of scenes, so the back key finds nothing to return to and goes Home
    // instead.
    SystemContext::Clear();
    PressBack();
    app.StepFor(1);
    EXPECT_EQ(SystemContext::CurrentCommand().Scene(), ActivityScene::Home);
}

TEST_F(PopupTest, AnExclusivePopupSurvivesATapWithinOneFrameAndClosesOnAPressOutside) {
    app.Tap("Canvas/Open");
    PressBack();
    app.StepFor(0.3);
    // A hold of 0 seconds presses and releases within one frame. The tap that opens the menu must
    // not also count as the press outside that closes it.
    app.Play(Hand().Hold("Canvas/OpenMenu", 0));
    app.StepFor(0.3);
    EXPECT_TRUE(menu->IsVisible());

    app.Tap("Canvas/Menu/Window");
    EXPECT_TRUE(menu->IsVisible());
    // This point lies outside the window, unlike the tap before it.
    app.Tap(Vector2{20, 400});
    EXPECT_FALSE(menu->IsVisible());
}

TEST_F(PopupTest, ExecuteShowsItForTheIntervalAndEndsWhenItBeginsToClose) {
    const Task<> shown = notice->Execute(1);
    // Still open after 1.15 seconds, so the interval of 1 does not include the appearing.
    app.StepFor(1.15);
    EXPECT_THAT(Events(), ElementsAre("appear", "opened"));
    app.Await(shown);
    // "disappear" has not come yet: the task ends as the closing begins, not when it is over.
    EXPECT_THAT(Events(), ElementsAre("closed"));
}

TEST_F(PopupTest, ExecuteEndsAlsoWhenItIsRefusedOrClosedEarly) {
    // Closes it once while it is still appearing and once when it is fully open.
    for (const double closedAfter : {0.1, 0.5}) {
        const Task<> shown = notice->Execute(1);
        app.StepFor(closedAfter);
        PressBack();
        app.StepFor(1.2);
        EXPECT_EQ(shown.Status(), TaskStatus::Done) << closedAfter;
    }

    // Throws away the events of the loop, so that the last check covers the refused call alone.
    Events();
    urgent->Open();
    const Task<> refused = notice->Execute(1);
    // A refused Execute still lasts its interval: it is pending at 0.9 seconds and done by 1.1,
    // without a single event.
    app.StepFor(0.9);
    EXPECT_TRUE(refused.IsPending());
    app.StepFor(0.2);
    EXPECT_EQ(refused.Status(), TaskStatus::Done);
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(PopupTest, OneThatIsShownFromTheBeginningIgnoresTheBackKey) {
    app.LoadScene(R"(
- {name: Flow, FocusHierarchyContext: }
- {name: Shown, template: Ui/Popup.template, Popup: {focusHierarchy: Flow, showOnAwake: true}})");
    Popup& shown = app.Find<Popup>("Shown");
    // Full alpha before any step shows that no appearing is played.
    EXPECT_EQ(AlphaOf(shown), 1);
    app.StepFrames(2);
    PressBack();
    app.StepFor(0.5);
    EXPECT_TRUE(shown.IsVisible());
    EXPECT_EQ(AlphaOf(shown), 1);
}

TEST_F(PopupTest, AWaitWhileItIsOpenIsCancelledByItsClosing) {
    using PopupOperation::WaitWhileAppeared;
    Subject<int> values;
    // The notice is closed, so the wait is cancelled at once. Without a stream, the next line gets
    // a default value, 0 for an int.
    EXPECT_THROW(WaitWhileAppeared(values.AsStream(), notice).Result(), Cancelled);
    EXPECT_EQ(WaitWhileAppeared<int>(std::nullopt, notice).Result(), 0);

    notice->Open();
    const Task<int> inTime = WaitWhileAppeared(values.AsStream(), notice);
    values.Emit(4);
    // Begins after the 4 was emitted and so misses it. The closing cancels it before the 5
    // arrives, while the wait without a popup lives on to receive that 5.
    const Task<int> late = WaitWhileAppeared(values.AsStream(), notice);
    const Task<int> unbound = WaitWhileAppeared(values.AsStream(), nullptr);
    notice->Close();
    app.Step();
    values.Emit(5);
    EXPECT_EQ(inTime.Result(), 4);
    EXPECT_THROW(late.Result(), Cancelled);
    EXPECT_EQ(unbound.Result(), 5);
}

TEST_F(PopupTest, TheLoadingIndicatorStaysWhenAChangeOfSceneFollowsTheWork) {
    Services::Provide<BundleReserver>(std::make_shared<SlowReserver>());
    app.AddResource("Store.scene", "[{name: Flow}]");
    // The work ends once soon after the indicator opened and once well after, since it may be at a
    // different stage of its animation when Close comes.
    for (const double workSeconds : {0.2, 0.5}) {
        loading->Open();
        app.StepFor(workSeconds);
        loading->Close();
        const Task<bool> change = SystemContext::Forward(ActivityScene::Store, {.backup = true});
        // The alpha may rise or stay from frame to frame but never drop, so no flicker shows
        // between the end of the work and the change of scene.
        for (float shown = 0; change.IsPending(); app.Step()) {
            EXPECT_GE(AlphaOf(*loading), shown) << "after " << workSeconds << " s of work";
            shown = AlphaOf(*loading);
        }
        app.Await(SystemContext::Back());
        app.StepFor(0.3);
        EXPECT_FALSE(loading->IsOpened());
    }
}

TEST_F(PopupTest, TheLoadingIndicatorBlocksAtOnceAndIsNotCounted) {
    // Taken before the opening, so that the end cannot be missed.
    const Task<Unit> end = loading->OnEnd().First();
    loading->Open();
    {
        const Subscription held = loading->OpenWhileHeld();
        app.Step();
        EXPECT_TRUE(loading->IsOpened());
        app.Tap("Canvas/Open");
        PressBack();
        EXPECT_FALSE(notice->IsVisible());
        EXPECT_EQ(departures, 0);
        app.StepFor(0.5);
        Picture::Take().Save("NowLoading");
    }
    EXPECT_TRUE(loading->IsOpened());
    // Open was called without a matching Close, yet the end of the hold is enough to close the
    // indicator. Openings are not added up.
    app.Await(end);
    EXPECT_FALSE(loading->IsOpened());
    EXPECT_TRUE(focus->IsEmpty());
}

// Each question asked must end up in exactly one of the other two counts.
struct Tally {
    int asked = 0;
    int answered = 0;
    int dropped = 0;
};

// The parameters are held by value because the coroutine outlives the call; the tally is only
// pointed to and must outlive every task.
Task<> Ask(Ref<ContextMutex> mutex, Ref<Question> question, Tally* tally) {
    ++tally->asked;
    bool isAnswered = false;
    // Runs when the coroutine ends in any way. Declared before the first wait, it also counts a
    // question that is cancelled while it is still waiting for the lock.
    const Subscription count([&] { ++(isAnswered ? tally->answered : tally->dropped); });
    const MutexLock lock = co_await LockGuard::Lock(mutex);
    co_await question->Open();
    isAnswered = true;
}

TEST_F(PopupTest, RandomUseLeavesNothingOpenLockedOrWaiting) {
    // Fixed seeds make a failing run repeatable.
    std::mt19937 random(7);
    UnevenSteps steps(app, 7);
    Tally tally;
    std::optional<Census> firstCensus;

    for (int round = 0; round < 30; ++round) {
        app.Await(SystemContext::Reboot());
        app.Step();
        const Census census = Census::Take();
        // Keeps the census of round 0 and compares every later round with it, so objects that pile
        // up over reboots fail here.
        ASSERT_EQ(census, firstCensus.emplace(firstCensus.value_or(census)));
        FindParts();
        // At the bottom of the stack it would lead home.
        app.Find<BackReturn>("Flow").Destroy();

        // Rises by one at "Show" and falls by one at "End", so it may only be 0 or 1: an opening
        // must end before the next begins.
        int unendedOpenings = 0;
        Subscription reports = question->animator->OnEntered().Subscribe([&](const std::string& state) {
            unendedOpenings += (state == "Show") - (state == "End");
            EXPECT_THAT(unendedOpenings, testing::AnyOf(0, 1));
        });
        std::vector<Task<>> waits;
        const std::function<void()> actions[] = {
            [&] { waits.push_back(Ask(mutex, question, &tally)); },
            [&] { waits.push_back(question->Open()); },
            [&] { waits.push_back(notice->Execute(0.1)); },
            [&] { question->Close(); },
            [&] { notice->Open(); },
            [&] { notice->Close(); },
            [&] { urgent->Open(); },
            [&] { urgent->Close(); },
            [&] { loading->Open(); },
            [&] { loading->Close(); },
            [&] { app.Inject(KeyEvent{KeyEvent::Key::Back}); },
        };
        for (int turn = 0; turn < 120; ++turn) {
            // Tasks that the action starts belong to the scene's home and not to the test.
            const Home::Scope inScene(focus->TaskHome());
            actions[random() % std::size(actions)]();
            // About half of the turns take no step, so several actions can fall into one frame.
            if (random() % 2) steps.Step();
        }
        if (round % 3 == 0) continue;  // Leaves the scene in the middle of everything.

        // Comes first because an open indicator blocks the back key, which has to close all the
        // rest.
        loading->Close();
        // Each press also steps a frame, which gives the questions queued behind the lock time to
        // open and be closed in turn.
        for (int press = 0; press < 600; ++press) PressBack();
        EXPECT_TRUE(focus->IsEmpty());
        EXPECT_FALSE(mutex->IsLocked() || loading->IsOpened());
        EXPECT_EQ(unendedOpenings, 0);
        for (const Task<>& wait : waits) EXPECT_EQ(wait.Status(), TaskStatus::Done);
    }
    EXPECT_EQ(tally.answered + tally.dropped, tally.asked);
    // Both outcomes must be frequent, or the sum above would prove little.
    EXPECT_GT(std::min(tally.answered, tally.dropped), 10);
}

}  // namespace
}  // namespace Zentile
