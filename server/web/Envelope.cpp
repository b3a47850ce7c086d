/*
 * Turns a text into an enciphered body and back. Sealing packs first, since enciphered bytes
 * hardly shrink, then enciphers and puts the vector in front; opening undoes these steps in
 * reverse. A failure to pack throws, while a body that can't be opened gives none.
 */
#include "server/web/Envelope.h"

#define ZLIB_CONST
#include <zlib.h>

#include "engine/base/Errors.h"
#include "server/Aes.h"
#include "server/Secrets.h"

using namespace Engine;

namespace Server::Envelope {
namespace {

using Aes::kBlockSize;

/// The largest window, and the flag that asks for a gzip header and trailer.
constexpr int kGzipWindow = MAX_WBITS + 16;

std::optional<Bytes> Compress(ByteView plain) {
    constexpr int kMemoryLevel = 8;
    z_stream stream{.next_in = plain.data(), .avail_in = static_cast<uInt>(plain.size())};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipWindow, kMemoryLevel,
                     Z_DEFAULT_STRATEGY) != Z_OK)
        return std::nullopt;
    // With room for the worst case, one deflate call with Z_FINISH can write the whole stream, so
    // no loop is needed.
    Bytes packed(deflateBound(&stream, plain.size()));
    stream.next_out = packed.data();
    stream.avail_out = packed.size();
    const int status = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return status == Z_STREAM_END ? std::optional(std::move(packed)) : std::nullopt;
}

std::optional<std::string> Decompress(ByteView packed) {
    z_stream stream{.next_in = packed.data(), .avail_in = static_cast<uInt>(packed.size())};
    if (inflateInit2(&stream, kGzipWindow) != Z_OK) return std::nullopt;
    std::string text;
    int status = Z_OK;
    // The unpacked size isn't known beforehand, and a small body could unpack to a huge text, so
    // the loop gives up at the limit, after 512 full pieces. A cut stream ends it with
    // Z_BUF_ERROR.
    while (status == Z_OK && text.size() < kLongestText) {
        Bytef piece[16384];
        stream.next_out = piece;
        stream.avail_out = sizeof piece;
        status = inflate(&stream, Z_NO_FLUSH);
        text += AsText({piece, stream.next_out});
    }
    inflateEnd(&stream);
    // Z_STREAM_END comes only once the gzip trailer's checksum and length match, so partial or
    // damaged text is dropped.
    return status == Z_STREAM_END ? std::optional(std::move(text)) : std::nullopt;
}

}  // namespace

Bytes Seal(std::string_view text, ByteView key) {
    // A new vector makes equal texts under one key give different bodies.
    return Seal(text, key, Secrets::RandomBytes(kBlockSize));
}

Bytes Seal(std::string_view text, ByteView key, ByteView iv) {
    const std::optional<Bytes> packed = Compress(AsBytes(text));
    if (!packed) throw Error("a reply could not be sealed");
    Bytes body = Aes::Encipher(*packed, key, iv);
    // The vector stays unenciphered because Open needs it to decipher the rest.
    body.insert(body.begin(), iv.begin(), iv.end());
    return body;
}

std::optional<std::string> Open(ByteView body, ByteView key) {
    if (body.size() < kBlockSize) return std::nullopt;
    // Of a 48-byte body, the first 16 bytes are the vector and the other 32 are deciphered.
    const auto packed = Aes::Decipher(body.subspan(kBlockSize), key, body.first(kBlockSize));
    return packed ? Decompress(*packed) : std::nullopt;
}

}  // namespace Server::Envelope
