#pragma once

#include "core/model/Music.h"
#include "core/model/player/PlayResultAchievement.h"
#include "engine/object/Object.h"
#include "engine/stream/Stream.h"

/// What the rows of songs and charts show alike in both selection scenes. A row may lack any of the marks.
namespace Zentile::RowMarks {

/// Shows the player's best rank and full combo, or that there is no play.
void ShowBest(Engine::Object& row, const std::optional<PlayResultAchievement>& best);

/// Runs the row's marquee while its song is the one that `chosen` emitted last, for as long as the row lives.
void ScrollWhileChosen(Engine::Object& row, const Record<Music>& song,
                       const Engine::Stream<Record<Music>>& chosen);

}  // namespace Zentile::RowMarks
