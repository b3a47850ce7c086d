#pragma once

#include <fmt/core.h>

#include <climits>
#include <random>
#include <string>

namespace Zentile {

/// Chart text that can be read but makes no sense: unsorted, crowded, and with numbers at the ends of their
/// range.
inline std::string HostileChartText(unsigned seed) {
    static constexpr int kNumbers[] = {INT_MIN, INT_MIN + 1, -300, -1,          0,      1,
                                       150,     300,         600,  INT_MAX - 1, INT_MAX};
    static constexpr const char* kTags[] = {"LONG", "LONG", "HAKU", "MEASURE", "TEMPO", "END"};
    std::mt19937 random(seed);
    const auto pick = [&](const auto& choices) { return choices[random() % std::size(choices)]; };
    std::string text;
    for (int line = 0; line < 20; ++line) {
        const int parameter = random() % 2 ? pick(kNumbers) : static_cast<int>(random());
        text += fmt::format("{},{},{}\n", pick(kNumbers), pick(kTags), parameter);
        text += fmt::format("{},PLAY,{}\n", pick(kNumbers), random() % 16);
    }
    return text;
}

}  // namespace Zentile
