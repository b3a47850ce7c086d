/*
 * Packs a request as its vector followed by the enciphered gzip, and unpacks a reply by taking the
 * vector off the front, deciphering and then decompressing.
 */
#include "net/request/Aes.h"

#include "engine/crypto/Crypto.h"
#include "engine/data/Gzip.h"
#include "engine/setup/Configuration.h"

using namespace Engine;

namespace Net::Crypt {
namespace {

constexpr std::size_t kKeySize = 32;
constexpr std::size_t kIvSize = Crypto::kAesBlockSize;
constexpr std::size_t kLongestText = std::size_t{64} << 20;

}  // namespace

Aes Aes::Configured() {
    const Configuration& settings = Configuration::Current();
    return {settings.Key("api.requestKey", kKeySize), settings.Key("api.responseKey", kKeySize)};
}

Bytes Aes::Encrypt(std::string_view postData) const {
    Bytes body = Crypto::RandomBytes(kIvSize);
    // Until the append below, `body` holds just the vector, so it can be passed as one.
    const Bytes enciphered = Crypto::EncipherCbc(Gzip::Compress(AsBytes(postData)), EncryptKey, body);
    body.insert(body.end(), enciphered.begin(), enciphered.end());
    return body;
}

Result<std::string> Aes::Decrypt(ByteView response) const {
    if (response.empty()) return std::string();
    if (response.size() < kIvSize) return Failure{"the reply is shorter than its vector"};

    const Result<Bytes> compressed =
        Crypto::DecipherCbc(response.subspan(kIvSize), DecryptKey, response.first(kIvSize));
    // Only this failure reaches the caller as one; text that does not decompress comes out empty,
    // which `RequestCoroutine::Read` reports as `ResponseEmpty`.
    if (!compressed) return compressed.Why();
    const Result<Bytes> text = Gzip::Decompress(*compressed, kLongestText);
    return text ? std::string(AsText(*text)) : std::string();
}

}  // namespace Net::Crypt
