#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"

/// The gzip format (RFC 1952) and its checksum. Any thread may call these.
namespace Engine::Gzip {

/// Packs the content. The same content always gives the same bytes, since the header carries no time.
Bytes Compress(ByteView content);

/// Fails for bytes that are damaged or cut short, and as soon as the content grows past `maxSize` bytes: a
/// few hostile kilobytes can unfold into gigabytes. What follows the end of the gzip data is ignored.
Result<Bytes> Decompress(ByteView compressed, std::size_t maxSize);

std::uint32_t Crc32(ByteView content);

}  // namespace Engine::Gzip
