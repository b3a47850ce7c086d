/*
 * Enciphers and deciphers bytes by XOR with a key stream made from AES-enciphered block numbers.
 * The constructor derives the AES key from password and salt; `Cipher` then fills a batch of
 * counters, enciphers them and applies the result at the right offset. Nothing carries over
 * between calls except the key, so the caller has to give the true file position each time.
 */
#include "assets/catalog/AssetBundleCryptoStream.h"

#include <algorithm>
#include <bit>
#include <string>

namespace Baskel {

using namespace Engine;
using Crypto::kAesBlockSize;

namespace {

constexpr int kKeyRounds = 100;
constexpr std::size_t kKeySize = 16;
constexpr std::size_t kShortestSalt = 8;
/// This many blocks at once measured quickest: enough to keep the processor's AES units full, and no more.
constexpr std::size_t kBlocksAtOnce = 64;

struct CounterBlock {
    std::uint64_t counter;
    std::uint64_t zero;
};
static_assert(sizeof(CounterBlock) == kAesBlockSize && std::endian::native == std::endian::little);

// Counts UTF-16 units without converting: each byte that is not a continuation byte counts one,
// and a lead byte from 0xF0 up counts one more for the surrogate pair. "é" has 2 bytes and gives
// 1; an emoji of 4 bytes gives 2.
std::size_t Utf16Length(std::string_view utf8) {
    const auto startsCharacter = [](unsigned char byte) { return (byte & 0xC0) != 0x80; };
    const auto startsPair = [](unsigned char byte) { return byte >= 0xF0; };
    return std::ranges::count_if(utf8, startsCharacter) + std::ranges::count_if(utf8, startsPair);
}

// Appends whole copies and cuts nothing off, so "abc" becomes "abcabcabc", 9 units and not 8. The
// check for length 0 also keeps the loop from running forever.
std::string Extended(std::string_view salt) {
    if (Utf16Length(salt) == 0) throw ArgumentError("length is 0");
    std::string extended(salt);
    while (Utf16Length(extended) < kShortestSalt) extended += salt;
    return extended;
}

void Xor(std::uint8_t* __restrict bytes, const std::uint8_t* __restrict key, std::size_t size) {
    for (std::size_t index = 0; index < size; ++index) bytes[index] ^= key[index];
}

}  // namespace

AssetBundleCryptoStream::AssetBundleCryptoStream(std::string_view password, std::string_view salt)
    : _encryptor(Crypto::Pbkdf1(AsBytes(password), AsBytes(Extended(salt)), kKeyRounds, kKeySize)) {}

void AssetBundleCryptoStream::Cipher(std::span<std::uint8_t> bytes, std::uint64_t streamPos) {
    alignas(64) CounterBlock counters[kBlocksAtOnce] = {};
    alignas(64) std::uint8_t key[sizeof counters];
    while (!bytes.empty()) {
        // Only the first pass can start inside a block, as a full pass ends on a block boundary.
        // At position 20, 4 key bytes are skipped and the first counter is 20 / 16 + 1 = 2; the
        // pass then covers up to 1020 bytes with 64 blocks.
        const std::size_t skipped = streamPos % kAesBlockSize;
        const std::size_t size = std::min(bytes.size(), sizeof key - skipped);
        const std::size_t blocks = (skipped + size + kAesBlockSize - 1) / kAesBlockSize;
        for (std::size_t block = 0; block < blocks; ++block)
            counters[block].counter = streamPos / kAesBlockSize + 1 + block;

        const ByteView plain(reinterpret_cast<const std::uint8_t*>(counters), blocks * kAesBlockSize);
        _encryptor.Encipher(plain, {key, plain.size()});
        Xor(bytes.data(), key + skipped, size);
        bytes = bytes.subspan(size);
        streamPos += size;
    }
}

Bytes AssetBundleCryptoStream::CipherFile(std::string_view name, Bytes content) {
    AssetBundleCryptoStream(name, name).Cipher(content);
    return content;
}

}  // namespace Baskel
