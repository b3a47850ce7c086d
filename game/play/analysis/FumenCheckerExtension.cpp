/*
 * Classifies a chart by whether its notes leave enough time on each panel and whether two fingers
 * or two hands can reach what it asks for. Spacing is judged lane by lane through `IsTooClose`,
 * which the overlap walk and the conflict searches share. Reach is judged moment by moment: the
 * lanes of a moment become a bit set, which `IsOutOfReach` searches recursively. `GetAttribute`
 * combines the two.
 */
#include "play/analysis/FumenCheckerExtension.h"

#include <algorithm>
#include <cstdint>
#include <set>

#include "play/analysis/Moment.h"

namespace Zentile::FumenCheckerExtension {
namespace {

constexpr std::size_t kLeastNotes = 50;
constexpr int kHands = 2;

/// Bit n stands for lane n.
using LaneSet = std::uint16_t;

constexpr LaneSet Lanes(std::initializer_list<int> lanes) {
    LaneSet set = 0;
    for (const int lane : lanes) set |= 1 << lane;
    return set;
}

/// For each lane, the lanes that are too far from it for the same hand.
constexpr std::array<LaneSet, kLaneCount> kInvalidPanelPatterns = {
    Lanes({3, 7, 10, 11, 12, 13, 14, 15}),
    Lanes({11, 12, 13, 14, 15}),
    Lanes({8, 12, 13, 14, 15}),
    Lanes({0, 4, 8, 9, 12, 13, 14, 15}),
    Lanes({3, 7, 11, 14, 15}),
    Lanes({15}),
    Lanes({12}),
    Lanes({0, 4, 8, 12, 13}),
    Lanes({2, 3, 7, 11, 15}),
    Lanes({3}),
    Lanes({0}),
    Lanes({0, 1, 4, 8, 12}),
    Lanes({0, 1, 2, 3, 6, 7, 11, 15}),
    Lanes({0, 1, 2, 3, 7}),
    Lanes({0, 1, 2, 3, 4}),
    Lanes({0, 1, 2, 3, 4, 5, 8, 12}),
};

/// Shapes that two hands cannot reach although no three of their lanes are all too far from each other.
constexpr LaneSet kExceptionPatterns[] = {
    Lanes({1, 4, 7, 10, 12}), Lanes({1, 3, 4, 10, 13}), Lanes({1, 4, 7, 10, 13}),  Lanes({1, 6, 8, 13, 15}),
    Lanes({0, 6, 8, 11, 13}), Lanes({1, 6, 8, 11, 13}), Lanes({3, 5, 8, 11, 14}),  Lanes({2, 5, 11, 12, 14}),
    Lanes({2, 5, 8, 11, 14}), Lanes({0, 2, 7, 9, 14}),  Lanes({2, 4, 7, 9, 15}),   Lanes({2, 4, 7, 9, 14}),
    Lanes({0, 2, 7, 9, 15}),  Lanes({0, 6, 8, 13, 15}), Lanes({3, 5, 11, 12, 14}), Lanes({1, 3, 4, 10, 12}),
};

/// Gives one hand to each lane in turn and asks the other hands for what that one cannot reach.
bool IsOutOfReach(LaneSet pattern, int hands) {
    // With no hand left, any lane that remains is out of reach.
    if (hands <= 0) return pattern != 0;
    const auto isContained = [&](LaneSet shape) { return (pattern & shape) == shape; };
    // The exceptions describe two hands, so they are tried only at that depth. A larger pattern
    // that contains one of them fails too.
    if (hands == kHands && std::ranges::any_of(kExceptionPatterns, isContained)) return true;
    // The search succeeds when it finds one more lane than there are hands, all too far from each
    // other. For lanes 0, 3 and 15, lane 0 leaves 3 and 15, lane 3 then leaves 15, and no hand
    // remains for it. For 0 and 3 alone, nothing is left after the second hand.
    for (int lane = 0; lane < kLaneCount; ++lane) {
        if (isContained(1 << lane) && IsOutOfReach(pattern & kInvalidPanelPatterns[lane], hands - 1))
            return true;
    }
    return false;
}

/// Compares in 64 bits, since a chart's times may lie at the very ends of their range.
bool BeginsTooSoon(Sector start, Sector afterEnd) {
    // A gap of 310 is enough and one of 309 is not. A start before the other's end gives a
    // negative gap, which is too soon as well.
    return std::int64_t{start.Value()} - afterEnd.Value() < judgePointInterval.Value();
}

bool IsTooClose(const INote& note, Sector start, Sector stop) {
    // The later start is measured against the earlier note's end. For a hold from 1000 to 2000 and
    // a tap at 2200, the gap is 200, too close.
    return note.Position > start ? BeginsTooSoon(note.Position, stop) : BeginsTooSoon(start, note.End());
}

bool Overlap(const INote& first, const INote& second) {
    return IsTooClose(first, second.Position, second.End());
}

template <class Note>
std::vector<INote> SortedOnLane(std::span<const Note> notes, Lane lane) {
    std::vector<INote> onLane;
    std::ranges::copy_if(notes, std::back_inserter(onLane),
                         [&](const Note& note) { return note.Lane == lane; });
    std::ranges::stable_sort(onLane, {}, &INote::Position);
    return onLane;
}

}  // namespace

FumenAttribute GetAttribute(const IFumenSequence& fumen) {
    if (fumen.Notes().size() < kLeastNotes || ContainsOverlaps(fumen)) return FumenAttribute::InvalidPattern;
    // Asking for thumbs first hides no unreachable shape, since two hands can always take two
    // panels.
    if (IsThumbsPattern(fumen)) return FumenAttribute::ThumbPattern;
    return ContainsInvalidPatterns(fumen, kHands) ? FumenAttribute::InvalidPattern
                                                  : FumenAttribute::TechnicalPattern;
}

Engine::Generator<std::pair<INote, INote>> GetOverlaps(const IFumenSequence& fumen) {
    for (const Lane lane : kAllLanes) {
        const std::vector<INote> taps = SortedOnLane(fumen.ShortNotes(), lane);
        const std::vector<INote> holds = SortedOnLane(fumen.LongNotes(), lane);
        const std::span<const INote> kinds[] = {taps, holds};
        for (const std::span<const INote> notes : kinds) {
            // Neighbours are enough to tell whether there is any overlap: if a note comes too
            // close to a later one, the note right after it starts no later and is too close as
            // well. Pairs further apart are not listed.
            for (std::size_t i = 1; i < notes.size(); ++i) {
                if (Overlap(notes[i - 1], notes[i])) co_yield {notes[i - 1], notes[i]};
            }
        }
        // One hold can cover many taps, so here every pair is compared.
        for (const INote& tap : taps) {
            for (const INote& hold : holds) {
                if (Overlap(tap, hold)) co_yield {tap, hold};
            }
        }
    }
}

bool ContainsOverlaps(const IFumenSequence& fumen) {
    // The walk stops at the first pair, so a heaped chart costs little here.
    auto overlaps = GetOverlaps(fumen);
    return overlaps.begin() != overlaps.end();
}

bool IsThumbsPattern(const IFumenSequence& fumen) {
    return std::ranges::all_of(MomentsOf(fumen, HeldPanels::Counted),
                               [](const Moment& moment) { return std::ssize(moment.lanes) <= kHands; });
}

bool ContainsInvalidPatterns(const IFumenSequence& fumen, int inputCapacity) {
    return std::ranges::any_of(MomentsOf(fumen, HeldPanels::Counted), [&](const Moment& moment) {
        // Each hand can take one panel, so a moment with no more panels than hands needs no
        // search.
        return std::ssize(moment.lanes) > inputCapacity &&
               ContainsInvalidPatterns(moment.lanes, inputCapacity);
    });
}

bool ContainsInvalidPatterns(std::span<const Lane> pattern, int inputCapacity) {
    LaneSet set = 0;
    for (const Lane lane : pattern) set |= 1 << LaneEnumExtend::Index(lane);
    return IsOutOfReach(set, inputCapacity);
}

std::vector<INote> ExtractConflicts(std::span<const INote> notes, Sector timing, Lane lane) {
    // A tap is treated as a hold that ends where it starts.
    return ExtractConflicts(notes, timing, timing, lane);
}

std::vector<INote> ExtractConflicts(std::span<const INote> notes, Sector start, Sector stop, Lane lane) {
    std::vector<INote> conflicts;
    std::ranges::copy_if(notes, std::back_inserter(conflicts), [&](const INote& note) {
        return note.Lane == lane && IsTooClose(note, start, stop);
    });
    return conflicts;
}

std::vector<INote> ExtractConflicts(const IFumenSequence& sequence) {
    std::vector<INote> conflicts;
    std::set<int> reported;
    for (const INote& note : sequence.Notes()) {
        // A note already marked for removal must not condemn others. With taps at 0, 200 and 400
        // on one lane, the first marks the second; the second is skipped, so the third stays, 400
        // away from the first.
        if (reported.contains(note.Identifier)) continue;
        for (const INote& other : ExtractConflicts(sequence.Notes(), note.Position, note.End(), note.Lane)) {
            // A note always conflicts with itself, hence the check of the identifier; the set
            // keeps a note from being listed twice.
            if (other.Identifier != note.Identifier && reported.insert(other.Identifier).second) {
                conflicts.push_back(other);
            }
        }
    }
    return conflicts;
}

}  // namespace Zentile::FumenCheckerExtension
