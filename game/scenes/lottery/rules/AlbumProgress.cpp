/*
 * Works out from the flags on the songs what an album still has to give, and from that its
 * progress and the draws on offer. ChartsLeft is the base of both, so they agree on what is won.
 * Nothing is kept between calls: the records are asked anew each time.
 */
#include "scenes/lottery/rules/AlbumProgress.h"

#include "records/songs/MusicRecords.h"

namespace Zentile::Lottery {

using namespace Engine;

namespace {

constexpr PlayDifficulty kDifficulties[] = {PlayDifficulty::Basic, PlayDifficulty::Advance,
                                            PlayDifficulty::Extreme};

}  // namespace

bool IsWon(const Music& song, PlayDifficulty difficulty) {
    return EnumExtend::Contains(song.FumenAccessibility[difficulty], ContentAccessibility::GachaUnlock);
}

std::vector<Chart> ChartsLeft(const GachaSpecification& album) {
    std::vector<Chart> left;
    for (const Record<Music>& song : MusicRecords::GetAll(album.MusicList)) {
        for (const PlayDifficulty difficulty : kDifficulties) {
            if (!IsWon(*song, difficulty)) left.emplace_back(song, difficulty);
        }
    }
    return left;
}

std::vector<Chart> WonAmong(const std::vector<Chart>& charts) {
    std::vector<Chart> won;
    for (const auto& [formerSong, difficulty] : charts) {
        // The chart given may hold the song as it was before the draw, so its flags are read from
        // a fresh record. A song that the records no longer have is dropped.
        const Record<Music> song = MusicRecords::Get(formerSong->Identifier);
        if (song && IsWon(*song, difficulty)) won.emplace_back(song, difficulty);
    }
    return won;
}

AlbumProgress AlbumProgress::Of(const GachaSpecification& album) {
    // Seven known songs make a capacity of 21. With one chart left, 20 are acquired.
    const int capacity =
        static_cast<int>(MusicRecords::GetAll(album.MusicList).size() * std::size(kDifficulties));
    return {.acquired = capacity - static_cast<int>(ChartsLeft(album).size()), .capacity = capacity};
}

bool IsOffered(const GachaSpecification& album, GachaType type, int pickupTickets) {
    const std::size_t left = ChartsLeft(album).size();
    switch (type) {
        case GachaType::One: return album.SingleExecutable == Accessibility::Playable && left > 0;
        case GachaType::Ten: return album.DecupleExecutable == Accessibility::Playable && left >= 10;
        case GachaType::Pickup: return pickupTickets > 0 && left > 0;
    }
    return false;
}

}  // namespace Zentile::Lottery
