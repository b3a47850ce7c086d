#pragma once

#include "engine/base/Strings.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// The whole number that a label shows for that key; none when it shows something else.
inline std::optional<int> InjectedNumber(const TextInjectContainer& label, std::string_view key) {
    return Engine::ParseNumber<int>(label.Get(key).value_or(""));
}

}  // namespace Zentile
