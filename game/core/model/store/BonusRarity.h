#pragma once

namespace MatchingPlay {

/// The grade that the shared bonus of a match has reached.
enum class BonusRarity { First = 0, Second, Third, Fourth, Fifth, Sixth };

}  // namespace MatchingPlay
