#pragma once

#include <string>

#include "core/model/Record.h"

namespace Zentile {

/// A band of levels within which players are matched at random.
struct RandomMatchingMethod {
    int Identifier = 0;  ///< 1 to 4: its slot in the matching selection.
    std::string Title;
    int ConsumedStamina = 0;
};

}  // namespace Zentile
