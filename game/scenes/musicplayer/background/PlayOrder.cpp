/*
 * Keeps the playlist's places in a list that is either plain or shuffled; `current` is a place in
 * the playlist, so rearranging the list never changes which track is current.
 */
#include "scenes/musicplayer/background/PlayOrder.h"

#include <algorithm>
#include <numeric>

namespace Zentile::Background {

void PlayOrder::Reset(int trackCount) {
    current.reset();
    _tracks.resize(trackCount);
    Arrange();
}

void PlayOrder::SetShuffled(bool isShuffled) {
    _isShuffled = isShuffled;
    Arrange();
}

int PlayOrder::CurrentPosition() const {
    return current ? PositionOf(*current) : -1;
}

void PlayOrder::LeadWith(int track) {
    if (_isShuffled) std::rotate(_tracks.begin(), _tracks.begin() + PositionOf(track), _tracks.end());
}

std::optional<int> PlayOrder::Beside(int track, int steps) const {
    const int count = static_cast<int>(_tracks.size());
    const int position = PositionOf(track) + steps;
    if (repeat == RepeatMode::Off && (position < 0 || position >= count)) return std::nullopt;
    // The remainder of a negative number is negative in C++, hence the added count: with three
    // tracks, position -1 gives (-1 + 3) % 3 = 2, the last.
    return _tracks[(position % count + count) % count];
}

int PlayOrder::PositionOf(int track) const {
    return static_cast<int>(std::ranges::find(_tracks, track) - _tracks.begin());
}

void PlayOrder::Arrange() {
    // Starting from the plain order also undoes an earlier shuffle.
    std::iota(_tracks.begin(), _tracks.end(), 0);
    if (!_isShuffled) return;
    std::ranges::shuffle(_tracks, _random);
    if (current) LeadWith(*current);
}

}  // namespace Zentile::Background
