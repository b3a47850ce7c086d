#pragma once

#include <span>
#include <utility>
#include <vector>

#include "core/model/FumenSpecification.h"
#include "engine/base/Generator.h"
#include "play/chart/IFumenSequence.h"

/// Tells whether a chart that a player made can be played, and with what.
namespace Zentile::FumenCheckerExtension {

/// The least time between two notes on one panel.
inline constexpr Sector judgePointInterval{310};

/// The chart's class: `InvalidPattern` with an overlap or fewer than 50 notes; else `ThumbPattern` when two
/// fingers can play it; else `TechnicalPattern` when two hands can; else `InvalidPattern`.
FumenAttribute GetAttribute(const IFumenSequence& fumen);

/// The pairs of notes that come too close on one panel, lane by lane: neighbouring taps, neighbouring holds,
/// then each tap with each hold. They come on demand, since heaped notes make millions; the chart must
/// outlive the walk.
Engine::Generator<std::pair<INote, INote>> GetOverlaps(const IFumenSequence& fumen);
bool ContainsOverlaps(const IFumenSequence& fumen);

/// Whether no moment of the chart asks for more than two panels, those being held included.
bool IsThumbsPattern(const IFumenSequence& fumen);

/// Whether some moment of the chart asks for panels that `inputCapacity` hands cannot reach at once.
bool ContainsInvalidPatterns(const IFumenSequence& fumen, int inputCapacity);
/// Whether `inputCapacity` hands cannot reach these panels at once. Throws `MissingKeyError` for a lane that
/// is no panel.
bool ContainsInvalidPatterns(std::span<const Lane> pattern, int inputCapacity);

/// The notes that a new tap would come too close to.
std::vector<INote> ExtractConflicts(std::span<const INote> notes, Sector timing, Lane lane);
/// The notes that a new hold would come too close to.
std::vector<INote> ExtractConflicts(std::span<const INote> notes, Sector start, Sector stop, Lane lane);
/// The notes to take out so that none of the rest are too close; of two, the one listed first stays.
std::vector<INote> ExtractConflicts(const IFumenSequence& sequence);

}  // namespace Zentile::FumenCheckerExtension
