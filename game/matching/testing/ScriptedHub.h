#pragma once

#include <mutex>

#include "core/storage/StorageCipher.h"
#include "matching/protocol/Envelope.h"
#include "matching/protocol/ErrorCode.h"
#include "matching/protocol/Formatters.h"
#include "matching/rpc/CallInvoker.h"
#include "server/LocalService.h"
#include "server/hub/RpcServer.h"

namespace Zentile::Testing {

/// A hub that does as the test says, over real gRPC and TLS: for what the service's own never does, such as a
/// second countdown, an error reply or a damaged message. It needs no application, so it can be made first.
///
///     ScriptedHub hub;
///     TestService service([&](ServiceSettings& settings) { hub.Introduce(settings); });
///     hub.Refuse(MethodId::Reserve, ErrorCode::FailedReserveRoom, "満員です。");
///     app.StepUntil([&] { return hub.Count(MethodId::RequestNext) == 1; });
///     hub.Broadcast(MethodId::OnCloseMatching, MatchingMethod::Random, hub.Room(), hub.Condition());
///
/// Unless told otherwise it answers every request as a random room with the caller alone in it would, and
/// sends `OnJoin` before its answer to `Join`. Every other broadcast is up to the test. What the test sends
/// goes to the latest call.
class ScriptedHub final : private Server::RpcServer::Listener {
public:
    using MethodId = MatchingPlay::MethodId;

    struct Request {
        /// The message id; 0 when the request asks for no reply.
        int id = 0;
        MethodId method{};
        /// The whole message, deciphered.
        Engine::Bytes message;
    };

    /// Starts the hub with the development certificate, unless another is given.
    explicit ScriptedHub(const std::optional<Server::RpcServer::Identity>& identity = std::nullopt);

    std::string Address() const { return _server.Address(); }
    /// Makes a service send its players here.
    void Introduce(Server::ServiceSettings& settings) const {
        settings.configuration.Set("hub.address", Address());
    }

    /// The player of the last `Reserve`, its room, and the open matching with 20 seconds left.
    MatchingPlay::NetworkPlayer Player() const;
    MatchingPlay::NetworkRoom Room() const;
    MatchingPlay::MatchingCondition Condition() const;

    // `Answer`, `Refuse` and `LeaveUnanswered` hold for all later requests of the method.

    template <class T>
    void Answer(MethodId method, const T& value) {
        Script(method, [method, block = MatchingPlay::ValueBlock::Pack(value)](int id) {
            return MatchingPlay::Envelope::WithMessageId(id, method, block);
        });
    }
    void Refuse(MethodId method, MatchingPlay::ErrorCode code, std::string detail = {});
    /// Sends no reply to the method. Mind that the clock of a `SceneRig` stands still while a reply is due.
    void LeaveUnanswered(MethodId method) { Script(method, nullptr); }

    template <class... Arguments>
    void Broadcast(MethodId method, const Arguments&... arguments) {
        Send(MatchingPlay::Envelope::WithoutMessageId(method,
                                                      MatchingPlay::ValueBlock::PackArguments(arguments...)));
    }
    /// Enciphers any bytes and sends them as one message.
    void Send(Engine::Bytes message);
    /// Sends any bytes as they are, without the cipher.
    void SendFrame(Engine::Bytes frame);
    void EndCall(MatchingPlay::ErrorCode code, std::string_view detail = {});

    /// Every request that has come so far. Those that are to be answered have been.
    std::vector<Request> Requests() const;
    int Count(MethodId method) const;
    int OpenCalls() const;
    /// The value of a header of the latest call; empty when the call has no header of that key.
    std::string Header(const std::string& key) const;

private:
    /// Makes the message that answers the request with that id.
    using Answerer = std::function<Engine::Bytes(int id)>;

    void Opened(Server::CallId call, const std::multimap<std::string, std::string>& headers) override;
    void Received(Server::CallId call, Engine::ByteView frame) override;
    void Ended(Server::CallId) override;

    void Script(MethodId method, Answerer answerer);
    void Serve(Engine::Bytes message, MatchingPlay::StreamWriter& responses);
    Engine::Bytes UsualValue(MethodId method) const;

    const Engine::Configuration _configuration;
    const StorageCipher _cipher;

    mutable std::recursive_mutex _mutex;
    std::map<MethodId, Answerer> _script;
    std::vector<Request> _requests;
    MatchingPlay::NetworkPlayer _player;
    std::multimap<std::string, std::string> _headers;
    Server::CallId _latestCall = 0;
    int _openCalls = 0;
    /// The server is the last member, so that its thread ends before the members that it uses.
    Server::RpcServer _server;
};

}  // namespace Zentile::Testing
