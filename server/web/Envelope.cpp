#include "server/web/Envelope.h"

#include <openssl/evp.h>

#include <memory>

#define ZLIB_CONST
#include <zlib.h>

#include "engine/base/Errors.h"
#include "server/Secrets.h"

using namespace Engine;

namespace Server::Envelope {
namespace {

constexpr std::size_t kBlockSize = 16;
/// The largest window, and the flag that asks for a gzip header and trailer.
constexpr int kGzipWindow = MAX_WBITS + 16;

enum class Direction { Decipher = 0, Encipher = 1 };

std::optional<Bytes> Cipher(Direction direction, ByteView input, ByteView key, ByteView iv) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    Bytes output(input.size() + kBlockSize);
    int most = 0, rest = 0;
    const bool isDone =
        context &&
        EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, key.data(), iv.data(),
                          static_cast<int>(direction)) &&
        EVP_CipherUpdate(context.get(), output.data(), &most, input.data(), static_cast<int>(input.size())) &&
        EVP_CipherFinal_ex(context.get(), output.data() + most, &rest);
    if (!isDone) return std::nullopt;
    output.resize(most + rest);
    return output;
}

std::optional<Bytes> Compress(ByteView plain) {
    constexpr int kMemoryLevel = 8;
    z_stream stream{.next_in = plain.data(), .avail_in = static_cast<uInt>(plain.size())};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipWindow, kMemoryLevel,
                     Z_DEFAULT_STRATEGY) != Z_OK)
        return std::nullopt;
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
    while (status == Z_OK && text.size() < kLongestText) {
        Bytef piece[16384];
        stream.next_out = piece;
        stream.avail_out = sizeof piece;
        status = inflate(&stream, Z_NO_FLUSH);
        text += AsText({piece, stream.next_out});
    }
    inflateEnd(&stream);
    return status == Z_STREAM_END ? std::optional(std::move(text)) : std::nullopt;
}

}  // namespace

Bytes Seal(std::string_view text, ByteView key) {
    return Seal(text, key, Secrets::RandomBytes(kBlockSize));
}

Bytes Seal(std::string_view text, ByteView key, ByteView iv) {
    const std::optional<Bytes> packed = Compress(AsBytes(text));
    std::optional<Bytes> body = packed ? Cipher(Direction::Encipher, *packed, key, iv) : std::nullopt;
    if (!body) throw Error("a reply could not be sealed");
    body->insert(body->begin(), iv.begin(), iv.end());
    return *std::move(body);
}

std::optional<std::string> Open(ByteView body, ByteView key) {
    if (body.size() < kBlockSize) return std::nullopt;
    const auto packed = Cipher(Direction::Decipher, body.subspan(kBlockSize), key, body.first(kBlockSize));
    return packed ? Decompress(*packed) : std::nullopt;
}

}  // namespace Server::Envelope
