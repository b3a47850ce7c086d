/*
 * Hands the configured identifier and adverts to `EngineKestrane` once, then signals that
 * cross-promotion is ready. `Initialize` has to run before `Reset`, which only reads the
 * configuration stored by it. Availability, the signal and the configuration share one service
 * state, reached through `Service`.
 */
#include "services/promotion/KestraneService.h"

#include "core/util/Debug.h"
#include "engine/stream/Subject.h"
#include "services/promotion/EngineKestrane.h"
#include "services/promotion/KestraneServiceConfig.h"

namespace Zentile::KestraneService {

using namespace Engine;

namespace {

// `config` is null until `Initialize` finds the resource; `isAvailable` is never set back to false
// here.
struct ServiceState {
    bool isAvailable = false;
    Subject<> onPrepared;
    std::shared_ptr<KestraneServiceConfig> config;
};

ServiceState& Service() {
    return Services::State<ServiceState>();
}

// An advert of another type is skipped, with a log line unless logging is off, and the rest are
// still added.
void Add(const KestraneAdvertise& advertise, Verbose verbose) {
    const auto& [type, name, model, location] = advertise;
    if (type == KestraneAdvertiseType::Recommend) {
        EngineKestrane::AddAd<EngineKestrane::Recommend>(name, model, location);
    } else if (type == KestraneAdvertiseType::Reward) {
        EngineKestrane::AddAd<EngineKestrane::Reward>(name, model, location);
    } else if (verbose != Verbose::Off) {
        Debug::Log("[Kestrane Service] {0}({1}) is not supported!", name, static_cast<int>(type));
    }
}

void Configure(const KestraneServiceConfig& config, Environment environment, Verbose verbose) {
    EngineKestrane::SetAppliId(config.Identifier());
    // The cast carries only the number: `Develop` goes over as 2.
    EngineKestrane::SetEnv(static_cast<EngineKestranePlugin::Env>(environment));
    EngineKestrane::SetVerbose(static_cast<int>(verbose));
    for (const KestraneAdvertise& advertise : config.Advertises()) Add(advertise, verbose);
}

}  // namespace

void Initialize() {
    Service().config = KestraneServiceConfig::Load();
}

bool Reset(Environment environment, Verbose verbose) {
    ServiceState& service = Service();
    if (verbose != Verbose::Off) {
        Debug::Log("[Kestrane Service] Initialize Kestrane (config : {0} / available : {1} / {2} {3})",
                   service.config != nullptr, service.isAvailable, static_cast<int>(environment),
                   static_cast<int>(verbose));
    }
    if (!service.config) return false;
    // A repeated call must not add the adverts twice; its environment and log level have no
    // effect.
    if (service.isAvailable) return true;
    Configure(*service.config, environment, verbose);
    // Set before the signal, because `KestraneServiceTrigger` checks `IsAvailable` when the signal
    // reaches it.
    service.isAvailable = true;
    service.onPrepared.Emit();
    return true;
}

void RegisterUser(std::string player) {
    EngineKestrane::SetUserId(std::move(player));
}

bool IsAvailable() {
    return Service().isAvailable;
}

Stream<> OnPrepared() {
    return Service().onPrepared.AsStream();
}

}  // namespace Zentile::KestraneService
