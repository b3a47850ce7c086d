#include "engine/crypto/Crypto.h"

#include <gtest/gtest.h>

namespace Engine::Crypto {
namespace {

const Bytes kKey128 = *FromHex("2b7e151628aed2a6abf7158809cf4f3c");
const Bytes kKey256 = *FromHex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
const Bytes kIv = *FromHex("000102030405060708090a0b0c0d0e0f");
const Bytes kBlock = *FromHex("6bc1bee22e409f96e93d7e117393172a");

TEST(Crypto, AesGivesThePublishedVectors) {
    EXPECT_TRUE(ToHex(EncipherCbc(kBlock, kKey128, kIv)).starts_with("7649abac8119b246cee98e9b12e9197d"));
    EXPECT_TRUE(ToHex(EncipherCbc(kBlock, kKey256, kIv)).starts_with("f58c4c04d6e5f1ba779eabfb5f7bfbd6"));

    Bytes enciphered(kBlock.size());
    AesBlocks(kKey128).Encipher(kBlock, enciphered);
    EXPECT_EQ(ToHex(enciphered), "3ad77bb40d7a3660a89ecaf32466ef97");
}

TEST(Crypto, CbcPadsEveryLengthAndReadsItBack) {
    for (std::size_t size = 0; size <= 33; ++size) {
        const Bytes plain = RandomBytes(size);
        const Bytes enciphered = EncipherCbc(plain, kKey256, kIv);
        EXPECT_EQ(enciphered.size(), size / 16 * 16 + 16);
        EXPECT_EQ(*DecipherCbc(enciphered, kKey256, kIv), plain);
    }
}

TEST(Crypto, DamagedBytesFailAndWrongSizesOfKeysAreMisuse) {
    const Bytes enciphered = EncipherCbc(kBlock, kKey128, kIv);
    for (const std::size_t kept : {0, 15, 16, 31}) {
        EXPECT_FALSE(DecipherCbc(ByteView(enciphered).first(kept), kKey128, kIv)) << kept;
    }
    EXPECT_THROW(EncipherCbc(kBlock, Bytes(15), kIv), ArgumentError);
    EXPECT_THROW(EncipherCbc(kBlock, kKey128, Bytes(8)), ArgumentError);
}

TEST(Crypto, DigestsAndDerivedKeysMatchOtherImplementations) {
    EXPECT_EQ(ToHex(Sha1(AsBytes("abc"))), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(Sha256({})), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
    EXPECT_EQ(ToHex(Pbkdf1(AsBytes("abc"), AsBytes("abcabcabc"), 100, 16)),
              "6379c9ff17eb2479be03a3dd45269727");
    EXPECT_EQ(ToHex(Pbkdf2(AsBytes("account"), AsBytes("accountaccount"), 1000, 48)),
              "b9b58a2f181a593cb4a2df40b7698ee9b93458a89c96f3706d6adbe55fdad08b"
              "7930dea7cd01c3df9e09a2d9ac1afb84");
}

}  // namespace
}  // namespace Engine::Crypto
