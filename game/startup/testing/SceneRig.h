#pragma once

#include <source_location>

#include "core/scene/SystemContext.h"
#include "engine/testing/TestApplication.h"
#include "server/testing/TestService.h"
#include "startup/testing/Screen.h"

namespace Zentile::Testing {

class StandInScenes;

/// How far the rig takes the game before it hands it to the test.
enum class Start {
    /// The game is as the title scene leaves it: signed in (as a new player, unless the device has an
    /// account), with the records filled and every playable song and every bundle but the music player's
    /// tracks on the device. The scene is a blank one.
    SignedIn,
    /// The service status has come and nothing else was asked or downloaded. The scene is a blank one.
    SignedOut,
    /// The game stands in the real first scene, before the first frame. A new rig's device has no account and
    /// no files.
    AtTitle,
};

struct RigOptions {
    Start start = Start::SignedIn;
    /// Alters the new player on the service, before the game first reads anything of it.
    std::function<void(Server::Player&)> player = {};
    /// Changes the service's settings: `settings.configuration.Set("adverts.movie", url)`. The resident
    /// authors are there, as in the real game, unless this clears `hasResidents`.
    std::function<void(Server::ServiceSettings&)> service = {};
    /// Changes the game's settings, at every start.
    std::function<void(Engine::ApplicationSettings&)> settings = {};
    /// Runs at every start, in the application but before the game's start-up. It is the place to provide the
    /// doubles of "engine/outside/testing/ScriptedServices.h".
    std::function<void()> beforeStartUp = {};
};

/// A further player of the same service, who has no device.
struct OtherPlayer {
    std::string id;
    std::string session;
};

/// One scene alone in the real game: the real start-up, service, packed bundles and input, on one clock.
///
///     SceneRig rig({.player = [](Server::Player& player) { player.level = 20; }});
///     rig.Open(Request::StoreCommand{});
///     rig.service.script.Refuse("billing.BuyzBlockPack", Server::Refusals::kPriceChanged);
///     rig.TapLabel("購入");
///     EXPECT_TRUE(rig.Shows("価格が変更されました。"));
///     rig.Shoot("refused");
///     rig.TapLabel("閉じる");
///     rig.PressBack();
///     EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
///
/// Only the scenes that a test opens are real; wherever else the game goes, it finds a blank scene. Every act
/// of the player ends with `Settle`. What cannot be done throws, and an error in the log that the test does
/// not take fails it. `Screen` has the ways to look: `Shows`, `Texts`, `TextAt`, `IsShown`, `Find`.
class SceneRig : public Screen {
public:
    explicit SceneRig(RigOptions options = {});

    /// The game's service. Its `script` has a command refused or answered as told, or its reply lost after
    /// the service has acted, and knows what was sent; `TakeRequests` is its log since the last call (the
    /// rig's own start is left out); it can `Stop`, `Restart` and `SetFault`. Its `clock` is the game's too.
    Server::Testing::TestService service;

    // Scenes

    /// Enters the scene through `SystemContext`. Opened first, it finds a blank `Home` below it to go back
    /// to.
    void Open(TransitionCommand command, ForwardOptions options = {});
    /// Enters the scene as `Open` does, but returns as soon as it has loaded, for a test of what it shows
    /// while it starts.
    void BeginToOpen(TransitionCommand command, ForwardOptions options = {});
    /// Enters a blank scene in place of the command's, to set the mode or what lies below the next scene:
    /// `PassThrough(Request::HomePlusCommand{})`.
    void PassThrough(TransitionCommand command);
    /// Makes a scene real for when the game itself goes there. The test must link its components.
    void MakeReal(ActivityScene scene);
    /// Loads the text of a scene file in place of the present scene, for a widget's test. It may name the
    /// assets of the resources and of `bundles`. The scene stack stays as it is.
    void OpenText(std::string_view sceneText, const std::vector<std::string>& bundles = {});

    ActivityScene CurrentScene() const { return SystemContext::CurrentCommand().Scene(); }
    /// What the present scene was entered with. Throws when the game is in another scene than the command's.
    template <class Command>
    Command Arrival() const {
        RequireScene(Command::Scene);
        return SystemContext::CurrentCommand().Arguments<Command>();
    }
    /// Whether the game stands in the first scene after a `SystemContext::Reboot`.
    bool HasRebooted() const;
    /// The scenes that were entered since the last `Open` or the last call.
    std::vector<ActivityScene> TakeVisits() { return std::exchange(_visits, {}); }

    // The player's acts

    /// Taps the object, or the one at a path, once a player can have read it. Throws when a finger cannot
    /// reach it: it is inactive, off the screen or covered. To show that a tap does nothing, use
    /// `Play(Hand().Tap(...))`, which does not wait either.
    void Tap(const Engine::Object& object);
    void Tap(std::string_view path) { Tap(ObjectAt(path)); }
    /// Taps the frontmost label that reads exactly `text` and that a finger can reach.
    void TapLabel(std::string_view text) { Tap(Labelled(text)); }
    /// Taps an input field, replaces its text, and ends the edit with a press outside it.
    void Type(std::string_view path, std::string_view text);
    void PressBack() { Play(Engine::Hand().Back()); }
    /// Makes any other gestures, and settles: `rig.Play(Hand().Drag("Canvas/Knob", to))`. `App().Play` does
    /// not settle.
    void Play(const Engine::Hand& hand);

    // Time

    /// Runs frames until, for half a second, no request, download or other work has been under way and no
    /// animator has been amid a state that ends. Longer tweens, timelines and delays need `Wait` or `Until`.
    /// The clock stands still while another thread is awaited, so a slow machine changes nothing.
    void Settle();
    /// Runs frames for that many seconds of the game's time.
    void Wait(double seconds);
    /// Runs frames until the condition holds. Throws when it does not within that much of the game's time.
    void Until(const std::function<bool()>& condition, double patienceSeconds = 30);
    /// Runs frames until the task has ended; gives its result or throws its failure.
    template <class T>
    T Await(const Engine::Task<T>& task) {
        Until([&] { return !task.IsPending(); });
        return task.Result();
    }
    /// Moves the date of game and service alike, without a frame: `SkipTime(Server::kDay)`.
    void SkipTime(double seconds);

    // Players

    std::string PlayerId() const;
    /// The device's player as the service has stored it now. `service.State()` has all the rest.
    Server::Player StoredPlayer();
    /// Alters the player on the service, then has the game refresh its records.
    void ChangePlayer(const std::function<void(Server::Player&)>& change);
    void RefreshRecords();

    OtherPlayer AddPlayer(std::string name);
    /// The commands sent during `acts` are the other player's:
    /// `rig.As(rival, [&] { rig.Await(GameRequest::User::SetUserName("ライバル")); })`.
    void As(const OtherPlayer& other, const std::function<void()>& acts);

    // The device

    /// Ends the game and starts it again on the same files.
    void Restart(Start start = Start::SignedIn);
    /// Makes the screen, and so every canvas, 1080 wide and that high. It begins at 1920.
    void Resize(float height = 2400);
    /// Saves the screen as "build/<preset>/pictures/<the test's folder>/<name>.png".
    void Shoot(std::string_view name, std::source_location test = std::source_location::current()) const;

    /// The application itself, for single frames, injected events and added resources. `Restart` makes a new
    /// one.
    Engine::Testing::TestApplication& App() { return *_app; }
    /// The errors logged since the last call.
    std::vector<std::string> TakeErrors() { return _app->TakeErrors(); }

private:
    void StartUp(Start start);
    void SignIn();
    void ChangeStored(const std::string& player, const std::function<void(Server::Player&)>& change);
    void Step();
    /// Runs one frame in which the clock stands still.
    void StepInPlace();
    void RequireScene(ActivityScene scene) const;

    RigOptions _options;
    Engine::Testing::TemporaryFolder _dataFolder;
    std::vector<ActivityScene> _visits;
    std::optional<Engine::Testing::TestApplication> _app;
    /// The blank scenes, which the application owns.
    StandInScenes* _scenes = nullptr;
};

}  // namespace Zentile::Testing
