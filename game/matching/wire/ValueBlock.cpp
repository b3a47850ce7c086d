/*
 * Packs longer serialized values into an LZ4 extension and turns either form back into plain
 * MessagePack. Wrap puts the unpacked length ahead of the LZ4 data, and Unwrap sizes its buffer by
 * it. Plain and unpacked bytes then go through the same structural check.
 */
#include "matching/wire/ValueBlock.h"

#include <lz4.h>

#include "matching/wire/MessagePackCode.h"

using namespace Engine;

namespace MatchingPlay::ValueBlock {
namespace {

constexpr std::int8_t kLz4Type = 99;
/// The unpacked length leads the data, always as a signed 32-bit integer with its code.
constexpr std::size_t kLengthSize = 5;

Bytes Compress(ByteView plain) {
    const int plainSize = static_cast<int>(plain.size());
    Bytes compressed(LZ4_compressBound(plainSize));
    compressed.resize(LZ4_compress_default(AsText(plain).data(), reinterpret_cast<char*>(compressed.data()),
                                           plainSize, static_cast<int>(compressed.size())));
    return compressed;
}

Bytes Decompress(ByteView data) {
    MessagePackReader reader(data);
    const int length = Deserialize<int>(reader);
    // Checked before the allocation, so a false length cannot claim more than `kLargestSize`
    // bytes.
    if (length < 1 || std::cmp_greater(length, kLargestSize))
        throw FormatError("a compressed value states an impossible length");
    Bytes plain(length);
    const std::string_view compressed = AsText(reader.Rest());
    // LZ4 returns a negative number for malformed data, so one comparison catches that and a wrong
    // length.
    if (LZ4_decompress_safe(compressed.data(), reinterpret_cast<char*>(plain.data()),
                            static_cast<int>(compressed.size()), length) != length)
        throw FormatError("a compressed value has another length than it states");
    return plain;
}

}  // namespace

Bytes Wrap(Bytes serialized) {
    if (serialized.size() < kCompressedFrom) return serialized;
    const Bytes compressed = Compress(serialized);
    MessagePackWriter writer;
    // The count leaves out the type byte: 40 compressed bytes are announced as 45.
    writer.WriteCode(MessagePackCode::kExtension32, kLengthSize + compressed.size(), 4);
    writer.WriteCode(kLz4Type);
    // `WriteInteger` would shorten a small length, and `kLengthSize` would no longer hold.
    writer.WriteCode(MessagePackCode::kSigned32, serialized.size(), 4);
    writer.WriteRaw(compressed);
    return writer.Take();
}

Bytes Unwrap(ByteView block) {
    const auto extension = MessagePackReader(block).TryReadExtension();
    Bytes serialized = extension && extension->type == kLz4Type ? Decompress(extension->data)
                                                                : Bytes(block.begin(), block.end());
    // Skip throws on a truncated value; bytes behind the first value are dropped.
    serialized.resize(MessagePackReader(serialized).Skip().size());
    return serialized;
}

}  // namespace MatchingPlay::ValueBlock
