#include "engine/app/Application.h"

#include "engine/base/Files.h"
#include "engine/canvas/Drawing.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/content/Resources.h"
#include "engine/content/SceneLoader.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Input.h"
#include "engine/lifetime/Services.h"
#include "engine/motion/Motion.h"
#include "engine/object/Callbacks.h"
#include "engine/object/Scenes.h"
#include "engine/outside/AudioRoute.h"
#include "engine/outside/LaunchUrl.h"
#include "engine/sound/Sound.h"
#include "engine/stream/FramePoint.h"
#include "engine/task/Inbox.h"
#include "engine/task/Waits.h"
#include "engine/task/Workers.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

/// No sleep is shorter, in seconds. A busy machine may take some milliseconds between two looks at its
/// clocks.
constexpr double kShortestSleep = 0.1;

/// A shared pointer that owns nothing, for a service that its provider owns.
template <class T>
std::shared_ptr<T> Borrowed(T& service) {
    return {std::shared_ptr<void>(), &service};
}

}  // namespace

Application::Application(ApplicationSettings settings, const Clock& clock)
    : _settings(std::move(settings)), _sleptSeconds(clock.SleptSeconds()) {
    if (Services::Find<Application>()) throw InvalidOperationError("an application is already running");
    PrepareDataFolders();
    Services::Provide<Application>(Borrowed(*this));
    Services::Provide<Configuration>(Borrowed(_settings.configuration));
    Services::Provide<Time>(std::make_shared<Time>(clock));
    Services::Provide<Platform>(std::shared_ptr(OpenPlatform(clock, _settings.platform)));
    Services::Provide<Inbox>(std::make_shared<Inbox>());
    Services::Provide<Resources>(std::make_shared<Resources>(_settings.resourceFolder));
    Services::Provide<LaunchUrl>(std::make_shared<LaunchUrl>(_settings.dataFolder));
    Sound::ProvideServices(clock, _settings.configuration.Text("sound.blockFrames"));
}

Application::~Application() {
    _onQuit.Emit();
    Scenes::EndAllButResident();
    Scenes::Resident().End();
    Workers::Stop();
    Services::State<Callbacks>().FreeDestroyed();
    Resources::Current().Unload();
    Services::ShutDown();
    Home::RenewProcess();
}

Application& Application::Current() {
    return Services::Get<Application>();
}

void Application::Run() {
    Platform& platform = Services::Get<Platform>();
    if (!platform.HasWindow()) throw InvalidOperationError("without a window, frames are run one by one");
    for (double due = Time::Real(); !_isQuitting; platform.WaitUntil(due)) {
        RunFrame();
        // A late frame is not made up for.
        due = std::max(due + platform.RefreshPeriod(), Time::Real());
    }
    FollowWindow();
}

void Application::RunFrame() {
    // Sound goes on in the background, and must be up to date before an event pauses or resumes any.
    Sound::Update();
    TakePlatformEvents();
    if (_isPaused) return;
    Callbacks& components = Services::State<Callbacks>();

    // Time
    Services::Get<Time>().BeginFrame();
    Reach(FramePoint::AfterTime);

    // Input
    Input::RunStep(_inputEvents);
    Reach(FramePoint::AfterInput);

    // Update
    SceneLoader::RunPending();
    Inbox::OfMainThread().RunPosted();
    components.RunStarts();
    components.RunUpdates();
    PollWaits();
    Reach(FramePoint::EveryFrame);
    Reach(FramePoint::AfterUpdate);

    // Motion
    Motion::AdvanceTweens();
    ScrollView::RunMotionStep();
    Motion::AdvanceAnimations();

    // End
    Reach(FramePoint::LastOfFrame);
    components.RunEndsOfFrame();

    // Picture
    MakePicture();

    _inputEvents.clear();
    components.FreeDestroyed();
}

void Application::StayOpen() {
    _isQuitting = false;
    Services::Get<Platform>().CallForAttention();
}

void Application::TakePlatformEvents() {
    for (PlatformEvent& event : Services::Get<Platform>().TakeEvents()) {
        if (const auto* life = event.As<LifeEvent>()) {
            TakeLifeEvent(*life, event.time);
        } else if (const auto* audio = event.As<AudioDeviceEvent>()) {
            Handle(*audio);
        } else if (event.As<ResizeEvent>()) {
            Layout::InvalidateAll();
            RepaintIfFrozen();
        } else if (!_isPaused || event.As<FingerEvent>()) {
            // Fingers are kept even in the background: one that was down must not miss its lift.
            _inputEvents.push_back(std::move(event));
        }
    }
    // Whoever wakes the machine comes back to the game as from another window.
    if (HasSlept() && _windowHasFocus) {
        TakeLifeEvent(LifeEvent::FocusLost, Time::Real());
        TakeLifeEvent(LifeEvent::FocusGained, Time::Real());
    }
}

void Application::TakeLifeEvent(LifeEvent event, double time) {
    const bool hadFocus = _hasFocus;
    Handle(event);
    if (hadFocus && !_hasFocus) _inputEvents.push_back({time, LifeEvent::FocusLost});
}

/// Whether the machine has slept since the last call.
bool Application::HasSlept() {
    const double slept = Time::Source().SleptSeconds();
    if (slept < _sleptSeconds + kShortestSleep) return false;
    _sleptSeconds = slept;
    return true;
}

void Application::Handle(AudioDeviceEvent event) {
    Sound::OnDeviceEvent(event);
    if (event != AudioDeviceEvent::Lost) AudioRoute::Current().ReportChange(event == AudioDeviceEvent::Added);
}

void Application::Handle(LifeEvent event) {
    switch (event) {
        case LifeEvent::FocusLost: _windowHasFocus = false; break;
        case LifeEvent::FocusGained: _windowHasFocus = true; break;
        case LifeEvent::Hidden: _isWindowHidden = true; break;
        case LifeEvent::Shown: _isWindowHidden = false; break;
        case LifeEvent::Uncovered: return RepaintIfFrozen();
        case LifeEvent::LowMemory: return RaiseLowMemory();
        case LifeEvent::Quit:
            Quit();
            _onClose.Emit();
            break;
        case LifeEvent::DisplayLost: Quit(); break;
    }
    FollowWindow();
}

/// The focus goes before the pause and comes back after it, in whatever order the platform reports them.
void Application::FollowWindow() {
    const bool isOutOfSight = _isWindowHidden || _isQuitting;
    const bool hasFocus = _windowHasFocus && !isOutOfSight;
    const bool isPaused = _settings.background == Background::WhenHidden ? isOutOfSight : !hasFocus;
    const bool focusChanges = std::exchange(_hasFocus, hasFocus) != hasFocus;
    if (focusChanges && !hasFocus) RaiseFocus(false);
    if (std::exchange(_isPaused, isPaused) != isPaused) {
        Services::Get<Time>().SkipFrozenTime();
        RaisePause(isPaused);
    }
    if (focusChanges && hasFocus) RaiseFocus(true);
}

/// A window without focus stands still, but is still seen.
void Application::RepaintIfFrozen() const {
    if (!_isPaused || _isWindowHidden || !Services::Get<Platform>().HasWindow()) return;
    Layout::Settle();
    Drawing::Present();
}

void Application::MakePicture() {
    Layout::Settle();
    Reach(FramePoint::BeforeDraw);
    Platform& platform = Services::Get<Platform>();
    if (!platform.HasWindow()) return;
    // Drawing is the long part of a frame: what has arrived by now gets its stamp first.
    platform.WaitUntil(Time::Real());
    Drawing::Present();
}

void Application::PrepareDataFolders() const {
    std::filesystem::create_directories(PersistentFolder());
    std::filesystem::create_directories(PrivateFolder());
    std::filesystem::permissions(PrivateFolder(), std::filesystem::perms::owner_all);
    Files::RemoveUnfinished(PersistentFolder());
    Files::RemoveUnfinished(PrivateFolder());
}

}  // namespace Engine
