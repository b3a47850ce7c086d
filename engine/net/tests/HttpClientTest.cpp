/*
 * Drives the HTTP client against local test servers whose handlers decide how each exchange goes,
 * then compares the response with what the client should report and with the requests that the
 * server recorded. Most tests start a transfer and poll it to its end; those that await `Send`
 * step a test application and use the shared client. A reply with a valve is held back until the
 * valve lets it through, which keeps an exchange unfinished for as long as a test needs. The
 * certificate tests give the servers identities issued on the spot and check which of them the
 * client accepts.
 */
#include "engine/net/HttpClient.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <list>
#include <thread>

#include "engine/base/Files.h"
#include "engine/net/testing/TestHttpServer.h"
#include "engine/testing/TemporaryFolder.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

using namespace Testing;
using Stage = HttpFailure::Stage;
using Cause = HttpFailure::Cause;

// Tries the condition before it first yields, and has no time limit: a condition that never comes
// true hangs the test instead of failing it.
void WaitUntil(const std::function<bool()>& condition) {
    while (!condition()) std::this_thread::yield();
}

// Takes the transfer over, so the transfer is gone when this returns; the response is therefore
// handed back by value.
HttpResponse Outcome(HttpTransfer transfer) {
    WaitUntil([&] { return transfer.IsDone(); });
    return transfer.Response();
}

// The handler owns a copy of the reply and gives the same one to each request. A valve in it is
// held by pointer, so all these requests wait at the same valve.
TestHttpServer::Handler Always(Reply reply) {
    return [reply](const ReceivedRequest&) { return reply; };
}

TEST(HttpClient, PostsAndGetsBytesAsTheyAreAndKeepsNothingBetweenExchanges) {
    // Zeros at both ends and a line break inside would show up any handling as text, which stops
    // at a zero or rewrites line ends.
    const Bytes binary{0, 255, 13, 10, 0};
    TestHttpServer server(
        Always({.status = 302,
                .body = binary,
                .contentType = "application/x-gzip",
                .headers = {{"Set-Cookie", "a=b"}, {"Content-Encoding", "gzip"}, {"Location", "/"}}}));
    ::setenv("http_proxy", "http://127.0.0.1:1", 1);
    // Made after the proxy variable is set. Nothing is expected to listen at port 1, so a client
    // that followed the variable could not reach the server.
    HttpClient client;

    const HttpResponse response = Outcome(client.Start(
        {.url = server.Url("/post"), .body = binary, .headers = {{"User-Agent", "one\r\nInjected: 1"}}}));
    Outcome(client.Start({.url = server.Url("/get")}));

    ASSERT_FALSE(response.failure) << response.Describe();
    EXPECT_EQ(response.status, 302);
    EXPECT_EQ(response.body, binary);
    EXPECT_EQ(response.declaredLength, 5);
    EXPECT_EQ(FindHeader(response.headers, "content-type"), "application/x-gzip");
    const std::vector<ReceivedRequest> requests = server.Requests();
    // A client that followed the redirect to "/" would have left more than two requests here.
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].method, "POST");
    EXPECT_EQ(requests[0].body, binary);
    // The line break is dropped from the value, so what would have become a second header stays
    // part of the first.
    EXPECT_EQ(FindHeader(requests[0].headers, "User-Agent"), "oneInjected: 1");
    EXPECT_EQ(requests[1].method, "GET");
    // The first reply set a cookie; a client that kept it would send it with this second request.
    EXPECT_FALSE(FindHeader(requests[1].headers, "Cookie"));
}

TEST(HttpClient, ProgressFollowsTheDeclaredLength) {
    const auto valve = std::make_shared<Valve>();
    TestHttpServer server(Always({.body = Bytes(2048), .valve = valve}));
    HttpClient client;

    HttpTransfer transfer = client.Start({.url = server.Url()});
    valve->Let(1024);
    // 1024 of the 2048 declared bytes make exactly 0.5, which a float holds without rounding, so
    // comparing with `==` works.
    WaitUntil([&] { return transfer.Progress() == 0.5f; });
    EXPECT_FALSE(transfer.IsDone());
    valve->Open();
    EXPECT_TRUE(Outcome(std::move(transfer)).IsOk());

    // Replaces the handler for the requests that follow; the same client now meets a reply without
    // a length.
    server.Answer(Always({.body = Bytes(2048), .declaresLength = false}));
    HttpTransfer undeclared = client.Start({.url = server.Url()});
    WaitUntil([&] { return undeclared.IsDone(); });
    // Without a declared length there is no fraction to form, so progress stays at 0 even when all
    // 2048 bytes have arrived.
    EXPECT_EQ(undeclared.Progress(), 0);
    EXPECT_EQ(undeclared.Response().body.size(), 2048u);
    EXPECT_FALSE(undeclared.Response().declaredLength);
}

TEST(HttpClient, AFailureNamesItsStageAndCause) {
    // Nothing ever opens this valve, so only the client's own time limits can end an exchange with
    // this server.
    TestHttpServer silent(Always({.valve = std::make_shared<Valve>()}));
    TestHttpServer rude(Always({.hangsUp = true}));
    // One byte short of the declared 100: the reply has begun, so the loss belongs to reading and
    // not to waiting for a response.
    TestHttpServer cut(Always({.body = Bytes(100), .cutAt = 99}));
    TestHttpServer secure(Always({}), TestCertificate::SelfSignedServer());
    // Cuts the five letters of "https" off and puts "http" there, which makes the client speak
    // plainly to a port that expects TLS.
    const std::string plainToSecure = "http" + secure.Url().substr(5);
    const struct {
        HttpRequest request;
        Stage stage;
        Cause cause;
    } cases[] = {
        {{.url = "file:///etc/passwd"}, Stage::Start, Cause::Address},
        {{.url = cut.Url().substr(7)}, Stage::Start, Cause::Address},
        {{.url = "http://[/"}, Stage::Start, Cause::Address},
        {{.url = "http://127.0.0.1:1/"}, Stage::Connect, Cause::Refused},
        {{.url = cut.Url(), .proxy = "127.0.0.1:1"}, Stage::Connect, Cause::Refused},
        {{.url = plainToSecure, .body = Bytes(32 << 20)}, Stage::Send, Cause::ConnectionLost},
        {{.url = rude.Url(), .body = Bytes(10)}, Stage::Response, Cause::ConnectionLost},
        {{.url = silent.Url(), .timeoutSeconds = 1}, Stage::Response, Cause::Timeout},
        {{.url = silent.Url(), .silenceSeconds = 1}, Stage::Response, Cause::Timeout},
        {{.url = cut.Url()}, Stage::Read, Cause::ConnectionLost},
        {{.url = cut.Url(), .maxReplySize = 50}, Stage::Read, Cause::Other},
    };
    // Shared by all rows, so a failed exchange must not spoil the next one.
    HttpClient client;
    for (const auto& [request, stage, cause] : cases) {
        const HttpResponse response = Outcome(client.Start(request));
        SCOPED_TRACE(request.url + ": " + response.Describe());
        // Ends the test when there is no failure, since the next lines read through it.
        ASSERT_TRUE(response.failure);
        EXPECT_EQ(response.failure->stage, stage);
        EXPECT_EQ(response.failure->cause, cause);
    }
}

TEST(HttpClient, RequestsBeyondTheLimitWaitUntilAConnectionIsGivenUp) {
    const auto valve = std::make_shared<Valve>();
    TestHttpServer server(Always({.body = Bytes(1), .valve = valve}));
    TestHttpServer other(Always({}));
    HttpClient client;
    client.SetConnectionLimit(2);

    std::list<HttpTransfer> transfers;
    // Two of these get a connection and eighteen wait. A list lets the oldest be dropped without
    // moving the others.
    for (int count = 0; count < 20; ++count) transfers.push_back(client.Start({.url = server.Url()}));
    // With `==`, a client that overshot the limit could hang the test here; with `>=` it fails at
    // the count below.
    WaitUntil([&] { return server.Requests().size() >= 2; });
    // Succeeds while both connections to the first server are held, so the limit counts for each
    // server by itself. The exchange also gives a surplus request time to show up.
    EXPECT_TRUE(Outcome(client.Start({.url = other.Url()})).IsOk());
    EXPECT_EQ(server.Requests().size(), 2u);

    // Destroying a transfer gives its connection up, which lets exactly one waiting request
    // through: 2 become 3.
    transfers.pop_front();
    WaitUntil([&] { return server.Requests().size() == 3; });
    valve->Open();
    for (HttpTransfer& transfer : transfers) EXPECT_TRUE(Outcome(std::move(transfer)).IsOk());
}

TEST(HttpClient, ATransferThatOutlivesTheClientHasFailed) {
    TestHttpServer silent(Always({.valve = std::make_shared<Valve>()}));
    // The client is a temporary and dies at the end of this statement. The response is then read
    // without waiting, so the client's end must already have failed the transfer.
    HttpTransfer transfer = HttpClient().Start({.url = silent.Url()});
    EXPECT_TRUE(transfer.Response().failure);
}

TEST(HttpClient, CancellingAnAwaitedExchangeEndsItAtOnceAndFreesItsConnection) {
    TestApplication app;
    TestHttpServer server(Always({.valve = std::make_shared<Valve>()}));
    HttpClient& client = HttpClient::Instance();
    // With a single connection, the second request below can only get through if the cancelled one
    // has let go of it.
    client.SetConnectionLimit(1);

    const CancelSource cancel;
    const Task<HttpResponse> stalled = client.Send({.url = server.Url()}, {}, cancel.Token());
    // Waits until the request has reached the server, so that the cancelling hits an exchange
    // under way and not one still in the queue.
    app.StepUntil([&] { return !server.Requests().empty(); });
    cancel.Cancel();
    // Read without another step of the application: the task must have ended within `Cancel`
    // itself.
    EXPECT_THROW(stalled.Result(), Cancelled);

    server.Answer(Always({}));
    EXPECT_TRUE(app.Await(client.Send({.url = server.Url()})).IsOk());
}

TEST(HttpClient, TheDevelopmentAuthorityIsTrustedThroughTheConfiguration) {
    TestApplication app;
    const auto text = [](const char* setting) {
        return std::string(AsText(*Files::Read(Configuration::Current().Path(setting))));
    };
    // The server sends its intermediate along, so the client needs nothing but the root from its
    // configuration.
    TestHttpServer server(
        Always({}),
        TestCertificate{text("tls.serverCertificate") + text("tls.intermediate"), text("tls.serverKey")});

    EXPECT_TRUE(app.Await(HttpClient::Instance().Send({.url = server.Url()})).IsOk());
    // A client made directly refuses the same server, which shows that the acceptance above came
    // from the configuration.
    HttpClient unconfigured;
    EXPECT_FALSE(Outcome(unconfigured.Start({.url = server.Url()})).IsOk());
}

TEST(HttpClient, ARootOfTheSystemIsTrusted) {
    const auto root = TestCertificate::Root();
    const TemporaryFolder folder;
    Files::Write(folder / "roots.pem", AsBytes(root.certificate)).OrThrow();
    ::setenv("SSL_CERT_FILE", (folder / "roots.pem").c_str(), 1);
    // Takes the variable back when the test is left, also by a failed assertion, so that later
    // clients do not see it.
    const Subscription restore([] { ::unsetenv("SSL_CERT_FILE"); });

    TestHttpServer server(Always({}), root.IssueServer());
    HttpClient client;
    EXPECT_TRUE(Outcome(client.Start({.url = server.Url()})).IsOk());
}

TEST(HttpClient, OnlyACurrentCertificateForTheHostThatLeadsToATrustedRootIsAccepted) {
    const auto root = TestCertificate::Root();
    // Both intermediates come from the trusted root, but only `known` is given to the client. A
    // chain through `unknown` is complete only if the server sends it.
    const auto known = root.IssueIntermediate("Known");
    const auto unknown = root.IssueIntermediate("Unknown");
    const auto strangeRoot = TestCertificate::Root("Strange root");
    const auto strange = strangeRoot.IssueIntermediate("Strange");
    const auto revoked = known.IssueServer();
    // Appends the issuer's certificate to the server's own, so that the server presents both.
    const auto sentWith = [](TestCertificate server, const TestCertificate& issuer) {
        server.certificate += issuer.certificate;
        return server;
    };

    HttpClient client;
    // Roots and the revocation list of `known` go in as one text.
    ASSERT_TRUE(client.Certificates().AddRoots(root.certificate + known.Revoke(revoked)));
    // Extra certificates may fill gaps in a chain but must not end one: `strangeRoot` is added
    // here and still gives no trust.
    for (const auto& extra : {known, strange, strangeRoot})
        ASSERT_TRUE(client.Certificates().AddIntermediate(extra.certificate));
    EXPECT_FALSE(client.Certificates().AddIntermediate("no certificate"));

    const struct {
        const char* what;
        TestCertificate identity;
        bool accepted;
    } cases[] = {
        {"whole chain", sentWith(unknown.IssueServer(), unknown), true},
        {"completed by an extra certificate", known.IssueServer(), true},
        {"incomplete", unknown.IssueServer(), false},
        {"ends at an extra intermediate", strange.IssueServer(), false},
        {"ends at an extra root", strangeRoot.IssueServer(), false},
        {"issued by a server", sentWith(revoked.IssueServer(), revoked), false},
        {"another host", known.IssueServer("DNS:elsewhere.test"), false},
        {"self-signed", TestCertificate::SelfSignedServer(), false},
        {"expired", known.IssueServer(TestCertificate::kLoopback, TestCertificate::Dates::Expired), false},
        {"revoked", revoked, false},
    };
    for (const auto& [what, identity, accepted] : cases) {
        TestHttpServer server(Always({}), identity);
        const HttpResponse response = Outcome(client.Start({.url = server.Url()}));
        SCOPED_TRACE(what + (": " + response.Describe()));
        EXPECT_EQ(response.IsOk(), accepted);
        // A refused server must not see the request at all, as the connection fails before
        // anything is sent.
        EXPECT_EQ(server.Requests().size(), accepted ? 1u : 0u);
        if (!response.failure) continue;
        EXPECT_EQ(response.failure->stage, Stage::Connect);
        EXPECT_EQ(response.failure->cause, Cause::Certificate);
    }
}

}  // namespace
}  // namespace Engine
