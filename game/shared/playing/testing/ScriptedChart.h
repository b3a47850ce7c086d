#pragma once

#include "core/model/FumenSpecification.h"
#include "play/chart/FumenData.h"
#include "server/testing/TestService.h"

namespace Zentile::Testing {

/// The record of an official chart, for which the service now gives these notes. The game fetches a chart
/// once, so each serves for one set of notes.
Record<FumenSpecification> ScriptedChart(Server::Testing::TestService& service, int song,
                                         PlayDifficulty difficulty, const FumenData& notes);

}  // namespace Zentile::Testing
