/*
 * Lets a test stand in for the world outside the program. `Provide` registers a double under its
 * service's type, so that code which asks for the service gets the double, while the test keeps a
 * reference to it. The test sets the public fields that hold the answers, runs the code, and then
 * reads the fields that hold the calls. Where a service has events, a call to the double raises
 * none by itself, so the test decides their order and moment.
 */
#pragma once

#include <map>
#include <vector>

#include "engine/outside/AdvertNetwork.h"
#include "engine/outside/Attribution.h"
#include "engine/outside/CrossPromotion.h"
#include "engine/outside/Device.h"
#include "engine/outside/GameService.h"
#include "engine/outside/KeyStore.h"
#include "engine/outside/PushMessaging.h"
#include "engine/outside/ShareSheet.h"
#include "engine/outside/StoreReview.h"
#include "engine/outside/UrlOpener.h"
#include "engine/outside/Vibrator.h"
#include "engine/outside/video/VideoPlayer.h"
#include "engine/outside/web/WebView.h"

/// Doubles of the outside services. Each notes what it was asked and answers what the test has set; its
/// events come when the test raises them. After the `TestApplication`:
///
///     auto& adverts = ScriptedAdvertNetwork::Provide();
namespace Engine::Testing {

// `Double` is the deriving struct itself. The instance is registered as a `Service` but returned
// as the concrete double, which keeps its fields within the test's reach.
template <class Double, class Service>
struct Scripted : Service {
    static Double& Provide() { return Services::Provide<Service>(std::make_shared<Double>()); }
};

// `Load` only notes the address: `progress` stays as the test left it, and the load ends when the
// test calls one of the three emitting methods.
struct ScriptedWebView final : Scripted<ScriptedWebView, WebView> {
    Insets margins;
    bool isVisible = false;
    std::vector<std::string> loads;
    int progress = 0;
    std::optional<float> pageHeight;

    void Finish() { _onLoaded.Emit(); }
    void Fail(const std::string& reason) { _onError.Emit(reason); }
    void FailWithStatus(int status) { _onHttpError.Emit(status); }

    void SetMargins(Insets given) override { margins = given; }
    bool IsVisible() const override { return isVisible; }
    void SetVisible(bool visible) override { isVisible = visible; }
    std::optional<float> PageHeight(float /*width*/) override { return pageHeight; }
    void Load(std::string url) override { loads.push_back(std::move(url)); }
    int Progress() const override { return progress; }
};

// A successful `Open` does not make the movie playable, and `Stop` does not reset `isFinished`;
// the test moves both flags itself.
struct ScriptedVideoPlayer final : Scripted<ScriptedVideoPlayer, VideoPlayer> {
    bool refuses = false;
    bool canPlay = false;
    bool isFinished = false;
    std::vector<std::string> opened;
    int stops = 0;

    bool Open(std::string location) override {
        // Noted before the answer, so refused locations are in the list too.
        opened.push_back(std::move(location));
        return !refuses;
    }
    bool CanPlay() const override { return canPlay; }
    bool IsFinished() const override { return isFinished; }
    void Stop() override { ++stops; }
};

// `Load` and `Show` have no consequences of their own. A test plays a whole advert by calling
// `FinishLoading`, then `Reward` and `Close` after the code has shown it.
struct ScriptedAdvertNetwork final : Scripted<ScriptedAdvertNetwork, AdvertNetwork> {
    int starts = 0;
    std::vector<std::string> loads;
    int shows = 0;

    void FinishLoading() { _onLoaded.Emit(); }
    void FailLoading(const std::string& reason) { _onFailed.Emit(reason); }
    void Reward(const AdvertReward& reward) { _onRewarded.Emit(reward); }
    void Close() { _onClosed.Emit(); }

    Task<> Start() override {
        ++starts;
        return {};
    }
    void Load(std::string_view adUnit) override { loads.emplace_back(adUnit); }
    void Show() override { ++shows; }
};

struct ScriptedCrossPromotion final : Scripted<ScriptedCrossPromotion, CrossPromotion> {
    bool isReachable = true;
    std::vector<Request> calls;

    /// Delivers the text to the latest call that wants a reply.
    void Reply(std::string_view text) const { Recipient(_recipient.value()).Deliver(text); }

    bool IsReachable() const override { return isReachable; }
    void Call(Request request) override {
        // Copied before the request is moved away below. A call without a recipient leaves the
        // earlier one in place.
        if (request.recipient) _recipient = request.recipient;
        calls.push_back(std::move(request));
    }

private:
    // Empty until a call names a recipient; `Reply` before that throws from `value()`.
    std::optional<Recipient> _recipient;
};

struct ScriptedAttribution final : Scripted<ScriptedAttribution, Attribution> {
    /// Every start waits for the test to complete this.
    CompletionSource<Identifiers> started;
    std::vector<Settings> starts;
    TrackingPermission permission = TrackingPermission::NotDetermined;
    // What the player will choose when asked. It has no effect on `permission` until then.
    TrackingPermission playersAnswer = TrackingPermission::Authorized;
    std::vector<Event> events;

    Task<Identifiers> Start(Settings settings) override {
        starts.push_back(std::move(settings));
        return started.GetTask();
    }
    TrackingPermission Permission() const override { return permission; }
    // Stores the answer as well as returning it, so that `Permission` agrees with it from then on.
    Task<TrackingPermission> RequestPermission() override { co_return permission = playersAnswer; }
    void Track(Event event) override { events.push_back(std::move(event)); }
};

struct ScriptedPushMessaging final : Scripted<ScriptedPushMessaging, PushMessaging> {
    // A default `Result<>` is a success, so the check passes until the test puts a `Failure` here.
    Result<> dependencies;
    // The base class has only empty streams, so the double brings subjects of its own, into which
    // the test emits.
    Subject<std::string> tokens;
    Subject<std::string> messages;

    Task<Result<>> CheckDependencies() override { co_return dependencies; }
    Stream<std::string> OnToken() const override { return tokens.AsStream(); }
    Stream<std::string> OnMessage() const override { return messages.AsStream(); }
};

// Request and launch have separate outcomes here, so a test can let the first succeed and the
// second fail; in the base class a launch just repeats the request. Both succeed by default.
struct ScriptedStoreReview final : Scripted<ScriptedStoreReview, StoreReview> {
    Result<> request;
    Result<> launch;
    int launches = 0;

    Task<Result<>> Request() override { co_return request; }
    Task<Result<>> Launch() override {
        ++launches;
        co_return launch;
    }
};

// Keeps the whole item, with its text and link, and shows no notice.
struct ScriptedShareSheet final : Scripted<ScriptedShareSheet, ShareSheet> {
    std::vector<Item> shared;

    void Share(Item item) override { shared.push_back(std::move(item)); }
};

// Replaces only the step behind the filter. `Open` remains the real one, so a refused address
// never reaches `opened`, and a `Failure` in `outcome` still brings up the notice.
struct ScriptedUrlOpener final : Scripted<ScriptedUrlOpener, UrlOpener> {
    Result<> outcome;
    std::vector<std::string> opened;

    Task<Result<>> OpenInBrowser(std::string url) override {
        opened.push_back(std::move(url));
        return Done(outcome);
    }
};

struct ScriptedDevice final : Scripted<ScriptedDevice, Device> {
    DeviceDescription description;
    // 2^40 bytes, one tebibyte, so that space is plentiful unless a test says otherwise. The shift
    // needs the 64-bit type, as it would overflow an int.
    Result<std::int64_t> freeBytes = std::int64_t{1} << 40;

    const DeviceDescription& Description() const override { return description; }
    Result<std::int64_t> FreeBytes(const std::filesystem::path&) const override { return freeBytes; }
};

// Starts with an empty id, which means that nobody is signed in.
struct ScriptedGameService final : Scripted<ScriptedGameService, GameService> {
    std::string userId;

    std::string UserId() const override { return userId; }
};

struct ScriptedKeyStore final : Scripted<ScriptedKeyStore, KeyStore> {
    // The transparent `std::less<>` lets `find` compare with a string_view without building a
    // string.
    std::map<std::string, std::string, std::less<>> values;

    std::optional<std::string> Get(std::string_view key) const override {
        const auto found = values.find(key);
        // The value is wrapped because both branches of the conditional need a common type.
        return found == values.end() ? std::nullopt : std::optional(found->second);
    }
};

// Holds the lengths in the order in which they were asked for.
struct ScriptedVibrator final : Scripted<ScriptedVibrator, Vibrator> {
    std::vector<int> pulses;

    void Pulse(int milliseconds) override { pulses.push_back(milliseconds); }
};

}  // namespace Engine::Testing
