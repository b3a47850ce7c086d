#pragma once

namespace Zentile {

/// The editor's grid. Each value is the number of equal steps into which it cuts a beat.
enum class RhythmDivision { None = 0, One = 1, Half = 2, Third = 3, Quarter = 4, Sixth = 6, Eighth = 8 };

}  // namespace Zentile
