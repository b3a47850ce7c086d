/*
 * Pins the wire format to literal bytes, so that a change on either the writing or the reading
 * side shows up as a different hex text. Values go through Pack and Unpack, which cover the
 * formatters, the MessagePack reader and writer, and the compressed block around larger values.
 * Further tests cover records of other lengths, damaged input and saturating sums. The last one
 * sends messages through the encrypting writer and reader, joined by a stream that keeps one
 * frame.
 */
#include <gmock/gmock.h>

#include "matching/protocol/Envelope.h"
#include "matching/protocol/Formatters.h"
#include "matching/rpc/CryptInterceptor.h"

namespace MatchingPlay {
namespace {

using namespace Engine;
using ValueBlock::Pack;

template <class T>
T Read(std::string_view hex) {
    // A typo in the hex digits makes value() throw something other than FormatError, so it cannot
    // pass for a refusal in the tests below.
    return ValueBlock::Unpack<T>(FromHex(hex).value());
}

std::string Repeated(std::string_view text, int times) {
    std::string all;
    while (times-- > 0) all += text;
    return all;
}

TEST(Wire, EnvelopesHaveTheAgreedBytes) {
    // 93 opens an array of three: the message id 01, the method id as ce with four bytes, and c0,
    // the nil that stands for no arguments.
    EXPECT_EQ(ToHex(Envelope::WithMessageId(1, MethodId::Join, ValueBlock::PackArguments())),
              "9301ce30025399c0");
    // Without a message id the array has two elements. This method id is negative, hence d2, the
    // signed form of four bytes.
    EXPECT_EQ(ToHex(Envelope::WithoutMessageId(MethodId::OnChangeRarity, Pack(BonusRarity::Third))),
              "92d2ef159a1302");
}

TEST(Wire, IntegersTakeTheirShortestFormAndAreReadInAny) {
    const std::pair<int, const char*> forms[] = {
        {127, "7f"},           {128, "cc80"},    {256, "cd0100"},    {65535, "cdffff"},
        {65536, "ce00010000"}, {-1, "ff"},       {-32, "e0"},        {-33, "d0df"},
        {-128, "d080"},        {-129, "d1ff7f"}, {-32768, "d18000"}, {-32769, "d2ffff7fff"},
    };
    for (const auto& [value, hex] : forms) {
        EXPECT_EQ(ToHex(Pack(value)), hex);
        EXPECT_EQ(Read<int>(hex), value);
    }
    // A peer may use a wider form than needed: here 5 and -5 take eight bytes, and a float arrives
    // as a double.
    EXPECT_EQ(Read<int>("cf0000000000000005"), 5);
    EXPECT_EQ(Read<int>("d3fffffffffffffffb"), -5);
    EXPECT_EQ(ToHex(Pack(0.5f)), "ca3f000000");
    EXPECT_EQ(Read<float>("cb3fe0000000000000"), 0.5f);
}

TEST(Wire, AValueIsCompressedFrom64BytesOnEvenWhenItGrows) {
    std::string text;
    // The characters are all different, which leaves a compressor no repeats to shorten. 61 of
    // them and the two bytes of header d9 3d make 63, one below the limit.
    for (char c = '0'; text.size() < 61; ++c) text += c;
    EXPECT_EQ(Pack(text).size(), 63u);
    text += '!';
    const Bytes block = Pack(text);
    // The extension holds 0x47 = 71 bytes: five for the unpacked length (d2 and 0x40 = 64) and 66
    // of compressed data, two more than went in.
    EXPECT_THAT(ToHex(block), testing::StartsWith("c90000004763d200000040"));
    EXPECT_EQ(ValueBlock::Unpack<std::string>(block), text);
    EXPECT_EQ(Read<int>("c70763d2000000011007"), 7) << "under a short extension header";
}

TEST(Wire, ADateAndTimeCarriesTheLocalClockAndItsOffset) {
    const DateTime newYear = DateTime::FromUnixSeconds(0x6955B900);
    // Nine hours are 32400 seconds, so the timestamp is 0x6955b900 + 0x7e90 = 0x69563790, and 021c
    // is 540 minutes. Half a second needs the form of eight bytes, and a time before 1970 the one
    // of twelve.
    const std::pair<DateTime, const char*> forms[] = {
        {newYear.WithOffset(9 * 3600), "92d6ff69563790cd021c"},
        {newYear.AddSeconds(0.5), "92d7ff773594006955b90000"},
        {DateTime::FromUnixSeconds(-1), "92c70cff00000000ffffffffffffffff00"},
    };
    for (const auto& [value, hex] : forms) {
        EXPECT_EQ(ToHex(Pack(value)), hex);
        EXPECT_EQ(Read<DateTime>(hex), value);
        EXPECT_EQ(Read<DateTime>(hex).OffsetSeconds(), value.OffsetSeconds());
    }
}

TEST(Wire, ARecordOfAnotherVersionIsReadAsFarAsItIsKnown) {
    // Four elements: nil, the date with offset 0, 0x989680 = 10,000,000 for one second, which
    // makes the unit a ten-millionth of a second, and 02 for Friend.
    const MatchingCondition shorter = Read<MatchingCondition>("94c092d6ff0000000000ce0098968002");
    EXPECT_EQ(shorter, (MatchingCondition{DateTime::FromUnixSeconds(0), std::chrono::seconds(1),
                                          MatchingMethod::Friend}));

    // The record has two elements more than are known, a map with an array inside and a binary of
    // two bytes. Reading 9 afterwards proves that they were skipped to the exact byte.
    const auto [longer, next] = Read<std::tuple<PerformanceResult, int>>(
        "92960102c30381a16192c0c0c4020000"
        "09");
    EXPECT_EQ(longer, PerformanceResult(1, 2, true, 3));
    EXPECT_EQ(next, 9);

    const NetworkPlayer player = Read<NetworkPlayer>("92d920" + Repeated("41", 32) + "c0");
    EXPECT_EQ(player.ConnectionIdentifier.Value(), "aaaaaaaa-aaaa-aaaa-aaaa-aaaaaaaaaaaa");
    EXPECT_EQ(Read<MultiPlayResult>("91c0").TotalScore(), 0);
}

TEST(Wire, ARecordThatIsNilOrMissingIsEmpty) {
    EXPECT_EQ(Read<MatchingCondition>("c0"), MatchingCondition());
    EXPECT_EQ(Read<EntrananceCondition>("90"), EntrananceCondition());
    // The nil inside the room's list still counts as a player, an empty one, so the list has one
    // element.
    const auto [player, room] = Read<std::tuple<NetworkPlayer, NetworkRoom>>(
        "92c093a152"
        "91c004");
    EXPECT_EQ(player, NetworkPlayer());
    EXPECT_EQ(room, (NetworkRoom{"R", {NetworkPlayer()}, 4}));
}

TEST(Wire, WhatIsDamagedOrHostileIsRefused) {
    // The first parameter is there just to choose T; its value is not used.
    const auto refuses = []<class T>(T, const std::string& hex) {
        EXPECT_THROW(Read<T>(hex), FormatError) << hex;
    };
    refuses(0, "");
    refuses(0, "c1");
    // 0x80000000 is 2147483648, one more than an int holds.
    refuses(0, "ce80000000");
    refuses(TimeSpan(), "cfffffffffffffffff");
    refuses(0.0f, "ca7fc00000");
    // The header claims 4294967295 bytes, and one follows.
    refuses(std::string(), "dbffffffff41");
    refuses(0, "c70763d2000000021007");         // unpacks to another length
    refuses(0, "c70763d27fffffff1007");         // claims two gigabytes
    refuses(DateTime(), "93d6ff000000000000");  // no array of 2
    refuses(DateTime(), "92c70cff000000007fffffffffffffff00");
    refuses(NetworkPlayer(), "91a3616263");  // a GUID of another length
    refuses(NetworkRoom(), "92c0ddffffffff");
    refuses(NetworkRoom(), "92c09107");  // a number for a player
    // Sixteen arrays inside one another are still read, the seventeenth is refused.
    refuses(MatchingCondition(), Repeated("91", 17) + "c0");
    EXPECT_NO_THROW(Read<MatchingCondition>(Repeated("91", 16) + "c0"));
    EXPECT_THROW(ValueBlock::Unpack<std::string>(Pack(std::string(1 << 20, 'a'))), FormatError);
}

TEST(Wire, SumsOfScoresSaturate) {
    constexpr int kMost = std::numeric_limits<int>::max();
    // Base and bonus are both at the maximum, so the sum within one record would already overflow,
    // before the two records are added up.
    const PlayerResult record{.Result = {kMost, kMost}};
    const MultiPlayResult result{.Records = {record, record}};
    EXPECT_THAT((std::array{record.Result.TotalScore(), result.TotalScore(), result.TotalBaseScore(),
                            result.TotalBonusScore()}),
                testing::Each(kMost));
}

/// Reads back the last frame that was written.
struct Loop final : ClientStreamWriter, StreamReader {
    void Write(Bytes message) override { frame = std::move(message); }
    void Complete() override {}
    bool MoveNext() override { return true; }
    Bytes Current() const override { return frame; }

    Bytes frame;
};

TEST(Cipher, EachMessageIsEncipheredAloneBehindItsLength) {
    const Zentile::StorageCipher cipher(Bytes(16, 1), Bytes(16, 2));
    const auto loop = std::make_shared<Loop>();
    CryptInterceptor::AsyncClientCryptWriter writer(loop, cipher);
    const CryptInterceptor::AsyncCryptReader reader(loop, cipher);
    // The plain message is eight bytes of length and the content, padded to the next multiple of
    // 16 by at least one byte. So 8 + 8 = 16 grows to 32, and 8 + 100 = 108 to 112.
    for (const auto [size, frameSize] : {std::pair(0u, 16u), {8, 32}, {100, 112}}) {
        writer.Write(Bytes(size, 7));
        EXPECT_EQ(loop->frame.size(), frameSize);
        EXPECT_EQ(ToHex(*cipher.Decipher(loop->frame)),
                  fmt::format("{:02x}00000000000000", size) + Repeated("07", size));
        EXPECT_EQ(reader.Current(), Bytes(size, 7));
    }
    // In turn: too short for a length, a length of 2 before one byte, 2^32 + 1, which would pass
    // if cut to 32 bits, and a length with all bits set.
    for (const char* plain : {"0100", "020000000000000007", "010000000100000007", "ffffffffffffffff07"}) {
        loop->frame = cipher.Encipher(*FromHex(plain));
        EXPECT_THROW(reader.Current(), FormatError) << plain;
    }
    EXPECT_THROW(CryptInterceptor::AsyncCryptReader(nullptr, cipher), MissingArgumentError);
}

}  // namespace
}  // namespace MatchingPlay
