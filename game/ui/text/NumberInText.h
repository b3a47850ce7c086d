#pragma once

#include "engine/base/Strings.h"

namespace Zentile {

/// The whole number that a label reads; 0 when it reads anything else.
inline int NumberInText(std::string_view text) {
    return Engine::ParseNumber<int>(text).value_or(0);
}

}  // namespace Zentile
