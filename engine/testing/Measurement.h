#pragma once

#include <functional>
#include <string_view>

namespace Engine::Testing {

/// One line of `./bench`. Define it as a constant in a `bench/` folder:
///
///     const Measurement read{"chart.read", "ms", [] { return 1000 * SecondsOf([&] { Read(text); }); }};
class Measurement {
public:
    Measurement(std::string_view name, std::string_view unit, std::function<double()> measure);

    /// Takes and prints those whose names begin with `prefix`. One that throws or hangs ends the program with
    /// a message.
    static void RunAll(std::string_view prefix);
};

/// The duration of one run, for work that cannot be repeated as it is.
double SecondsOnce(const std::function<void()>& work);

/// The longest duration of `step`, which runs again and again until the condition holds. Throws when it does
/// not within two minutes.
double LongestUntil(const std::function<bool()>& condition, const std::function<void()>& step);

/// The median duration of `work` over `runs` runs, after one to warm up.
double SecondsOf(const std::function<void()>& work, int runs = 21);

/// The median of the durations of `work` over those of `baseline`. They take turns, so both meet the same
/// machine.
double RatioOf(const std::function<void()>& work, const std::function<void()>& baseline, int runs = 21);

/// The median of that many results of `sample`, for work that times itself. No run is left out to warm up.
double MedianOf(int runs, const std::function<double()>& sample);

/// The least result of `seconds` over the least of `baseline`, for work that must be set up anew in each turn
/// and so times itself. They take turns, and the quietest turn of each counts.
double QuietestRatioOf(const std::function<double()>& seconds, const std::function<double()>& baseline,
                       int turns);

}  // namespace Engine::Testing
