/*
 * Gives tests a dispatcher to call directly, over a store in a temporary folder and a clock that
 * they move themselves. Requests go in as JSON text through Send, on which Do and Refused build;
 * the state can also be read as a copy or altered without a command. SetUp opens the store and
 * signs up a player, and TearDown opens the store again to compare what was kept.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/setup/Installation.h"
#include "engine/testing/TemporaryFolder.h"
#include "engine/time/ManualClock.h"
#include "server/commands/Call.h"
#include "server/commands/Dispatcher.h"

namespace Server {

/// The commands without the network, for requests that the game would not send and times it would not wait.
class Desk : public testing::Test {
protected:
    struct User {
        std::string id;
        std::string token;
        std::string session;
    };

    /// The whole reply. Each request has an id of its own unless one is given.
    Json Send(const User& user, std::string_view command, Json params = Json::object(), std::string id = "") {
        // Giving the same id twice sends a repeated request; otherwise the counter makes a new
        // one. An empty user sends an empty session.
        const Json request = {{"command_name", command},
                              {"params", params},
                              {"ssid", user.session},
                              {"unique_id", id.empty() ? std::to_string(++_sent) : id}};
        return Json::parse(dispatcher->Answer(request.dump()).reply);
    }

    /// The result of a command that must succeed.
    Json Do(const User& user, std::string_view command, Json params = Json::object()) {
        // A wrong code is reported but does not stop the test; a reply without a result gives
        // null.
        const Json reply = Send(user, command, params);
        EXPECT_EQ(reply["resultCode"], 200) << command << ": " << reply["errorMessage"];
        return reply.value("result", Json());
    }

    /// Whether the command meets that refusal, and changes nothing.
    testing::AssertionResult Refused(const Refusal& refusal, const User& user, std::string_view command,
                                     Json params = Json::object()) {
        // Taken before the command, since a refusal must leave the whole state equal, not only the
        // player's part.
        const World before = State();
        const Json reply = Send(user, command, params);
        if (reply["errorMessage"] != refusal.message) return testing::AssertionFailure() << reply;
        return testing::AssertionResult(State() == before) << "the state was changed";
    }

    User SignUp() {
        const Json account = Do({}, "account.Regist");
        return SignIn({account["player_id"], account["token"]});
    }

    // Works on a copy: the caller's user keeps its former session, so both can be used in a test.
    User SignIn(User user, const char* device = "phone") {
        user.session = Do({}, "account.SignIn", {{"token", user.token}, {"device_id", device}})["ssid"];
        return user;
    }

    static Json Stage(int song, ChartKind kind, PlayMode mode = PlayMode::Arcade) {
        return {{"music_id", song}, {"fumen_id", OfficialChartId(song, kind)}, {"game_mode", mode}};
    }

    /// Starts a play, and gives the parameters of its perfect result.
    Json Start(const User& user, Json stage) {
        // Merges the reply into the request, so that what StartStage gave goes along with the
        // result. The scores add up to 900,000 + 100,000 = 1,000,000.
        stage.update(Do(user, "stage.StartStage", stage));
        stage.update({{"basic_score", 900'000},
                      {"bonus_score", 100'000},
                      {"rating", 9},
                      {"combo", 50},
                      {"clearFlg", true},
                      {"fullComboFlg", true},
                      {"judgements", Json::array()}});
        return stage;
    }

    World State() { return *store->Snapshot(); }

    Player PlayerOf(const User& user) {
        // The world is a copy that ends with this function, so the player is returned by value.
        World world = State();
        return Existing(world.players, user.id);
    }

    int Held(const User& user, int item) { return ValueIn(PlayerOf(user).items, item); }
    int StaminaOf(const User& user) { return Do(user, "user.GetStaminaData")["stamina"]; }

    void Alter(const User& user, const std::function<void(Player&)>& change) {
        store->Change([&](World& world) { change(Existing(world.players, user.id)); });
    }

    // The inner emplace runs first and destroys the old store before the new one reads the folder;
    // then the dispatcher is built on it.
    void Restart() { dispatcher.emplace(master, store.emplace(folder.Path()), site, clock); }

    void SetUp() override {
        Restart();
        me = SignUp();
    }

    /// Whatever a test has done must be on the disk, field for field.
    void TearDown() override {
        // A test that spoils the store on purpose clears this flag, as the comparison could not
        // hold.
        if (!isStoreSound) return;
        const World before = State();
        Restart();
        EXPECT_TRUE(State() == before) << "a restart changed the state";
    }

    // The order counts: the store lives in the folder, and the master data is loaded with the
    // clock's time.
    Engine::Testing::TemporaryFolder folder;
    Engine::ManualClock clock;
    const Master master = Master::Load(Engine::Installation::Content(), clock.UtcNow().UnixSeconds());
    Site site{.url = "https://localhost", .hub = "localhost:1", .advertMovie = "https://localhost/movie"};
    std::optional<Store> store;
    std::optional<Dispatcher> dispatcher;
    User me;
    bool isStoreSound = true;

private:
    // Not reset by Restart, so ids stay distinct across it.
    int _sent = 0;
};

}  // namespace Server
