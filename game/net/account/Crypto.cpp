/*
 * Enciphers and deciphers bytes under a password and a salt. Both directions build the same
 * `DerivedKey` from the two texts, so the same pair of texts opens what it closed.
 */
#include "net/account/Crypto.h"

#include <algorithm>

#include "engine/crypto/Crypto.h"

using namespace Engine;

namespace Net::Crypto {
namespace {

constexpr std::size_t kKeyByteLength = 32;
constexpr std::size_t kInitVectorLength = 16;
constexpr int kRounds = 1000;
constexpr std::ptrdiff_t kShortestSalt = 8;

// One derivation yields 48 bytes: the first 32 are the key, the last 16 the vector. Both views
// point into `_bytes` and are valid only while this object lives.
class DerivedKey {
public:
    DerivedKey(std::string_view pass, std::string_view salt)
        : _bytes(Engine::Crypto::Pbkdf2(AsBytes(pass), MakeSalt(salt), kRounds,
                                        kKeyByteLength + kInitVectorLength)) {}

    ByteView Key() const { return ByteView(_bytes).first(kKeyByteLength); }
    ByteView Iv() const { return ByteView(_bytes).last(kInitVectorLength); }

private:
    Bytes _bytes;
};

// Counts UTF-8 characters by skipping continuation bytes (10xxxxxx), so a character of three bytes
// counts once.
std::ptrdiff_t CountCharacters(std::string_view utf8) {
    return std::ranges::count_if(utf8, [](unsigned char byte) { return (byte & 0xC0) != 0x80; });
}

}  // namespace

Bytes Encrypt(ByteView plain, std::string_view pass, std::string_view salt) {
    const DerivedKey derived(pass, salt);
    return Engine::Crypto::EncipherCbc(plain, derived.Key(), derived.Iv());
}

Result<Bytes> Decrypt(ByteView enciphered, std::string_view pass, std::string_view salt) {
    const DerivedKey derived(pass, salt);
    return Engine::Crypto::DecipherCbc(enciphered, derived.Key(), derived.Iv());
}

Bytes MakeSalt(std::string_view text) {
    // Without a character to add, the loop below would never end.
    if (CountCharacters(text) == 0) throw ArgumentError("length is 0");
    // "account" has 7 characters and becomes "accountaccount"; "policyagree" has 11 and stays as
    // it is.
    std::string salt(text);
    while (CountCharacters(salt) < kShortestSalt) salt += text;
    return ToBytes(salt);
}

}  // namespace Net::Crypto
