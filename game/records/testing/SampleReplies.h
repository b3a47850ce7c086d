#pragma once

#include <string>

#include "core/model/player/PlayStageRecord.h"
#include "net/testing/ScriptedServer.h"

namespace Zentile::Testing {

/// The GUID that ends in that number.
std::string SampleGuid(int number);

/// A play of song 1 on the chart `SampleGuid(fumen)`, with that many judged points.
PlayStageRecord SamplePlay(int session, int fumen = 11, int score = 800'000, int points = 3);

/// Gives the server an answer with a little data to every command of every cache's `Reset`.
///
/// Song 1 is playable, 2 hidden, 3 locked. Song 1 has the charts 10 (`EditBase`), 11 and 12; the player has
/// bookmarked its chart 19 from the Lab, and has played once, in session 100.
void AnswerAllRefreshes(Net::Testing::ScriptedServer& server);

/// Makes these the plays that the server holds.
void AnswerPlays(Net::Testing::ScriptedServer& server, std::vector<PlayStageRecord> plays);

}  // namespace Zentile::Testing
