#pragma once

#include <span>
#include <vector>

#include "play/chart/IFumenSequence.h"

namespace Zentile {

/// One beat: from a beat line to the next.
struct RhythmSection {
    Sector StartPosition;
    Sector StopPosition;
    /// The bar that the beat lies in, counted from 0.
    int Index = 0;
    /// Whether the beat starts on a bar line.
    bool IsFirst = false;

    Sector Duration() const { return StopPosition - StartPosition; }

    bool operator==(const RhythmSection&) const = default;
};

namespace RhythmSecionSupport {

/// The beats up to `duration`, in time order. One that does not start between two bar lines is left out.
std::vector<RhythmSection> Quarry(std::span<const MusicalSign> signatures, Sector duration);

/// The grid that cuts each section into `division` steps, closed by the last section's stop. Empty for 0
/// steps.
std::vector<Sector> ExtractSignaturePoints(std::span<const RhythmSection> sections, int division);

/// How much of its beat has passed at a position in ms, from 0 to 1; 0 outside the sections, which are in
/// time order. A beat line belongs to the beat that it ends.
double BeatPosition(std::span<const RhythmSection> sections, std::int64_t position);

}  // namespace RhythmSecionSupport
}  // namespace Zentile
