/*
 * Runs scene changes over a stack of commands whose last element is the current scene. A change
 * moves to the process home, takes the turn, raises the begin event, edits the stack, loads or
 * uncovers a scene and raises the end event. Bundles are reserved before a load that may need
 * them, and counted afterwards on the paths that age them. The stack, the turn, the events and the
 * bundle cache live together in one service state, so the static methods share them.
 */
#include "core/scene/SystemContext.h"

#include <algorithm>

#include "core/scene/SceneDeployments.h"
#include "core/sound/BackSoundEngine.h"
#include "core/util/CommonAttribute.h"
#include "engine/app/Application.h"
#include "engine/canvas/Canvas.h"
#include "engine/content/SceneLoader.h"
#include "engine/lifetime/Services.h"
#include "engine/object/Scenes.h"
#include "engine/outside/Device.h"
#include "engine/sound/output/SoundOutput.h"
#include "engine/task/Semaphore.h"
#include "engine/task/Waits.h"

namespace Zentile {
namespace {

using namespace Engine;

struct Content {
    TransitionCommand Command;
    ActivityMode Mode;
};

struct Stack {
    std::vector<Content> commandQueue;
    SceneDeployments deployments;
    Subject<SceneChange> onBeginLoadScene;
    Subject<SceneChange> onEndLoadScene;
    /// Held by the change that is under way.
    Semaphore turn{1};
    // Kept after it finishes; whether it is still pending tells `Reboot` to join it or start
    // another.
    std::optional<Task<>> lastReboot;

    const Content& Top() const {
        if (commandQueue.empty()) throw InvalidOperationError("no scene has been entered");
        return commandQueue.back();
    }
    ActivityScene TopScene() const {
        return commandQueue.empty() ? ActivityScene::None : Top().Command.Scene();
    }
    ActivityMode TopMode() const { return commandQueue.empty() ? ActivityMode::Normal : Top().Mode; }
    bool CanGoBack() const { return commandQueue.size() >= 2; }

    // Gives back the pair it has just announced, so that the caller can raise the end event with
    // the same one.
    SceneChange Begin(ActivityScene previous, ActivityScene next) const {
        onBeginLoadScene.Emit({previous, next});
        return {previous, next};
    }
};

Stack& TheStack() {
    return Services::State<Stack>();
}

std::string FileOf(ActivityScene scene) {
    return std::string(CommonAttribute::GetStringValue(scene).value_or(""));
}

// The reverse of `FileOf`: "Game" gives `Play`, and a file that is not in the table gives `None`.
ActivityScene SceneOf(std::string_view file) {
    const auto members = StringValuesOf(ActivityScene{});
    const auto member = std::ranges::find(members, file, &EnumName<ActivityScene>::name);
    return member == members.end() ? ActivityScene::None : member->value;
}

/// On Android the music player plays through the system, which may have taken the output from the game.
void ReclaimSoundOutput(SceneChange change) {
    if (change.previous != ActivityScene::MusicPlayer) return;
    if (Device::Current().Description().platform != DevicePlatform::Android) return;
    SoundOutput& output = Services::Get<SoundOutput>();
    // Opens the output again in the format it already has. A failure is ignored, so the scene
    // change still completes.
    std::ignore = output.Open(output.Format());
}

ActivityMode Toggled(ActivityMode mode) {
    return mode == ActivityMode::Normal ? ActivityMode::Plus : ActivityMode::Normal;
}

/// The music player is entered in silence, from wherever.
void StopMenuMusicFor(ActivityScene scene) {
    if (scene == ActivityScene::MusicPlayer) BackSoundEngine::Stop();
}

/// The two home scenes set the mode; any other is entered in `mode`.
void Push(TransitionCommand command, ActivityMode mode) {
    // Read before the command is moved into the stack below.
    const ActivityScene scene = command.Scene();
    if (scene == ActivityScene::Home) mode = ActivityMode::Normal;
    if (scene == ActivityScene::HomePlus) mode = ActivityMode::Plus;
    TheStack().commandQueue.push_back({std::move(command), mode});
    StopMenuMusicFor(scene);
}

/// A root with a canvas stays active, so that what it shows keeps its state.
void ShowRoots(std::vector<Ref<Object>> roots, bool isShown) {
    for (const Ref<Object>& root : roots) {
        if (const Ref<Canvas> canvas = root->Get<Canvas>()) {
            canvas->SetEnabled(isShown);
        } else {
            root->SetActive(isShown);
        }
    }
}

std::vector<Ref<Object>> RootsOf(ActivityScene scene) {
    const Scene* loaded = Scenes::Find(FileOf(scene));
    if (!loaded) return {};
    return {loaded->Roots().begin(), loaded->Roots().end()};
}

Task<> LoadOver(SceneChange change) {
    // The roots are collected before the load but hidden only after it, so the old scene stays
    // visible until the new one is there.
    const std::vector<Ref<Object>> covered = RootsOf(change.previous);
    co_await SceneLoader::Load(FileOf(change.next), LoadMode::Additive);
    ShowRoots(covered, false);
}

// Needs no reservation and counts no transition: the scene below never left, and `CountTransition`
// keeps the bundle of a loaded scene.
Task<> Uncover(SceneChange change) {
    co_await NextFrame();
    co_await SceneLoader::Unload(FileOf(change.previous));
    ShowRoots(RootsOf(change.next), true);
    TheStack().onEndLoadScene.Emit(change);
}

Task<> LoadUncounted(SceneChange change) {
    co_await SceneLoader::Load(FileOf(change.next));
    TheStack().onEndLoadScene.Emit(change);
}

Task<> ReserveAndLoad(SceneChange change) {
    co_await SystemContext::Reserve(change.next);
    // `Back` changes the stack without `Push`, so the menu music has to be stopped here.
    StopMenuMusicFor(change.next);
    co_await LoadUncounted(change);
    TheStack().deployments.CountTransition();
}

Task<> EnterAnew() {
    Stack& stack = TheStack();
    // Waits for a running change, where the other changes give up. The previous scene is read only
    // afterwards, since that change may have put another on top.
    const Subscription turn = co_await stack.turn.Acquire();
    const ActivityScene previous = stack.TopScene();
    stack.commandQueue = {{Request::EntryCommand{.IsReboot = true}, ActivityMode::Normal}};
    co_await LoadUncounted(stack.Begin(previous, ActivityScene::Entry));
}

}  // namespace

void SystemContext::Initialize() {
    // Throws when the first scene's file is not in the name table, because `None` has no default
    // command.
    Push(ActivitySceneExtend::ToCommand(SceneOf(Scenes::Top().Name())), ActivityMode::Normal);
    OnEndLoadScene().Subscribe(Process(), ReclaimSoundOutput);
}

const TransitionCommand& SystemContext::CurrentCommand() {
    return TheStack().Top().Command;
}

void SystemContext::Remember(TransitionCommand choice) {
    Stack& stack = TheStack();
    const Subscription turn = stack.turn.TryAcquire();
    // While a change is under way the turn cannot be had and the choice is dropped. The scene must
    // also match the top: with `Menu` over `Home`, a choice from `Home` is ignored.
    if (turn && choice.Scene() == stack.TopScene()) stack.commandQueue.back().Command = std::move(choice);
}

ActivityMode SystemContext::CurrentMode() {
    return TheStack().TopMode();
}

Stream<SceneChange> SystemContext::OnBeginLoadScene() {
    return TheStack().onBeginLoadScene.AsStream();
}

Stream<SceneChange> SystemContext::OnEndLoadScene() {
    return TheStack().onEndLoadScene.AsStream();
}

bool SystemContext::CheckLastCached(ActivityScene scene) {
    const Stack& stack = TheStack();
    // `rbegin()[1]` is the entry just under the top; `CanGoBack` has made sure that it exists.
    return stack.CanGoBack() && stack.commandQueue.rbegin()[1].Command.Scene() == scene &&
           Scenes::Find(FileOf(scene));
}

Task<bool> SystemContext::Reserve(ActivityScene scene) {
    return TheStack().deployments.Reserve(scene);
}

Task<bool> SystemContext::Forward(TransitionCommand command, ForwardOptions options) {
    // The load may remove the scene that called, so the rest must not run as one of that scene's
    // tasks.
    co_await InProcessHome();
    Stack& stack = TheStack();
    const Subscription turn = stack.turn.TryAcquire();
    if (!turn) co_return false;
    const SceneChange change = stack.Begin(stack.TopScene(), command.Scene());
    co_await Reserve(change.next);
    // Pushed before the load, so that the new scene finds its own command as it wakes. The mode is
    // worked out from the old top: `changeMode` turns `Normal` into `Plus`, though a home scene
    // still sets its own.
    Push(std::move(command), options.changeMode ? Toggled(stack.TopMode()) : stack.TopMode());
    co_await (options.backup ? LoadOver(change) : SceneLoader::Load(FileOf(change.next)));
    stack.onEndLoadScene.Emit(change);
    // Counted after the load, when a scene kept by `backup` is still found loaded and so keeps its
    // bundle.
    stack.deployments.CountTransition();
    co_return true;
}

Task<bool> SystemContext::Forward(ActivityScene scene, ForwardOptions options) {
    co_return co_await Forward(ActivitySceneExtend::ToCommand(scene), options);
}

Task<bool> SystemContext::Reload(TransitionCommand command) {
    co_await InProcessHome();
    Stack& stack = TheStack();
    const Subscription turn = stack.turn.TryAcquire();
    if (!turn) co_return false;
    const ActivityScene previous = stack.TopScene();
    if (stack.CanGoBack()) stack.commandQueue.pop_back();
    const SceneChange change = stack.Begin(previous, command.Scene());
    Push(std::move(command), stack.TopMode());
    // The same scene needs no new reservation, since counting does not release the bundle of a
    // scene that is loaded.
    if (change.next != change.previous) co_await Reserve(change.next);
    co_await LoadUncounted(change);
    co_return true;
}

Task<bool> SystemContext::Reload() {
    // The command is copied into the parameter, so it survives the removal of its entry from the
    // stack.
    return Reload(CurrentCommand());
}

Task<bool> SystemContext::Back() {
    co_await InProcessHome();
    Stack& stack = TheStack();
    const Subscription turn = stack.turn.TryAcquire();
    if (!turn || !stack.CanGoBack()) co_return false;
    const ActivityScene current = stack.TopScene();
    stack.commandQueue.pop_back();
    // When both entries name the same scene, the loaded one found under that name is the scene
    // being left, so it has to be loaded anew.
    const bool isKept = stack.TopScene() != current && Scenes::Find(FileOf(stack.TopScene()));
    const SceneChange change = stack.Begin(current, stack.TopScene());
    co_await (isKept ? Uncover(change) : ReserveAndLoad(change));
    co_return true;
}

Task<bool> SystemContext::Back(TransitionCommand command) {
    co_await InProcessHome();
    Stack& stack = TheStack();
    const Subscription turn = stack.turn.TryAcquire();
    if (!turn || !stack.CanGoBack()) co_return false;
    // With `Home`, `MusicSelect`, `Play` on the stack and a `JukeboxGet` command, `Play` is
    // removed and `MusicSelect` replaced, which leaves `Home`, `JukeboxGet`. The replaced entry
    // keeps its mode.
    stack.commandQueue.pop_back();
    const ActivityScene replaced = stack.TopScene();
    stack.commandQueue.back().Command = std::move(command);
    co_await ReserveAndLoad(stack.Begin(replaced, stack.TopScene()));
    co_return true;
}

Task<> SystemContext::Reboot() {
    co_await InProcessHome();
    std::optional<Task<>>& reboot = TheStack().lastReboot;
    // A pending reboot is shared by its callers; a finished one, even if it failed, is replaced by
    // a new one.
    if (!reboot || !reboot->IsPending()) reboot = EnterAnew();
    co_await *reboot;
}

Task<> SystemContext::Exit() {
    Application::Current().Quit();
    return {};
}

void SystemContext::Clear() {
    Stack& stack = TheStack();
    // The top is copied into the new list before the old entries go, so its command and mode are
    // kept.
    if (stack.CanGoBack()) stack.commandQueue = {stack.Top()};
}

}  // namespace Zentile
