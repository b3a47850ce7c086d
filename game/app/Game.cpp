#include "app/Game.h"

#include <malloc.h>

#include <thread>

#include "app/Shortcut.h"
#include "engine/content/SceneLoader.h"
#include "engine/net/HttpClient.h"
#include "engine/outside/LaunchUrl.h"
#include "engine/setup/Installation.h"
#include "engine/task/Inbox.h"
#include "engine/task/Workers.h"
#include "matching/MatchingSystem.h"
#include "net/account/AccountFile.h"
#include "startup/Initialize.h"

namespace Zentile {

using namespace Engine;

namespace {

/// Left to itself, the allocator soon takes even decoded songs from the heaps of its threads, each of which
/// then keeps that much memory for good.
void HandLargeBlocksBackToTheSystem() {
    constexpr int kLargeBlock = 4 << 20;
    mallopt(M_MMAP_THRESHOLD, kLargeBlock);
    mallopt(M_TRIM_THRESHOLD, 2 * kLargeBlock);
}

/// The folder of the game that an address is for: the named player's, or else the one that has begun last to
/// wait for an address.
std::filesystem::path RecipientOf(const Options& options) {
    std::vector<std::filesystem::path> games{options.GameFolder()};
    std::error_code noOthers;
    if (options.player.empty()) {
        for (const auto& player : std::filesystem::directory_iterator(options.PlayersFolder(), noOthers))
            games.push_back(player);
    }
    return *std::ranges::max_element(games, {}, LaunchUrl::WaitsSince);
}

}  // namespace

bool Game::HandOverLaunchUrl(const Options& options) {
    if (options.launchUrl.empty()) return false;
    const std::filesystem::path game = RecipientOf(options);
    if (!FolderLock::IsHeld(game)) return false;
    if (!LaunchUrl::WaitsSince(game)) throw Error("no game waits for this login. Begin it anew");
    LaunchUrl::HandOver(game, options.launchUrl).OrThrow();
    return true;
}

Game::Game(const Options& options, std::string version)
    : _folderLock(FolderLock::Take(options.GameFolder(),
                                   "another game uses it. Close that, or give this one --player NAME")) {
    HandLargeBlocksBackToTheSystem();
    ApplicationSettings settings = Settle(options, std::move(version));
    if (options.isOffScreen) {
        _offScreenClock.SetUtcNow(_deviceClock.UtcNow());
        _offScreenClock.SetLocalZone(_deviceClock.LocalZone());
        settings.platform.screen = PlatformSettings::Screen::OffScreen;
        _application.emplace(std::move(settings), _offScreenClock);
    } else {
        _application.emplace(std::move(settings), _deviceClock);
    }
    LaunchUrl::Current().Set(options.launchUrl);
    Options::Current() = options;
    PlayOptions::Current() = options.play;
    Initialize::StartUp();
    if (options.opensMatchingTest) SceneLoader::LoadNow("TestMatching");
    // The title asks before an account that cannot be read is replaced by a new one.
    if (options.play.shortcut && !Net::AccountFile::IsLost()) TakeShortcut();
}

void Game::RunUntil(const Task<>& task) {
    while (task.IsPending()) {
        _offScreenClock.Advance(AwaitNextFrame());
        if (_service) _service->TellTime(_offScreenClock.UtcNow());
        const double begun = _deviceClock.RealSeconds();
        _application->RunFrame();
        if (_onFrame) _onFrame(_deviceClock.RealSeconds() - begun);
    }
    task.Result();
}

double Game::AwaitNextFrame() {
    constexpr double kFrame = 1.0 / 60;
    // The hub and the other players live in real time.
    const bool keepsRealTime = MatchingSystem::HasOpenCall();
    if (keepsRealTime) {
        std::this_thread::sleep_for(
            std::chrono::duration<double>(_lastFrameAt + kFrame - _deviceClock.RealSeconds()));
    } else if (Workers::AreBusy() || HttpClient::Instance().IsBusy()) {
        // Else the clock would race ahead of a transfer and time it out.
        Inbox::OfMainThread().WaitForWork(kFrame);
    }
    const double previous = std::exchange(_lastFrameAt, _deviceClock.RealSeconds());
    return keepsRealTime ? _lastFrameAt - previous : kFrame;
}

ApplicationSettings Game::Settle(const Options& options, std::string version) {
    Configuration configuration = *Configuration::Load(options.configurationFile);
    if (configuration.Text("api.host").empty() && options.startsLocalService) {
        _service = *ServiceProcess::FindOrStart(options.configurationFile, options.ServiceFolder());
        configuration.Set("api.host", _service->Host());
        configuration.Set("hub.address", _service->Hub());
    }
    return {.version = std::move(version),
            .resourceFolder = Installation::Content() / "resources",
            .dataFolder = options.GameFolder(),
            .configuration = std::move(configuration),
            .platform = {.title = options.player.empty() ? "Zentile" : "Zentile - " + options.player,
                         .opensAside = !options.player.empty()},
            .background = Background::WhenHidden};
}

}  // namespace Zentile
