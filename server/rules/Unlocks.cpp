/*
 * Answers from the player's won charts and packs alone, and changes nothing. A win is looked up by
 * the id that OfficialChartId makes of song and difficulty, a purchase through the songs of the
 * packs owned, and MayPlay chooses between them by mode.
 */
#include "server/rules/Unlocks.h"

#include "server/Search.h"

namespace Server::Unlocks {

bool HasWon(const Player& player, int song, ChartKind difficulty) {
    return player.wonCharts.contains(OfficialChartId(song, difficulty));
}

bool HasWonAny(const Player& player, int song) {
    return std::ranges::any_of(kDifficulties, [&](ChartKind kind) { return HasWon(player, song, kind); });
}

bool HasBought(const Master& master, const Player& player, int song) {
    return std::ranges::any_of(master.packs, [&](const Pack& pack) {
        return player.packs.contains(pack.id) && Contains(pack.songs, song);
    });
}

bool HasSong(const Master& master, const Player& player, int song) {
    return HasWonAny(player, song) || HasBought(master, player, song);
}

bool IsOnOffer(const Master& master, const Chart& chart) {
    // A song that the master data lacks counts as not on offer.
    const Song* song = FindById(master.songs, chart.song);
    return chart.kind != ChartKind::EditBase && song && !song->isHidden;
}

bool MayPlay(const Master& master, const Player& player, const Chart& chart, PlayMode mode) {
    if (chart.kind == ChartKind::EditBase) return false;
    switch (mode) {
        case PlayMode::Arcade:
            // With one difficulty of a song won, its other official charts stay shut, while its
            // Lab charts open.
            return chart.IsOfficial() ? HasWon(player, chart.song, chart.kind)
                                      : HasWonAny(player, chart.song);
        case PlayMode::Unlimited: return HasBought(master, player, chart.song);
        case PlayMode::Tutorial: return chart.song == master.tutorialSong;
    }
    return false;
}

}  // namespace Server::Unlocks
