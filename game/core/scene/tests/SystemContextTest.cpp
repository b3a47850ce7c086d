/*
 * Tests the scene stack by comparing it with a small synchronous model over random moves, and then
 * by single cases for overlapping changes, kept scenes, remembered commands, bundles and menu
 * music. The fixture replaces the bundle reserver with one that records what is held and can be
 * told to fail. It also collects the begin and end notices of each change. `MoveBoth` runs the
 * real move to its end before the model's, so the two can be compared after every step.
 */
#include "core/scene/SystemContext.h"

#include <gmock/gmock.h>

#include <random>
#include <set>

#include "core/scene/SceneDeployments.h"
#include "core/sound/BackSoundEngine.h"
#include "core/util/CommonAttribute.h"
#include "engine/canvas/Canvas.h"
#include "engine/content/SceneLoader.h"
#include "engine/lifetime/Services.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/sound/testing/TestSounds.h"
#include "engine/task/Waits.h"
#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

using namespace Engine;
using Id = ActivityScene;
using Mode = ActivityMode;

std::string FileOf(Id scene) {
    return std::string(*CommonAttribute::GetStringValue(scene));
}

// Records reservations instead of loading anything. `held` is a multiset, so a bundle that is
// reserved twice shows up twice.
struct Reserver : BundleReserver {
    Task<Subscription> Reserve(Baskel::BundlePath bundle) override {
        co_await NextFrame();
        // The flags are read a frame after the request, so a test must leave them set until the
        // reservation is through.
        if (isFailing) throw FileLoadError("no disk");
        if (bundle.path == absent) co_return Subscription();
        held.insert(bundle.path);
        // Erasing through the iterator gives back one copy; erasing by name would drop every copy
        // and hide a double reservation.
        co_return Subscription([this, bundle] { held.erase(held.find(bundle.path)); });
    }

    std::multiset<std::string> held;
    bool isFailing = false;
    std::string absent;
};

/// The rules of the stack, without waits and without scenes.
struct Model {
    struct Entry {
        Id scene;
        Mode mode;
    };

    std::vector<Entry> stack{{Id::Entry, Mode::Normal}};
    // The loaded scenes in the order of loading, with kept ones before the scene that covers them.
    std::vector<Id> loaded{Id::Entry};
    // How many counted arrivals each reservation still lasts. It may fall below 0 while its scene
    // stays loaded.
    std::map<Id, int> transitionsLeft;
    std::vector<SceneChange> begun, ended;

    static Mode ModeOf(Id scene, Mode otherwise) {
        return scene == Id::Home ? Mode::Normal : scene == Id::HomePlus ? Mode::Plus : otherwise;
    }
    // A scene that is still reserved succeeds even when the disk fails, and its count starts again
    // at 3. A failure throws before the map changes.
    void Reserve(Id scene, bool isFailing) {
        if (scene == Id::Entry) return;
        if (isFailing && !transitionsLeft.contains(scene)) throw FileLoadError("no disk");
        transitionsLeft[scene] = 3;
    }
    // `loaded` must be up to date before the erasure, which spares loaded scenes. A scene reserved
    // at 3 has 2 left after its own arrival, and after two more it is at 0 and goes, unless it is
    // loaded.
    void Arrive(bool isCounted, bool keepsOthers = false) {
        if (!keepsOthers) loaded.clear();
        loaded.push_back(stack.back().scene);
        ended.push_back(begun.back());
        for (auto& [scene, left] : transitionsLeft) left -= isCounted;
        std::erase_if(transitionsLeft, [&](const auto& entry) {
            return isCounted && entry.second <= 0 && std::ranges::count(loaded, entry.first) == 0;
        });
    }
    // The start is announced before the reservation, so a failed move leaves a begin notice
    // without an end. The stack is pushed only afterwards and stays as it was.
    void Forward(Id scene, ForwardOptions options, bool isFailing) {
        begun.push_back({stack.back().scene, scene});
        Reserve(scene, isFailing);
        // The inequality flips the mode when `changeMode` is set: Plus with the flag gives false,
        // which the cast turns into Normal.
        stack.push_back(
            {scene, ModeOf(scene, Mode((stack.back().mode == Mode::Plus) != options.changeMode))});
        Arrive(true, options.backup);
    }
    // The new entry takes its mode from the one below the replaced entry, or from the only entry,
    // which then stays underneath. Here the stack changes before the reservation, so it stays
    // changed when that fails. The arrival is not counted against reservations.
    void Reload(Id scene, bool isFailing) {
        begun.push_back({stack.back().scene, scene});
        if (stack.size() > 1) stack.pop_back();
        stack.push_back({scene, ModeOf(scene, stack.back().mode)});
        if (scene != begun.back().previous) Reserve(scene, isFailing);
        Arrive(false);
    }
    void Back(std::optional<Id> replacement, bool isFailing) {
        if (stack.size() < 2) return;
        const Id left = stack.back().scene;
        stack.pop_back();
        // A replacement takes over the lower entry but keeps its mode. With Home under Play,
        // `Back(Menu)` is announced as Home to Menu, and a plain `Back` as Play to Home.
        const Id below = std::exchange(stack.back().scene, replacement.value_or(stack.back().scene));
        begun.push_back({replacement ? below : left, stack.back().scene});
        // A lower scene that is still loaded only needs the upper one removed: nothing is
        // reserved, so this cannot fail, and no reservation is counted down. Two entries of the
        // same scene take the full load instead.
        if (!replacement && below != left && std::ranges::count(loaded, below) > 0) {
            const auto upper = std::find(loaded.rbegin(), loaded.rend(), left);
            // The search runs from the end to find the latest copy; `std::next(upper).base()` is
            // the forward iterator to that same element.
            if (upper != loaded.rend()) loaded.erase(std::next(upper).base());
            return ended.push_back(begun.back());
        }
        Reserve(stack.back().scene, isFailing);
        Arrive(true);
    }
    void Reboot() {
        begun.push_back({stack.back().scene, Id::Entry});
        stack = {{Id::Entry, Mode::Normal}};
        Arrive(false);
    }
};

class SceneStack : public testing::Test {
protected:
    // Every scene file gets the same two objects, which later tests look up by name. The
    // subscriptions come after the Entry scene is loaded, so the lists hold only the changes that
    // the tests make.
    SceneStack() {
        for (const auto& [scene, file] : StringValuesOf(Id{})) {
            app.AddResource(std::string(file) + ".scene", "[{name: Flow}, {name: Screen, Canvas: }]");
        }
        SceneLoader::LoadNow("Entry");
        SystemContext::Initialize();
        SystemContext::OnBeginLoadScene().Subscribe(Process(), [this](SceneChange c) { begun.push_back(c); });
        SystemContext::OnEndLoadScene().Subscribe(Process(), [this](SceneChange c) { ended.push_back(c); });
    }

    /// Makes one random move on both; a reservation that fails must fail on both.
    void MoveBoth(Model& model, std::mt19937& random) {
        const Id scene =
            std::array{Id::Home, Id::HomePlus, Id::Play, Id::Menu, Id::MusicPlayer}[random() % 5];
        const TransitionCommand command = ActivitySceneExtend::ToCommand(scene);
        const ForwardOptions options{.backup = random() % 3 == 0, .changeMode = random() % 3 == 0};
        // Sets the reserver and the model's flag together, before the real move starts.
        const bool fails = reserver.isFailing = random() % 8 == 0;
        // The real move has started by the time it is passed in. It runs to its end first; then
        // the model decides whether success or a `FileLoadError` is expected.
        const auto both = [&](Task<> real, auto modelled) {
            app.StepUntil([&] { return !real.IsPending(); });
            try {
                modelled();
                EXPECT_EQ(real.Status(), TaskStatus::Done);
            } catch (const FileLoadError&) {
                EXPECT_THROW(real.Result(), FileLoadError);
            }
        };
        // Of 20 draws, 8 go forward, 6 go back, 2 go back to a replacement, 2 reload, 1 reboots
        // and 1 clears the stack below the top.
        const int move = random() % 20;
        if (move < 8)
            return both(SystemContext::Forward(scene, options),
                        [&] { model.Forward(scene, options, fails); });
        if (move < 14) return both(SystemContext::Back(), [&] { model.Back(std::nullopt, fails); });
        if (move < 16) return both(SystemContext::Back(command), [&] { model.Back(scene, fails); });
        if (move < 18) return both(SystemContext::Reload(command), [&] { model.Reload(scene, fails); });
        if (move < 19) return both(SystemContext::Reboot(), [&] { model.Reboot(); });
        SystemContext::Clear();
        model.stack = {model.stack.back()};
    }

    // The lists are declared before `app` and so outlive it, as the subscribed callbacks write to
    // them.
    std::vector<SceneChange> begun, ended;
    Testing::TestApplication app;
    Reserver& reserver = Services::Provide<BundleReserver>(std::make_shared<Reserver>());
};

TEST_F(SceneStack, RandomMovesWithFailuresAgreeWithTheModel) {
    Model model;
    std::mt19937 random(7);
    // The fixed seed repeats the same moves in each run. The loop ends at the first disagreement,
    // since later moves would only repeat it, and the trace gives its number.
    for (int move = 0; move < 1500 && !HasFailure(); ++move) {
        SCOPED_TRACE(move);
        MoveBoth(model, random);
        EXPECT_EQ(SystemContext::CurrentCommand().Scene(), model.stack.back().scene);
        EXPECT_EQ(SystemContext::CurrentMode(), model.stack.back().mode);
        // Taking the lists out empties them, so each pass compares the notices of one move, order
        // included.
        EXPECT_EQ(std::exchange(begun, {}), std::exchange(model.begun, {}));
        EXPECT_EQ(std::exchange(ended, {}), std::exchange(model.ended, {}));

        std::multiset<std::string> held;
        for (const auto& [scene, left] : model.transitionsLeft) held.insert(*BundleNameOf(scene));
        EXPECT_EQ(reserver.held, held);
        // The resident scene comes first in the list and outlasts every move, while the model
        // knows only the scenes of the stack.
        std::vector<std::string> loaded, expected{"Resident"};
        for (const Scene* scene : Scenes::All()) loaded.push_back(scene->Name());
        std::ranges::transform(model.loaded, std::back_inserter(expected), FileOf);
        EXPECT_EQ(loaded, expected);
    }
}

TEST_F(SceneStack, AChangeThatIsAskedForDuringAnotherDoesNothing) {
    const std::vector<std::function<Task<bool>()>> changes{
        [] { return SystemContext::Forward(Id::Lab); },
        [] { return SystemContext::Forward(Id::Purchase, {.backup = true}); },
        [] { return SystemContext::Reload(Request::PlayCommand{}); },
        [] { return SystemContext::Back(); },
        [] { return SystemContext::Back(Request::JukeboxCommand{}); },
    };
    for (const auto& first : changes) {
        for (const auto& second : changes) {
            // Each of the 25 pairs starts on a Menu that covers a kept Home, so that `Back` has
            // somewhere to go.
            app.Await(SystemContext::Forward(Id::Home));
            app.Await(SystemContext::Forward(Id::Menu, {.backup = true}));
            begun.clear(), ended.clear();

            const Task<bool> made = first();
            // The refused change has its answer at once, without a frame passing, and adds no
            // notice to those of the first.
            EXPECT_FALSE(second().Result());
            EXPECT_TRUE(app.Await(made));
            EXPECT_EQ(Scenes::Top().Name(), FileOf(SystemContext::CurrentCommand().Scene()));
            EXPECT_EQ(ended.size(), 1);
            EXPECT_EQ(begun, ended);
        }
    }
}

TEST_F(SceneStack, ARebootWaitsForTheChangeThatIsUnderWayAlsoWhenThatFails) {
    for (const bool fails : {true, false}) {
        app.Await(SystemContext::Forward(Id::Home));
        begun.clear(), ended.clear();
        reserver.isFailing = fails;
        const Task<bool> change = SystemContext::Forward(Id::Lab);
        // Nobody awaits this task, and in the first round it is meant to fail.
        change.IgnoreFailure();
        const Task<> reboot = SystemContext::Reboot();
        const Task<> joined = SystemContext::Reboot();
        EXPECT_EQ(begun, std::vector{SceneChange(Id::Home, Id::Lab)});

        app.Await(reboot);
        EXPECT_EQ(change.Status(), fails ? TaskStatus::Failed : TaskStatus::Done);
        EXPECT_EQ(joined.Status(), TaskStatus::Done);
        // One notice for the change and one for the reboot: the second request joined the first
        // instead of starting another.
        EXPECT_EQ(begun.size(), 2);
        // A failed change never left Home, so the reboot starts from there; otherwise it starts
        // from Lab.
        EXPECT_EQ(ended.back(), SceneChange(fails ? Id::Home : Id::Lab, Id::Entry));
        EXPECT_EQ(Scenes::Top().Name(), "Entry");
        EXPECT_FALSE(app.Await(SystemContext::Back()));
        reserver.isFailing = false;
    }
}

TEST_F(SceneStack, AKeptSceneIsHiddenWhileItsTasksGoOnAndComesBackWithItsCommand) {
    app.Await(SystemContext::Forward(Request::MenuCommand{.Mode = MenuType::Present}));
    const Ref<Object> flow = Scenes::FindObject("Flow");
    const Ref<Canvas> canvas = app.Find<Canvas>("Screen");
    const auto buy = [&]() -> Task<> {
        co_await SystemContext::Forward(Id::Purchase, {.backup = true});
        co_await WaitFrames(2);
    };
    const Task<> handler = [&] {
        // Starts the handler under the Menu object's task home, so its two remaining frames are
        // waited for by a scene that is already covered.
        const Home::Scope scope(flow->TaskHome());
        return buy();
    }();
    app.Await(handler);
    EXPECT_TRUE(SystemContext::CheckLastCached(Id::Menu));
    EXPECT_FALSE(flow->IsActive() || flow->IsOnTop() || canvas->IsEnabled());
    // Hiding turns off the canvas itself and leaves its object active.
    EXPECT_TRUE(canvas->GetObject().IsActive());

    EXPECT_TRUE(app.Await(SystemContext::Back()));
    EXPECT_TRUE(flow->IsActive() && flow->IsOnTop() && canvas->IsEnabled());
    EXPECT_EQ(SystemContext::CurrentCommand().Arguments<Request::MenuCommand>().Mode, MenuType::Present);
    EXPECT_FALSE(SystemContext::CurrentCommand().Arguments<Request::PlayCommand>().Fumen);
}

TEST_F(SceneStack, WhoComesBackFindsWhatTheSceneRememberedLast) {
    const auto remember = [](MenuType page) { SystemContext::Remember(Request::MenuCommand{page}); };
    const auto current = [] {
        return SystemContext::CurrentCommand().Arguments<Request::MenuCommand>().Mode;
    };
    app.Await(SystemContext::Forward(Request::MenuCommand{MenuType::Present}));
    remember(MenuType::Friend);
    app.Await(SystemContext::Forward(Request::MenuCommand{MenuType::Notice}, {.changeMode = true}));
    remember(MenuType::Item);
    app.Await(SystemContext::Forward(Id::Purchase, {.backup = true}));
    // Purchase is on top now, so a Menu command must change neither its entry nor the Menu entry
    // below.
    remember(MenuType::HowTo);
    EXPECT_EQ(SystemContext::CurrentCommand().Scene(), Id::Purchase);
    app.Await(SystemContext::Back());
    EXPECT_EQ(current(), MenuType::Item);

    const Task<bool> back = SystemContext::Back();
    // The way back has begun but not ended. What the leaving scene remembers now must not reach
    // the entry below, which still says Friend.
    remember(MenuType::Contact);
    EXPECT_TRUE(app.Await(back));
    EXPECT_EQ(current(), MenuType::Friend) << "a scene that is being left has changed the one below";
}

TEST_F(SceneStack, AKeptSceneKeepsItsBundleHoweverOftenItIsCovered) {
    app.Await(SystemContext::Forward(Id::Jukebox));
    for (int visit = 0; visit < 3; ++visit) {
        app.Await(SystemContext::Forward(Id::Purchase, {.backup = true}));
        app.Await(SystemContext::Back());
    }
    EXPECT_THAT(reserver.held, testing::ElementsAre("scene_jukebox", "scene_purchase"));

    // By the model's counts Jukebox has 2 left on arrival and -1 after three covers, but is spared
    // while loaded. Going Home unloads it, so its bundle goes, while Purchase, last reserved at
    // the third visit, still has 1 left.
    app.Await(SystemContext::Forward(Id::Home));
    EXPECT_THAT(reserver.held, testing::ElementsAre("scene_home", "scene_purchase"));
}

TEST_F(SceneStack, ReloadingIntoAnotherSceneLoadsItsBundle) {
    app.Await(SystemContext::Forward(Id::MultiPlay));
    app.Await(SystemContext::Reload(Request::PlayCommand{}));
    // The bundle of the scene that was left is still held, because a reload does not count
    // reservations down.
    EXPECT_THAT(reserver.held, testing::ElementsAre("scene_game", "scene_gamemulti"));
}

TEST_F(SceneStack, ABundleThatDidNotLoadIsAskedForAgain) {
    reserver.absent = "scene_lab";
    EXPECT_FALSE(app.Await(SystemContext::Reserve(Id::Lab)));
    reserver.absent.clear();
    // The first attempt must not be remembered as a reservation, or this call would answer without
    // asking the reserver.
    EXPECT_TRUE(app.Await(SystemContext::Reserve(Id::Lab)));
    EXPECT_THAT(reserver.held, testing::ElementsAre("scene_lab"));
}

TEST_F(SceneStack, TheMusicPlayerAloneSilencesTheMenuMusic) {
    BackSoundEngine::OnRuntimeLoad();
    const auto peakAfter = [&](const Task<bool>& transition) {
        app.Await(transition);
        ManualSink& device = Services::Get<ManualSink>();
        device.Record();
        app.Step(0.5);
        return Testing::Peak(device.TakeRecording());
    };
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    EXPECT_GT(peakAfter(SystemContext::Forward(Id::Menu)), 0);
    EXPECT_EQ(peakAfter(SystemContext::Forward(Id::MusicPlayer)), 0);

    app.Await(SystemContext::Forward(Id::Menu));
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    // The player lies below Menu here, so returning to it must silence the music just as going
    // forward to it does.
    EXPECT_EQ(peakAfter(SystemContext::Back()), 0);
}

TEST_F(SceneStack, AWarmUpAndATransitionToTheSameSceneShareOneReservation) {
    const Task<bool> warmUp = SystemContext::Reserve(Id::Play);
    // The warm-up is still waiting for its frame when the transition starts, and a second
    // reservation would put the bundle in `held` twice.
    app.Await(SystemContext::Forward(Id::Play));
    EXPECT_TRUE(warmUp.Result());
    EXPECT_THAT(reserver.held, testing::ElementsAre("scene_game"));

    app.Await(SystemContext::Reboot());
    EXPECT_TRUE(SystemContext::CurrentCommand().Arguments<Request::EntryCommand>().IsReboot);
    EXPECT_FALSE(app.Await(SystemContext::Back()));
    EXPECT_THROW(app.Await(SystemContext::Forward(Id::None)), ArgumentError);
}

}  // namespace
}  // namespace Zentile
