#pragma once

#include "composer/chart/Board.h"

namespace Composer {

/// The text that the game reads a chart from: the song's tempos, bar lines, beat lines and end, and the
/// notes.
std::string ChartText(const Score& song, std::span<const ChartNote> notes);

}  // namespace Composer
