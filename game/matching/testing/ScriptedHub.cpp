/*
 * Stands in for the matching hub, with an RPC server whose answers a test can script. A frame that
 * comes in is deciphered by the server side of `CryptInterceptor` and handed to `Serve`, which
 * records the request and writes a scripted or a usual answer. The player of the last `Reserve`
 * shapes the usual answers. Messages that a test sends unasked go to the call opened last. One
 * mutex guards the state shared between the server's callbacks and the test.
 */
#include "matching/testing/ScriptedHub.h"

#include "engine/setup/Installation.h"
#include "matching/protocol/IMacthingPlayClient.h"
#include "matching/rpc/CryptInterceptor.h"

using namespace Engine;
using namespace MatchingPlay;
using Server::CallId;
using Server::RpcServer;

namespace Zentile::Testing {
namespace {

// Presents a single frame as a stream: the first `MoveNext` gives true, later ones false. It only
// views the frame, so it must not outlive the buffer given to `Received`.
class OneFrame final : public StreamReader {
public:
    explicit OneFrame(ByteView frame) : _frame(frame) {}

    bool MoveNext() override { return !std::exchange(_wasRead, true); }
    Bytes Current() const override { return {_frame.begin(), _frame.end()}; }

private:
    ByteView _frame;
    bool _wasRead = false;
};

class CallWriter final : public StreamWriter {
public:
    CallWriter(RpcServer& server, CallId call) : _server(server), _call(call) {}

    void Write(Bytes frame) override { _server.Send(_call, std::move(frame)); }

private:
    RpcServer& _server;
    CallId _call;
};

NetworkPlayer PlayerOfReserve(ByteView argument) {
    // The types must keep the order in which the client packs the arguments of `Reserve`; the
    // result below lists them in a different order.
    const auto [player, name, level, room] =
        ValueBlock::UnpackArguments<std::string, std::string, int, std::string>(argument);
    return {SerializableGuid::New(), name, room, player, level, 1};
}

}  // namespace

ScriptedHub::ScriptedHub(const std::optional<RpcServer::Identity>& identity)
    : _configuration(*Configuration::Load(Installation::ConfigurationFile())),
      _cipher(StorageCipher::Configured(_configuration)),
      _server(std::string(IMacthingPlayClient::kMethod),
              identity ? *identity : RpcServer::Identity::Configured(_configuration),
              ValueBlock::kLargestSize, *this) {}

NetworkPlayer ScriptedHub::Player() const {
    // `Serve` gets here while `Received` already holds the mutex on the same thread, so the mutex
    // has to be a recursive one.
    const std::scoped_lock lock(_mutex);
    return _player;
}

NetworkRoom ScriptedHub::Room() const {
    // The reserving player is the sole member, whatever number of calls is open.
    return {Player().Room, {Player()}, 4};
}

MatchingCondition ScriptedHub::Condition() const {
    return {.Timeout = std::chrono::seconds(20), .Method = MatchingMethod::Random, .Members = {{Player()}}};
}

void ScriptedHub::Refuse(MethodId method, ErrorCode code, std::string detail) {
    // The id arrives only when a request is answered, and ties the error to that request. An error
    // reply has four elements: id, code, detail and nil.
    Script(method, [=](int id) {
        MessagePackWriter writer;
        Serialize(writer, std::tuple(id, code, detail, Nil()));
        return writer.Take();
    });
}

void ScriptedHub::Send(Bytes message) {
    const std::scoped_lock lock(_mutex);
    // A writer for one message is enough, because each message is enciphered by itself.
    CryptInterceptor::AsyncServerCryptWriter(std::make_shared<CallWriter>(_server, _latestCall), _cipher)
        .Write(std::move(message));
}

void ScriptedHub::SendFrame(Bytes frame) {
    const std::scoped_lock lock(_mutex);
    // Skips the cipher and the length prefix, so the frame goes out exactly as given.
    _server.Send(_latestCall, std::move(frame));
}

void ScriptedHub::EndCall(ErrorCode code, std::string_view detail) {
    const std::scoped_lock lock(_mutex);
    _server.End(_latestCall, static_cast<int>(code), detail);
}

std::vector<ScriptedHub::Request> ScriptedHub::Requests() const {
    const std::scoped_lock lock(_mutex);
    // Returns a copy, which stays unchanged while further requests come in.
    return _requests;
}

int ScriptedHub::Count(MethodId method) const {
    const std::scoped_lock lock(_mutex);
    return static_cast<int>(std::ranges::count(_requests, method, &Request::method));
}

int ScriptedHub::OpenCalls() const {
    const std::scoped_lock lock(_mutex);
    return _openCalls;
}

std::string ScriptedHub::Header(const std::string& key) const {
    const std::scoped_lock lock(_mutex);
    const auto found = _headers.find(key);
    // A missing header and an empty one both give an empty string.
    return found == _headers.end() ? std::string() : found->second;
}

void ScriptedHub::Opened(CallId call, const std::multimap<std::string, std::string>& headers) {
    const std::scoped_lock lock(_mutex);
    // From here on `Send`, `SendFrame` and `EndCall` act on this call, even if earlier ones are
    // still open.
    _latestCall = call;
    _headers = headers;
    ++_openCalls;
}

void ScriptedHub::Received(CallId call, ByteView frame) {
    // Held until the answer is written, so requests are served one at a time.
    const std::scoped_lock lock(_mutex);
    const auto handler = [this](std::shared_ptr<StreamReader> requests,
                                std::shared_ptr<StreamWriter> responses) {
        while (requests->MoveNext()) Serve(requests->Current(), *responses);
    };
    // The stream holds one frame, so the handler's loop serves one message. The answer goes to the
    // call that asked, which need not be the latest.
    CryptInterceptor::DuplexStreamingServerHandler(handler, _cipher)(
        std::make_shared<OneFrame>(frame), std::make_shared<CallWriter>(_server, call));
}

void ScriptedHub::Ended(CallId) {
    const std::scoped_lock lock(_mutex);
    --_openCalls;
}

void ScriptedHub::Script(MethodId method, Answerer answerer) {
    const std::scoped_lock lock(_mutex);
    // Replaces an earlier script for the method. An empty answerer is kept too and makes `Serve`
    // stay silent.
    _script[method] = std::move(answerer);
}

void ScriptedHub::Serve(Bytes message, StreamWriter& responses) {
    MessagePackReader reader(message);
    // A request that wants an answer is an array of three that starts with its id. An array of any
    // other size carries none and gets 0 here.
    const int id = reader.ReadArrayHeader() == 3 ? Deserialize<int>(reader) : 0;
    const auto method = Deserialize<MethodId>(reader);
    // What is left after the method is the argument. The player is stored before any answer is
    // built from it.
    if (method == MethodId::Reserve) _player = PlayerOfReserve(reader.Rest());
    _requests.push_back({id, method, message});
    // Without an id there is nothing to answer, but the request has been recorded.
    if (id == 0) return;

    // The broadcast goes out before the reply to `Join`, and also when that reply is scripted as a
    // refusal.
    if (method == MethodId::Join)
        responses.Write(
            Envelope::WithoutMessageId(MethodId::OnJoin, ValueBlock::PackArguments(Player(), Room())));
    // Only a method with no script gets the usual value; a scripted one goes on to its answerer.
    if (!_script.contains(method))
        return responses.Write(Envelope::WithMessageId(id, method, UsualValue(method)));
    if (const Answerer& answerer = _script.at(method)) responses.Write(answerer(id));
}

Bytes ScriptedHub::UsualValue(MethodId method) const {
    switch (method) {
        case MethodId::GetLocalPlayer: return ValueBlock::Pack(Player());
        case MethodId::Reserve: return ValueBlock::Pack(EntrananceCondition{Player(), Room()});
        case MethodId::Join: return ValueBlock::Pack(Condition());
        case MethodId::RequestNext: return ValueBlock::Pack(MatchingMethod::Random);
        case MethodId::Leave: return ValueBlock::Pack(true);
        // Requests without a value of their own are acknowledged with nil.
        default: return ValueBlock::Pack(Nil());
    }
}

}  // namespace Zentile::Testing
