#pragma once

#include <cstdint>
#include <string>

namespace Zentile {

/// What the game server tells of one song's two audio files. The hashes are carried, never compared.
struct ResourceSpecification {
    /// The music id.
    int Identifier = 0;
    /// Bytes of the full track's file.
    std::int64_t PlayableSize = 0;
    std::string PlayableResourceHash;
    /// Bytes of the preview's file.
    std::int64_t PreviewSize = 0;
    std::string PreviewResourceHash;

    bool operator==(const ResourceSpecification&) const = default;
};

}  // namespace Zentile
