#include "engine/app/Application.h"

#include "engine/content/Resources.h"
#include "engine/content/SceneLoader.h"
#include "engine/lifetime/Services.h"
#include "engine/motion/Motion.h"
#include "engine/object/Callbacks.h"
#include "engine/object/Scenes.h"
#include "engine/sound/Sound.h"
#include "engine/stream/FramePoint.h"
#include "engine/task/Inbox.h"
#include "engine/task/Waits.h"
#include "engine/task/Workers.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

/// For a service that its provider owns.
template <class T>
std::shared_ptr<T> Borrowed(T& service) {
    return {std::shared_ptr<void>(), &service};
}

}  // namespace

Application::Application(ApplicationSettings settings, const Clock& clock) : _settings(std::move(settings)) {
    if (Services::Find<Application>()) throw InvalidOperationError("an application is already running");
    MakeDataFolders();
    Services::Provide<Application>(Borrowed(*this));
    Services::Provide<Configuration>(Borrowed(_settings.configuration));
    Services::Provide<Time>(std::make_shared<Time>(clock));
    Services::Provide<Inbox>(std::make_shared<Inbox>());
    Services::Provide<Resources>(std::make_shared<Resources>(_settings.resourceFolder));
    Sound::ProvideServices(clock);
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

void Application::RunFrame() {
    Callbacks& components = Services::State<Callbacks>();

    // Time
    Services::Get<Time>().BeginFrame();
    Sound::Update();
    Reach(FramePoint::AfterTime);

    // Input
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
    Motion::AdvanceAnimations();

    // End
    Reach(FramePoint::LastOfFrame);
    components.RunEndsOfFrame();

    // Picture

    components.FreeDestroyed();
}

void Application::MakeDataFolders() const {
    std::filesystem::create_directories(PersistentFolder());
    std::filesystem::create_directories(PrivateFolder());
    std::filesystem::permissions(PrivateFolder(), std::filesystem::perms::owner_all);
}

}  // namespace Engine
