/*
 * Keeps a table of named measurements and prints the result of each chosen one, in the order of
 * their names. A Measurement enters itself when it is constructed, and RunAll hands the entries to
 * Take, which runs them under a watchdog thread. The other functions are tools for the
 * measurements themselves, and those that time work do so through SecondsOnce.
 */
#include "engine/testing/Measurement.h"

#include <fmt/core.h>

#include <algorithm>
#include <future>
#include <map>
#include <string>
#include <thread>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/lifetime/Subscription.h"
#include "engine/time/SystemClock.h"

namespace Engine::Testing {
namespace {

struct Line {
    std::string unit;
    std::function<double()> measure;
};

std::map<std::string, Line>& Lines() {
    // Created at first use, so constants in other source files can register before main, in
    // whatever order they are initialised.
    static std::map<std::string, Line> lines;
    return lines;
}

[[noreturn]] void GiveUp(std::string_view name, std::string_view reason) {
    std::fflush(stdout);
    fmt::print(stderr, "{}: {}\n", name, reason);
    // Leaves without running destructors, since a measurement that hangs on the other thread could
    // not be unwound.
    std::_Exit(EXIT_FAILURE);
}

void Take(std::string_view name, const Line& line) {
    // The slowest line takes three minutes. One that hangs may do so anywhere, so another thread watches it.
    constexpr std::chrono::minutes kPatience{10};
    std::promise<void> ended;
    const std::jthread watch([&, end = ended.get_future()] {
        if (end.wait_for(kPatience) == std::future_status::timeout)
            GiveUp(name, fmt::format("it has not ended within {} minutes", kPatience.count()));
    });
    try {
        fmt::print("{} {:.4g} {}\n", name, line.measure(), line.unit);
    } catch (const std::exception& error) {
        GiveUp(name, error.what());
    }
    // Wakes the watching thread, whose destructor then joins it at once instead of after the full
    // patience.
    ended.set_value();
}

double WarmMedianOf(int runs, const std::function<double()>& sample) {
    sample();
    return MedianOf(runs, sample);
}

}  // namespace

Measurement::Measurement(std::string_view name, std::string_view unit, std::function<double()> measure) {
    Lines().emplace(name, Line{std::string(unit), std::move(measure)});
}

void Measurement::RunAll(std::string_view prefix) {
    for (const auto& [name, line] : Lines()) {
        if (name.starts_with(prefix)) Take(name, line);
    }
}

double MedianOf(int runs, const std::function<double()>& sample) {
    std::vector<double> samples(runs);
    std::ranges::generate(samples, sample);
    std::ranges::sort(samples);
    // With 21 runs this is index 10, the middle one. With an even number, such as 4, it is index
    // 2, the upper of the middle two. There must be at least one run.
    return samples[runs / 2];
}

double SecondsOnce(const std::function<void()>& work) {
    // A redirected log has the game make its diagnostics, which the shipped game drops unmade.
    Log::Sink sink = Log::Redirect(nullptr);
    // Puts the sink back after the time has been read, and also when the work throws.
    const Subscription restoring([&] { Log::Redirect(std::move(sink)); });
    const SystemClock clock;
    work();
    return clock.RealSeconds();
}

double LongestUntil(const std::function<bool()>& condition, const std::function<void()>& step) {
    constexpr double kPatienceSeconds = 120;
    const SystemClock stopwatch;
    double longest = 0;
    while (!condition()) {
        // Checked between steps only, so a step that is under way always runs to its end.
        if (stopwatch.RealSeconds() > kPatienceSeconds) throw TimeoutError("what it waits for never came");
        longest = std::max(longest, SecondsOnce(step));
    }
    return longest;
}

double SecondsOf(const std::function<void()>& work, int runs) {
    return WarmMedianOf(runs, [&] { return SecondsOnce(work); });
}

double RatioOf(const std::function<void()>& work, const std::function<void()>& baseline, int runs) {
    // Each sample is a ratio of its own, so a slow spell that covers both cancels out: 4 ms over 2
    // ms and 8 ms over 4 ms both give 2.
    return WarmMedianOf(runs, [&] { return SecondsOnce(work) / SecondsOnce(baseline); });
}

double QuietestRatioOf(const std::function<double()>& seconds, const std::function<double()>& baseline,
                       int turns) {
    double least = seconds();
    double leastOfBaseline = baseline();
    for (int turn = 1; turn < turns; ++turn) {
        least = std::min(least, seconds());
        leastOfBaseline = std::min(leastOfBaseline, baseline());
    }
    // The two may come from different turns: 6, 4, 5 over 2, 3, 2 gives 4 / 2 = 2.
    return least / leastOfBaseline;
}

}  // namespace Engine::Testing
