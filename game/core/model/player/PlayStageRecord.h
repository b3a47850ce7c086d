#pragma once

#include <string>

#include "core/chart/JudgedPlayPoint.h"
#include "core/chart/PlayResult.h"
#include "core/model/Record.h"
#include "core/util/LazyList.h"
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
    /// The judged points. Those of a stored play are read from its file on demand.
    LazyList<JudgedPlayPoint> Judgements;
};

}  // namespace Zentile
