#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <vector>

#include "engine/app/Application.h"
#include "engine/testing/TemporaryFolder.h"
#include "engine/time/ManualClock.h"
#include "server/LocalService.h"
#include "server/state/World.h"
#include "server/testing/HeldPort.h"
#include "server/testing/Script.h"

namespace Server::Testing {

/// The real service inside the test's process: on a free port, with the packed content, the development
/// configuration, an empty data folder, no resident authors and a clock of its own.
///
///     Server::Testing::TestService service;
///     Engine::Testing::TestApplication app([&](ApplicationSettings& settings) { service.Introduce(settings);
///     });
class TestService {
public:
    /// `adjust` may change the settings first.
    explicit TestService(const std::function<void(ServiceSettings&)>& adjust = {});

    Engine::ManualClock clock;
    /// Has single commands refused, answered otherwise or their replies lost, and tells what they were sent
    /// with.
    Script script{[this](std::string_view request) { Answer(request); }};

    /// Makes this service the game server of an application.
    void Introduce(Engine::ApplicationSettings& settings) const {
        settings.configuration.Set("api.host", _url);
    }

    const std::string& Url() const { return _url; }
    std::string HubAddress() { return _service->HubAddress(); }
    const ServiceSettings& Settings() const { return _settings; }
    void SetFault(Fault fault) { _service->SetFault(fault); }

    /// A copy of all that the service remembers.
    World State();
    /// Changes what the service remembers, behind the game's back.
    void Change(const std::function<void(World&)>& change) { _service.value().ChangeWorld(change); }

    void Stop() { _service.reset(); }
    /// Starts the service again on the same port, from what it stored.
    void Restart();

    /// The names of the commands and the paths of the files that were asked for since the last call.
    std::vector<std::string> TakeRequests();
    /// How often the hub has answered that request or sent that broadcast ("Join", "OnFinished").
    int CountHubEvents(std::string_view name) const;

    /// Carries out a request as it came, past the network and the log, and gives the reply.
    std::string Answer(std::string_view request) { return _service.value().Answer(request); }
    /// The result of a command that must succeed, sent past the network and the log: for other players than
    /// the test's own.
    nlohmann::json Command(std::string_view name, nlohmann::json params, std::string_view session = {});

private:
    Engine::Testing::TemporaryFolder _folder;
    /// Other tests run beside this one, and could take the port of a stopped service.
    HeldPort _port;
    ServiceSettings _settings;
    std::optional<LocalService> _service;
    std::string _url;
    std::size_t _logTaken = 0;
    int _commandsSent = 0;
};

}  // namespace Server::Testing
