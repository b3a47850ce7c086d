/*
 * Runs the network's start-up and its Reset against a scripted server and checks what they leave
 * behind: the service status, the endpoint of later commands, the online state and a kept
 * exception. The fixture puts the scripted server and advert network in place; each test then
 * scripts the answer to kCommand before it calls StartUp, because a command without an answer
 * fails the test. Later answers to the same command replace the first and are fetched with Reset.
 */
#include "net/NetworkService.h"

#include <gtest/gtest.h>

#include "engine/outside/AdvertNetwork.h"
#include "engine/outside/PushMessaging.h"
#include "engine/testing/TestApplication.h"
#include "net/NetworkResponseException.h"
#include "net/account/AccountFile.h"
#include "net/api/Data.h"
#include "net/testing/ScriptedServer.h"

using namespace Engine;

namespace Zentile {
namespace {

constexpr const char* kCommand = "data.GetServerURL";
constexpr const char* kBuiltIn = "https://game.test/jvq/api/index.php";

struct ScriptedPush : PushMessaging {
    Task<Result<>> CheckDependencies() override { co_return {}; }
    Stream<std::string> OnToken() const override { return tokens.AsStream(); }

    Subject<std::string> tokens;
};

// Counts its starts and returns a task that stays open until `started` is completed. No test here
// completes it, so whoever awaits it has to give up by itself.
struct ScriptedAdverts : AdvertNetwork {
    Task<> Start() override {
        ++starts;
        return started.GetTask();
    }

    int starts = 0;
    CompletionSource<> started;
};

// The order of the members matters: the application must be running before the server and the
// advert network can be provided to it.
class NetworkStartUp : public testing::Test {
protected:
    // InitializeNetworkService returns before the start-up is over, so the application is stepped
    // until it reports the end, online or not.
    void StartUp() {
        NetworkService::InitializeNetworkService();
        app.StepUntil(NetworkService::IsInitialized);
    }

    // The endpoint is observed from outside: a harmless command is sent and the address of the
    // newest exchange is read.
    std::string UrlOfNextCommand() {
        server.Answer("debug.data.GetServerRevision");
        app.Await(GameRequest::DebugData::GetServerRevision());
        return server.Exchanges().back().request.url;
    }

    // The built-in endpoint is formed from this host, which is why kBuiltIn begins with it.
    Testing::TestApplication app{
        [](ApplicationSettings& settings) { settings.configuration.Set("api.host", "https://game.test"); }};
    Net::Testing::ScriptedServer& server = Net::Testing::ScriptedServer::Install();
    ScriptedAdverts& adverts = Services::Provide<AdvertNetwork>(std::make_shared<ScriptedAdverts>());
};

TEST_F(NetworkStartUp, TakesTheLinksAndSwitchesTheEndpoint) {
    // The account is written before the start-up, whose command carries the player's id.
    ASSERT_TRUE(Net::AccountFile::Reset("p-7", "token", "device"));
    server.Answer(kCommand, R"({"server_url": {"env": "a", "api": "https://other.test/api", "asset": "c",
        "store": "d", "ad_mob_status": 1, "terms_content": "e", "terms_personal": "f", "terms_stone": "g",
        "terms_shikin": "h", "terms_tokushoho": "i", "terms_license": "j", "terms_ban": "ban.php?ban.php",
        "terms_ad": "l", "terms_lab": "m", "support": "n", "varnex_info": "o", "plimvaro": "p"}})");
    StartUp();

    EXPECT_EQ(server.Exchanges()[0].Params(), (JsonObject{{"version", "1.0.0"}, {"player_id", "p-7"}}));
    EXPECT_EQ(server.Exchanges()[0].request.url, kBuiltIn);
    EXPECT_TRUE(NetworkService::IsOnline());
    // UseAdvertiseServiceLink has no counterpart in the reply, so its value comes from the service
    // itself. The number 1 for "ad_mob_status" leaves the adverts off; a later test turns them on
    // with true.
    EXPECT_EQ(NetworkService::Service(),
              (ServiceStatus{"a", "https://other.test/api", "c", "d", false, "e", "f", "g", "h", "i", "j",
                             "ban.php?ban.php", "l", "m", "n", "o",
                             "use_of_advertisement_service.php?use_of_advertisement_service.php", "p"}));
    EXPECT_EQ(adverts.starts, 0);
    EXPECT_EQ(UrlOfNextCommand(), "https://other.test/api");

    // A failed Reset empties the status but does not move the endpoint, and neither does a success
    // without "server_url". An object that is present but names no "api" brings the built-in
    // address back.
    server.Refuse(kCommand, 500);
    EXPECT_FALSE(app.Await(NetworkService::Reset()));
    EXPECT_EQ(NetworkService::Service(), ServiceStatus());
    server.Answer(kCommand, "{}");
    EXPECT_TRUE(app.Await(NetworkService::Reset()));
    EXPECT_EQ(UrlOfNextCommand(), "https://other.test/api") << "only a status moves the endpoint";
    server.Answer(kCommand, R"({"server_url": {}})");
    app.Await(NetworkService::Reset());
    EXPECT_EQ(UrlOfNextCommand(), kBuiltIn);
}

TEST_F(NetworkStartUp, CommandsNeverLeaveHttps) {
    server.Answer(kCommand, R"({"server_url": {"api": "HTTPS://other.test/api"}})");
    StartUp();
    for (const std::string api : {"http://plain.test/", "plain.test/https://", "httpsx://plain.test/"}) {
        server.Answer(kCommand, R"({"server_url": {"api": ")" + api + R"("}})");
        EXPECT_TRUE(app.Await(NetworkService::Reset()));
        EXPECT_EQ(UrlOfNextCommand(), "HTTPS://other.test/api") << api;
    }
}

TEST_F(NetworkStartUp, EndsOfflineInMaintenanceAndKeepsTheNoticeForTheTitle) {
    // The whole reply is scripted because the "errorCode" stands beside the result, where Refuse
    // would not put it.
    server.AnswerWhole(kCommand, R"({"resultCode": 503, "errorCode": "MNT-101", "errorMessage": "点検中"})");
    StartUp();
    EXPECT_FALSE(NetworkService::IsOnline());
    ASSERT_TRUE(NetworkService::ServiceException());
    // The start-up keeps the exception instead of throwing it, whereas Reset throws it to its
    // caller. The next success clears it.
    EXPECT_THROW(std::rethrow_exception(NetworkService::ServiceException()), Net::MaintainanceModeException);
    EXPECT_THROW(app.Await(NetworkService::Reset()), Net::MaintainanceModeException);

    server.Answer(kCommand, R"({"server_url": {}})");
    EXPECT_TRUE(app.Await(NetworkService::Reset()));
    EXPECT_FALSE(NetworkService::ServiceException());
}

TEST_F(NetworkStartUp, WaitsForTheAdvertNetworkButNotForEver) {
    server.Answer(kCommand, R"({"server_url": {"ad_mob_status": true}})");
    NetworkService::InitializeNetworkService();
    // The scene changes while the start-up is waiting, which must not cut the start-up short.
    app.LoadScene("- name: Next");
    app.StepFor(9);
    EXPECT_EQ(adverts.starts, 1);
    EXPECT_FALSE(NetworkService::IsInitialized());
    // The wait is still on after 9 seconds and over after 11, so its limit lies between. Giving up
    // on the adverts still leaves the network online.
    app.StepFor(2);
    EXPECT_TRUE(NetworkService::IsInitialized());
    EXPECT_TRUE(NetworkService::IsOnline());
}

TEST_F(NetworkStartUp, KeepsTheNewestPushTokenEvenOffline) {
    // The messaging service has to be there before the start-up, which subscribes to its tokens.
    const ScriptedPush& push = Services::Provide<PushMessaging>(std::make_shared<ScriptedPush>());
    server.Refuse(kCommand, 500);
    StartUp();
    EXPECT_FALSE(NetworkService::IsOnline());
    push.tokens.Emit("first");
    push.tokens.Emit("second");
    EXPECT_EQ(NetworkService::NotificationToken(), "second");
}

}  // namespace
}  // namespace Zentile
