#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "play/chart/IFumenSequence.h"

namespace Zentile {

/// A chart's notes in time order, so that a frame finds those that are due without looking at the others.
class NoteSchedule {
public:
    NoteSchedule() = default;
    explicit NoteSchedule(const IFumenSequence& sequence);

    /// Takes the notes anew if the chart has been edited since, and tells whether it had been.
    bool Follow(const IFumenSequence& sequence);

    /// The notes that start from `first` to `last`, in ms and both included. Those of one time keep the
    /// chart's order.
    std::span<const INote> Between(std::int64_t first, std::int64_t last) const;
    /// The notes that start together next after a position in ms.
    std::span<const INote> NextAfter(std::int64_t position) const;

    bool Contains(const INote& note) const;

private:
    std::vector<INote> _asListed;
    std::vector<INote> _byTime;
};

}  // namespace Zentile
