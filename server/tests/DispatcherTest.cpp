/*
 * Sends commands to the dispatcher and compares both its replies and the stored state with what
 * they should be. The tests cover which commands need a session, how a repeated request is
 * answered, which text is refused and what becomes of a state that cannot be written or read. The
 * last argument of Send, such as "noon", marks the moment of a request: the same player, command,
 * parameters and moment make a repeat. A Restart between two sends shows that this memory is
 * stored and not just held by the running service.
 */
#include "engine/base/Files.h"
#include "server/tests/Desk.h"

using namespace Engine;

namespace Server {
namespace {

using namespace Refusals;

// Conversion 3 is paid with item 2 and adds one of item 5 for each count, so a repeat that is
// carried out twice shows up in the number held.
const Json kBuyTea = {{"convert_id", 3}, {"count", 1}};
constexpr int kTea = 5;

TEST_F(Desk, OnlyWhatComesBeforeTheSignInNeedsNoSession) {
    // SignIn runs before the exchange, so former keeps the session that the second sign-in has
    // replaced. Such a session must open no more than an empty one does.
    const User former = std::exchange(me, SignIn(me));
    Do({}, "account.Regist");  // A player without a session is not found by an empty one.
    for (const User& user : {User(), former}) {
        std::set<std::string_view> open;
        // The names come from the dispatcher itself, so a new command that answers without a
        // session fails this test until it is listed below. An answer other than 401 counts as
        // open, even a refusal of the absent parameters.
        for (const std::string_view command : Dispatcher::CommandNames()) {
            if (Send(user, command)["resultCode"] != 401) open.insert(command);
        }
        EXPECT_EQ(open, (std::set<std::string_view>{"data.GetServerURL", "debug.data.GetServerRevision",
                                                    "policy.CheckUsePolicy", "account.IssueDeviceID",
                                                    "account.Regist", "account.RegistAdId", "account.SignIn",
                                                    "stage.GetUnfinishedStage", "transit.GetVarnexIdURL",
                                                    "transit.ReserveVarnexId", "transit.CompleteVarnexId"}));
    }
    // An empty token and an empty device must not match some account whose fields happen to be
    // empty.
    EXPECT_TRUE(Refused(kUnknownAccount, {}, "account.SignIn", {{"token", ""}, {"device_id", ""}}));
}

TEST_F(Desk, ARequestThatIsSentAgainIsCarriedOutOnceEvenAcrossARestart) {
    const int before = Held(me, kTea);
    const Json first = Send(me, "user.ExchangeItem", kBuyTea, "noon");
    // Another command with the same moment comes between the payment and its repeat. It must
    // neither push the remembered reply out nor be mistaken for it.
    Send(me, "user.GetSelfProfile", Json::object(), "noon");
    Restart();
    EXPECT_EQ(Send(me, "user.ExchangeItem", kBuyTea, "noon"), first);
    EXPECT_EQ(Held(me, kTea), before + 1);

    // The count differs from the first purchase, so this is a new request although its moment is
    // the same; the next one differs in its moment. Together with the first that makes 1 + 2 + 2 =
    // 5.
    Send(me, "user.ExchangeItem", {{"convert_id", 3}, {"count", 2}}, "noon");
    Send(me, "user.ExchangeItem", {{"convert_id", 3}, {"count", 2}}, "a second later");
    EXPECT_EQ(Held(me, kTea), before + 5);

    const User other = SignUp();
    // Command, parameters and moment equal the last request of the first player. It is still
    // carried out, because requests are remembered per player.
    Send(other, "user.ExchangeItem", {{"convert_id", 3}, {"count", 2}}, "a second later");
    EXPECT_EQ(Held(other, kTea), before + 2);
}

TEST_F(Desk, WhateverCommandIsSentAgainCountsOnce) {
    // With 1000 of each item, a shortage is less likely to refuse a command, and a refused command
    // would prove nothing about repeats.
    Alter(me, [&](Player& player) {
        for (const Item& item : master.items) player.items[item.id] = 1000;
    });
    // One set of parameters serves all the commands: those of an open play, for the commands on
    // stages, with the fields that the others read added to them.
    Json params = Start(me, Stage(1, ChartKind::Basic));
    params.update({{"buy_gacha_type", 1},
                   {"convert_id", 3},
                   {"count", 1},
                   {"festival_id", 1},
                   {"gacha_id", 2},
                   {"id_list", {{{"id", 3}, {"mission_id", 4}}}},
                   {"item_kind", 1},
                   {"kind", 1},
                   {"music_type", 2},
                   {"pack_id", 3},
                   {"present_id_list", {{{"present_id", 1}}}},
                   {"price", 100},
                   {"req_friend_player_id", SignUp().id},
                   {"type", 1},
                   {"value", 5}});
    int changes = 0;
    for (const std::string_view command : Dispatcher::CommandNames()) {
        if (command.starts_with("account.")) continue;
        const World before = State();
        const Json reply = Send(me, command, params, "noon");
        const World after = State();
        changes += after != before;
        EXPECT_EQ(Send(me, command, params, "noon"), reply) << command;
        EXPECT_TRUE(State() == after) << command << " was carried out again";
    }
    // Guards the loop against passing for nothing: if nearly all commands were refused, the state
    // would stay the same and the repeats would trivially agree.
    EXPECT_GT(changes, 15);
}

TEST_F(Desk, APaymentIsRememberedWhileTheGameDoesOtherThings) {
    Alter(me, [](Player& player) { player.items = {}; });
    EXPECT_EQ(Send(me, "user.ExchangeItem", kBuyTea, "noon")["errorMessage"], kShortOfItems.message);
    // The same request now succeeds under the same moment, so the refusal above was not kept as
    // its answer. A player who gets the means may simply try again.
    Alter(me, [](Player& player) { player.items[2] = 500; });
    const Json tea = Send(me, "user.ExchangeItem", kBuyTea, "noon");
    EXPECT_EQ(Held(me, kTea), 1);

    Do(me, "user.SetLoginBonus");
    // These changes cost no items. If they took up places in the same short memory as payments,
    // the repeat after the restart would buy a second tea.
    for (int step = 0; step < 12; ++step)
        Do(me, "tutorial.SetStep", {{"step", step}, {"kind", 1}, {"value", ""}});
    Restart();
    EXPECT_EQ(Send(me, "user.ExchangeItem", kBuyTea, "noon"), tea);
    EXPECT_EQ(Held(me, kTea), 1);

    for (int time = 0; time < 30; ++time) Do(me, "user.ExchangeItem", kBuyTea);
    // Receipts are stored with the player, so their list must have a bound: thirty further
    // purchases may not leave thirty receipts behind.
    EXPECT_LT(PlayerOf(me).receipts.size(), 30u);
}

TEST_F(Desk, AStartThatWasReplacedOpensThePlayAnew) {
    Send(me, "stage.StartStage", Stage(1, ChartKind::Basic), "noon");
    Do(me, "stage.StartStage", Stage(2, ChartKind::Basic));
    // The reply remembered for the first start names a play that the second start has replaced.
    // Sending it again would hand out a recital_id that is no longer open, so the repeat has to
    // open a new play.
    const Json again = Send(me, "stage.StartStage", Stage(1, ChartKind::Basic), "noon");
    EXPECT_EQ(again["result"]["recital_id"], PlayerOf(me).openPlay.id);
}

TEST_F(Desk, AQuestionIsAnsweredAnewWithinOneSecond) {
    const auto name = [&] {
        return Send(me, "user.GetSelfProfile", Json::object(), "noon")["result"]["name"];
    };
    EXPECT_EQ(name(), master.newPlayer.name);
    Send(me, "user.SetUserName", {{"name", "ゼン"}}, "noon");
    // A command that only reads must not be answered from memory: the second question has the same
    // moment as the first, yet the name changed in between.
    EXPECT_EQ(name(), "ゼン");
}

TEST_F(Desk, TextThatIsNoRequestIsRefused) {
    // Lists nested 100,000 deep can exhaust the stack of a parser that calls itself for each
    // bracket. The text must be refused like any other malformed one.
    const std::string deep = R"({"command_name":"user.GetMarker","params":)" + std::string(100'000, '[') +
                             std::string(100'000, ']') + "}";
    for (const std::string text : {"", "{", "[]", "7", R"({"command_name":7,"params":{}})",
                                   R"({"command_name":"account.Regist"})", deep.c_str()})
        EXPECT_EQ(dispatcher->Answer(text).resultCode, 400) << text.substr(0, 50);
    EXPECT_TRUE(Refused(kUnknownCommand, me, "user.Nothing"));
}

TEST_F(Desk, NoParameterBreaksACommand) {
    // All keys get the same value at once. A parameter that is not in this list goes untested, so
    // a command that reads a new one needs its key added here.
    const char* keys[] = {"ad_kind",
                          "buy_gacha_type",
                          "check_kind",
                          "check_rev",
                          "code",
                          "convert_id",
                          "count",
                          "del_friend_player_id",
                          "device_id",
                          "festival_id",
                          "from",
                          "fumen_id",
                          "gacha_id",
                          "game_mode",
                          "id_list",
                          "item_kind",
                          "kind",
                          "level",
                          "matching_setting_list",
                          "message_id",
                          "music_id",
                          "music_type",
                          "name",
                          "pack_id",
                          "player_id",
                          "present_id_list",
                          "price",
                          "random_matching_id",
                          "rank",
                          "recital_id",
                          "recital_id_list",
                          "req_friend_player_id",
                          "req_player_id",
                          "room_id",
                          "setting_list",
                          "sound_kind",
                          "step",
                          "tag_list",
                          "target_data",
                          "term",
                          "token",
                          "type",
                          "value",
                          "zcfData"};
    // The values include both ends of a 32-bit int, 2^64 - 1, which no signed 64-bit number holds,
    // and 1e300, which fits no integer type. The path would lead out of a folder if it were used
    // as a file name.
    const Json values =
        Json::parse(R"([null, true, 0, 1, -1, 2147483647, -2147483648, 18446744073709551615, 1e300,
                                        "", "../state.json", [], [1], [{}], {}])");
    for (const Json& value : values) {
        Json params;
        for (const char* key : keys) params[key] = value;
        for (const std::string_view command : Dispatcher::CommandNames()) {
            if (command == "account.SignOut" || command == "account.Regist") continue;
            EXPECT_NE(Send(me, command, params)["resultCode"], 500) << command << " with " << value;
        }
    }
}

TEST_F(Desk, AChangeThatCannotBeStoredDidNotHappen) {
    isStoreSound = false;
    std::filesystem::remove(folder / "state.json");
    // A folder under the file's name makes the write fail whatever rights the tests run with. The
    // command must then be refused, since a restart would lose the purchase that a success had
    // promised.
    std::filesystem::create_directory(folder / "state.json");
    EXPECT_TRUE(Refused(kBroken, me, "user.ExchangeItem", kBuyTea));
}

TEST_F(Desk, ADamagedStateStopsTheStartAndIsKept) {
    isStoreSound = false;
    Files::Write(folder / "state.json", AsBytes(R"({"players": [{"id")")).OrThrow();
    // The dispatcher works on the store, so it has to go before emplace destroys the old one.
    dispatcher.reset();
    EXPECT_THROW(store.emplace(folder.Path()), Error);
    // The damaged file must stay byte for byte as it was; a fresh state written over it would
    // destroy what could still be rescued.
    EXPECT_EQ(AsText(*Files::Read(folder / "state.json")), R"({"players": [{"id")");
}

}  // namespace
}  // namespace Server
