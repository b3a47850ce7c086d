#pragma once

#include <span>

#include "engine/base/EnumNames.h"

namespace MatchingPlay {

/// The grade that the shared bonus of a match has reached.
enum class BonusRarity { First = 0, Second, Third, Fourth, Fifth, Sixth };

inline std::span<const Engine::EnumName<BonusRarity>> NamesOf(BonusRarity) {
    using enum BonusRarity;
    static constexpr Engine::EnumName<BonusRarity> kNames[] = {{First, "First"}, {Second, "Second"},
                                                               {Third, "Third"}, {Fourth, "Fourth"},
                                                               {Fifth, "Fifth"}, {Sixth, "Sixth"}};
    return kNames;
}

}  // namespace MatchingPlay
