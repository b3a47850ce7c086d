#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/setup/Configuration.h"
#include "engine/time/Clock.h"
#include "server/Fault.h"

namespace Server {

struct World;

struct ServiceSettings {
    /// The service reads the settings "api.requestKey", "api.responseKey", "tls.serverCertificate",
    /// "tls.serverKey", "adverts.movie" and "hub.address"; for its own hub also "tls.intermediate",
    /// "storage.key" and "storage.iv".
    Engine::Configuration configuration;
    /// The packed content, with "served" and "service" in it.
    std::filesystem::path contentFolder;
    /// The folder for the service's state and "service.log". It is made when it is missing.
    std::filesystem::path dataFolder;
    /// The port to listen on; 0 takes any that is free.
    int port = 0;
    /// Whether the resident authors and their charts join the stored world at the start.
    bool hasResidents = true;
    /// For tests: sees the text of each command first, on the service's threads. A text that it gives is the
    /// reply, and the service does not carry the command out; an empty text leaves the command unanswered.
    std::function<std::optional<std::string>(std::string_view request)> intercept = {};
    /// For tests: gives the text that is sent in place of a command's reply, on the service's threads.
    std::function<std::string(std::string_view reply)> revise = {};
};

/// The game server, content server, song server and hub in one, on loopback. It answers on threads of its own
/// from its construction to its end.
class LocalService {
public:
    /// Throws `Engine::Error` when a setting, the content or the stored state is unusable, or the port or the
    /// data folder taken. The clock must outlive it.
    LocalService(const ServiceSettings& settings, const Engine::Clock& clock);
    ~LocalService();

    int Port() const;
    /// The service's address, "https://localhost:PORT".
    std::string Url() const;

    /// Where matches are played, as "host:port". The service's own hub starts to listen when this or a room
    /// is first asked for.
    std::string HubAddress();

    /// Carries out a command that comes as plain JSON text and not over the network, and gives the reply's.
    std::string Answer(std::string_view request);

    void SetFault(Fault fault);
    /// Changes what the service remembers, between two commands.
    void ChangeWorld(const std::function<void(World&)>& change);

private:
    class Running;
    std::unique_ptr<Running> _running;
};

}  // namespace Server
