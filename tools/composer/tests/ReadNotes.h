/*
 * Parses the text of a chart into notes for tests, and fails the running test when a hold's arrow
 * is missing or leaves the board.
 */
#pragma once

#include <gtest/gtest.h>

#include <array>
#include <sstream>
#include <string>
#include <vector>

namespace Composer {

struct ReadNote {
    int start, end, panel;
    std::vector<int> arrow;
};

/// Reads the notes of a chart text as the game does, with nothing of the writer's.
inline std::vector<ReadNote> ReadNotes(const std::string& text) {
    std::vector<ReadNote> notes;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        const int tick = std::stoi(line), value = std::stoi(line.substr(18));
        if (line.substr(9, 4) == "PLAY") notes.push_back({tick, tick, value});
        if (line.substr(9, 4) != "LONG") continue;
        // From the low end the value holds 4 bits of panel, 2 of direction, 2 of distance and then
        // the length. 15540 is 60 ticks on panel 4 with an arrow 2 to the right, over panels 5 and
        // 6.
        ReadNote& hold = notes.emplace_back(ReadNote{tick, tick + (value >> 8), value & 15});
        for (int distance = 1; distance <= (value >> 6 & 3); ++distance) {
            const int x = hold.panel % 4 + distance * std::array{0, 0, -1, 1}[value >> 4 & 3];
            const int y = hold.panel / 4 + distance * std::array{-1, 1, 0, 0}[value >> 4 & 3];
            EXPECT_TRUE(x >= 0 && x < 4 && y >= 0 && y < 4) << "an arrow leaves the panels: " << line;
            hold.arrow.push_back(y * 4 + x);
        }
        EXPECT_FALSE(hold.arrow.empty()) << line;
    }
    return notes;
}

}  // namespace Composer
