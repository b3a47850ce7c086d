#pragma once

#include <string>
#include <vector>

#include "core/chart/JudgedPlayPoint.h"
#include "core/chart/PlayResult.h"
#include "core/model/Record.h"
#include "core/util/SerializableGuid.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// One finished play.
struct PlayStageRecord {
    SerializableGuid Session;
    std::string Fumen;
    int Music = 0;
    PlayResult Result;
    Engine::DateTime PlayDate;
    std::vector<JudgedPlayPoint> Judgements;
};

}  // namespace Zentile
