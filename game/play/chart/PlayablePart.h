#pragma once

#include "play/chart/FumenData.h"

namespace Zentile {

/// Whether the note lies between a chart's beginning and its end. Nobody can play one that does not, yet it
/// would cost every player the full combo, and the server takes no chart with one.
inline bool IsPlayable(const INote& note, Sector chartEnd) {
    return note.Position >= Sector::Zero && note.End() <= chartEnd;
}

/// The chart without the notes that nobody can play.
FumenData PlayablePart(const IFumenSequence& chart);

}  // namespace Zentile
