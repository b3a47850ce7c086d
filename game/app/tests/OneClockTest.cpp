#include <gtest/gtest.h>

#include "app/testing/TestGame.h"
#include "engine/task/Waits.h"
#include "net/api/User.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Exchange 5 can be had twice, so the third exchange is refused only if the first two were both carried out.
TEST(OneClockTest, OffScreenEqualCommandsSecondsApartAreEachCarriedOut) {
    Testing::TestGame game;
    game.LaunchIntoHome();
    std::vector<bool> successes;
    for (int turn = 0; turn < 3; ++turn) {
        const auto exchange = GameRequest::User::ExchangeItem(5, 1);
        game.RunUntil(exchange);
        successes.push_back(exchange.Result().IsSuccess());
        game.RunUntil(WaitSeconds(2));
    }
    EXPECT_EQ(successes, (std::vector{true, true, false}));
}

}  // namespace
}  // namespace Zentile
