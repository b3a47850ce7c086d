/*
 * Runs the local game server: an HTTPS server hands each request to the command path, the link
 * page or the content files. A command's body is opened with the request key, answered by the
 * dispatcher and sealed with the response key. The public class only forwards to `Running`, which
 * builds its parts in the order of their declaration and starts to answer requests as its last
 * step.
 */
#include "server/LocalService.h"

#include <fmt/core.h>

#include "server/commands/Dispatcher.h"
#include "server/hub/Hub.h"
#include "server/rules/Residents.h"
#include "server/web/ContentFiles.h"
#include "server/web/Envelope.h"
#include "server/web/HttpsServer.h"
#include "server/web/LinkPage.h"
#include "server/web/ServiceLog.h"

using namespace Engine;

namespace Server {

class LocalService::Running {
public:
    Running(const ServiceSettings& settings, const Clock& clock)
        : _requestKey(settings.configuration.Key("api.requestKey", Envelope::kKeySize)),
          _responseKey(settings.configuration.Key("api.responseKey", Envelope::kKeySize)),
          _intercept(settings.intercept),
          _revise(settings.revise),
          _master(Master::Load(settings.contentFolder, clock.UtcNow().UnixSeconds())),
          _files(settings.contentFolder, _master),
          _store(settings.dataFolder),
          _log(settings.dataFolder / "service.log"),
          _linkPage(settings.contentFolder, _store, clock),
          dispatcher(_master, _store, _site, clock),
          https(settings.configuration.Path("tls.serverCertificate"),
                settings.configuration.Path("tls.serverKey"), settings.port) {
        // The address holds the port, which is asked of `https`, so the site is filled here, once
        // that member has been built.
        _site = {.url = Url(),
                 .hub = settings.configuration.Text("hub.address"),
                 .advertMovie = settings.configuration.Text("adverts.movie")};
        // An empty setting means that the service provides the thing itself: its own hub here, and
        // below the movie under its own address.
        if (_site.hub.empty())
            _site.ownHub = &_hub.emplace(settings.configuration, _master, _store, _log, clock);
        if (_site.advertMovie.empty()) _site.advertMovie = _site.At(Site::kMoviePath);
        if (settings.hasResidents) {
            const Seconds now = clock.UtcNow().UnixSeconds();
            _store.Change([&](World& world) { Residents::MoveIn(_master, world, now); });
        }
        // This comes last, since requests may arrive on other threads from here on and need the
        // site, the hub and the residents in place.
        https.Start([this](const WebRequest& request) { return Answer(request); });
    }

    std::string Url() const { return fmt::format("https://localhost:{}", https.Port()); }
    std::string HubAddress() const { return _site.HubAddress(); }

    void ChangeWorld(const std::function<void(World&)>& change) { _store.Change(change); }

private:
    WebReply Answer(const WebRequest& request) {
        // Commands write their own log entry, with the command's name and result code in place of
        // path and status.
        if (request.isPost && request.path == Site::kCommandPath) return AnswerCommand(request.body);
        WebReply reply = request.path == Site::kLinkPath ? _linkPage.Answer(request) : _files.Answer(request);
        _log.Write(request.path, reply.status, reply.body.size());
        return reply;
    }

    WebReply AnswerCommand(std::string_view body) {
        const std::optional<std::string> request = Envelope::Open(AsBytes(body), _requestKey);
        if (!request) {
            _log.Write(Site::kCommandPath, 400, 0);
            return {.status = 400};
        }
        const std::optional<std::string> scripted = _intercept ? _intercept(*request) : std::nullopt;
        // An empty scripted text ends here with 504: the dispatcher does not see the command, and
        // the log gets no entry.
        if (scripted == "") return {.status = 504};
        const Dispatcher::Outcome outcome =
            scripted ? dispatcher.AnswerWith(*request, *scripted) : dispatcher.Answer(*request);
        // A revised reply changes what is sent, while the logged result code stays that of the
        // dispatcher's outcome.
        const Bytes sealed = Envelope::Seal(_revise ? _revise(outcome.reply) : outcome.reply, _responseKey);
        _log.Write(outcome.command, outcome.resultCode, sealed.size());
        return {.contentType = "application/x-gzip", .body = std::string(AsText(sealed))};
    }

    const Bytes _requestKey;
    const Bytes _responseKey;
    const decltype(ServiceSettings::intercept) _intercept;
    const decltype(ServiceSettings::revise) _revise;
    const Master _master;
    const ContentFiles _files;
    Site _site;
    Store _store;
    ServiceLog _log;
    LinkPage _linkPage;
    // Declared after the master, store and log that it is given, so that it ends before them.
    std::optional<Hub> _hub;

public:
    Dispatcher dispatcher;
    /// The server is the last member, so that its threads end before what they use.
    HttpsServer https;
};

LocalService::LocalService(const ServiceSettings& settings, const Clock& clock)
    : _running(std::make_unique<Running>(settings, clock)) {}

// It stands here because `std::unique_ptr` needs the complete `Running` to delete it.
LocalService::~LocalService() = default;

int LocalService::Port() const {
    return _running->https.Port();
}

std::string LocalService::Url() const {
    return _running->Url();
}

std::string LocalService::HubAddress() {
    return _running->HubAddress();
}

std::string LocalService::Answer(std::string_view request) {
    // This goes straight to the dispatcher, past the envelope, the two test hooks and the log
    // entry of `AnswerCommand`.
    return _running->dispatcher.Answer(request).reply;
}

void LocalService::SetFault(Fault fault) {
    _running->dispatcher.SetFault(fault);
}

void LocalService::ChangeWorld(const std::function<void(World&)>& change) {
    _running->ChangeWorld(change);
}

}  // namespace Server
