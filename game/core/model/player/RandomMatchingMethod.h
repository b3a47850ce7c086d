#pragma once

#include <string>

#include "core/model/Record.h"

namespace Zentile {

/// A band of levels within which players are matched at random.
struct RandomMatchingMethod {
    int Identifier = 0;  ///< The band's id, 1 to 4, which is its slot in the matching selection.
    std::string Title;
    int ConsumedStamina = 0;
};

}  // namespace Zentile
