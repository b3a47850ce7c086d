/*
 * Finds out whether changing scenes leaves anything behind. The scene's ChurnFlow begins every
 * kind of wait when it starts, and a tap on its button loads the same scene anew while those waits
 * are pending. CensusAtRest makes a number of such changes and counts what is alive once things
 * have settled; LeftBySceneChanges does this twice and returns the difference.
 */
#include "engine/testing/SceneChurn.h"

#include "engine/canvas/Group.h"
#include "engine/content/Prefab.h"
#include "engine/content/Registration.h"
#include "engine/content/SceneLoader.h"
#include "engine/controls/Button.h"
#include "engine/lifetime/Services.h"
#include "engine/motion/Tween.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/timeline/TimelinePlayer.h"
#include "engine/stream/TimeOperators.h"
#include "engine/task/Combinators.h"
#include "engine/task/Semaphore.h"
#include "engine/task/Waits.h"
#include "engine/task/Workers.h"

namespace Engine::Testing {
namespace {

constexpr std::string_view kScene = R"(
- name: Flow
  ChurnFlow: {button: Canvas/Leave, row: ChurnRow.template}
  Rect:
  Group:
  Animator: {controller: Churn.animator}
  TimelinePlayer: {timeline: Churn.timeline}
- name: Canvas
  Canvas:
  children:
    - {name: Leave, Image: , Button: })";

class ChurnFlow final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Required("button", _button);
        fields.Required("row", _row);
    }

private:
    // Must match the cases of Wait, where the default serves kind 15.
    static constexpr int kKindsOfWait = 16;

    struct Changes {
        int count = 0;
    };

    void Start() override {
        GetObject().Get<TimelinePlayer>()->Play();
        // The counter lives in the services and not in the component, so it goes on counting from
        // one scene to the next.
        _button->OnClick().Subscribe(*this, [this] { return Leave(Services::State<Changes>().count++); });
        LastOfFrame(EveryFrame()).Subscribe(*this, [] {});
        for (int kind = 0; kind < kKindsOfWait; ++kind) Linger(kind);
    }

    /// Half of the handlers are dropped at their wait; the others begin it after their scene has gone.
    Task<> Leave(int change) {
        const Task<> load = SceneLoader::Load("Churn");
        // Changes 0 to 15 go straight to their wait, and 16 to 31 await the load first. Change 5
        // and change 21 both use kind 5, so 32 changes in a row meet every kind in both ways.
        if (change / kKindsOfWait % 2 == 1) co_await load;
        co_await Linger(change % kKindsOfWait);
    }

    Task<> Linger(int kind) {
        // Destroys the row however the coroutine ends, be it by running through, by an exception
        // or by being dropped.
        const Subscription guard([row = Ref(_row.Instantiate(GetObject()))] { row->Destroy(); });
        co_await Wait(kind);
        _button->GetObject().SetActive(true);
        // Some kinds end soon, such as the worker's job and the process operation. This second
        // wait keeps their handlers pending too.
        co_await WaitSeconds(99);
    }

    Task<> Wait(int kind) {
        switch (kind) {
            case 0: return WaitFrames(999);
            case 1: return WaitRealSeconds(99, TokenOf(*this));
            case 2: return WaitUntil([this] { return !_button; });
            case 3: return _silent.AsStream().First();
            case 4: return DelaySeconds(EveryFrame(), 99).First();
            case 5: return Application::Current().OnLowMemory().First();
            case 6: return _never.GetTask();
            case 7: return Any({WaitSeconds(99), _button->OnClick().Filter([] { return false; }).First()});
            case 8: return All({ProcessOperation(), WaitSeconds(99)});
            case 9: return EndsWithin(WaitSeconds(999), 99);
            case 10: return _full.Acquire();
            case 11: return Workers::Run([] { return std::string(100, 'x'); });
            case 12: return Tween::Fade(*GetObject().Get<Group>(), 0, 99).Finished();
            case 13: return GetObject().Get<Animator>()->OnLeft().First();
            case 14: return GetObject().Get<TimelinePlayer>()->OnStopped().First();
            default: return ProcessOperation();
        }
    }

    static Task<> ProcessOperation() {
        co_await InProcessHome();
        co_await WaitFrames(12);
    }

    Ref<Button> _button;
    Prefab _row;
    Subject<> _silent{*this};
    CompletionSource<> _never;
    // Has no slot to give, so whoever acquires it waits.
    Semaphore _full{0};
};

const Registration<ChurnFlow> registration;

Census CensusAtRest(TestApplication& app, int changes) {
    app.Await(SceneLoader::Load("Churn"));
    for (int change = 0; change < changes; ++change) {
        // The new scene has an object of this name as well, so the old one is held here and the
        // loop waits until that very object is gone.
        const Ref<Object> flow = Scenes::FindObject("Flow");
        app.Tap("Canvas/Leave");
        app.StepUntil([&] { return !flow; });
    }
    // A job outlives the scene that began it and would otherwise be counted while it is on its way
    // back.
    app.StepUntil([] { return !Workers::AreBusy(); });
    // Outlasts the 12 frames of a ProcessOperation, which the end of its scene does not drop.
    app.StepFrames(20);
    return Census::Take();
}

}  // namespace

Census LeftBySceneChanges(TestApplication& app, int changes) {
    app.AddResource("Churn.scene", kScene);
    app.AddResource("ChurnRow.template", "{name: Row, Image: }");
    app.AddResource("Churn.animator", "states: {Wait: {duration: 99, go: Done at end}, Done: }");
    app.AddResource("Churn.timeline", "duration: 99");
    // One change first, so that whatever is created once and stays is part of both counts and
    // cancels out.
    const Census before = CensusAtRest(app, 1);
    const Census after = CensusAtRest(app, changes);
    // If each change left one task behind, 32 changes would show here as at least 32 tasks.
    return {after.objects - before.objects, after.tasks - before.tasks,
            after.subscriptions - before.subscriptions, after.assets - before.assets};
}

}  // namespace Engine::Testing
