#include "engine/crypto/Crypto.h"

#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <utility>

#include "engine/base/Owned.h"

namespace Engine::Crypto {
namespace {

using CipherContext = Owned<EVP_CIPHER_CTX, EVP_CIPHER_CTX_free>;

enum class Direction { Decipher = 0, Encipher = 1 };

/// Checks the status of a call that fails only when memory or the library itself does.
void Require(int status) {
    if (status != 1) throw Error("the crypto library failed");
}

int CheckedSize(std::size_t size) {
    if (!std::in_range<int>(size + kAesBlockSize)) throw OutOfRangeError("too many bytes for one call");
    return static_cast<int>(size);
}

const EVP_CIPHER* ByKeySize(ByteView key, const EVP_CIPHER* aes128, const EVP_CIPHER* aes256) {
    if (key.size() != 16 && key.size() != 32) throw ArgumentError("an AES key has 16 or 32 bytes");
    return key.size() == 16 ? aes128 : aes256;
}

CipherContext Start(const EVP_CIPHER* cipher, ByteView key, ByteView iv, Direction direction) {
    CipherContext context(EVP_CIPHER_CTX_new());
    Require(context != nullptr);
    Require(EVP_CipherInit_ex(context.get(), cipher, nullptr, key.data(), iv.data(), int(direction)));
    return context;
}

Result<Bytes> RunCbc(ByteView input, ByteView key, ByteView iv, Direction direction) {
    if (iv.size() != kAesBlockSize) throw ArgumentError("an AES vector has 16 bytes");
    const CipherContext context =
        Start(ByKeySize(key, EVP_aes_128_cbc(), EVP_aes_256_cbc()), key, iv, direction);

    Bytes output(input.size() + kAesBlockSize);
    int body = 0;
    int tail = 0;
    Require(EVP_CipherUpdate(context.get(), output.data(), &body, input.data(), CheckedSize(input.size())));
    if (EVP_CipherFinal_ex(context.get(), output.data() + body, &tail) != 1) {
        ERR_clear_error();
        return Failure{"the bytes do not decipher: wrong length, padding or key"};
    }
    output.resize(body + tail);
    return output;
}

Bytes Digest(ByteView content, const EVP_MD* kind) {
    Bytes digest(EVP_MD_get_size(kind));
    Require(EVP_Digest(content.data(), content.size(), digest.data(), nullptr, kind, nullptr));
    return digest;
}

}  // namespace

Bytes EncipherCbc(ByteView plain, ByteView key, ByteView iv) {
    return *RunCbc(plain, key, iv, Direction::Encipher);
}

Result<Bytes> DecipherCbc(ByteView enciphered, ByteView key, ByteView iv) {
    return RunCbc(enciphered, key, iv, Direction::Decipher);
}

struct AesBlocks::State {
    CipherContext context;
};

AesBlocks::AesBlocks(ByteView key)
    : _state(std::make_unique<State>(
          Start(ByKeySize(key, EVP_aes_128_ecb(), EVP_aes_256_ecb()), key, {}, Direction::Encipher))) {}

AesBlocks::AesBlocks(AesBlocks&&) noexcept = default;
AesBlocks::~AesBlocks() = default;

void AesBlocks::Encipher(ByteView plain, std::span<std::uint8_t> enciphered) {
    if (plain.size() % kAesBlockSize != 0 || enciphered.size() != plain.size())
        throw ArgumentError("the block function takes whole blocks and as much room");
    int written = 0;
    Require(EVP_EncryptUpdate(_state->context.get(), enciphered.data(), &written, plain.data(),
                              CheckedSize(plain.size())));
}

Bytes Sha1(ByteView content) {
    return Digest(content, EVP_sha1());
}

Bytes Sha256(ByteView content) {
    return Digest(content, EVP_sha256());
}

Bytes Pbkdf1(ByteView password, ByteView salt, int rounds, std::size_t size) {
    if (rounds < 1 || size > 20)
        throw OutOfRangeError("PBKDF1 takes a round or more and gives up to 20 bytes");
    Bytes key(password.begin(), password.end());
    key.insert(key.end(), salt.begin(), salt.end());
    for (int round = 0; round < rounds; ++round) key = Sha1(key);
    key.resize(size);
    return key;
}

Bytes Pbkdf2(ByteView password, ByteView salt, int rounds, std::size_t size) {
    if (rounds < 1) throw OutOfRangeError("PBKDF2 takes a round or more");
    Bytes key(size);
    Require(PKCS5_PBKDF2_HMAC_SHA1(AsText(password).data(), CheckedSize(password.size()), salt.data(),
                                   CheckedSize(salt.size()), rounds, CheckedSize(size), key.data()));
    return key;
}

Bytes RandomBytes(std::size_t size) {
    Bytes bytes(size);
    Require(RAND_bytes(bytes.data(), CheckedSize(size)));
    return bytes;
}

}  // namespace Engine::Crypto
