/*
 * Runs the request layer against local HTTPS servers and checks the code, the player's text and
 * the number of attempts for good, damaged, refused and slow replies. The fixture sets up
 * certificates, the server's address and the request component; a test then sets the reply with
 * `Answer` and reads the result through `Outcome`. The trickle test swaps in a transport that
 * mirrors the progress of the real one, so that simulated time can be kept in step with bytes that
 * arrive in real time.
 */
#include <gtest/gtest.h>

#include "engine/crypto/Crypto.h"
#include "engine/net/HttpClient.h"
#include "engine/net/testing/TestHttpServer.h"
#include "engine/outside/Device.h"
#include "engine/stream/FramePoint.h"
#include "engine/testing/TestApplication.h"
#include "net/MorvantiRequest.h"
#include "net/NetworkService.h"
#include "net/request/Aes.h"
#include "net/testing/ScriptedServer.h"
#include "net/transport/NetEnvironment.h"

using namespace Engine;
using namespace Engine::Testing;

namespace Net {
namespace {

using Testing::ScriptedServer;

const std::string kApology = "申し訳ありません。通信に失敗しました。";

Reply Enciphered(Bytes body) {
    return {.body = std::move(body), .contentType = "application/x-gzip"};
}

Reply Good() {
    // Random bytes keep the body large after compression, well past the point where the "cut" case
    // breaks it off.
    return Enciphered(
        ScriptedServer::Success(R"({"padding":")" + ToHex(Crypto::RandomBytes(400)) + "\"}").body);
}

/// The real transport, which the test can look over the shoulder.
struct WatchedTransport : HttpTransport {
    // Starts the real transfer but hands out a second one, whose state the frame handler fills
    // from the real one. The progress is thereby visible to the test at the same moment as to the
    // request layer.
    HttpTransfer Start(HttpRequest request) override {
        const auto shown = std::make_shared<HttpTransfer::State>();
        const auto real = std::make_shared<HttpTransfer>(HttpTransport::Start(std::move(request)));
        // The handler holds a share of both transfers, since `Start` returns long before they are
        // done.
        At(FramePoint::AfterTime).Subscribe(Process(), [this, shown, real] {
            if (shown->done) return;
            shown->progress = progress = real->Progress();
            if (real->IsDone()) ScriptedServer::Exchange{.state = shown}.Finish(real->Response());
        });
        return HttpTransfer(shown, [] {});
    }

    float progress = 0;
};

/// The whole request layer over real HTTPS, to a server that leaves its intermediate certificate out.
class Transport : public testing::Test {
protected:
    // The root is trusted directly, while the intermediate comes as a resource, because the server
    // does not send it. Both must be in place before the request component is created, which is
    // when the certificate resources are read. Without a retry wait, the cases with three attempts
    // need no extra time.
    Transport() {
        EXPECT_TRUE(HttpClient::Instance().Certificates().AddRoots(root.certificate));
        app.AddResource("certs/Test.txt", intermediate.certificate);
        connection.RequestUrl = server.Url("/jvq/api/index.php");
        connection.NetworkRetryWait = 0;
        Zentile::NetworkService::CreateRequestComponent();
    }

    Task<Response<>> Push() {
        return MorvantiRequest::Instance().PushRequest({{"command_name", "test.Ping"}});
    }

    void Answer(Reply reply) {
        // The reply is captured by value, so every retry gets the same answer. Its valve is a
        // shared pointer, so a test that turns its own copy's valve also governs the reply being
        // sent.
        server.Answer([reply](const ReceivedRequest&) { return reply; });
    }

    /// The player's text without its apology; "200" for a success.
    std::string Outcome() {
        const Response<> response = app.Await(Push());
        const std::string code = std::to_string(static_cast<int>(response.Result));
        // Codes that come without a text, such as 501 and 803, are returned as bare numbers too.
        if (response.Message.empty()) return code;
        // The tag must open with the very code in `Result`: 503 for "【503_7_503】".
        EXPECT_TRUE(response.Message.starts_with("【" + code) && response.Message.ends_with("\n" + kApology));
        return response.Message.substr(0, response.Message.find('\n'));
    }

    // The order of these members matters: each certificate is issued by the one before it, and the
    // server needs the intermediate when it is constructed.
    TestCertificate root = TestCertificate::Root();
    TestCertificate intermediate = root.IssueIntermediate();
    TestHttpServer server{[](const ReceivedRequest&) { return Reply{}; }, intermediate.IssueServer()};
    TestApplication app;
    NetEnvironmentConnection& connection = NetEnvironment::Instance().Connection;
};

TEST_F(Transport, PostsWithItsHeadersAndSendsNoCookieBack) {
    Reply reply = Good();
    reply.headers = {{"Set-Cookie", "visit=1"}};
    Answer(reply);
    EXPECT_EQ(Outcome(), "200");
    // The second push is the one that could return the cookie set by the first, so the checks
    // below look at the last request.
    EXPECT_EQ(Outcome(), "200");

    const ReceivedRequest request = server.Requests().back();
    const DeviceDescription& device = Device::Current().Description();
    EXPECT_EQ(request.method + " " + request.path, "POST /jvq/api/index.php");
    EXPECT_EQ(FindHeader(request.headers, "Content-Type"), "application/x-gzip");
    EXPECT_EQ(FindHeader(request.headers, "User-Agent"),
              device.system + "/" + device.model + "/1.0.0/" + device.graphics);
    EXPECT_EQ(FindHeader(request.headers, "Cookie"), std::nullopt);
}

// Failures of the transfer itself, HTTP error statuses included, use up all three attempts of the
// default setting. A reply that arrived whole but cannot be decoded is final after one.
TEST_F(Transport, BadRepliesEndInTheirCodeAfterTheirAttempts) {
    const Bytes good = Good().body;
    const Bytes iv(16);
    Bytes notCompressed = Crypto::EncipherCbc(AsBytes("{}"), Crypt::Aes::Configured().DecryptKey, iv);
    // The text is enciphered properly with its vector in front, so deciphering succeeds and the
    // failure comes from unfolding the content: 630, not 635.
    notCompressed.insert(notCompressed.begin(), iv.begin(), iv.end());
    // In CBC, a bit flipped in one block flips the same bit in the next block's plain text. The
    // byte 17 from the end therefore changes the last plain byte, which is the padding length: a
    // value from 1 to 16 becomes one from 129 to 144, which no padding can have.
    Bytes badlyPadded = good;
    *(badlyPadded.end() - 17) ^= 0x80;

    const struct {
        const char* what;
        Reply reply;
        std::string outcome;
        std::size_t attempts;
    } cases[] = {
        {"error status",
         {.status = 503, .body = ToBytes("<html>"), .contentType = "text/html"},
         "【503_7_503】",
         3},
        {"401 of HTTP", {.status = 401}, "【401_7_401】", 3},
        {"redirect", {.status = 302, .headers = {{"Location", "/elsewhere"}}}, "【302_7_302】", 3},
        {"hangs up", {.hangsUp = true}, "【621_3】", 3},
        {"cut", {.body = good, .contentType = "application/x-gzip", .cutAt = 40}, "【626_3】", 3},
        {"endless", Enciphered(Bytes(33 << 20)), "【627】", 3},
        {"empty", Enciphered({}), "【630】", 1},
        {"not compressed", Enciphered(notCompressed), "【630】", 1},
        {"unfolds to 65 MB", Enciphered(ScriptedServer::Enciphered(std::string(65 << 20, ' ')).body),
         "【630】", 1},
        {"shorter than a vector", Enciphered(Bytes(15)), "【635】", 1},
        {"no whole blocks", Enciphered(Bytes(good.begin(), good.end() - 1)), "【635】", 1},
        {"badly padded", Enciphered(badlyPadded), "【635】", 1},
        {"a gateway's page", {.body = ToBytes("<html>"), .contentType = "text/html"}, "501", 1},
        {"type with a parameter", {.body = good, .contentType = "application/x-gzip; a=b"}, "501", 1},
        {"plain JSON",
         {.body = ToBytes(R"({"resultCode":803})"), .contentType = "application/json"},
         "803",
         1},
    };
    for (const auto& [what, reply, outcome, attempts] : cases) {
        // The server keeps the requests of earlier cases, so the attempts of one case are a
        // difference.
        const std::size_t before = server.Requests().size();
        Answer(reply);
        EXPECT_EQ(Outcome(), outcome) << what;
        EXPECT_EQ(server.Requests().size() - before, attempts) << what;
    }
}

TEST_F(Transport, UnreachableAndUntrustedServersGetNoCommand) {
    const auto silent = [](const ReceivedRequest&) { return Reply{}; };
    // One certificate has no trusted issuer; the other has a valid chain but names another host.
    // Both must end as status 5, `CertificateRejected`.
    const TestHttpServer selfSigned(silent, TestCertificate::SelfSignedServer());
    const TestHttpServer otherHost(silent, intermediate.IssueServer("DNS:other.test"));
    // The file address is refused with a bare 601, since no network failure stands behind it.
    const std::pair<std::string, std::string> cases[] = {
        {"https://127.0.0.1:1/", "【611_2】"},
        {selfSigned.Url(), "【611_5】"},
        {otherHost.Url(), "【611_5】"},
        {"file:///etc/passwd", "【601】"},
    };
    for (const auto& [url, outcome] : cases) {
        connection.RequestUrl = url;
        EXPECT_EQ(Outcome(), outcome) << url;
    }
    // The certificate has to be refused before the command is sent, so neither server may have
    // seen a request.
    EXPECT_TRUE(selfSigned.Requests().empty() && otherHost.Requests().empty());
}

TEST_F(Transport, ATrickleOfTwoMinutesPassesOnlyWhenItsLengthIsKnown) {
    const WatchedTransport& transport =
        Services::Provide<HttpTransport>(std::make_shared<WatchedTransport>());
    // With a single attempt, the timeout ends the request at once; a second attempt would keep it
    // pending and spoil the count of seconds.
    connection.NetworkRetry = 1;
    for (const bool declaresLength : {true, false}) {
        Reply reply = Good();
        reply.declaresLength = declaresLength;
        reply.valve = std::make_shared<Valve>();
        Answer(reply);

        const auto request = Push();
        app.Step(0);
        int seconds = 0;
        // With a known length, each round shows progress within the 40 seconds allowed, so all six
        // rounds pass and `seconds` reaches 120. With an unknown length, no progress is seen, and
        // the request is given up in the second round, at 40.
        for (; seconds < 120 && request.IsPending(); seconds += 20) {
            const float before = transport.progress;
            reply.valve->Let(20);
            // Simulated time stands still until the bytes have really arrived; otherwise the 20
            // seconds could pass before the progress shows. Without a declared length, the
            // progress is not expected to rise, so waiting for it would not end.
            if (declaresLength) app.StepUntil([&] { return transport.progress > before; }, 0);
            app.Step(20);
        }
        // Lets the rest of the body through, so that the request still pending after 120 seconds
        // can finish.
        reply.valve->Open();
        EXPECT_EQ(app.Await(request).Result, declaresLength ? StatusCode::OK : StatusCode::ClientTimeout);
        EXPECT_EQ(seconds, declaresLength ? 120 : 40);
    }
}

TEST(CertificateValidation, ADamagedResourceIsNamedInTheLog) {
    TestApplication app;
    app.AddResource("certs/Broken.txt", "no certificate");
    Zentile::NetworkService::CreateRequestComponent();
    // Exactly one error is expected, and it gives the resource's name in lower case.
    EXPECT_EQ(app.TakeErrors(), std::vector<std::string>{"load error : certs/broken.txt"});
}

}  // namespace
}  // namespace Net
