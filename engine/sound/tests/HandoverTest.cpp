/*
 * Publishes from one thread while another reads, to show that a reader sees whole values only.
 */
#include "engine/sound/output/Handover.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

namespace Engine {
namespace {

TEST(Handover, NeverTakesAValueFromUnderItsReader) {
    Handover<std::vector<int>> handover;
    std::atomic<int> readings = 0;
    std::atomic<int> torn = 0;
    std::jthread reader([&](std::stop_token stop) {
        for (; !stop.stop_requested(); ++readings) {
            handover.Read([&](const auto& numbers) {
                // A vector holds one number 64 times, so any other count is a mixture. It is empty
                // before the first Publish.
                if (!numbers.empty() && std::ranges::count(numbers, numbers.back()) != 64) ++torn;
            });
        }
    });

    // Goes on until the reader has really had its turns.
    for (int round = 0; round < 500 || readings < 20'000; ++round) handover.Publish(std::vector(64, round));

    EXPECT_EQ(torn, 0);
}

}  // namespace
}  // namespace Engine
