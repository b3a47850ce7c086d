#include "engine/task/Inbox.h"
#include "engine/testing/Measurement.h"
#include "engine/testing/TestApplication.h"
#include "matching/MatchingSystem.h"
#include "matching/rpc/CertificateStore.h"
#include "matching/rpc/Channel.h"
#include "server/hub/RpcServer.h"
#include "server/testing/TestService.h"

using namespace Engine;
using namespace Engine::Testing;
using namespace MatchingPlay;
using Server::RpcServer;
using Zentile::MatchingSystem;

namespace {

/// The size in bytes of an enciphered `SendScore`, and of its reply.
constexpr std::size_t kFrameSize = 32;

/// gRPC over TLS and nothing else: no cipher, no MessagePack, no room, no log and no hand-over between
/// threads.
class Echo final : private RpcServer::Listener {
public:
    void RoundTrip() {
        _call.RequestStream->Write(Bytes(kFrameSize));
        if (!_call.ResponseStream->MoveNext()) throw Error("the echo failed");
    }

private:
    void Received(Server::CallId call, ByteView message) override {
        _server.Send(call, {message.begin(), message.end()});
    }

    RpcServer _server{"/Echo/Echo", RpcServer::Identity::Configured(Configuration::Current()), kFrameSize,
                      *this};
    Channel _channel{_server.Address(), {true, CertificateStore::RootCertificates()}, {}};
    DuplexCall _call = _channel.AsyncDuplexStreamingCall("/Echo/Echo", {});
};

double RoundTrip() {
    Server::Testing::TestService service;
    TestApplication app;
    MatchingSystem::Initialize();
    app.Await(MatchingSystem::Connect(service.HubAddress(), true, ""));
    app.Await(MatchingSystem::Reserve(Zentile::UserAccount::Default(), std::nullopt));
    app.Await(MatchingSystem::Join());
    app.Await(MatchingSystem::WaitPrepared(true));
    app.Await(MatchingSystem::WaitStartRequest());

    // The reply is taken as soon as it is posted, since the wait for the next frame is no cost of the hub.
    const auto sendScore = [&inbox = Inbox::OfMainThread()] {
        const Task<> sent = MatchingSystem::SendScore(123'456);
        while (sent.IsPending() && inbox.WaitForWork(10)) inbox.RunPosted();
        sent.Result();
    };
    Echo echo;
    return RatioOf(sendScore, [&] { echo.RoundTrip(); }, 1001);
}

const Measurement roundTrip{"hub.roundtrip", "ratio", RoundTrip};

}  // namespace
