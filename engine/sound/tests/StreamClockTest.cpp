#include "engine/sound/output/StreamClock.h"

#include <gtest/gtest.h>

#include <functional>
#include <random>

namespace Engine {
namespace {

constexpr double kLatency = 0.012;

/// A device that begins at real time 100, with a listener who looks at the clock every millisecond.
struct Device {
    const char* name = "";
    std::function<double()> blockSeconds = [] { return 0.005; };
    /// When the block that is due at a time is asked for.
    std::function<double(double)> askedAt = [](double due) { return due; };
    /// Stream seconds in a real second.
    double pace = 1;

    /// Plays until `until` and gives the clock's worst error since `from`, both in real seconds of playing.
    double WorstError(double from, double until) {
        double worst = 0;
        for (; now < until; now += 0.001) {
            PullWhatIsDue();
            const double heard = clock->HeardAt(100 + now);
            EXPECT_GE(heard, lastHeard) << name;
            lastHeard = heard;
            if (now >= from) worst = std::max(worst, std::abs(heard - (now - lost - kLatency) * pace));
        }
        return worst;
    }

    void PullWhatIsDue() {
        while (nextPull <= now) {
            const double start = std::exchange(mixed, mixed + blockSeconds());
            clock->OnPull(start, mixed, {100 + nextPull, kLatency});
            nextPull = std::max(nextPull, askedAt(mixed / pace + lost));
        }
    }

    void Stall(double seconds) {
        lost += seconds;
        nextPull += seconds;
    }

    std::shared_ptr<StreamClock> clock = std::make_shared<StreamClock>();
    double now = 0;
    double nextPull = 0;
    double mixed = 0;
    double lost = 0;
    double lastHeard = 0;
};

TEST(StreamClock, StaysWithTheEarWhateverTheDeviceDoes) {
    std::mt19937 random(7);
    const auto between = [&](double a, double b) { return std::uniform_real_distribution(a, b)(random); };
    const auto uneven = [&] { return between(0.001, 0.02); };
    const auto jittery = [&](double due) { return due + between(0, 0.008); };
    Device devices[] = {
        {.name = "uneven blocks", .blockSeconds = uneven},
        {.name = "late calls", .blockSeconds = uneven, .askedAt = jittery},
        {.name = "calls in bursts", .askedAt = [](double due) { return std::ceil(due * 20 - 1e-6) / 20; }},
        {.name = "fast quartz", .askedAt = jittery, .pace = 1.0005},
        {.name = "slow quartz", .askedAt = jittery, .pace = 0.9995},
    };
    for (Device& device : devices) EXPECT_LT(device.WorstError(kLatency, 120), 0.001) << device.name;
}

TEST(StreamClock, WaitsForADeviceThatRanDryAndIsRightAgainAfterwards) {
    Device device;
    device.WorstError(0, 1);
    device.Stall(3);
    device.WorstError(0, 3.9);
    EXPECT_LT(device.lastHeard, 1.1);
    EXPECT_LT(device.WorstError(4.1, 5), 0.001);
}

TEST(StreamClock, GivesWayAfterAGapTooShortToBeToldFromALateCall) {
    Device device;
    device.WorstError(0, 1);
    device.Stall(0.03);
    EXPECT_LT(device.WorstError(3, 4), 0.001);
}

}  // namespace
}  // namespace Engine
