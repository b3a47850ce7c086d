/*
 * Runs a whole buffer through OpenSSL's EVP cipher in one go, in either direction. Both public
 * functions share `Cipher` and differ in how they take failure: `Encipher` throws, `Decipher`
 * gives none.
 */
#include "server/Aes.h"

#include <openssl/evp.h>

#include <memory>

using namespace Engine;

namespace Server::Aes {
namespace {

// The numbers are those that `EVP_CipherInit_ex` takes for its direction.
enum class Direction { Decipher = 0, Encipher = 1 };

std::optional<Bytes> Cipher(Direction direction, ByteView input, ByteView key, ByteView iv) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    const EVP_CIPHER* cipher = key.size() == 16 ? EVP_aes_128_cbc() : EVP_aes_256_cbc();
    // Padding adds up to a whole block: 16 plain bytes become 32.
    Bytes output(input.size() + kBlockSize);
    int most = 0, rest = 0;
    const bool isDone =
        context &&
        EVP_CipherInit_ex(context.get(), cipher, nullptr, key.data(), iv.data(),
                          static_cast<int>(direction)) &&
        EVP_CipherUpdate(context.get(), output.data(), &most, input.data(), static_cast<int>(input.size())) &&
        EVP_CipherFinal_ex(context.get(), output.data() + most, &rest);
    if (!isDone) return std::nullopt;
    // Deciphering one block that holds 5 plain bytes gives `most` 0 and `rest` 5; the spare room
    // is cut off.
    output.resize(most + rest);
    return output;
}

}  // namespace

Bytes Encipher(ByteView plain, ByteView key, ByteView iv) {
    return Cipher(Direction::Encipher, plain, key, iv).value();
}

std::optional<Bytes> Decipher(ByteView enciphered, ByteView key, ByteView iv) {
    return Cipher(Direction::Decipher, enciphered, key, iv);
}

}  // namespace Server::Aes
