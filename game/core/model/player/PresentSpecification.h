#pragma once

#include <string>

#include "core/model/Record.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// A present in the present box, or in its history.
struct PresentSpecification {
    int Identifier = 0;
    std::string Title;
    std::string Description;
    int ItemId = 0;
    int Count = 0;
    /// Until when the present can be received; in the history, when it was received.
    Engine::DateTime LimitDate;
};

}  // namespace Zentile
