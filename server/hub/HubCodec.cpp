/*
 * Reads enciphered frames into requests, and seals replies, errors and broadcasts into such
 * frames. Read takes the layers off in order: the cipher, an eight-byte length, a MessagePack
 * array, and the LZ4 block that may wrap its last element. Seal puts them on in the opposite
 * order. Sizes and nesting are checked before the memory or the recursion that they bound, and a
 * failed check throws an error that ends the call. A codec holds only the key and the vector,
 * which do not change after construction.
 */
#include "server/hub/HubCodec.h"

#include <lz4.h>

#include <limits>

#include "server/Aes.h"

using namespace Engine;

namespace Server {
namespace {

using HubErrors::kUnreadable;

constexpr std::size_t kPrefixSize = 8;
constexpr std::size_t kCompressedFrom = 64;
constexpr int kDeepestNesting = 16;

// The low four bits hold the number of elements, so an array of three starts with 0x93.
constexpr std::uint8_t kFixArray = 0x90;
constexpr std::uint8_t kExtension32 = 0xC9;
constexpr std::uint8_t kSigned32 = 0xD2;
constexpr std::uint8_t kLz4Type = 99;
// As a signed byte this is -1, the type that MessagePack reserves for timestamps.
constexpr std::uint8_t kTimestampType = 0xFF;
/// The unpacked length leads a compressed value: its code and four bytes.
constexpr std::size_t kLengthSize = 5;

/// Walks a value before the library builds it, which would recurse as deep as the value goes.
struct NestingCheck {
    int depthLeft;

    // With one level left, an array is let in (1 > 0, leaving 0) and an array inside it is refused
    // (0 > 0). The false return stops the parser at once.
    bool start_array(std::size_t) { return depthLeft-- > 0; }
    bool start_object(std::size_t) { return depthLeft-- > 0; }
    bool end_array() { return ++depthLeft > 0; }
    bool end_object() { return ++depthLeft > 0; }
    bool parse_error(std::size_t, const std::string&, const Json::exception&) { return false; }

    bool null() { return true; }
    bool boolean(bool) { return true; }
    bool number_integer(std::int64_t) { return true; }
    bool number_unsigned(std::uint64_t) { return true; }
    bool number_float(double, const std::string&) { return true; }
    bool string(std::string&) { return true; }
    bool binary(Json::binary_t&) { return true; }
    bool key(std::string&) { return true; }
};

// Goes over the bytes twice, first to check and then to build. Bytes left over after the first
// value are refused as well, and a depth of 0 admits only values that are neither arrays nor maps.
Json Parse(ByteView bytes, int deepestNesting) {
    NestingCheck check{deepestNesting};
    Require(Json::sax_parse(bytes.begin(), bytes.end(), &check, Json::input_format_t::msgpack), kUnreadable);
    return Json::from_msgpack(bytes.begin(), bytes.end());
}

Json Unpack(const Json& block) {
    if (!block.is_binary() || block.get_binary().subtype() != kLz4Type) return block;
    const ByteView data = block.get_binary();
    Require(data.size() > kLengthSize, kUnreadable);
    const int length = HubCodec::Int(Parse(data.first(kLengthSize), 0));
    // The claimed length is checked before the buffer is made, so a few bytes cannot demand more
    // than `kLargestSize`.
    Require(length > 0 && std::cmp_less_equal(length, HubCodec::kLargestSize), kUnreadable);
    std::string plain(length, '\0');
    const std::string_view compressed = AsText(data.subspan(kLengthSize));
    Require(LZ4_decompress_safe(compressed.data(), plain.data(), static_cast<int>(compressed.size()),
                                length) == length,
            kUnreadable);
    return Parse(AsBytes(plain), kDeepestNesting);
}

void Append(Bytes& bytes, ByteView more) {
    bytes.insert(bytes.end(), more.begin(), more.end());
}

Bytes BigEndian32(std::uint64_t number) {
    Bytes bytes;
    for (int shift = 24; shift >= 0; shift -= 8) bytes.push_back(static_cast<std::uint8_t>(number >> shift));
    return bytes;
}

/// The headers are written by hand, since the library would choose shorter ones.
Bytes Pack(const Json& value) {
    const Bytes plain = Json::to_msgpack(value);
    if (plain.size() < kCompressedFrom) return plain;
    const int size = static_cast<int>(plain.size());
    std::string compressed(LZ4_compressBound(size), '\0');
    compressed.resize(LZ4_compress_default(AsText(plain).data(), compressed.data(), size,
                                           static_cast<int>(compressed.size())));

    Bytes block{kExtension32};
    // The extension's length counts the five bytes of the unpacked length but not the type byte:
    // 100 compressed bytes give 105.
    Append(block, BigEndian32(kLengthSize + compressed.size()));
    Append(block, Bytes{kLz4Type, kSigned32});
    Append(block, BigEndian32(plain.size()));
    Append(block, AsBytes(compressed));
    return block;
}

ByteView WithoutPrefix(ByteView plain) {
    Require(plain.size() >= kPrefixSize, kUnreadable);
    std::uint64_t length = 0;
    // The lowest byte comes first, so the loop runs from the last one down: 2C 01 and six zeros
    // give 300.
    for (std::size_t i = kPrefixSize; i-- > 0;) length = length << 8 | plain[i];
    // The check above keeps the subtraction from wrapping. Bytes beyond the stated length are
    // dropped.
    Require(length <= std::min(plain.size() - kPrefixSize, HubCodec::kLargestSize), kUnreadable);
    return plain.subspan(kPrefixSize, length);
}

}  // namespace

HubCodec::HubCodec(const Configuration& configuration)
    : _key(configuration.Key("storage.key", 16)), _iv(configuration.Key("storage.iv", Aes::kBlockSize)) {}

int HubCodec::MethodId(std::string_view name) {
    // FNV-1a.
    std::uint32_t hash = 2'166'136'261;
    for (const std::uint8_t byte : AsBytes(name)) hash = (hash ^ byte) * 16'777'619;
    // The upper half of the hashes becomes negative numbers, which is how ids look as signed
    // integers of 32 bits.
    return static_cast<int>(hash);
}

Json HubCodec::DateTime(std::int64_t unixSeconds) {
    return Json::array({Json::binary(BigEndian32(unixSeconds), kTimestampType), 0});
}

int HubCodec::Int(const Json& value) {
    // Unsigned values are tested by themselves, since the library counts them as integers too:
    // 2^64 - 1 read as signed would pass for -1.
    Require(value.is_number_unsigned()
                ? std::in_range<int>(value.get<std::uint64_t>())
                : value.is_number_integer() && std::in_range<int>(value.get<std::int64_t>()),
            kUnreadable);
    return value.get<int>();
}

HubCodec::Request HubCodec::Read(ByteView frame) const {
    const std::optional<Bytes> plain = Aes::Decipher(frame, _key, _iv);
    Require(plain.has_value(), kUnreadable);
    // The extra level is the message's own array, so an argument may nest as deep here as in a
    // compressed block.
    const Json message = Parse(WithoutPrefix(*plain), 1 + kDeepestNesting);
    Require(message.is_array() && (message.size() == 2 || message.size() == 3), kUnreadable);
    if (message.size() == 2) return {std::nullopt, Int(message[0]), Unpack(message[1])};
    return {Int(message[0]), Int(message[1]), Unpack(message[2])};
}

Bytes HubCodec::Reply(const Request& request, const Json& value) const {
    // The request must have an id, else `value()` throws. The same holds for an error reply.
    return Seal({request.id.value(), request.method}, value);
}

Bytes HubCodec::ErrorReply(const Request& request, const HubError& error) const {
    return Seal({request.id.value(), error.status, error.detail}, nullptr);
}

Bytes HubCodec::Broadcast(std::string_view method, const Json& argument) const {
    return Seal(std::vector<Json>(1, MethodId(method)), argument);
}

Bytes HubCodec::Seal(const std::vector<Json>& head, const Json& value) const {
    // Keeps room for the length, which is known only when the rest has been written.
    Bytes plain(kPrefixSize);
    plain.push_back(static_cast<std::uint8_t>(kFixArray + head.size() + 1));
    for (const Json& element : head) Json::to_msgpack(element, plain);
    Append(plain, Pack(value));
    const std::uint64_t length = plain.size() - kPrefixSize;
    for (std::size_t i = 0; i < kPrefixSize; ++i) plain[i] = static_cast<std::uint8_t>(length >> (8 * i));
    return Aes::Encipher(plain, _key, _iv);
}

}  // namespace Server
