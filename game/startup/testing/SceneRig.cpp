/*
 * Drives a running game and its test service by stepping frames until something holds. `Await`,
 * `Play`, `Settle` and `Wait` all hand a condition to `Until`, which calls `Step` or `StepInPlace`
 * and throws when its patience ends. The constructor goes through `Restart`, which has to come
 * first because it fills `_app` and `_scenes`, on which the other acts rely. Scene changes go
 * through `SystemContext`, while `_scenes` is told beforehand whether the target is real or blank.
 * Stored players are altered on the service, and the game's own records follow only after
 * `RefreshRecords`.
 */
#include "startup/testing/SceneRig.h"

#include "core/util/CommonAttribute.h"
#include "engine/canvas/Canvas.h"
#include "engine/controls/InputField.h"
#include "engine/input/DoubleTapGuard.h"
#include "engine/motion/animator/Animator.h"
#include "engine/net/HttpClient.h"
#include "engine/task/Inbox.h"
#include "engine/task/Workers.h"
#include "engine/testing/Picture.h"
#include "engine/time/SystemClock.h"
#include "engine/time/Time.h"
#include "matching/MatchingSystem.h"
#include "net/MorvantiRequest.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "net/request/SessionCache.h"
#include "records/Records.h"
#include "records/community/FestivalRecords.h"
#include "records/player/MissionRecords.h"
#include "server/Search.h"
#include "server/Secrets.h"
#include "startup/Initialize.h"
#include "startup/testing/DeviceSetUp.h"
#include "startup/testing/StandInScenes.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;

constexpr double kQuietSeconds = 0.5;
/// An animation that goes on for longer is the scene's life, not its answer to something.
constexpr double kLongestAnimationSeconds = 5;
// Real seconds, granted on top of the patience in game time. A wait with a patience of 30 gives up
// after 150 of them.
constexpr double kRealPatienceSeconds = 120;

bool IsOtherThreadAwaited() {
    return Workers::AreBusy() || HttpClient::Instance().IsBusy() || MatchingSystem::IsHubAwaited();
}

bool IsWorkUnderWay() {
    return IsOtherThreadAwaited() || Net::MorvantiRequest::Instance().IsBusy();
}

// Looping states, states without duration and stopped animators do not count, since waiting would
// not bring them to an end. A state that does not loop counts at a normalized time of 0.4 and no
// longer at 1.
bool IsAmidEndingState(const Ref<Animator>& animator) {
    if (!animator->IsRunning() || !animator->Controller() || animator->Speed() <= 0) return false;
    const AnimatorController& controller = *animator->Controller();
    const auto& state = controller.States()[*controller.FindState(animator->CurrentState())];
    return !state.loops && state.duration > 0 && animator->NormalizedTime() < 1;
}

bool IsAnimating() {
    return std::ranges::any_of(Screen::FindAll<Animator>(), IsAmidEndingState);
}

// The flag is set before `adjust` runs, so a test can still clear it.
auto WithResidents(std::function<void(Server::ServiceSettings&)> adjust) {
    return [adjust](Server::ServiceSettings& settings) {
        settings.hasResidents = true;
        if (adjust) adjust(settings);
    };
}

// These scenes are entered straight from the first scene. `BeginToOpen` puts a blank `Home` in
// between for the others.
bool IsEnteredFromTitle(ActivityScene scene) {
    using enum ActivityScene;
    return scene == Entry || scene == Tutorial || scene == Home || scene == HomePlus;
}

/// "store" for a file anywhere below "game/scenes/store", and "ui" for one below "game/ui".
std::string FolderOf(const std::filesystem::path& source) {
    const std::vector<std::string> parts(source.begin(), source.end());
    // The search runs backwards, so the last "game" in the path decides even if a parent folder
    // has the same name. `base` of the reverse iterator points at the part after it: for
    // "game/scenes/store/X.cpp" that is "scenes", which is skipped to reach "store".
    auto part = std::find(parts.rbegin(), parts.rend(), "game").base();
    if (*part == "scenes" || *part == "shared") ++part;
    return *part;
}

std::string NameOfScene(ActivityScene scene) {
    return std::string(CommonAttribute::GetStringValue(scene).value_or("none"));
}

}  // namespace

// `service` is declared before `_options` and so is initialised first. It copies `options.service`
// before the options are moved from.
SceneRig::SceneRig(RigOptions options)
    : service(WithResidents(options.service)), _options(std::move(options)) {
    Restart(_options.start);
}

void SceneRig::Open(TransitionCommand command, ForwardOptions options) {
    BeginToOpen(std::move(command), options);
    Settle();
}

void SceneRig::BeginToOpen(TransitionCommand command, ForwardOptions options) {
    if (CurrentScene() == ActivityScene::Entry && !IsEnteredFromTitle(command.Scene()))
        PassThrough(Request::HomeCommand{});
    // This has to precede `Forward`, which would otherwise load the blank scene. It also follows
    // `PassThrough`, which marks its own target as blank.
    MakeReal(command.Scene());
    Await(SystemContext::Forward(std::move(command), options));
    // Drops the entries that led here, including a blank `Home`, so that `TakeVisits` lists only
    // what the game enters afterwards.
    _visits.clear();
}

void SceneRig::PassThrough(TransitionCommand command) {
    // The scene stays blank for later visits too, even if it was real before, until `MakeReal` or
    // `Open` names it again.
    _scenes->SetReal(command.Scene(), false);
    Await(SystemContext::Forward(std::move(command)));
    _visits.clear();
}

void SceneRig::MakeReal(ActivityScene scene) {
    _scenes->SetReal(scene, true);
}

void SceneRig::OpenText(std::string_view sceneText, const std::vector<std::string>& bundles) {
    // The bundles are loaded before the scene because its text may refer to their assets.
    for (const std::string& bundle : bundles) Await(DeviceSetUp::KeepLoaded(bundle));
    _app->LoadScene(sceneText);
    _visits.clear();
    Settle();
}

bool SceneRig::HasRebooted() const {
    return SystemContext::CurrentCommand().Arguments<Request::EntryCommand>().IsReboot;
}

void SceneRig::Tap(const Object& object) {
    Until([seen = Ref<const Object>(object)] { return !seen || !DoubleTapGuard::Covers(*seen); });
    // `Reach` is asked only after the wait, because the frames in between may have moved or
    // covered the object.
    Play(Hand().Tap(Reach(object)));
}

void SceneRig::Type(std::string_view path, std::string_view text) {
    const Ref<InputField> field = Find<InputField>(path);
    Tap(path);
    if (!field->IsEditing()) throw Error(fmt::format("'{}' does not begin an edit when it is tapped", path));
    // The old text is cleared once the edit has begun, so the typed text replaces it. The closing
    // press lies off the screen, where it meets no other control.
    field->SetText("");
    const Vector2 offScreen{-1, -1};
    Play(Hand().Type(text).Wait(0.1).Tap(offScreen));
}

void SceneRig::Play(const Hand& hand) {
    // The patience is what remains of the gesture plus ten seconds: a hand that ends at 12.5 when
    // the time is 12 gets 10.5.
    Until([&] { return hand.IsDone(); }, hand.EndTime() - Time::Real() + 10);
    Settle();
}

void SceneRig::Settle() {
    // Work renews both marks, an animation only `lastStir`. If work ends at 10 and an animation at
    // 10.3, the wait is over at 10.8. Animations that keep following one another are heeded only
    // until 15, five seconds after the last work, so the wait ends at about 15.5.
    double lastWork = Time::Real();
    double lastStir = lastWork;
    Until(
        [&] {
            const double now = Time::Real();
            if (IsWorkUnderWay()) lastStir = lastWork = now;
            if (now - lastWork < kLongestAnimationSeconds && IsAnimating()) lastStir = now;
            return now - lastStir >= kQuietSeconds;
        },
        120);
}

void SceneRig::Wait(double seconds) {
    const double end = Time::Real() + seconds;
    Until([&] { return Time::HasPassed(end, Time::Real()); }, seconds + 1);
}

// The condition is tested before the first frame, so one that already holds runs none.
void SceneRig::Until(const std::function<bool()>& condition, double patienceSeconds) {
    const double limit = Time::Real() + patienceSeconds;
    const SystemClock stopwatch;
    while (!condition()) {
        // Nothing announces a broadcast of the hub, so one may still be on its way when the game's time is
        // up.
        const bool isLate = Time::Real() > limit;
        // The limit in real seconds is needed because the game's time stands still in
        // `StepInPlace`, where the first limit might never be reached.
        if ((isLate && !MatchingSystem::HasOpenCall()) ||
            stopwatch.RealSeconds() > kRealPatienceSeconds + patienceSeconds)
            throw TimeoutError(fmt::format("what the test waits for never came. {}", Description()));
        if (isLate) {
            StepInPlace();
        } else {
            Step();
        }
    }
}

void SceneRig::Step() {
    // While another thread is at work the frame takes no game time, so the length of that work
    // cannot use up a test's patience or move an animation on.
    if (IsOtherThreadAwaited()) {
        StepInPlace();
    } else {
        _app->Step();
    }
}

void SceneRig::StepInPlace() {
    // The short wait lets the other thread deliver its result instead of spinning through empty
    // frames.
    Inbox::OfMainThread().WaitForWork(0.001);
    _app->Step(0);
}

void SceneRig::SkipTime(double seconds) {
    service.clock.SetUtcNow(service.clock.UtcNow().AddSeconds(seconds));
}

std::string SceneRig::PlayerId() const {
    return Net::AccountFile::PlayerIdentifier();
}

Server::Player SceneRig::StoredPlayer() {
    Server::Player copy;
    // The player is copied inside the callback, so the caller gets a snapshot that later changes
    // on the service do not reach.
    ChangeStored(PlayerId(), [&](const Server::Player& player) { copy = player; });
    return copy;
}

void SceneRig::ChangePlayer(const std::function<void(Server::Player&)>& change) {
    ChangeStored(PlayerId(), change);
    RefreshRecords();
}

void SceneRig::ChangeStored(const std::string& id, const std::function<void(Server::Player&)>& change) {
    service.Change([&](Server::World& world) {
        Server::Player* player = Server::FindById(world.players, id);
        if (!player) throw Error(fmt::format("the service has no player '{}'", id));
        change(*player);
    });
}

void SceneRig::RefreshRecords() {
    // The list holds functions rather than tasks, so a refresh starts only when the one before it
    // has ended.
    for (Task<bool> (*refresh)() : std::initializer_list<Task<bool> (*)()>{
             Records::ResetAll, FestivalRecords::Reset, MissionRecords::Reset}) {
        if (!Await(refresh())) throw Error("the records cannot be refreshed");
    }
}

OtherPlayer SceneRig::AddPlayer(std::string name) {
    const std::string id = Await(DeviceSetUp::Register()).player;
    // The service keeps only a session's digest, so one can be made up without a device that signs in.
    const OtherPlayer other{id, "session-of-" + id};
    ChangeStored(id, [&](Server::Player& player) {
        player.name = name;
        player.signedInAt = player.registeredAt;
        player.sessionDigest = Server::Secrets::Digest(other.session);
    });
    return other;
}

void SceneRig::As(const OtherPlayer& other, const std::function<void()>& acts) {
    // A request still under way belongs to the device's own player, so the session is not swapped
    // until the game is idle.
    Until([] { return !IsWorkUnderWay(); });
    std::string& session = Net::SessionCache::Instance().Session;
    // The own session comes back when `back` is destroyed, also when `acts` throws. Commands
    // should therefore be awaited inside `acts`, before the session changes back.
    const Subscription back([&session, own = std::exchange(session, other.session)] { session = own; });
    acts();
}

void SceneRig::Restart(Start start) {
    StartUp(start);
    // At the title nothing is awaited, because waiting would run frames and the test is to begin
    // before the first one.
    if (start != Start::AtTitle) Until(NetworkService::IsInitialized);
    if (start == Start::SignedIn) SignIn();
    // Empties the log, so the test's first `TakeRequests` does not list what the start itself
    // sent.
    service.TakeRequests();
}

void SceneRig::StartUp(Start start) {
    // `emplace` destroys the former application before it builds the next, so two games never
    // share the data folder. The test's own settings are applied last and can override the others.
    _app.emplace(service.clock, [this](ApplicationSettings& settings) {
        settings.dataFolder = _dataFolder.Path();
        service.Introduce(settings);
        if (_options.settings) _options.settings(settings);
    });
    _scenes = &Services::State<StandInScenes>();
    // The choice between real and blank is made before `Initialize::StartUp`, which loads the
    // first scene.
    _scenes->SetReal(ActivityScene::Entry, start == Start::AtTitle);
    if (_options.beforeStartUp) _options.beforeStartUp();
    Initialize::StartUp();
    _scenes->WatchReservations();
    _visits.clear();
    SystemContext::OnEndLoadScene().Subscribe(Process(),
                                              [this](SceneChange change) { _visits.push_back(change.next); });
}

void SceneRig::SignIn() {
    // This is asked before signing in, which registers an account and so fills the file. The
    // option then alters only a new player, not the same one again after a `Restart`, and does so
    // before the records are read.
    const bool isNew = Net::AccountFile::IsEmpty();
    Await(DeviceSetUp::SignIn());
    if (isNew && _options.player) ChangeStored(PlayerId(), _options.player);
    RefreshRecords();
    Await(DeviceSetUp::FetchBundles());
    DeviceSetUp::PlaceSongs();
}

void SceneRig::Resize(float height) {
    _app->Inject(ResizeEvent{{Canvas::kReferenceSize.x, height}});
    Settle();
}

void SceneRig::Shoot(std::string_view name, std::source_location test) const {
    // The location defaults to the caller's, so "refused" from a test in "game/scenes/store" is
    // saved as "store/refused".
    Engine::Testing::Picture::Take().Save(fmt::format("{}/{}", FolderOf(test.file_name()), name));
}

void SceneRig::RequireScene(ActivityScene scene) const {
    if (CurrentScene() == scene) return;
    throw Error(fmt::format("the game is in {}, not in {}. {}", NameOfScene(CurrentScene()),
                            NameOfScene(scene), Description()));
}

}  // namespace Zentile::Testing
