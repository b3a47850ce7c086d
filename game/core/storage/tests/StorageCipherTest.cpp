/*
 * Compares the cipher with a result computed outside the game, in both directions, and checks the
 * length rule for keys.
 */
#include "core/storage/StorageCipher.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace Zentile {
namespace {

const Bytes kKey = *FromHex("000102030405060708090a0b0c0d0e0f");
const Bytes kIv = *FromHex("101112131415161718191a1b1c1d1e1f");

TEST(StorageCipher, AgreesWithTheOpensslCommand) {
    // printf %s TEXT | openssl enc -aes-128-cbc -K KEY -iv IV
    const Bytes text = ToBytes(R"({"title":"夜明け"})");
    // The text has 21 bytes, as each of its three Japanese characters takes 3 in UTF-8; padding
    // fills it to two blocks, 32 bytes.
    const Bytes file = *FromHex("175d4b19bbed574de22667a3fc16ca0444395229f706d49d39437eff63fc28e9");

    const StorageCipher cipher(kKey, kIv);
    EXPECT_EQ(cipher.Encipher(text), file);
    EXPECT_EQ(*cipher.Decipher(file), text);
}

TEST(StorageCipher, RefusesAKeyOfTheLargerCipher) {
    EXPECT_THROW(StorageCipher(Bytes(32), kIv), ArgumentError);
}

}  // namespace
}  // namespace Zentile
