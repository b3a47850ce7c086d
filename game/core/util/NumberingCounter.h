#pragma once

#include <limits>
#include <optional>

namespace Zentile {

/// Hands out the ids of a chart's notes, from 0 upwards.
class NumberingCounter {
public:
    NumberingCounter() = default;
    /// Goes on after the id `latest`.
    explicit NumberingCounter(int latest) : _counter(latest) {}

    /// The id that was handed out last; none before the first.
    std::optional<int> Latest() const { return _counter < 0 ? std::nullopt : std::optional(_counter); }

    /// Hands out the next id; none when the ids have run out.
    std::optional<int> Next() {
        if (_counter == std::numeric_limits<int>::max()) return std::nullopt;
        return ++_counter;
    }

private:
    int _counter = -1;
};

}  // namespace Zentile
