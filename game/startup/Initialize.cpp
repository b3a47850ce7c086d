/*
 * Brings the game up in a fixed order. `StartUp` first sets up input, audio, services, records and
 * matching, then loads the scene "Entry", and after that starts the system context, the user
 * interface, the asset loader, the network and the remaining services. Handlers for pausing, low
 * memory and scene changes are tied to the process in `RegisterDatabase`, so they outlast any
 * single scene.
 */
#include "startup/Initialize.h"

#include "assets/AssetLoader.h"
#include "audio/playback/TonwelEngine.h"
#include "audio/songs/SoundAssetPool.h"
#include "core/scene/SceneDeployments.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "engine/app/Application.h"
#include "engine/content/SceneLoader.h"
#include "engine/content/Template.h"
#include "engine/input/DoubleTapGuard.h"
#include "matching/MatchingSystem.h"
#include "net/NetworkService.h"
#include "play/input/LaneInputConsole.h"
#include "records/Records.h"
#include "records/RefreshLater.h"
#include "records/local/UserOptionContext.h"
#include "services/analytics/AdjustSupport.h"
#include "services/promotion/KestraneService.h"
#include "ui/AudioRouteChangeReceiver.h"
#include "ui/popup/play/StoreReviewer.h"

namespace Zentile::Initialize {
namespace {

using namespace Engine;

/// The longest time between the two taps of a double tap, as phones count it, and some more.
constexpr double kDoubleTapSeconds = 0.4;

class LibraryReserver final : public BundleReserver {
    Task<Subscription> Reserve(Baskel::BundlePath path) override {
        auto bundles = co_await Baskel::AssetLoader::ReserveAsync(std::move(path));
        // The subscription holds the bundles, so whoever keeps it keeps them reserved; a path
        // without bundles gives an empty one.
        co_return bundles.Count() > 0 ? Subscription::Holding(std::move(bundles)) : Subscription();
    }
};

/// Provides the services that lower folders need from the folders above them.
void ProvideServices() {
    Records::ProvideServices();
    Services::Provide<BundleReserver>(std::make_shared<LibraryReserver>());
}

std::string SongHost() {
    const Configuration& configuration = Configuration::Current();
    const std::string own = configuration.Text("songs.host");
    // Songs come from the API's host unless the configuration names one of their own.
    return own.empty() ? configuration.Text("api.host") : own;
}

void CollectCache() {
    Debug::Log("[System] Collect Cache");
    SoundAssetPool::ClearCache();
}

void ResetAudioAfterMusicPlayer(SceneChange change) {
    // Leaving the music player resets the audio; entering it does not.
    if (change.previous == ActivityScene::MusicPlayer) Tonwel::TonwelEngine::Reset(/*forced=*/true);
}

}  // namespace

void StartUp() {
    DoubleTapGuard::SetSeconds(kDoubleTapSeconds);
    Tonwel::TonwelEngine::Initialize();
    LaneInputConsole::Initialize();
    ProvideServices();
    RegisterDatabase();
    BackSoundEngine::OnRuntimeLoad();
    MatchingSystem::Initialize();

    // Loaded at once, not later, so that the steps below run with the scene in place.
    SceneLoader::LoadNow("Entry");

    SystemContext::Initialize();
    RegisterUserInterface();
    Baskel::AssetLoader::Initialize();
    NetworkService::InitializeNetworkService();
    UserOptionContext::Initialize();
    AdjustSupport::Initialize();
    KestraneService::Initialize();
    AudioRouteChangeReceiver::OnRuntimeMethodLoad();
    StoreReviewer::OnRuntimeMethodLoad();
}

void RegisterDatabase() {
    // Starting with false applies the setting at once; otherwise it would wait for the first
    // change between pause and play.
    Application::Current().OnPause().StartWith(false).Subscribe(
        Process(), [](bool isPaused) { Services::Get<Platform>().SetNeverSleep(!isPaused); });
    Records::CreateResidents();
    StartRefreshingLater();
    SoundAssetPool::SetHost(SongHost() + "/playables/origin");
    Application::Current().OnLowMemory().Subscribe(Process(), CollectCache);
    SystemContext::OnEndLoadScene().Subscribe(Process(), ResetAudioAfterMusicPlayer);
}

void RegisterUserInterface() {
    Template::InstantiateResource("System/SceneCrossCanvas");
}

}  // namespace Zentile::Initialize
