/*
 * Draws random bytes from OpenSSL and shapes them into numbers, tokens and ids, and turns texts
 * into SHA-256 based digests. NewToken, NewGuid and RandomBelow all rest on RandomBytes, so a
 * failing generator surfaces as an exception from each of them.
 */
#include "server/Secrets.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include <cstring>

#include "engine/base/Errors.h"

using namespace Engine;

namespace Server::Secrets {

Bytes RandomBytes(std::size_t count) {
    Bytes bytes(count);
    // RAND_bytes returns 1 only on success; after anything else the buffer must not be used.
    if (RAND_bytes(bytes.data(), static_cast<int>(count)) != 1)
        throw Error("no random numbers are to be had");
    return bytes;
}

std::size_t RandomBelow(std::size_t limit) {
    std::uint64_t number = 0;
    std::memcpy(&number, RandomBytes(sizeof number).data(), sizeof number);
    // The remainder is below `limit`, which must not be 0.
    return number % limit;
}

std::string NewToken() {
    return ToHex(RandomBytes(32));
}

std::string NewGuid() {
    Bytes bytes = RandomBytes(16);
    bytes[6] = 0x40 | (bytes[6] & 0x0F);  // Version 4: random.
    // Sets the two variant bits to 10 and keeps the other six: 0xFF becomes 0xBF.
    bytes[8] = 0x80 | (bytes[8] & 0x3F);
    std::string text = ToHex(bytes);
    // Each position counts the hyphens already inserted: the second falls after 12 digits and one
    // hyphen, at 13.
    for (const std::size_t at : {8, 13, 18, 23}) text.insert(at, "-");
    return text;
}

std::string Digest(std::string_view text) {
    Bytes digest(SHA256_DIGEST_LENGTH);
    SHA256(AsBytes(text).data(), text.size(), digest.data());
    return ToHex(digest);
}

std::string SlowDigest(std::string_view passphrase, std::string_view salt) {
    constexpr int kRounds = 200'000;
    Bytes digest(SHA256_DIGEST_LENGTH);
    if (PKCS5_PBKDF2_HMAC(passphrase.data(), static_cast<int>(passphrase.size()), AsBytes(salt).data(),
                          static_cast<int>(salt.size()), kRounds, EVP_sha256(), SHA256_DIGEST_LENGTH,
                          digest.data()) != 1)
        throw Error("a passphrase could not be hashed");
    return ToHex(digest);
}

}  // namespace Server::Secrets
