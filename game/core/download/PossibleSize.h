#pragma once

#include <cstdint>

namespace Baskel {

/// Whether a server's word on the bytes of a file can be true. The bound is far above any real file, and low
/// enough that no sum of sizes overflows.
constexpr bool IsPossibleSize(std::int64_t bytes) {
    return bytes >= 0 && bytes <= std::int64_t{1} << 36;
}

}  // namespace Baskel
