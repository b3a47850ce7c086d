/*
 * Tests two marks that depend on records or on the state of a service. The friend button is driven
 * by scripted server answers, and the lock group by fields in its scene and a later `Reset`.
 */
#include <gmock/gmock.h>

#include "net/testing/ScriptedServer.h"
#include "records/testing/TestRecords.h"
#include "ui/mark/FriendButton.h"
#include "ui/mark/LockServiceGroup.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;

TEST(FriendButtonTest, TheBadgeShowsWhileAFriendIsNewOrARequestIsUnread) {
    TestRecords records;
    records.App().LoadScene("[{name: Friends, template: Ui/Marks/FriendButton.template}]");
    records.App().Step();
    // The cases are a new friend alone, neither, and an unread request alone. The middle one also
    // shows that the badge goes away again.
    for (const auto& [isNew, isUnread] : {std::pair(1, 0), {0, 0}, {0, 1}}) {
        records.Server().Answer(
            "user.GetFriendList",
            fmt::format(
                R"({{"friend_list": [{{}}, {{"new_flg": {}}}], "unapproved_list": [{{"unapproved_new_flg": {}}}]}})",
                isNew, isUnread));
        ASSERT_TRUE(records.Await(FriendRecords::Reset()));
        EXPECT_EQ(records.App().Find<Image>("Friends/Notification").IsEnabled(), isNew || isUnread);
    }
}

TEST(LockServiceGroupTest, ALockedServiceAppliesOnlyWhatIsOverridden) {
    TestRecords records;
    records.App().LoadScene(
        "[{name: Cover, LockServiceGroup: {overrideAlpha: true, alpha: {invalidStatus: 0.5}}}]");
    records.App().Step();
    auto& cover = records.App().Find<LockServiceGroup>("Cover");
    const auto& group = records.App().Find<Group>("Cover");
    EXPECT_TRUE(cover.GetObject().IsActive());
    // Only alpha is overridden so far, so the group still takes input.
    EXPECT_EQ(group.Alpha(), 0.5f);
    EXPECT_TRUE(group.IsInteractable() && group.TakesTouches());

    // Neither override is given a value here, so both must fall back to false while the service is
    // locked.
    cover.OverrideInteractable = cover.OverrideBlockRaycast = true;
    cover.Active.InvalidStatus = false;
    cover.Reset();
    EXPECT_FALSE(cover.GetObject().IsActive() || group.IsInteractable() || group.TakesTouches());
}

}  // namespace
}  // namespace Zentile::Testing
