/*
 * Numbers the genres from 1 for Pops to 7 for Original.
 */
#pragma once

namespace Zentile {

// A genre inserted midway would renumber those after it.
enum class GenreCategory { Pops = 1, Anime, Game, Classic, Vocaloid, Toho, Original };

}  // namespace Zentile
