/*
 * Score totals are added up in 64 bits and clamped to `int` only at the end.
 */
#include "matching/protocol/Messages.h"

#include <algorithm>
#include <limits>

namespace MatchingPlay {
namespace {

std::int64_t Sum(const std::vector<PlayerResult>& records, int PerformanceResult::* score) {
    std::int64_t sum = 0;
    for (const PlayerResult& record : records) sum += record.Result.*score;
    return sum;
}

}  // namespace

int Saturated(std::int64_t sum) {
    using Limits = std::numeric_limits<int>;
    // Two scores of 2,000,000,000 give 2,147,483,647 instead of overflowing.
    return static_cast<int>(std::clamp<std::int64_t>(sum, Limits::min(), Limits::max()));
}

int PerformanceResult::TotalScore() const {
    return Saturated(std::int64_t{BaseScore} + BonusScore);
}

int MultiPlayResult::TotalScore() const {
    // Clamping comes after both sums: 3,000,000,000 base and -1,000,000,000 bonus give
    // 2,000,000,000, while adding the two clamped totals would give 1,147,483,647.
    return Saturated(Sum(Records, &PerformanceResult::BaseScore) +
                     Sum(Records, &PerformanceResult::BonusScore));
}

int MultiPlayResult::TotalBaseScore() const {
    return Saturated(Sum(Records, &PerformanceResult::BaseScore));
}

int MultiPlayResult::TotalBonusScore() const {
    return Saturated(Sum(Records, &PerformanceResult::BonusScore));
}

}  // namespace MatchingPlay
