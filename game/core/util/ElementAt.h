#pragma once

#include <vector>

namespace Zentile {

/// The element at a list's index, or a default one where there is none, as for the -1 of no selection.
template <class T>
T ElementAt(const std::vector<T>& elements, int index) {
    return index >= 0 && index < std::ssize(elements) ? elements[index] : T{};
}

}  // namespace Zentile
