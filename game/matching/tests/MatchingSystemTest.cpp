// The client against a hub that misbehaves on request.

#include "matching/MatchingSystem.h"

#include <gmock/gmock.h>

#include "engine/net/testing/TestCertificate.h"
#include "engine/testing/TestApplication.h"
#include "matching/testing/ScriptedHub.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace MatchingPlay;
using testing::ElementsAre;
using Zentile::Testing::ScriptedHub;

// A fixture for the game's client alone, with the test itself deciding what the hub says.
// Broadcasts only reach the client when the application steps, so a test sends, calls `CatchUp`
// and then looks. `errors` counts what `OnError` tells, which must be one for a broken call and
// none otherwise.
class Client : public testing::Test {
protected:
    Client() {
        MatchingSystem::Initialize();
        MatchingSystem::OnError().Subscribe(Process(), [this](const std::string&) { ++errors; });
    }

    // Opens a new connection each time, even over an old one. Its `Reserve` is request 1, so the
    // test's next request has the id 2; tests that write replies by hand rely on this.
    void Enter() {
        ASSERT_TRUE(app.Await(MatchingSystem::Connect(hub.Address(), true, "")));
        app.Await(MatchingSystem::Reserve(
            MakeRecord<UserAccount>({.Name = "A", .Identifier = "me", .Level = 3}), "r"));
    }

    /// Lets all that the hub has sent arrive, and the waits look at it.
    void CatchUp() {
        // `Leave` serves only as a round trip: its reply comes behind everything sent before, and
        // this hub lets the match go on afterwards. The step then gives waiting tasks a turn. It
        // must not be used while `Leave` is left unanswered.
        app.Await(MatchingSystem::Leave());
        app.Step();
    }

    // Gives nothing when the task succeeds. Exceptions other than `MatchingException`, such as
    // `Cancelled`, go through.
    std::optional<ErrorCode> FailureOf(const Task<>& task) {
        try {
            app.Await(task);
            return std::nullopt;
        } catch (const MatchingException& failure) {
            return failure.ErrorCode;
        }
    }

    // Begins the three tasks that depend on a broadcast. The hub's usual reply is not enough to
    // end `RegisterResult`, which needs `OnFinished` as well, so after the catching up all three
    // are pending unless their broadcasts have already come.
    std::vector<Task<>> BeginAllWaits() {
        std::vector<Task<>> waits{MatchingSystem::WaitPrepared(true), MatchingSystem::WaitStartRequest(),
                                  MatchingSystem::RegisterResult({})};
        CatchUp();
        return waits;
    }

    // The application is declared last and so destroyed first, while the hub is still there.
    ScriptedHub hub;
    int errors = 0;
    Engine::Testing::TestApplication app;
};

TEST_F(Client, WithoutAConnectionScoresAreIgnoredAndAllElseIsUnavailable) {
    for (const Task<>& task :
         std::vector<Task<>>{MatchingSystem::Reserve(UserAccount::Default(), "r"), MatchingSystem::Join(),
                             MatchingSystem::WaitPrepared(true), MatchingSystem::WaitStartRequest(),
                             MatchingSystem::RegisterResult({}), MatchingSystem::Leave()})
        EXPECT_EQ(FailureOf(task), ErrorCode::Unavailable);
    // The status is read without an await: these three must be done at once, not merely succeed
    // later.
    for (const Task<>& task :
         {MatchingSystem::SendScore(1), MatchingSystem::SendCombo(1), MatchingSystem::Clear()})
        EXPECT_EQ(task.Status(), TaskStatus::Done);
}

TEST_F(Client, RequestsAreNumberedAnewOnEachConnectionAndAProxyIsToldTheHost) {
    Enter();
    EXPECT_EQ(hub.Header("target"), "");
    // With a third argument the client connects there instead, and the real host goes into the
    // `target` header. A direct connection sends no such header.
    ASSERT_TRUE(app.Await(MatchingSystem::Connect("far:1", true, hub.Address())));
    app.Await(MatchingSystem::Reserve(UserAccount::Default(), std::nullopt));
    app.Await(MatchingSystem::SendScore(500));
    EXPECT_EQ(hub.Header("target"), "far:1");
    std::vector<std::string> sent;
    for (const ScriptedHub::Request& request : hub.Requests()) sent.push_back(ToHex(request.message));
    // The second byte is the request's id: 01 on the first connection, then 01 and 02 on the
    // second. The last message ends in 01f4, the score of 500.
    EXPECT_THAT(sent, ElementsAre("9301ce57d1f6eb94a26d65a14103a172", "9301ce57d1f6eb94a0a000c0",
                                  "9302d2934f3a43cd01f4"));
    // The replaced call ends a little later, and its ending must not be told as an error.
    app.StepUntil([&] { return hub.OpenCalls() == 1; });
    EXPECT_EQ(errors, 0);
    // A line break cannot go into a header, so this is an error of the caller and not a failed
    // connection, which would give `false`.
    EXPECT_THROW(app.Await(MatchingSystem::Connect("改行\n", true, hub.Address())), ArgumentError);
}

TEST_F(Client, AHubThatIsNotTrustedOrNotThereIsNotConnected) {
    const auto stranger = Engine::Testing::TestCertificate::Root().IssueServer();
    const ScriptedHub foreign(Server::RpcServer::Identity{stranger.certificate, stranger.key});
    // A certificate from a root that the client does not know, a port where nobody answers and an
    // empty address all give `false` without an exception. The `Enter` below shows that a good
    // connection still works afterwards.
    for (const std::string& address : {foreign.Address(), std::string("localhost:1"), std::string()})
        EXPECT_FALSE(app.Await(MatchingSystem::Connect(address, true, ""))) << address;
    Enter();
}

TEST_F(Client, MissingRootsDoNotTurnTheCheckOff) {
    // Without roots no certificate can be verified, so even the hub that the other tests reach
    // must be refused.
    app.AddResource("Certificates/roots.pem", "");
    EXPECT_FALSE(app.Await(MatchingSystem::Connect(hub.Address(), true, "")));
}

TEST_F(Client, AnErrorReplyFailsItsRequestAndTheCallGoesOn) {
    Enter();
    hub.Refuse(MethodId::Reserve, ErrorCode::FailedReserveRoom, "満員です。");
    const Task<> refused = MatchingSystem::Reserve(UserAccount::Default(), "r");
    EXPECT_EQ(FailureOf(refused), ErrorCode::FailedReserveRoom);
    // The hub's own text is kept as the exception's message.
    EXPECT_THAT([&] { refused.Result(); },
                testing::ThrowsMessage<MatchingException>(testing::StrEq("満員です。")));

    hub.LeaveUnanswered(MethodId::Join);
    const Task<> join = MatchingSystem::Join();
    // An answer that nobody asked for and a broadcast of an unknown method are both passed over.
    // The third message has the id of the pending `Join`, after two `Reserve` requests, but names
    // another method: that fails this one request and leaves the call open.
    hub.Send(Envelope::WithMessageId(99, MethodId::Join, ValueBlock::Pack(false)));
    hub.Broadcast(MethodId{12345}, 1, 2);
    hub.Send(Envelope::WithMessageId(3, MethodId::Leave, ValueBlock::Pack(true)));
    EXPECT_EQ(FailureOf(join), ErrorCode::Internal) << "answered as another method";
    CatchUp();
    EXPECT_EQ(errors, 0);
}

TEST_F(Client, ABrokenCallGivesOneErrorAndThenEndsEveryRequestAndWait) {
    // Each case breaks the call in another way and names the code that everything pending must
    // then fail with. Even an end with status 0 is a failure for whoever still waits, hence
    // `Unavailable`. The last case answers `Join`, request 2 after the one in `Enter`, with
    // something that is no condition; unlike an answer for the wrong method, this ends the whole
    // call.
    const std::tuple<const char*, std::function<void()>, ErrorCode> cases[] = {
        {"ended", [&] { hub.EndCall(ErrorCode::Aborted); }, ErrorCode::Aborted},
        {"ended in good order", [&] { hub.EndCall(ErrorCode{0}); }, ErrorCode::Unavailable},
        {"not enciphered", [&] { hub.SendFrame(Bytes(5)); }, ErrorCode::Internal},
        {"too large", [&] { hub.SendFrame(Bytes(2 << 20)); }, ErrorCode::ResourceExhausted},
        {"no envelope", [&] { hub.Send({0x90}); }, ErrorCode::Internal},
        {"no player", [&] { hub.Broadcast(MethodId::OnJoin, 7, hub.Room()); }, ErrorCode::Internal},
        {"no condition", [&] { hub.Send(Envelope::WithMessageId(2, MethodId::Join, Bytes{0x07})); },
         ErrorCode::Internal},
    };
    // Keeps `Join` pending, so that there is a request for the break to end.
    hub.LeaveUnanswered(MethodId::Join);
    for (const auto& [what, breakCall, code] : cases) {
        SCOPED_TRACE(what);
        Enter();
        const Task<> request = MatchingSystem::Join();
        const std::vector<Task<>> waits = BeginAllWaits();
        // Fixes the order: the error is told while the request is still pending, and only then
        // does the request fail.
        const Subscription first = MatchingSystem::OnError().Subscribe(
            [&](const std::string&) { EXPECT_TRUE(request.IsPending()); });
        breakCall();
        EXPECT_EQ(FailureOf(request), code);
        for (const Task<>& wait : waits) EXPECT_EQ(FailureOf(wait), code);
        // A request made after the break fails with the same code as those that it interrupted.
        EXPECT_EQ(FailureOf(MatchingSystem::Leave()), code);
        // Counts one error however many tasks failed, and starts the next case from zero.
        EXPECT_EQ(std::exchange(errors, 0), 1);
    }
}

TEST_F(Client, ClearEndsTheWaitsAndNothingOfAMatchReachesTheNext) {
    // Everything that the three waits depend on, so that each of them could end.
    const auto sayEverything = [&] {
        hub.Broadcast(MethodId::OnCloseMatching, MatchingMethod::Random, hub.Room(), hub.Condition());
        hub.Broadcast(MethodId::OnRequestStart, 2, 100, 200, BonusRarity::Second);
        hub.Broadcast(MethodId::OnFinished, MultiPlayResult{.FixedBonusCount = 7});
        CatchUp();
    };
    Enter();
    sayEverything();
    // Leaves a score of 150 beside the bonus count of 2 and a result, so that the zeros after the
    // next `Enter` prove a reset.
    app.Await(MatchingSystem::SendScore(150));

    Enter();
    EXPECT_EQ(MatchingSystem::TotalScore() + MatchingSystem::BonusCount(), 0);
    EXPECT_FALSE(MatchingSystem::TotalResult());
    const std::vector<Task<>> interrupted = BeginAllWaits();
    EXPECT_TRUE(std::ranges::all_of(interrupted, &Task<>::IsPending));
    // `Clear` does not wait for the hub, which sees the call end only some steps later.
    EXPECT_FALSE(MatchingSystem::Clear().IsPending());
    app.StepUntil([&] { return hub.OpenCalls() == 0; });

    Enter();
    sayEverything();
    // The old waits must end as cancelled even though the new match has since sent all that they
    // waited for. New waits, on the other hand, are done although their broadcasts came before
    // they began.
    for (const Task<>& wait : interrupted) EXPECT_EQ(FailureOf(wait), ErrorCode::Cancelled);
    for (const Task<>& wait : BeginAllWaits()) EXPECT_EQ(wait.Status(), TaskStatus::Done);
    EXPECT_EQ(errors, 0);
}

TEST_F(Client, ARoundEndsOnlyByTheClosingOfItsOwnMethod) {
    Enter();
    // The answer to `RequestNext` settles which closing the wait is for. The one for `Random` is
    // therefore ignored, and the one for `Friend` ends it.
    hub.Answer(MethodId::RequestNext, MatchingMethod::Friend);
    const Task<MatchingCondition> round = MatchingSystem::WaitPrepared(true);
    hub.Broadcast(MethodId::OnCloseMatching, MatchingMethod::Random, hub.Room(), hub.Condition());
    CatchUp();
    EXPECT_TRUE(round.IsPending());
    hub.Broadcast(MethodId::OnCloseMatching, MatchingMethod::Friend, hub.Room(), hub.Condition());
    EXPECT_EQ(app.Await(round), hub.Condition());

    const CancelSource cancel;
    // The closing that ended the first round must not end this one too; otherwise the task would
    // be done before it is cancelled.
    const Task<MatchingCondition> second = MatchingSystem::WaitPrepared(true, cancel.Token());
    CatchUp();
    cancel.Cancel();
    EXPECT_THROW(app.Await(second), Cancelled);

    // With `None` for an answer the wait ends as closed without any closing broadcast.
    hub.Answer(MethodId::RequestNext, MatchingMethod::None);
    EXPECT_TRUE(app.Await(MatchingSystem::WaitPrepared(true)).IsClosed);
}

TEST_F(Client, NoScoreOrComboOfAPartnerGoesBeyondWhatAPlayCanReach) {
    constexpr int kLowest = std::numeric_limits<int>::min(), kHighest = std::numeric_limits<int>::max();
    Enter();
    const NetworkPlayer other{.PlayerIdentifier = "other"};
    hub.Broadcast(MethodId::OnJoin, other, NetworkRoom{.Members = {hub.Player(), other}});
    hub.Broadcast(MethodId::OnRequestStart, 0, 0, 2000);
    // The lowest integer must become 0 and the highest 1,000,000, both in the running totals and
    // in the final result. The player's own score is 0, so the totals are the partner's alone.
    for (const auto& [sent, kept] : {std::pair(kLowest, 0), {kHighest, 1'000'000}}) {
        hub.Broadcast(MethodId::OnChangeScore, other, sent);
        hub.Broadcast(MethodId::OnChangeCombo, other, sent);
        // Both parts of the score are set to the extreme, so their plain sum would not even fit an
        // int. The total must still be 1,000,000, not twice that.
        hub.Broadcast(MethodId::OnFinished, MultiPlayResult{.Records = {{other, {sent, sent, false, sent}}}});
        CatchUp();
        EXPECT_EQ(std::pair(MatchingSystem::TotalScore(), MatchingSystem::TotalCombo()),
                  std::pair(kept, kept));
        EXPECT_EQ(MatchingSystem::TotalResult()->TotalScore(), kept);
        EXPECT_EQ(MatchingSystem::TotalResult()->Records[0].Result.ComboCount, kept);
    }
}

TEST_F(Client, TheStreamsTellOfEachChangeInOrder) {
    std::vector<std::string> told;
    // `describe` is copied into the subscriber, which lives on after this call, while `told` is
    // shared by all streams so that their order among one another is kept.
    const auto listen = [&]<class T>(Stream<T> stream, auto describe) {
        stream.Subscribe(Process(), [&told, describe](const T& value) { told.push_back(describe(value)); });
    };
    listen(MatchingSystem::OnChangeMatching(), [](auto&) { return "matching"; });
    listen(MatchingSystem::OnGatherMember(), [](auto&) { return "gathered"; });
    listen(MatchingSystem::OnChangePlayScore(), [](auto& v) { return fmt::format("score {}", v.score); });
    listen(MatchingSystem::OnChangePlayCombo(), [](auto& v) { return fmt::format("combo {}", v.combo); });
    listen(MatchingSystem::OnChangeTotalScore(), [](int v) { return fmt::format("total {}", v); });
    listen(MatchingSystem::OnChangeTotalCombo(), [](int v) { return fmt::format("combos {}", v); });
    listen(MatchingSystem::OnChangePlayBonus(),
           [](auto& v) { return fmt::format("bonus {} {}", v.count, v.progress); });
    listen(MatchingSystem::OnAcquiredPlayBonus(), [](int v) { return fmt::format("gained {}", v); });
    listen(MatchingSystem::OnChangePlayBonusRarity(),
           [](auto v) { return fmt::format("rarity {}", static_cast<int>(v)); });
    const auto take = [&] {
        CatchUp();
        return std::exchange(told, {});
    };

    Enter();
    const NetworkPlayer other{.PlayerIdentifier = "other"};
    hub.Broadcast(MethodId::OnJoin, other, NetworkRoom{.Members = {hub.Player(), other}});
    hub.Broadcast(MethodId::OnCloseMatching, MatchingMethod::Random, hub.Room(),
                  MatchingCondition{.IsFull = true});
    hub.Broadcast(MethodId::OnChangeScore, other, 5);
    hub.Broadcast(MethodId::OnRequestStart, 1, 1000, 2000);
    // The 5 points from before the start are told as the partner's score but not added: the total
    // below is 1500, not 1505.
    EXPECT_THAT(take(), ElementsAre("matching", "gathered", "score 5", "bonus 1 0", "rarity 0"));

    MatchingSystem::SendScore(1500);
    MatchingSystem::SendCombo(3);
    // Read without catching up, because the player's own changes are told during the calls. With
    // bonus 1 running from 1000 to 2000, a score of 1500 is halfway, hence 0.5.
    EXPECT_THAT(std::exchange(told, {}),
                ElementsAre("total 1500", "bonus 1 0.5", "score 1500", "combos 3", "combo 3"));

    hub.Broadcast(MethodId::OnChangeScore, other, std::numeric_limits<int>::max());
    hub.Broadcast(MethodId::OnChangeBonus, 2, 2000, 2000);
    hub.Broadcast(MethodId::OnChangeRarity, BonusRarity::Third);
    // The partner counts for at most 1,000,000, so the total is 1,001,500. The progress stops at 1
    // until the hub itself raises the count; "gained" then tells the new count. Bonus 2 runs from
    // 2000 to 2000, and such an empty span gives the progress 0.
    EXPECT_THAT(take(), ElementsAre("total 1001500", "bonus 1 1", "score 1000000", "gained 2", "bonus 2 0",
                                    "rarity 2"));
}

}  // namespace
}  // namespace Zentile
