#pragma once

#include "server/state/Player.h"

/// What is open to a player: an official chart that was won in the lottery is in the arcade mode, a song of
/// one of their packs in the unlimited mode.
namespace Server::Unlocks {

bool HasWon(const Player& player, int song, ChartKind difficulty);
bool HasWonAny(const Player& player, int song);
bool HasBought(const Master& master, const Player& player, int song);
/// Whether the player has the song in either way, won or bought.
bool HasSong(const Master& master, const Player& player, int song);

/// A chart of the Lab is open with any chart of its song.
bool MayPlay(const Master& master, const Player& player, const Chart& chart, PlayMode mode);

/// Whether a chart may be offered to a player who has not unlocked it: not an editor's template, which costs
/// no stamina, nor a chart of a hidden song.
bool IsOnOffer(const Master& master, const Chart& chart);

}  // namespace Server::Unlocks
