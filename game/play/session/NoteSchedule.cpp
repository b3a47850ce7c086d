/*
 * Finds notes by time in a sorted copy of the chart's list, while a second copy in listed order
 * serves to notice edits. The spans handed out point into the sorted copy, so none may be kept
 * past a `Follow` that returns true.
 */
#include "play/session/NoteSchedule.h"

#include <algorithm>

namespace Zentile {
namespace {

std::int64_t TimeOf(const INote& note) {
    return note.Position.MillisecondTime();
}

}  // namespace

NoteSchedule::NoteSchedule(const IFumenSequence& sequence)
    : _asListed(sequence.Notes().begin(), sequence.Notes().end()), _byTime(_asListed) {
    std::ranges::stable_sort(_byTime, {}, &INote::Position);
}

bool NoteSchedule::Follow(const IFumenSequence& sequence) {
    if (!sequence.IsEditable() || std::ranges::equal(sequence.Notes(), _asListed)) return false;
    *this = NoteSchedule(sequence);
    return true;
}

std::span<const INote> NoteSchedule::Between(std::int64_t first, std::int64_t last) const {
    const auto begin = std::ranges::lower_bound(_byTime, first, {}, TimeOf);
    // Searching on from `begin` also gives an empty span when `last` lies before `first`.
    return {begin, std::ranges::upper_bound(begin, _byTime.end(), last, {}, TimeOf)};
}

std::span<const INote> NoteSchedule::NextAfter(std::int64_t position) const {
    const auto begin = std::ranges::upper_bound(_byTime, position, {}, TimeOf);
    if (begin == _byTime.end()) return {};
    return {begin, std::ranges::upper_bound(begin, _byTime.end(), begin->Position, {}, &INote::Position)};
}

bool NoteSchedule::Contains(const INote& note) const {
    return std::ranges::count(Between(TimeOf(note), TimeOf(note)), note) > 0;
}

}  // namespace Zentile
