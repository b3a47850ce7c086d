/*
 * Starts the request layer and its outside services, and holds the results in one shared State
 * that the getters read. The request component comes first, because the status request needs it.
 * The start-up then runs its steps in turn, each wrapped so that an exception is logged and the
 * next step still runs. Reset can also be called later and renews the status in place.
 */
#include "net/NetworkService.h"

#include "core/util/Debug.h"
#include "engine/outside/AdvertNetwork.h"
#include "engine/outside/PushMessaging.h"
#include "engine/task/Combinators.h"
#include "net/MorvantiRequest.h"
#include "net/api/Data.h"
#include "net/service/NetworkHandling.h"

using namespace Engine;

namespace Zentile::NetworkService {
namespace {

/// How long the title scene is kept waiting for an outside service that does not answer.
constexpr double kOutsidePatienceSeconds = 10;

struct State {
    bool isInitialized = false;
    bool isOnline = false;
    std::exception_ptr serviceException;
    ServiceStatus service;
    std::string notificationToken;
};

State& Current() {
    return Services::State<State>();
}

Task<> StartPushMessaging() {
    PushMessaging& push = PushMessaging::Current();
    if (const Result<> ready = co_await push.CheckDependencies(); !ready)
        Debug::LogError(ready.Why().message);

    // Each new token replaces the former one. The log tells only that one came, not its text.
    push.OnToken().Subscribe(Process(), [](const std::string& token) {
        Debug::Log("Received a registration token");
        Current().notificationToken = token;
    });
    push.OnMessage().Subscribe(Process(), [] { Debug::Log("Received a push message"); });
}

/// No failure of one step may keep the start-up from ending.
Task<> Attempt(std::string_view what, Task<> step) {
    try {
        co_await step;
    } catch (const std::exception& error) {
        Log::Warning("{} failed: {}", what, error.what());
    }
}

Task<> StartUp() {
    co_await InProcessHome();
    // Reset rethrows, and the exception ends here as a warning; the copy in `serviceException` is
    // what remains for the title scene.
    co_await Attempt("Asking for the service status", Reset());
    const bool allowsAdverts = Service().IsAdmobServiceValid;

    co_await Attempt("Starting push messages", EndsWithin(StartPushMessaging(), kOutsidePatienceSeconds));
    if (allowsAdverts)
        co_await Attempt("Starting adverts",
                         EndsWithin(AdvertNetwork::Current().Start(), kOutsidePatienceSeconds));
    // Set last, so whoever sees it true finds the status request finished, whether or not it
    // succeeded.
    Current().isInitialized = true;
}

}  // namespace

void InitializeNetworkService() {
    CreateRequestComponent();
    StartUp();
}

void CreateRequestComponent() {
    Object& network = Object::Create("Network");
    network.MakeResident();
    network.Add<ZentileRequest>();
    // The host must be installed before the first command, since the envelope takes the
    // application and asset versions from it.
    Net::UserImplementsClass::SetInstance(std::make_shared<NetworkHandling>());
}

Task<bool> Reset() {
    co_await InProcessHome();
    State& state = Current();
    try {
        Net::Response<ServiceStatus> response = co_await GameRequest::Data::GetServerURL();
        // A reply with code 200 but no data still counts as online; its contents are then a
        // default status.
        state.isOnline = response.IsAccepted();
        state.service = std::move(response.Contents);
        state.serviceException = nullptr;
    } catch (const std::exception&) {
        state.serviceException = std::current_exception();
        throw;
    }
    co_return state.isOnline;
}

bool IsInitialized() {
    return Current().isInitialized;
}

bool IsOnline() {
    return Current().isOnline;
}

std::exception_ptr ServiceException() {
    return Current().serviceException;
}

// Refers to the shared state, so a later Reset changes what a kept reference shows.
const ServiceStatus& Service() {
    return Current().service;
}

const std::string& NotificationToken() {
    return Current().notificationToken;
}

}  // namespace Zentile::NetworkService
