#include "engine/data/Gzip.h"

#define ZLIB_CONST
#include <zlib.h>

#include <array>
#include <memory>
#include <new>
#include <utility>

namespace Engine::Gzip {
namespace {

constexpr int kWindowWithGzipHeader = MAX_WBITS + 16;
constexpr int kUsualMemoryLevel = 8;

/// Ends the stream it points to.
using StreamGuard = std::unique_ptr<z_stream, int (*)(z_stream*)>;

z_stream StreamOver(ByteView input) {
    if (!std::in_range<int>(input.size())) throw OutOfRangeError("too many bytes for one call");
    return {.next_in = input.data(), .avail_in = static_cast<uInt>(input.size())};
}

/// Runs `step` of the library once and appends what it gave.
int Advance(z_stream& stream, int (*step)(z_stream*, int), int flush, Bytes& output) {
    std::array<std::uint8_t, 16 * 1024> chunk;
    stream.next_out = chunk.data();
    stream.avail_out = chunk.size();
    const int status = step(&stream, flush);
    output.insert(output.end(), chunk.data(), stream.next_out);
    return status;
}

}  // namespace

Bytes Compress(ByteView content) {
    z_stream stream = StreamOver(content);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kWindowWithGzipHeader, kUsualMemoryLevel,
                     Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    const StreamGuard guard(&stream, deflateEnd);

    Bytes compressed;
    while (Advance(stream, deflate, Z_FINISH, compressed) == Z_OK) continue;
    return compressed;
}

Result<Bytes> Decompress(ByteView compressed, std::size_t maxSize) {
    z_stream stream = StreamOver(compressed);
    if (inflateInit2(&stream, kWindowWithGzipHeader) != Z_OK) throw std::bad_alloc();
    const StreamGuard guard(&stream, inflateEnd);

    Bytes content;
    int status = Z_OK;
    while (status == Z_OK) {
        status = Advance(stream, inflate, Z_NO_FLUSH, content);
        if (content.size() > maxSize) return Failure{"the gzip data unfolds to more than is allowed"};
    }
    if (status != Z_STREAM_END) return Failure{"the gzip data is damaged or cut short"};
    return content;
}

std::uint32_t Crc32(ByteView content) {
    return crc32_z(0, content.data(), content.size());
}

}  // namespace Engine::Gzip
