#pragma once

#include "core/model/Record.h"
#include "core/model/player/RandomMatchingMethod.h"
#include "engine/task/Task.h"

namespace Zentile {

/// The level bands in which a random match can be sought. A record cache without a component.
class RandomMatchingRecords {
public:
    static const RecordList<RandomMatchingMethod>& Elements();

    static Engine::Task<bool> Reset();
};

}  // namespace Zentile
