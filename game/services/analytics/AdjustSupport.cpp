/*
 * Starts the attribution service on demand and sends events through it. Each report first passes
 * `EnsureStarted`, which starts the service, waits for a running start or goes straight on,
 * depending on `_status`. That status goes from `Invalid` to `Initializing` and then to `Vaild`,
 * or back to `Invalid` when the start throws.
 */
#include "services/analytics/AdjustSupport.h"

#include "engine/setup/Configuration.h"
#include "engine/task/Waits.h"

namespace Zentile {

using namespace Engine;

void AdjustSupport::Initialize() {
    Object::Create("[Adjust Service]").Add<AdjustSupport>();
}

void AdjustSupport::Wake() {
    if (!CheckInstance()) return;
    const Configuration& configuration = Configuration::Current();
    _eventTokenCreateUserId = configuration.Text("analytics.eventTokenCreateUserId");
    _eventTokenLaunch = configuration.Text("analytics.eventTokenLaunch");
    _eventTokenTutorialComp = configuration.Text("analytics.eventTokenTutorialComp");
    _appToken = configuration.Text("analytics.appToken");
}

AdjustSupport::Environment AdjustSupport::Mode() {
    return Instance()->_mode;
}

void AdjustSupport::SetMode(Environment mode) {
    // The mode takes effect only through `ServiceSettings`, which is read when a start begins.
    if (!IsAvailable()) Instance()->_mode = mode;
}

bool AdjustSupport::IsAvailable() {
    return Instance()->_status == Status::Vaild;
}

std::string AdjustSupport::Identifier() {
    return Instance()->_adId;
}

std::string AdjustSupport::Device() {
    return Instance()->_device;
}

bool AdjustSupport::IsRequiredAuthorization() {
    return Attribution::Current().Permission() == TrackingPermmisionStatus::NotDetermined;
}

Task<AdjustSupport::TrackingPermmisionStatus> AdjustSupport::RequestPermission() {
    co_return co_await Attribution::Current().RequestPermission();
}

Task<bool> AdjustSupport::Reset() {
    return Instance()->EnsureStarted();
}

void AdjustSupport::Publish(std::string player) {
    Instance()->Report(Instance()->_eventTokenCreateUserId, std::move(player));
}

void AdjustSupport::NotifyLaunch(std::string player) {
    Instance()->Report(Instance()->_eventTokenLaunch, std::move(player));
}

void AdjustSupport::NotifyCompleteTutorial(std::string player) {
    Instance()->Report(Instance()->_eventTokenTutorialComp, std::move(player));
}

Task<bool> AdjustSupport::EnsureStarted() {
    co_await InProcessHome();
    // A caller that comes during a start waits here. If that start fails, it finds `Invalid` and
    // tries again itself.
    co_await WaitUntil([this] { return _status != Status::Initializing; });
    if (_status == Status::Invalid) co_await StartService();
    co_return true;
}

Task<> AdjustSupport::StartService() {
    // Set before the first wait, so that a second caller sees a start under way and does not begin
    // another.
    _status = Status::Initializing;
    try {
        const Attribution::Identifiers identifiers = co_await Attribution::Current().Start(ServiceSettings());
        _adId = identifiers.advertising;
        _device = identifiers.device;
        // Comes after both identifiers are stored, so whoever sees the service available can read
        // them.
        _status = Status::Vaild;
    } catch (...) {
        // Those who wait for this start would otherwise wait for ever.
        _status = Status::Invalid;
        throw;
    }
}

Attribution::Settings AdjustSupport::ServiceSettings() const {
    // `Develop` gives sandbox and verbose, `Check` gives neither sandbox nor silence, and
    // `Product` gives no sandbox and no logging.
    const bool isInEarnest = _mode == Environment::Product || _mode == Environment::Check;
    if (!isInEarnest && _mode != Environment::Develop)
        Debug::Log("[Adjust] Unknown mode; using the sandbox.");
    return {.appToken = _appToken,
            .appSecret = Configuration::Current().Text("analytics.appSecret"),
            .isSandbox = !isInEarnest,
            .isVerbose = _mode != Environment::Product};
}

Task<> AdjustSupport::Report(std::string token, std::string player) {
    co_await InProcessHome();
    // When the start throws, the task ends here and this event is not tracked.
    co_await EnsureStarted();
    Attribution::Current().Track({std::move(token), {{"open_user_id", std::move(player)}}});
}

}  // namespace Zentile
