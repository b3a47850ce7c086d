#pragma once

namespace Zentile {

/// From `Start` to `Stop`, in whichever direction.
template <class T>
struct ValueRange {
    T Start{};
    T Stop{};

    bool operator==(const ValueRange&) const = default;
};

}  // namespace Zentile
