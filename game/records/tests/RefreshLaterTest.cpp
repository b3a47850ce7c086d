/*
 * Checks that a refresh which fails for want of a connection is noted as overdue and tried again
 * later, either after some time or right behind the next reply to another command. The fixture
 * loses the line first, then the tests compare which commands reach the server in a given span.
 */
#include "records/RefreshLater.h"

#include "records/player/PlayerProperty.h"
#include "records/store/PurchasedPackRecords.h"
#include "records/tests/RecordsFixture.h"

using namespace Engine;

namespace Zentile::Testing {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* kProfile = "user.GetSelfProfile";
constexpr const char* kPacks = "billing.GetPurchasedPackList";

struct RefreshingLater : RecordsFixture {
    void LoseTheLine() {
        for (const char* command : {kProfile, kPacks}) {
            Server().Script(
                command,
                HttpResponse{.failure = {{HttpFailure::Stage::Connect, HttpFailure::Cause::ConnectionLost}}});
        }
        RefreshNowOrLater({PlayerProperty::Reset, PurchasedPackRecords::Reset});
        StepSeconds(3);
        // Drops the first attempts from the record, so the tests see the retries alone.
        Server().TakeCommands();
    }

    void StepSeconds(int seconds) {
        for (int step = 0; step < 4 * seconds; ++step) App().Step(0.25);
    }
};

TEST_F(RefreshingLater, GoesOnUntilTheLineIsBack) {
    LoseTheLine();
    EXPECT_TRUE(IsOverdue(PlayerProperty::Reset) && IsOverdue(PurchasedPackRecords::Reset));
    StepSeconds(9);
    EXPECT_THAT(Server().TakeCommands(), IsEmpty());
    // The retries come one at a time and take turns between the two commands.
    StepSeconds(22);
    EXPECT_THAT(Server().TakeCommands(), ElementsAre(kProfile, kPacks, kProfile));

    AnswerAllRefreshes(Server());
    // Once the packs get through, the profile follows within the same 11 seconds.
    StepSeconds(11);
    EXPECT_THAT(Server().TakeCommands(), ElementsAre(kPacks, kProfile));
    EXPECT_FALSE(IsOverdue(PlayerProperty::Reset) || IsOverdue(PurchasedPackRecords::Reset));
    StepSeconds(30);
    EXPECT_THAT(Server().TakeCommands(), IsEmpty());
}

TEST_F(RefreshingLater, FollowsTheNextReplyToAnyCommandAndNeitherFloodsNorWaitsForAServerThatRefusesOne) {
    LoseTheLine();
    // A refusal shows that the line works, yet the profile is sent once and not again until
    // another reply comes. The packs then go ahead of it.
    Server().Refuse(kProfile, 500);
    Await(GameRequest::User::GetMarker());
    StepSeconds(2);
    EXPECT_THAT(Server().TakeCommands(), ElementsAre("user.GetMarker", kProfile));

    Server().Answer(kPacks, R"({"purchased_pack_list": []})");
    Await(GameRequest::User::GetMarker());
    StepSeconds(2);
    EXPECT_THAT(Server().TakeCommands(), ElementsAre("user.GetMarker", kPacks, kProfile));
    EXPECT_FALSE(IsOverdue(PurchasedPackRecords::Reset));
}

TEST_F(RefreshingLater, DoesNotKeepThePlayerOnALineThatIsSilent) {
    Server().Hold();
    const auto command = GameRequest::User::GetMarker();
    // Long enough for the held command to give up. After that a refresh is put off at once,
    // without making its caller wait.
    StepSeconds(123);
    ASSERT_FALSE(command.IsPending());
    EXPECT_FALSE(RefreshNowOrLater({PlayerProperty::Reset}).IsPending());
    EXPECT_TRUE(IsOverdue(PlayerProperty::Reset));
}

}  // namespace
}  // namespace Zentile::Testing
