/*
 * Checks values that the friend and login-bonus models work out from their fields: what a friend
 * shows, whether a bonus has a period, and which stamp an id finds.
 */
#include <gtest/gtest.h>

#include "core/model/player/FriendSpecification.h"
#include "core/model/player/LoginBonusSpecification.h"

namespace Zentile {
namespace {

TEST(FriendSpecification, ShowsItsRoomAndSongOnlyWhileItCanBeJoined) {
    FriendSpecification other{.Status = FriendSpecification::OnlineStatus::WaitMatching,
                              .roomId = "R1",
                              .music = MakeRecord<Music>({7})};
    EXPECT_EQ(other.PlayingRoomId(), "R1");
    EXPECT_EQ(other.PlayingMusic(), other.music);

    // Only the status changes. The room and song stay set, so the empty answers come from the
    // status alone.
    other.Status = FriendSpecification::OnlineStatus::PlayMatching;
    EXPECT_EQ(other.PlayingRoomId(), "");
    EXPECT_EQ(other.PlayingMusic(), nullptr);
}

TEST(LoginBonusSpecification, HasAPeriodOnlyWithAnEndAfterTheEpoch) {
    const auto ending = [](int end) {
        return LoginBonusSpecification{.EndDateTime = Engine::DateTime::FromUnixSeconds(end)};
    };
    EXPECT_FALSE(ending(0).ExistPeriod());
    EXPECT_TRUE(ending(1).ExistPeriod());
}

TEST(LoginBonusSpecification, FindsTheFirstStampOfAnId) {
    // Id 3 occurs twice, with items 20 and 30, and the earlier entry must win.
    const LoginBonusSpecification bonus{.Items = {{1, 10}, {3, 20}, {3, 30}}};
    EXPECT_EQ(bonus.Item(3).value().ItemId, 20);
    EXPECT_FALSE(bonus.Item(9));
}

}  // namespace
}  // namespace Zentile
