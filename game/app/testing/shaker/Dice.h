#pragma once

#include <numeric>
#include <random>
#include <span>

namespace Zentile::Shaker {

/// The random decisions of one seed.
class Dice {
public:
    explicit Dice(unsigned seed) : _engine(seed) {}

    /// A number that is at least `low`, and less than `high`.
    double Between(double low, double high) { return low + (high - low) * (_engine() / 0x1p32); }
    std::size_t Below(std::size_t limit) { return _engine() % limit; }
    bool Chance(double probability) { return Between(0, 1) < probability; }

    template <class Range>
    const auto& OneOf(const Range& choices) {
        return choices[Below(std::size(choices))];
    }

    /// One of the choices, each as likely as `weightOf` says. There must be at least one.
    template <class Range, class WeightOf>
    const auto& OneOf(const Range& choices, WeightOf weightOf) {
        std::vector<double> limits;
        for (const auto& choice : choices) limits.push_back(std::invoke(weightOf, choice));
        std::partial_sum(limits.begin(), limits.end(), limits.begin());
        const auto chosen = std::upper_bound(limits.begin(), limits.end() - 1, Between(0, limits.back()));
        return choices[chosen - limits.begin()];
    }

private:
    std::mt19937 _engine;
};

}  // namespace Zentile::Shaker
