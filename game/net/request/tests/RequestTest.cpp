/*
 * Drives the request layer from a pushed command to its answer against a scripted server, with
 * time moved on by stepping the application. The fixture starts both; a test scripts or holds the
 * replies, pushes through `MorvantiRequest` and then compares the answer with the exchanges the
 * server saw. The cases cover the envelope, retries and time-outs, the order of sending, the
 * reading of replies, and when a command keeps its id.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestApplication.h"
#include "net/MorvantiRequest.h"
#include "net/NetworkResponseException.h"
#include "net/UserImplementsClass.h"
#include "net/testing/ScriptedServer.h"
#include "net/transport/NetEnvironment.h"

using namespace Engine;
using testing::ElementsAre;

namespace Net {
namespace {

using Testing::ScriptedServer;

const std::string kApology = "申し訳ありません。通信に失敗しました。";
// Unlike `kApology`, this text ends without a full stop, so the one cannot be built from the
// other.
const std::string kTimeoutText = "【650】\n申し訳ありません。通信に失敗しました";

class Request : public testing::Test {
protected:
    Task<Response<>> Push(std::string_view name = "test.Ping") {
        return MorvantiRequest::Instance().PushRequest({{"command_name", name}, {"params", JsonObject()}});
    }

    Response<> AnsweredWith(std::string_view reply) {
        server.AnswerWhole("test.Ping", reply);
        return app.Await(Push());
    }

    /// A key of the envelope that the next command carries.
    Json NextSends(std::string_view key) {
        // The command is built before its own reply comes, and "{}" carries neither time nor
        // session, so looking does not change what is looked at.
        AnsweredWith("{}");
        return *server.Exchanges().back().command.Find(key);
    }

    /// The server's date and time in the next command's id, without the milliseconds.
    std::string NextIdToTheSecond() { return NextSends("unique_id").As<std::string>()->substr(0, 14); }

    void StepSeconds(int seconds) {
        // A quarter is exact in binary floating point, so the steps add up to whole seconds
        // without rounding.
        for (int step = 0; step < 4 * seconds; ++step) app.Step(0.25);
    }

    Engine::Testing::TestApplication app{
        [](ApplicationSettings& settings) { settings.configuration.Set("api.host", "https://game.test"); }};
    // Members are initialised in the order of declaration, so the application exists before the
    // server starts.
    ScriptedServer& server = ScriptedServer::Start();
};

TEST_F(Request, CarriesTheEnvelopeWithTheSessionAndClockOfTheLastReply) {
    // The time is midnight UTC on 1 January 2026, which the next id shows as 09:00 because the
    // server's clock is at UTC+9.
    AnsweredWith(R"({"timestamp":1767225600,"result":{"ssid":"s-1"}})");
    // Before the first reply the clock stands at 0, hence the id of 1 January 1970 at 09:00; its
    // last three digits are the milliseconds.
    EXPECT_EQ(Json(server.Exchanges()[0].command).ToText(),
              R"({"command_name":"test.Ping","params":{},"ssid":"","version":"1.0.0","bundle_version":"",)"
              R"("unique_id":"19700101090000000","retry_info":0})");
    EXPECT_EQ(server.Exchanges()[0].request.url, "https://game.test/jvq/api/index.php");

    EXPECT_EQ(NextIdToTheSecond(), "20260101090000");
    EXPECT_EQ(NextSends("ssid"), "s-1") << "a reply without one leaves the session";
    // Here "result" is an array, so no cache is called and the session stays.
    AnsweredWith(R"({"result":[{"ssid":"no object"}]})");
    EXPECT_EQ(NextSends("ssid"), "s-1");
    // The caches see a refusal as well, and a number is kept as its JSON text.
    AnsweredWith(R"({"resultCode":500,"result":{"ssid":42}})");
    EXPECT_EQ(NextSends("ssid"), "42");
    // A null clears the session, whereas a missing key leaves it alone.
    AnsweredWith(R"({"result":{"ssid":null}})");
    EXPECT_EQ(NextSends("ssid"), "");
}

TEST_F(Request, TwoSilentAttemptsThenAGoodOne) {
    server.Hold();
    const auto request = Push();
    // An attempt's time-out and the wait after it take 41 seconds together, so the third attempt
    // goes out after 82.
    StepSeconds(83);
    const auto& attempts = server.Exchanges();
    ASSERT_EQ(attempts.size(), 3u);
    EXPECT_EQ(attempts[1].sentAt - attempts[0].sentAt, 41);
    EXPECT_EQ(attempts[2].sentAt - attempts[1].sentAt, 41);

    std::set<Bytes> vectors;
    for (const auto& attempt : attempts) {
        EXPECT_EQ(attempt.command, attempts[0].command);
        EXPECT_FALSE(attempt.state->abandoned) << "the server may still be working on it";
        // The first 16 bytes of a body are its vector; three different ones show that the same
        // command was enciphered anew each time.
        vectors.emplace(attempt.request.body->begin(), attempt.request.body->begin() + 16);
    }
    EXPECT_EQ(vectors.size(), 3u);

    // The first attempt gets a 500, which would show in the result if its reply were still read.
    attempts[0].Finish(ScriptedServer::Enciphered(R"({"resultCode":500})"));
    attempts[2].Finish(ScriptedServer::Success());
    EXPECT_EQ(app.Await(request).Result, StatusCode::OK) << "a late reply to an earlier attempt is not read";
}

TEST_F(Request, ASilentServerNeverHoldsAllConnections) {
    server.Hold();
    const auto requests = {Push(), Push(), Push()};
    // Three attempts of 41 seconds make 123, and the requests run one after another, so three of
    // them need three times that.
    StepSeconds(3 * 123);
    for (const auto& request : requests) {
        EXPECT_EQ(request.Result().Result, StatusCode::ClientTimeout);
        EXPECT_EQ(request.Result().Message, kTimeoutText);
        EXPECT_FALSE(request.Result().Contents);
    }
    EXPECT_EQ(server.Exchanges().size(), 9u);
    // `Abandon` was called on all nine exchanges, yet three are left running and six are closed.
    EXPECT_EQ(std::ranges::count_if(server.Exchanges(), [](auto& sent) { return !sent.state->abandoned; }),
              3);
}

TEST_F(Request, SettingsTurnOffTheWatchdogOrAllAttempts) {
    NetEnvironmentConnection& connection = NetEnvironment::Instance().Connection;
    // With no attempts the loop in `RequestCoroutine::Request` is skipped, and its initial failure
    // is the answer.
    connection.NetworkRetry = 0;
    EXPECT_EQ(app.Await(Push()).Result, StatusCode::ResponseEmpty);
    EXPECT_TRUE(server.Exchanges().empty());

    // Assigning a whole new value also puts `NetworkRetry` back to its default, without which
    // nothing would be sent.
    connection = {.NetworkTimeout = 0};
    server.Hold();
    const auto request = Push();
    StepSeconds(500);
    EXPECT_TRUE(request.IsPending());
    EXPECT_EQ(server.Exchanges().size(), 1u);
}

TEST_F(Request, GoOutOneAtATimeInOrderWhileTheReplyBeforeIsDecoded) {
    server.Hold();
    const auto first = Push("test.First");
    const auto second = Push("test.Second");
    // Pushing only queues a request; it takes an update to send it.
    EXPECT_THAT(server.TakeCommands(), ElementsAre());
    app.StepFrames(5);
    EXPECT_THAT(server.TakeCommands(), ElementsAre("test.First"));

    server.Exchanges()[0].Finish(ScriptedServer::Success());
    // In this step `Send` takes the reply. In the second, one update starts both the decoding and
    // the next send. The first caller is answered only in the third, because `Decode` waits a
    // frame before it works.
    app.Step();
    EXPECT_THAT(server.TakeCommands(), ElementsAre());
    app.Step();
    EXPECT_THAT(server.TakeCommands(), ElementsAre("test.Second"));
    EXPECT_TRUE(first.IsPending());
    app.Step();
    EXPECT_FALSE(first.IsPending());
    EXPECT_TRUE(second.IsPending());
}

TEST_F(Request, EachAttemptIsJudgedByItsOwnContentType) {
    int attempts = 0;
    server.Script("test.Ping", [&](const JsonObject&) {
        HttpResponse response = ScriptedServer::Success(R"({"pong":1})");
        // Without a content type the body is taken as enciphered.
        response.headers.clear();
        if (++attempts > 1) return response;
        // The first attempt breaks off after announcing a web page. If that type carried over to
        // the second attempt, its enciphered body would be read as plain text and would be no
        // JSON.
        return HttpResponse{.failure = {{HttpFailure::Stage::Read, HttpFailure::Cause::ConnectionLost}},
                            .status = 200,
                            .headers = {{"Content-Type", "text/html"}}};
    });
    const Response<> response = app.Await(Push());
    ASSERT_TRUE(response.Data());
    EXPECT_EQ(*response.Data(), (JsonObject{{"pong", 1}}));
}

TEST_F(Request, WhoseBodyCannotBeMadeFailsUnsent) {
    // The keys are read from the settings for each body, so the change takes effect at once; the
    // failure is final and no attempt follows.
    Configuration::Current().Set("api.requestKey", "too short");
    EXPECT_EQ(app.Await(Push()).Message, "【780】\n" + kApology);
    EXPECT_TRUE(server.Exchanges().empty());
}

TEST_F(Request, RepliesGiveTheirCodeAndText) {
    const std::string unusable = "【660】\n" + kApology;
    // Code 660 stands for a reply that was decoded but could not be applied, and 501 for text that
    // is no JSON object. The largest 64-bit number is an integer and passes that check, but
    // `ServerTime::Update` refuses it as a date. The "debugMessage" must not turn up in the
    // message.
    const std::tuple<std::string, int, std::string> cases[] = {
        {R"({"resultCode":200,"result":{}})", 200, ""},
        {R"({"errorCode":"MNT-101","errorMessage":null})", 200, ""},
        {R"({"resultCode":803,"errorMessage":"いません","debugMessage":"not for the player"})", 803,
         "いません"},
        {R"({"resultCode":500,"errorCode":101,"errorMessage":7})", 500, "7"},
        {R"({"resultCode":"500"})", 660, unusable},
        {R"({"resultCode":200,"timestamp":1.5})", 660, unusable},
        {R"({"resultCode":200,"timestamp":9223372036854775807})", 660, unusable},
        {R"({"resultCode":200,"result":{"notification":"on"}})", 660, unusable},
        {"[200]", 501, ""},
        {"null", 501, ""},
        {R"({"resultCode":200,"result":{)", 501, ""},
        {std::string(100'000, '['), 501, ""},
    };
    for (const auto& [reply, code, message] : cases) {
        const Response<> response = AnsweredWith(reply);
        EXPECT_EQ(static_cast<int>(response.Result), code) << reply;
        EXPECT_EQ(response.Message, message) << reply;
        // Even a reply that failed with 660 is handed over whole; only 501 comes with an empty
        // object.
        EXPECT_EQ(Json(response.Contents), code == 501 ? Json(JsonObject()) : *Json::Parse(reply)) << reply;
    }
    // One exchange per case shows that a reply that came whole is not asked for again.
    EXPECT_EQ(server.Exchanges().size(), std::size(cases));
    EXPECT_EQ(NextIdToTheSecond(), "19700101090000") << "no bad time reached the clock";
}

TEST_F(Request, FourConditionsAreThrownWithTheServersText) {
    // The first row has two conditions at once, and 401 wins. The third shows that "errorCode"
    // counts even beside a code of 200.
    const std::tuple<int, std::string, const std::type_info&> cases[] = {
        {401, "MNT-101", typeid(NoPermissionConnectionException)},
        {503, "MNT-101", typeid(MaintainanceModeException)},
        {200, "VER-101", typeid(NoSupportedVersionException)},
        {400, "BND-101", typeid(NoSupportedAssetException)},
    };
    for (const auto& [code, condition, type] : cases) {
        try {
            AnsweredWith(fmt::format(R"({{"resultCode":{},"errorCode":"{}","errorMessage":"お知らせ"}})",
                                     code, condition));
            ADD_FAILURE() << condition << " passed";
        } catch (const NetworkResponseException& thrown) {
            EXPECT_EQ(typeid(thrown), type);
            EXPECT_EQ(static_cast<int>(thrown.Code), code);
            EXPECT_STREQ(thrown.what(), "お知らせ");
        }
    }
}

TEST(RequestId, IsNeverUsedTwiceInASecondNotEvenAfterARestart) {
    // Both applications run on this one clock, so the second starts within the same second as the
    // first.
    ManualClock clock;
    std::set<std::string> ids;
    for (int start = 0; start < 2; ++start) {
        Engine::Testing::TestApplication app(clock, {});
        ScriptedServer& server = ScriptedServer::Start();
        server.Answer("test.Ping");
        for (int sent = 0; sent < 3; ++sent) {
            app.Await(MorvantiRequest::Instance().PushRequest(
                {{"command_name", "test.Ping"}, {"params", JsonObject{}}}));
            ids.insert(server.Exchanges().back().command.Find("unique_id")->ToText());
        }
    }
    // If a second had passed, the ids could differ by their time alone and the count of 2 × 3
    // would prove nothing.
    ASSERT_LT(clock.RealSeconds(), 1);
    EXPECT_EQ(ids.size(), 6u);
}

TEST_F(Request, WhatIsSentAgainForLackOfAnAnswerIsTheSameToTheServer) {
    // The connection breaks while the reply is read, so the client cannot know whether the server
    // acted.
    const HttpResponse lost{.failure = {{HttpFailure::Stage::Read, HttpFailure::Cause::ConnectionLost}}};
    // Sends one payment through `PushOnce` under the given reply and returns the id of its last
    // exchange as JSON text, with the quotes.
    const auto idOfTry = [&](auto reply, int price = 5) {
        server.Script("test.Pay", std::move(reply));
        const auto payment = MorvantiRequest::Instance().PushOnce(
            {{"command_name", "test.Pay"}, {"params", JsonObject{{"price", price}}}});
        StepSeconds(3);
        // A 401 fails the task with an exception instead of answering it, and only the id matters
        // here.
        if (payment.Status() == TaskStatus::Failed) payment.IgnoreFailure();
        return server.Exchanges().back().command.Find("unique_id")->ToText();
    };
    const HttpResponse success = ScriptedServer::Success();
    const HttpResponse noSession = ScriptedServer::Enciphered(R"({"resultCode":401})");
    const HttpResponse refusal = ScriptedServer::Enciphered(R"({"resultCode":803})");

    const std::string first = idOfTry(lost);
    EXPECT_NE(idOfTry(success, 6), first) << "another price is another act";
    EXPECT_EQ(idOfTry(ScriptedServer::Enciphered("<html>")), first) << "a gateway's page is no answer";
    EXPECT_EQ(idOfTry(noSession), first) << "the server has not looked at it";
    // This is the first real answer to the payment. It settles the id, so the next try has to get
    // another.
    EXPECT_EQ(idOfTry(success), first);
    const std::string second = idOfTry(lost);
    EXPECT_NE(second, first);
    // A refusal is an answer too: it comes under the second id and settles it, which is why the
    // third differs.
    EXPECT_EQ(idOfTry(refusal), second);
    const std::string third = idOfTry(lost);
    EXPECT_NE(third, second);
    const auto changeScene = [] {
        // The order matters: the first call marks what is unanswered so far, and the second drops
        // only what was marked.
        MorvantiRequest::Instance().LeaveUnansweredBehind();
        MorvantiRequest::Instance().ForgetLeftBehind();
    };
    changeScene();
    // The scene changes while this payment is still under way, so it becomes unanswered only after
    // the marking and must keep its id.
    const std::string fourth = idOfTry([&](const JsonObject&) {
        changeScene();
        return lost;
    });
    EXPECT_NE(fourth, third);
    MorvantiRequest::Instance().ForgetLeftBehind();
    EXPECT_EQ(idOfTry(success), fourth) << "this one was not left behind";
    const std::string done = idOfTry(lost), inDoubt = idOfTry(lost, 6);
    // The id is JSON text, so its first and last characters, the quotes, are cut off before it is
    // forgotten. The payment at the other price keeps its own.
    MorvantiRequest::Instance().Forget(done.substr(1, done.size() - 2));
    EXPECT_NE(idOfTry(success), done);
    EXPECT_EQ(idOfTry(success, 6), inDoubt);
}

TEST_F(Request, OneInTheBackgroundNeverKeepsAnotherWaiting) {
    server.Hold();
    const auto refresh = [&]() -> Task<bool> { co_return (co_await Push("test.Refresh")).IsSuccess(); };
    // What `refresh` pushes inside `InBackground` gives way to ordinary requests.
    const Task<bool> givenUp = MorvantiRequest::Instance().InBackground(refresh);
    app.StepFrames(5);
    EXPECT_THAT(server.TakeCommands(), ElementsAre("test.Refresh"));

    // This push cancels the refresh that is being sent, which therefore ends without success.
    const auto own = Push("test.Own");
    const Task<bool> waiting = MorvantiRequest::Instance().InBackground(refresh);
    const auto next = Push("test.Next");
    app.StepFrames(5);
    EXPECT_THAT(server.TakeCommands(), ElementsAre("test.Own"));
    EXPECT_FALSE(givenUp.Result());

    // The second refresh was pushed before "test.Next" and still goes out after it, because its
    // queue is looked at only when the other is empty.
    for (const std::string_view expected : {"test.Next", "test.Refresh"}) {
        server.Exchanges().back().Finish(ScriptedServer::Success());
        app.StepFrames(5);
        EXPECT_THAT(server.TakeCommands(), ElementsAre(expected));
    }
    server.Exchanges().back().Finish(ScriptedServer::Success());
    EXPECT_TRUE(app.Await(waiting));
}

TEST_F(Request, TheNotificationSwitchReachesTheHost) {
    struct Host : UserImplementsClassDefault {
        void OnChangeNotificationSetting(bool isOn) override { heard.push_back(isOn); }
        std::vector<bool> heard;
    };
    const auto host = std::make_shared<Host>();
    UserImplementsClass::SetInstance(host);
    // The number 2 turns the switch on and the text "0" turns it off, while null is no setting and
    // does not reach the host; three replies thus make two calls.
    for (const char* value : {"2", "null", R"("0")"})
        EXPECT_TRUE(AnsweredWith(fmt::format(R"({{"result":{{"notification":{}}}}})", value)).IsSuccess());
    EXPECT_THAT(host->heard, ElementsAre(true, false));
}

}  // namespace
}  // namespace Net
