#pragma once

#include <utility>
#include <vector>

#include "core/model/Music.h"
#include "core/model/store/GachaSpecification.h"

namespace Zentile::Lottery {

/// What the lottery gives: one difficulty of a song.
using Chart = std::pair<Record<Music>, PlayDifficulty>;

/// Whether the player has won that chart in the lottery. One that came with a pack does not count.
bool IsWon(const Music& song, PlayDifficulty difficulty);

/// The charts of the album that have not been won, by song in its order and then by difficulty.
std::vector<Chart> ChartsLeft(const GachaSpecification& album);

/// Those of the charts that have been won by now, with their songs as the records have them now.
std::vector<Chart> WonAmong(const std::vector<Chart>& charts);

/// How much of an album has been won, in charts. Songs that the records lack do not count.
struct AlbumProgress {
    static AlbumProgress Of(const GachaSpecification& album);

    int acquired = 0;
    int capacity = 0;

    /// An album without songs is complete, though at 0 percent.
    bool IsComplete() const { return acquired >= capacity; }
    float Percent() const {
        return capacity < 1 ? 0 : static_cast<float>(acquired) * 100 / static_cast<float>(capacity);
    }
};

/// Whether that draw is offered now to a player with so many pick-up tickets. The draw of ten needs ten
/// charts left to win.
bool IsOffered(const GachaSpecification& album, GachaType type, int pickupTickets);

}  // namespace Zentile::Lottery
