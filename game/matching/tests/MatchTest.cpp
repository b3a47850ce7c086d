// Whole matches on the service's own hub. The two ends share no code, so each checks the other's bytes.

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/setup/Installation.h"
#include "engine/testing/TestApplication.h"
#include "matching/MatchingSystem.h"
#include "matching/rpc/CertificateStore.h"
#include "matching/rpc/Channel.h"
#include "matching/rpc/CryptInterceptor.h"
#include "matching/testing/HubPartner.h"
#include "server/Search.h"
#include "server/master/Master.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace MatchingPlay;
using Json = nlohmann::json;
using testing::ElementsAre;
using testing::IsEmpty;
using Zentile::Testing::HubPartner;

constexpr int kSong = 1;

// A fixture with three players who meet on the service's own hub. `me` is the account that the
// game's client takes through `MatchingSystem`, while `aoi` and `ren` are partners that talk to
// the hub directly. Time limits are measured on `service.clock`, which moves only when a test
// advances it, whereas frames and awaited replies need `app` to step.
class Match : public testing::Test {
protected:
    // The body runs once all members exist, so the matching system is initialized with the service
    // and the application already in place.
    Match() { MatchingSystem::Initialize(); }

    /// The game's own client takes the account of `me`.
    void Reserve(std::string_view command = "matching.JoinRandomRoom") {
        // The service has to give the seat before the hub will reserve it, so the command goes
        // first. Its reply names both the hub's address and the room.
        const Json room = service.Command(command, Stage(), me.Session());
        ASSERT_TRUE(app.Await(MatchingSystem::Connect(room["container_address"], true, "")));
        // The name and level are wrong on purpose: a test can then tell that what
        // `MatchingSystem::Player` shows came from the service and not from this account.
        const auto account =
            MakeRecord<UserAccount>({.Name = "偽名", .Identifier = me.PlayerId(), .Level = 99});
        app.Await(MatchingSystem::Reserve(account, room["room_id"]));
    }

    static Json Stage() {
        return {{"music_id", kSong},
                {"fumen_id", Server::OfficialChartId(kSong, Server::ChartKind::Basic)},
                {"game_mode", 0}};
    }

    /// Opens a play in the room, and gives the parameters of its result.
    Json OpenPlay(const HubPartner& player, const std::string& room) {
        // The service's reply is laid over the request, so that the result is later sent with
        // whatever the service gave for this play. The scores stay 0; bonuses that are paid all
        // the same must therefore come from what the hub recorded.
        Json play = Stage();
        play["room_id"] = room;
        play.update(service.Command("stage.StartMultiStage", play, player.Session()));
        play.update({{"basic_score", 0},
                     {"bonus_score", 0},
                     {"rating", 1},
                     {"combo", 0},
                     {"clearFlg", false},
                     {"fullComboFlg", false},
                     {"judgements", Json::array()}});
        return play;
    }

    Json BonusesOf(const HubPartner& player, const Json& play) {
        return service.Command("stage.ResultMulti", play, player.Session())["multi_reward_list"];
    }

    // Each step is done for all players before the next begins. A player who is alone in the room
    // and ready starts the song at once, so the first would otherwise be gone before the second
    // came. Hearing the start also empties each player's list, and a test begins with nothing
    // heard.
    void Start(std::initializer_list<HubPartner*> players) {
        for (HubPartner* player : players) app.Await(player->JoinRandomRoom(kSong));
        for (HubPartner* player : players) app.Await(player->GetReady());
        for (HubPartner* player : players) HearUntil(*player, "OnRequestStart");
    }

    // Gives everything heard since the last taking, not just the awaited line, so a test can check
    // that nothing else came between. The beginning of a line is enough: "OnChangeCombo" finds
    // "OnChangeCombo れん 5".
    std::vector<std::string> HearUntil(HubPartner& player, std::string_view line) {
        app.StepUntil([&] { return player.HasHeard(line); });
        return player.TakeHeard();
    }

    /// All that the hub has sent so far, since a reply comes after it.
    std::vector<std::string> Heard(HubPartner& player) {
        // The reply itself is of no interest. It arrives behind all earlier broadcasts, so once it
        // is here they are too, and an empty list really means that nothing was sent.
        app.Await(player.Hub().GetLocalPlayer());
        return player.TakeHeard();
    }

    // The song's length from the same content that is installed, in seconds as the clock takes
    // them, so that the limits follow the content and not a fixed number.
    static double SongSeconds() {
        const Server::Master master = Server::Master::Load(Installation::Content(), 0);
        return Server::FindById(master.songs, kSong)->lengthMs / 1000.0;
    }

    // Gives 0 when the request succeeds and the status code when the hub refuses it. Any other
    // exception goes through and fails the test.
    int StatusOf(const Task<>& request) {
        try {
            app.Await(request);
            return 0;
        } catch (const RpcException& failure) {
            return failure.Status.Code;
        }
    }

    // The partners hold on to the service, so it must be declared before them and outlive them.
    Server::Testing::TestService service;
    Engine::Testing::TestApplication app;
    HubPartner me{service, "わたし"};
    HubPartner aoi{service, "あおい"};
    HubPartner ren{service, "れん"};
};

// Follows one match from the first join to the payment. A bonus is due for each 400,000 points
// that the room has together.
TEST_F(Match, TwoPlayersSeeEachOtherAndArePaidTheFixedBonus) {
    app.Await(aoi.JoinRandomRoom(kSong));
    // 8 of the 20 seconds since Aoi's joining pass here, so `Join` must report 12 left: the
    // countdown belongs to the room and does not begin anew for a latecomer.
    service.clock.Advance(8);
    Reserve();
    EXPECT_EQ(MatchingSystem::Player().Name, "わたし") << "the service names the player";
    EXPECT_EQ(MatchingSystem::Player().Level, 1);
    EXPECT_EQ(MatchingSystem::Room().Members.size(), 1u) << "a member is who has joined";
    // The play is opened while the room is known, before the match begins; its bonuses are asked
    // for with the same parameters at the end.
    const Json play = OpenPlay(me, aoi.RoomId());

    const MatchingCondition open = app.Await(MatchingSystem::Join());
    EXPECT_EQ(open.Method, MatchingMethod::Random);
    EXPECT_EQ(open.TimeoutSeconds(), 12);
    EXPECT_EQ(open.LimitTime, service.clock.UtcNow().AddSeconds(12));
    EXPECT_EQ(MatchingSystem::Room().Members.size(), 2u);

    app.Await(aoi.GetReady());
    // With `false` the player ends up as `Timeout`, yet the closing comes and the others still
    // hear that he is prepared. Two of four seats are taken, so the room is closed without being
    // full.
    const MatchingCondition closed = app.Await(MatchingSystem::WaitPrepared(false));
    EXPECT_TRUE(closed.IsClosed && !closed.IsFull);
    EXPECT_EQ(closed.Members.at(0).Status, MatchingStatus::Prepared);
    EXPECT_EQ(closed.Members.at(1).Status, MatchingStatus::Timeout);
    app.Await(MatchingSystem::WaitStartRequest());

    app.Await(aoi.Hub().SendScore(500'000));
    app.Await(MatchingSystem::SendScore(400'000));
    app.Await(MatchingSystem::SendCombo(30));
    // 500,000 and 400,000 make 900,000. That passes 400,000 and 800,000, so two bonuses, and it
    // lies a quarter of the way from 800,000 to 1,200,000, hence 0.25.
    EXPECT_EQ(MatchingSystem::TotalScore(), 900'000);
    EXPECT_EQ(MatchingSystem::BonusCount(), 2);
    EXPECT_EQ(MatchingSystem::BonusAcquisitionProgress(), 0.25f);
    // Aoi hears nothing of her own score, only the bonus that it brings. Lines from one score come
    // in a fixed order: the score, the bonus, then the rarity.
    EXPECT_THAT(Heard(aoi),
                ElementsAre("OnJoin あおい 1", "OnJoin わたし 2", "OnNotifyPlayerPrepared あおい",
                            "OnNotifyPlayerPrepared わたし", "OnCloseMatching", "OnRequestStart",
                            "OnChangeBonus 1 400000 800000", "OnChangeScore わたし 400000",
                            "OnChangeBonus 2 800000 1200000", "OnChangeRarity 1", "OnChangeCombo わたし 30"));

    app.Await(aoi.Finish(750'000, 100'000, 30));
    const MultiPlayResult result =
        app.Await(MatchingSystem::RegisterResult(PlayResult(750'000, 50'000, ScoreRank::B, true, 4, true)));
    EXPECT_THAT(HearUntil(aoi, "OnFinished"), ElementsAre("OnChangeRarity 2", "OnFinished"));
    EXPECT_EQ(aoi.Result(), result);
    // The longest combo counts, not the last.
    EXPECT_EQ(result.Records.at(1).Result, PerformanceResult(750'000, 50'000, true, 30));
    // Aoi has 750,000 + 100,000 = 850,000 against 750,000 + 50,000 = 800,000, so only she has the
    // top score. Both combos are 30, and a tie makes both the top.
    EXPECT_TRUE(result.Records[0].IsTopScore && !result.Records[1].IsTopScore);
    EXPECT_TRUE(result.Records[0].IsTopCombo && result.Records[1].IsTopCombo);
    // The plain count leaves out the bonus points: 1,500,000 / 400,000 = 3.75. The fixed one takes
    // them in: 1,650,000 / 400,000 = 4.125. Both fractions are exact in a float, so they may be
    // compared with `==`.
    EXPECT_EQ(result.BonusCount + result.BonusProgress, 3.75f);
    EXPECT_EQ(result.FixedBonusCount + result.FixedBonusProgress, 4.125f);
    EXPECT_EQ(result.Rarity, BonusRarity::Third);
    // Only whole bonuses are paid, so 4.125 gives four entries. Their grade 2 is the rarity
    // `Third`, counted from 0.
    EXPECT_EQ(BonusesOf(me, play), Json(std::vector<Json>(4, {{"id", 4}, {"count", 12}, {"grade", 2}})));
    // Each player registers a result, but the room finishes once.
    EXPECT_EQ(service.CountHubEvents("RegisterResult"), 2);
    EXPECT_EQ(service.CountHubEvents("OnFinished"), 1);
}

TEST_F(Match, AFullRoomClosesAtOnceAndTheNextMatchWaitsForItsOwnClosing) {
    HubPartner mio(service, "みお");
    Reserve();
    app.Await(MatchingSystem::Join());
    // Begun before the partners join, so that the moment when the room fills up cannot be missed.
    const Task<NetworkRoom> gathered = MatchingSystem::OnGatherMember().First();
    for (HubPartner* partner : {&aoi, &ren}) EXPECT_FALSE(app.Await(partner->JoinRandomRoom(kSong)).IsClosed);
    EXPECT_TRUE(app.Await(mio.JoinRandomRoom(kSong)).IsFull);
    EXPECT_EQ(app.Await(gathered).Members.size(), 4u);

    const std::string first = aoi.RoomId();
    // The client goes on to a second match without clearing the first, whose closing it has
    // already heard.
    Reserve();
    app.Await(MatchingSystem::Join());
    app.Await(aoi.JoinRandomRoom(kSong));
    EXPECT_NE(aoi.RoomId(), first);
    const Task<MatchingCondition> prepared = MatchingSystem::WaitPrepared(true);
    // The round trip and the two frames give the wait every chance to end wrongly on the first
    // room's closing. Only when Aoi is ready may it end.
    app.Await(MatchingSystem::SendScore(0));
    app.StepFrames(2);
    EXPECT_TRUE(prepared.IsPending());
    app.Await(aoi.GetReady());
    EXPECT_TRUE(app.Await(prepared).IsClosed);
}

// Mio joins but never gets ready, and the game's own player reserves a seat but never joins. Each
// limit is tried just before it is reached and then exactly on it.
TEST_F(Match, NobodyHoldsTheOthersUpBeyondTheLimits) {
    HubPartner mio(service, "みお");
    for (HubPartner* partner : {&aoi, &ren, &mio}) app.Await(partner->JoinRandomRoom(kSong));
    Reserve();
    for (HubPartner* partner : {&aoi, &ren}) app.Await(partner->GetReady());
    // A repeated request makes the room look at the clock.
    const auto hearAfter = [&](double seconds) {
        // Lines from before are thrown away first, so that the result holds only what the advance
        // has brought.
        Heard(aoi);
        service.clock.Advance(seconds);
        app.Await(aoi.Hub().RequestStart());
        return aoi.TakeHeard();
    };
    EXPECT_THAT(hearAfter(24), IsEmpty());
    // 24 + 1 = 25 seconds after the joining, the 20 of the countdown and 5 more. No request
    // prompts the room this time; it must close by itself while the application steps.
    service.clock.Advance(1);
    EXPECT_THAT(HearUntil(aoi, "OnCloseMatching"), ElementsAre("OnCloseMatching"));

    EXPECT_THAT(hearAfter(14), IsEmpty());
    // 15 seconds after the closing the room goes on without Mio, and two players are left. Her
    // call ends with an error, and the seat that was never taken can no longer be joined.
    EXPECT_THAT(hearAfter(1), ElementsAre("OnLeave みお 2", "OnRequestStart"));
    HearUntil(mio, "Error");
    EXPECT_THAT([&] { app.Await(MatchingSystem::Join()); },
                testing::Throws<MatchingException>(
                    testing::Field(&MatchingException::ErrorCode, ErrorCode::FailedJoinRoom)));

    // Ren sends a score but never a result, so the room has to wait for him until the song's
    // length and 20 seconds more are over.
    app.Await(ren.Hub().SendScore(123));
    app.Await(aoi.Finish(1000));
    EXPECT_THAT(hearAfter(SongSeconds()), IsEmpty()) << "an early result must not end the others' song";
    EXPECT_THAT(hearAfter(19), IsEmpty());
    EXPECT_THAT(hearAfter(1), ElementsAre("OnFinished"));
    // Aoi's result of 1000 and the 123 that Ren sent last: without a result the latest score
    // stands in.
    EXPECT_EQ(aoi.Result()->TotalScore(), 1123);

    app.Await(ren.Hub().SendScore(456));
    app.Await(ren.Hub().SendCombo(7));
    EXPECT_THAT(Heard(aoi), IsEmpty()) << "nothing counts on in the result";
}

TEST_F(Match, AFriendWhoNeverArrivesHoldsNobodyUpForMoreThanAMinute) {
    aoi.RequestFriendship(me.PlayerId());
    me.ApproveFriendship(aoi.PlayerId());
    app.Await(aoi.CreateFriendRoom(kSong));
    service.clock.Advance(30);
    service.Command("matching.JoinFriendRoom", {{"music_id", kSong}, {"room_id", aoi.RoomId()}},
                    me.Session());
    // Reserves on the hub without joining, which leaves the friend expected but absent.
    app.Await(me.Hub().Reserve(me.PlayerId(), "", 0, aoi.RoomId()));
    app.Await(aoi.GetReady());
    // 30 + 59 = 89 seconds after the room was made it is still open, so the minute does not count
    // from its making. It also ends long before the 180 seconds of a friend room's countdown.
    service.clock.Advance(59);
    // A repeated request makes the room look at the clock.
    app.Await(aoi.Hub().RequestStart());
    EXPECT_THAT(Heard(aoi), ElementsAre("OnJoin あおい 1", "OnNotifyPlayerPrepared あおい"));
    service.clock.Advance(1);
    EXPECT_THAT(HearUntil(aoi, "OnRequestStart"), ElementsAre("OnCloseMatching", "OnRequestStart"));
}

TEST_F(Match, ALatecomerFindsTheMatchingClosedAndStillPlays) {
    Reserve();
    service.clock.Advance(100);
    // `Join` is asked again on each step until the room reports itself closed; the answer straight
    // after the advance may still come from before the room looked at the clock.
    app.StepUntil([&] { return app.Await(MatchingSystem::Join()).IsClosed; });
    app.Await(MatchingSystem::WaitStartRequest());
    const Json play = OpenPlay(me, MatchingSystem::Room().Identifier);
    EXPECT_EQ(app.Await(MatchingSystem::RegisterResult({})).FixedBonusCount, 0);
    EXPECT_THAT(BonusesOf(me, play), IsEmpty()) << "a failed match earns no bonus";
}

// 300,000 and 200,000 make 500,000, which is one bonus for Aoi. The leaver's points still count
// for her and even keep the top score, but he is paid nothing. His leaving also finishes the room,
// since the only one left has a result.
TEST_F(Match, ALeaverStaysInWithTheLastScoreButEarnsNothing) {
    Start({&aoi, &ren});
    const Json aoisPlay = OpenPlay(aoi, aoi.RoomId());
    const Json rensPlay = OpenPlay(ren, ren.RoomId());
    app.Await(ren.Hub().SendScore(300'000));
    app.Await(aoi.Finish(200'000));
    ren.Disconnect();
    EXPECT_THAT(HearUntil(aoi, "OnFinished"),
                ElementsAre("OnChangeScore れん 300000", "OnLeave れん 1", "OnFinished"));
    EXPECT_TRUE(aoi.Result()->Records.at(1).IsTopScore);
    EXPECT_EQ(BonusesOf(aoi, aoisPlay).size(), 1u);
    EXPECT_THAT(BonusesOf(ren, rensPlay), IsEmpty());
}

TEST_F(Match, WhoLeavesAfterHisSongIsPaidWhatTheScoresHaveEarnedByThen) {
    Start({&aoi, &ren});
    const Json aoisPlay = OpenPlay(aoi, aoi.RoomId());
    const Json rensPlay = OpenPlay(ren, ren.RoomId());
    app.Await(ren.Hub().SendScore(300'000));
    app.Await(aoi.Finish(800'000, 100'000));
    aoi.Disconnect();
    // Her 900,000 and the 300,000 that Ren has by then make 1,200,000, three bonuses. His later
    // result brings the room to 1,600,000, which pays him four.
    EXPECT_EQ(BonusesOf(aoi, aoisPlay).size(), 3u);
    app.Await(ren.Finish(700'000));
    EXPECT_EQ(BonusesOf(ren, rensPlay).size(), 4u);
}

TEST_F(Match, TheOthersHearOnlyScoresAndCombosThatAPlayCanReach) {
    Start({&aoi, &ren});
    // The hub brings each value into 0 to 1,000,000 before it passes it on. The upper one crosses
    // 400,000 and 800,000 in a single step, and each bonus is told separately.
    for (const int value : {-2'000'000'000, 2'000'000'000}) {
        app.Await(ren.Hub().SendScore(value));
        app.Await(ren.Hub().SendCombo(value));
    }
    EXPECT_THAT(Heard(aoi),
                ElementsAre("OnChangeScore れん 0", "OnChangeCombo れん 0", "OnChangeScore れん 1000000",
                            "OnChangeBonus 1 400000 800000", "OnChangeBonus 2 800000 1200000",
                            "OnChangeRarity 1", "OnChangeCombo れん 1000000"));
}

TEST_F(Match, ARequestWithoutAReplyIsCarriedOutAllTheSame) {
    Start({&aoi, &ren});
    IMacthingPlay& view = ren.Hub().FireAndForget();
    // Done at once, as no reply is awaited; the partner's hearing is the only sign that it
    // arrived.
    EXPECT_EQ(view.SendCombo(5).Status(), TaskStatus::Done);
    EXPECT_THAT(HearUntil(aoi, "OnChangeCombo"), ElementsAre("OnChangeCombo れん 5"));
    // The view cannot end the call. That is left to the hub object itself, whose disposal ends the
    // wait for the disconnection.
    EXPECT_THROW(view.DisposeAsync(), NotSupportedError);

    const Task<> disconnected = ren.Hub().WaitForDisconnect();
    EXPECT_THAT(Heard(ren), IsEmpty());
    EXPECT_TRUE(disconnected.IsPending());
    ren.Hub().DisposeAsync();
    EXPECT_FALSE(disconnected.IsPending());
}

TEST_F(Match, OnlyASeatThatTheServiceGaveIsReserved) {
    app.Await(aoi.JoinRandomRoom(kSong));
    const std::string room = aoi.RoomId();
    IMacthingPlay& hub = me.Hub();
    // The refusals are told apart: 420 for joining without a reservation, 9 (gRPC's failed
    // precondition) for a score outside a match, 400 for a player that does not exist, 411 for one
    // without a seat in that room and 410 for a seat that cannot be taken any more.
    EXPECT_EQ(StatusOf(hub.Join()), 420);
    EXPECT_EQ(StatusOf(hub.SendScore(1)), 9);
    EXPECT_EQ(StatusOf(hub.Reserve("nobody", "", 0, room)), 400);
    EXPECT_EQ(StatusOf(hub.Reserve("", "", 0, room)), 400);
    EXPECT_EQ(StatusOf(hub.Reserve(me.PlayerId(), "", 0, room)), 411);
    EXPECT_EQ(StatusOf(hub.Reserve(me.PlayerId(), "", 0, std::nullopt)), 411);
    EXPECT_EQ(StatusOf(hub.Reserve(aoi.PlayerId(), "", 0, room)), 410) << "that player is there already";

    // Aoi is waiting, so the service gives a seat in her room, and the very request that got 411
    // now succeeds. The seat outlives a leave, so it can be reserved again until the song starts.
    service.Command("matching.JoinRandomRoom", Stage(), me.Session());
    EXPECT_EQ(StatusOf(hub.Reserve(me.PlayerId(), "", 0, room)), 0);
    EXPECT_TRUE(app.Await(hub.Leave()));
    EXPECT_EQ(StatusOf(hub.Reserve(me.PlayerId(), "", 0, room)), 0);
    EXPECT_TRUE(app.Await(hub.Leave()));
    app.Await(aoi.GetReady());
    EXPECT_EQ(StatusOf(hub.Reserve(me.PlayerId(), "", 0, room)), 410) << "the song has started";
}

TEST_F(Match, SeatsAndAFriendsStatusFollowTheHub) {
    aoi.RequestFriendship(me.PlayerId());
    me.ApproveFriendship(aoi.PlayerId());
    // Asks the service anew each time, so it shows what `me` sees of Aoi at that moment.
    const auto status = [&] {
        return service.Command("user.GetFriendList", {}, me.Session())["friend_list"].at(0)["friend_status"];
    };
    constexpr int kAway = 0, kWaiting = 1, kPlaying = 2;

    const MatchingCondition condition = app.Await(aoi.CreateFriendRoom(kSong));
    EXPECT_EQ(condition.Method, MatchingMethod::Friend);
    EXPECT_EQ(condition.TimeoutSeconds(), 180);
    OpenPlay(aoi, aoi.RoomId());
    EXPECT_EQ(status(), kWaiting);
    // The friend comes and goes again, so that Aoi can start alone. Once she plays, her room can
    // no longer be joined.
    app.Await(me.JoinFriendRoom(aoi.RoomId(), kSong));
    app.Await(me.Hub().Leave());
    app.Await(aoi.GetReady());
    EXPECT_EQ(status(), kPlaying);
    EXPECT_THROW(app.Await(me.JoinFriendRoom(aoi.RoomId(), kSong)), Error);
    app.Await(aoi.Hub().Leave());
    EXPECT_EQ(status(), kAway);

    // Ren leaves an empty random room behind. His partner object still knows its id, which the
    // next player must not be given.
    app.Await(ren.JoinRandomRoom(kSong));
    app.Await(ren.Hub().Leave());
    app.Await(me.JoinRandomRoom(kSong));
    EXPECT_NE(me.RoomId(), ren.RoomId()) << "nobody is sent to an abandoned room";
}

TEST_F(Match, AHostileMessageEndsThatCallAndNoOther) {
    Start({&aoi});
    const StorageCipher cipher = StorageCipher::Configured();
    // Puts the length in front as eight bytes, lowest first, because each byte is inserted before
    // the previous ones: 10 becomes 0A and seven zeros. An extra 1 << 32 leaves the lower four
    // bytes right, so only a reader that looks at all eight notices it.
    const auto sealed = [&](Bytes message, std::uint64_t extraLength = 0) {
        const std::uint64_t length = message.size() + extraLength;
        for (int shift = 56; shift >= 0; shift -= 8) message.insert(message.begin(), length >> shift & 0xFF);
        return cipher.Encipher(message);
    };
    // The envelope is whole and only the argument is bad, so the message gets as far as the
    // reading of the argument.
    const auto request = [&](MethodId method, const Bytes& argument) {
        return sealed(Envelope::WithMessageId(1, method, argument));
    };
    // 200,000 arrays, each inside the one before, around a single nil. A reader that calls itself
    // for each level would run out of stack.
    Bytes nested(200'000, 0x91);
    nested.push_back(0xC0);
    const std::pair<const char*, Bytes> cases[] = {
        {"empty", {}},
        {"not enciphered", Bytes(33, 7)},
        {"a length beyond 32 bits", sealed(*FromHex("9301ce30025399c0"), 1ull << 32)},
        {"no array", sealed({0x01})},
        {"a count beyond the bytes", request(MethodId::Join, *FromHex("ddffffffff"))},
        {"nested", request(MethodId::Join, nested)},
        {"nested and compressed", request(MethodId::Join, ValueBlock::Wrap(nested))},
        {"unpacks too large", request(MethodId::Join, ValueBlock::Pack(std::string(1 << 20, 'a')))},
        {"a wrong unpacked length", request(MethodId::Join, *FromHex("c70763d20000000210c0"))},
        {"too large", Bytes(2 << 20)},
        {"a text for a score", request(MethodId::SendScore, ValueBlock::Pack(std::string("1")))},
        {"an impossible result", request(MethodId::RegisterResult, *FromHex("94ce7fffffff01c200"))},
    };
    Channel channel(service.HubAddress(), {true, CertificateStore::RootCertificates()}, {});
    // Each case gets a call of its own on one shared channel. A failed call must leave the channel
    // fit for the next case, and Aoi's match untouched.
    for (const auto& [what, frame] : cases) {
        const DuplexCall call = channel.AsyncDuplexStreamingCall(IMacthingPlayClient::kMethod, {});
        call.RequestStream->Write(frame);
        call.RequestStream->Complete();
        EXPECT_FALSE(call.ResponseStream->MoveNext()) << what;
        // The expected code depends on the size as sent: 8 (resource exhausted) above 1 MiB,
        // otherwise 3 (invalid argument). The 2 MiB frame gives 8, the 200,000 nested bytes give
        // 3.
        EXPECT_EQ(call.GetStatus().Code, frame.size() > 1 << 20 ? 8 : 3) << what;
    }
    app.Await(aoi.Finish(1));
    EXPECT_THAT(aoi.TakeHeard(), ElementsAre("OnFinished"));
}

TEST_F(Match, TheEndOfTheServiceIsOneError) {
    Reserve();
    app.Await(MatchingSystem::Join());
    int errors = 0;
    MatchingSystem::OnError().Subscribe(Process(), [&](const std::string&) { ++errors; });
    const Task<> wait = MatchingSystem::WaitStartRequest();
    service.Stop();
    EXPECT_THROW(app.Await(wait), MatchingException);
    // The extra frames give a second error the time to show up.
    app.StepFrames(3);
    EXPECT_EQ(errors, 1);
}

}  // namespace
}  // namespace Zentile
