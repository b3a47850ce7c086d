/*
 * Checks gzip reading, writing and checksums against fixed bytes, and then reading against
 * writing.
 */
#include "engine/data/Gzip.h"

#include <gtest/gtest.h>

#include "engine/crypto/Crypto.h"

namespace Engine::Gzip {
namespace {

// printf hello | gzip -n
const Bytes kHello = *FromHex("1f8b0800000000000003cb48cdc9c9070086a6103605000000");

TEST(Gzip, SpeaksTheFormatOfOtherImplementations) {
    EXPECT_EQ(AsText(*Decompress(kHello, 5)), "hello");
    EXPECT_EQ(Compress(AsBytes("hello")), kHello);
    EXPECT_EQ(Crc32(AsBytes("123456789")), 0xCBF43926u);
}

TEST(Gzip, ReadsBackWhatItWrote) {
    // Covers no content, 16 KiB of equal bytes that shrink well, and random bytes that hardly
    // shrink.
    for (const Bytes& content : {Bytes(), Bytes(16 * 1024), Crypto::RandomBytes(100'000)}) {
        EXPECT_EQ(*Decompress(Compress(content), content.size()), content);
    }
}

TEST(Gzip, RefusesWhatIsCutDamagedOrTooLarge) {
    for (std::size_t kept = 0; kept < kHello.size(); ++kept) {
        EXPECT_FALSE(Decompress(ByteView(kHello).first(kept), 100)) << kept;
    }
    Bytes damaged = kHello;
    // The gzip header takes ten bytes, so the flipped bit lies behind it.
    damaged[12] ^= 1;
    EXPECT_FALSE(Decompress(damaged, 100));
    // The limit is one byte short of the content.
    EXPECT_FALSE(Decompress(Compress(Bytes(1'000'000)), 999'999));
}

}  // namespace
}  // namespace Engine::Gzip
