/*
 * Appends MessagePack to one growing buffer. Small integers, short strings and short arrays fold
 * their number into the code byte; larger ones put a big-endian number behind it. The narrowest
 * width is found by stepping through neighbouring codes, so those constants must stay consecutive.
 */
#include "matching/wire/MessagePackWriter.h"

#include <bit>

#include "matching/wire/MessagePackCode.h"

namespace MatchingPlay {

using namespace MessagePackCode;

void MessagePackWriter::WriteNil() {
    WriteCode(kNil);
}

void MessagePackWriter::WriteBool(bool value) {
    WriteCode(value ? kTrue : kFalse);
}

void MessagePackWriter::WriteInteger(std::int64_t value) {
    // The low byte of such a number is its own code: 5 gives 05, -1 gives FF.
    if (value >= -32 && value <= 127) return WriteNumber(value, 1);
    if (value > 0) return WriteUnsigned(kUnsigned8, value, 1);
    std::uint8_t code = kSigned8;
    int width = 1;
    // Each step takes the next code and doubles the width: -200 is below -128 but not below
    // -32768, so it goes out in two bytes, FF 38.
    for (; width < 8 && value < -(std::int64_t{1} << (8 * width - 1)); width *= 2) ++code;
    WriteCode(code, value, width);
}

void MessagePackWriter::WriteFloat(float value) {
    WriteCode(kFloat32, std::bit_cast<std::uint32_t>(value), 4);
}

void MessagePackWriter::WriteString(std::string_view text) {
    if (text.size() < 32) {
        WriteCode(kFixString | text.size());
    } else {
        WriteUnsigned(kString8, text.size(), 1);
    }
    WriteRaw(Engine::AsBytes(text));
}

void MessagePackWriter::WriteArrayHeader(std::size_t count) {
    if (count < 16) return WriteCode(kFixArray | count);
    WriteUnsigned(kArray16, count, 2);
}

void MessagePackWriter::WriteTimestamp(std::int64_t unixSeconds, std::uint32_t nanoseconds) {
    const auto seconds = static_cast<std::uint64_t>(unixSeconds);
    // Holds for negative seconds too, which become huge as unsigned numbers; only the 12-byte body
    // has room for them.
    if (seconds >> 34 != 0) {
        WriteCode(kExtension8, 12, 1);
        WriteCode(kTimestampType, nanoseconds, 4);
        return WriteNumber(seconds, 8);
    }
    const std::uint64_t packed = std::uint64_t{nanoseconds} << 34 | seconds;
    // Four bytes do when the nanoseconds are 0 and the seconds fit 32 bits. The width's exponent
    // then picks the code: 4 adds 2, 8 adds 3.
    const unsigned width = packed >> 32 == 0 ? 4 : 8;
    WriteCode(kFixExtension1 + std::countr_zero(width));
    WriteCode(kTimestampType, packed, width);
}

void MessagePackWriter::WriteCode(std::uint8_t code, std::uint64_t number, int width) {
    _bytes.push_back(code);
    WriteNumber(number, width);
}

void MessagePackWriter::WriteRaw(Engine::ByteView bytes) {
    _bytes.insert(_bytes.end(), bytes.begin(), bytes.end());
}

void MessagePackWriter::WriteUnsigned(std::uint8_t code, std::uint64_t number, int width) {
    for (; width < 8 && number >> (8 * width) != 0; width *= 2) ++code;
    WriteCode(code, number, width);
}

void MessagePackWriter::WriteNumber(std::uint64_t number, int width) {
    while (width-- > 0) _bytes.push_back(static_cast<std::uint8_t>(number >> (8 * width)));
}

}  // namespace MatchingPlay
