#pragma once

#include <string>

#include "core/resident/SingletonMonoBehaviour.h"
#include "engine/outside/Attribution.h"

namespace Zentile {

/// The game's side of attribution analytics: it starts `Engine::Attribution` once, keeps the two identifiers
/// that it gives, and reports three events. Its tokens and its secret are the settings "analytics.*".
class AdjustSupport final : public SingletonMonoBehaviour<AdjustSupport> {
public:
    /// `Develop` logs and reports to the sandbox, `Product` reports in earnest, and `Check` does so and logs.
    enum class Environment { Develop, Product, Check };
    enum class Status { Invalid, Initializing, Vaild };
    using TrackingPermmisionStatus = Engine::TrackingPermission;

    /// Makes the resident instance. Start-up calls this after the first scene has loaded.
    static void Initialize();

    static Environment Mode();
    /// Chooses the environment. The call is ignored once the service has started.
    static void SetMode(Environment mode);

    /// Whether the service has started.
    static bool IsAvailable();
    /// The advertising id and the service's id of the device. Each is empty until the service has started,
    /// and where the service has none.
    static std::string Identifier();
    static std::string Device();

    /// Whether the player has yet to say if the game may track.
    static bool IsRequiredAuthorization();
    static Engine::Task<TrackingPermmisionStatus> RequestPermission();

    /// Starts the service, or waits for the start that is under way, and gives true. If the service throws,
    /// the task fails and the next call tries again.
    static Engine::Task<bool> Reset();

    /// These report that a player was created, that the game was launched and that the tutorial was
    /// completed. Each returns at once, and starts the service first if nobody has.
    static void Publish(std::string player);
    static void NotifyLaunch(std::string player);
    static void NotifyCompleteTutorial(std::string player);

private:
    void Wake() override;

    Engine::Task<bool> EnsureStarted();
    Engine::Task<> StartService();
    Engine::Attribution::Settings ServiceSettings() const;
    Engine::Task<> Report(std::string token, std::string player);

    std::string _eventTokenCreateUserId;
    std::string _eventTokenLaunch;
    std::string _eventTokenTutorialComp;
    std::string _appToken;
    Environment _mode = Environment::Develop;
    std::string _adId;
    std::string _device;
    Status _status = Status::Invalid;
};

}  // namespace Zentile
