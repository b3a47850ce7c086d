/*
 * Tests the key stream that enciphers asset files: known values, access at any position, the
 * layout of the counter and the treatment of short salts. Most tests go through KeyStream, which
 * enciphers zeros and so gets the bare key stream.
 */
#include "assets/catalog/AssetBundleCryptoStream.h"

#include <gtest/gtest.h>

namespace Baskel {
namespace {

using namespace Engine;

Bytes KeyStream(std::string_view password, std::string_view salt, std::size_t size,
                std::uint64_t position = 0) {
    Bytes zeros(size);
    AssetBundleCryptoStream(password, salt).Cipher(zeros, position);
    return zeros;
}

TEST(AssetBundleCryptoStream, GivesTheKeyStreamsComputedWithOtherTools) {
    EXPECT_EQ(ToHex(KeyStream("ablist.json", "ablist.json", 32)),
              "bcaf6fd2bd36c97ee69c190e5258faed25d068f4ff338e485cbae6da0912b1ed");
    EXPECT_EQ(ToHex(KeyStream("abc", "abc", 16)), "66b88cdd731cbc5bb170d08379a41f99");
}

TEST(AssetBundleCryptoStream, AnyStretchOfAFileHasTheKeyOfItsPosition) {
    const Bytes whole = KeyStream("abc", "abc", 20'000);
    // The values lie on and around the edges of 16-byte blocks and of 4096 bytes. For example,
    // 4081 bytes from position 15 end just at 4096.
    for (const std::size_t position : {1, 15, 16, 20, 4095, 4096, 4097}) {
        for (const std::size_t size : {0, 1, 20, 4081, 4096, 9001}) {
            EXPECT_EQ(KeyStream("abc", "abc", size, position),
                      Bytes(&whole[position], &whole[position + size]))
                << size << " bytes at " << position;
        }
    }
}

TEST(AssetBundleCryptoStream, TheCounterHasSixtyFourBitsLowestByteFirst) {
    Bytes expected(16);
    Crypto::AesBlocks(*FromHex("6379c9ff17eb2479be03a3dd45269727"))
        .Encipher(*FromHex("05040302010000000000000000000000"), expected);
    // This position is the start of block 0x0102030404. Counters begin at one, so its counter is
    // 0x0102030405, written as 05 04 03 02 01. It needs more than 32 bits.
    EXPECT_EQ(KeyStream("abc", "abc", 16, 0x0102030404 * 16), expected);
}

TEST(AssetBundleCryptoStream, AShortSaltIsRepeatedToEightUtf16Units) {
    const auto isRepeated = [](const std::string& salt) {
        return KeyStream("key", salt, 16) == KeyStream("key", salt + salt, 16);
    };
    // Seven units are too few, so the salt is used twice, just like the doubled one.
    EXPECT_TRUE(isRepeated("1234567"));
    EXPECT_FALSE(isRepeated("12345678"));
    // Four units but twelve bytes in UTF-8: counting bytes would wrongly take it as long enough.
    EXPECT_TRUE(isRepeated("あいうえ"));
    // Four characters, but each takes two UTF-16 units, so the salt already has eight and stays as
    // it is.
    EXPECT_FALSE(isRepeated("𠮷𠮷𠮷𠮷"));
    EXPECT_THROW(AssetBundleCryptoStream("key", ""), ArgumentError);
}

}  // namespace
}  // namespace Baskel
