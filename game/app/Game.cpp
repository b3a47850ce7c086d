#include "app/Game.h"

#include "engine/app/Installation.h"
#include "engine/net/HttpClient.h"
#include "engine/outside/LaunchUrl.h"
#include "engine/task/Inbox.h"
#include "engine/task/Workers.h"
#include "startup/Initialize.h"

namespace Zentile {

using namespace Engine;

Game::Game(const Options& options, std::string version) {
    ApplicationSettings settings = Settle(options, std::move(version));
    // Which clock it runs on depends on whether a window opens, and only trying tells.
    if (!options.isOffScreen) _application.emplace(settings, _deviceClock);
    if (!_application || !HasWindow()) {
        _offScreenClock.SetUtcNow(_deviceClock.UtcNow());
        _offScreenClock.SetLocalZone(_deviceClock.LocalZone());
        settings.platform.screen = PlatformSettings::Screen::OffScreen;
        _application.emplace(settings, _offScreenClock);
    }
    Services::Provide<LaunchUrl>(std::make_shared<LaunchUrl>(options.launchUrl));
    PlayFieldOptions::Current() = options.playField;
    Initialize::StartUp();
}

bool Game::HasWindow() const {
    return Services::Get<Platform>().HasWindow();
}

void Game::RunUntil(const Task<>& task) {
    constexpr double kFrame = 1.0 / 60;
    while (task.IsPending()) {
        // Else the clock would race ahead of a transfer and time it out.
        if (Workers::AreBusy() || HttpClient::Instance().IsBusy()) Inbox::OfMainThread().WaitForWork(kFrame);
        _offScreenClock.Advance(kFrame);
        _application->RunFrame();
    }
    task.Result();
}

ApplicationSettings Game::Settle(const Options& options, std::string version) {
    Configuration configuration = *Configuration::Load(options.configurationFile);
    if (configuration.Text("api.host").empty() && options.startsLocalService) {
        _service = *ServiceProcess::Start(options.configurationFile, options.dataFolder / "service");
        configuration.Set("api.host", _service->Host());
    }
    return {.version = std::move(version),
            .resourceFolder = Installation::Content() / "resources",
            .dataFolder = options.dataFolder / "game",
            .configuration = std::move(configuration),
            .platform = {.title = "Zentile"},
            .background = Background::WhenHidden};
}

}  // namespace Zentile
