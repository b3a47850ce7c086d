/*
 * Converts single values between C++ types and MessagePack, and holds the rules that the format
 * itself lacks: ranges, finite numbers, the spelling of a GUID and the pairing of a date with its
 * offset. Deserializers report unfit input as FormatError, so callers have one error to expect.
 * IndexedReader's skipping keeps the reader in step when an array holds elements that nobody
 * wants.
 */
#include "matching/wire/Formatter.h"

#include <cmath>
#include <utility>

using namespace Engine;
using Zentile::SerializableGuid;

namespace MatchingPlay {
namespace {

// Places in the finished text of 36 characters. They must ascend, because inserting at 13 counts
// on the hyphen at 8 being there already.
constexpr std::size_t kHyphenPlaces[] = {8, 13, 18, 23};
constexpr std::uint32_t kNanosecondsPerMillisecond = 1'000'000;

// Takes a copy, since the hyphens are overwritten with '0' to let FromHex judge the whole text in
// one go. A hyphen anywhere else stays and is no hex digit.
bool IsHyphenatedGuid(std::string text) {
    if (text.size() != 36) return false;
    for (const std::size_t place : kHyphenPlaces) {
        if (std::exchange(text[place], '0') != '-') return false;
    }
    return FromHex(text).has_value();
}

}  // namespace

void Formatter<Nil>::Serialize(MessagePackWriter& writer, const Nil&) {
    writer.WriteNil();
}

Nil Formatter<Nil>::Deserialize(MessagePackReader& reader) {
    if (!reader.TryReadNil()) throw FormatError("nil was expected");
    return {};
}

void Formatter<bool>::Serialize(MessagePackWriter& writer, bool value) {
    writer.WriteBool(value);
}

bool Formatter<bool>::Deserialize(MessagePackReader& reader) {
    return reader.ReadBool();
}

void Formatter<int>::Serialize(MessagePackWriter& writer, int value) {
    writer.WriteInteger(value);
}

int Formatter<int>::Deserialize(MessagePackReader& reader) {
    const std::int64_t value = reader.ReadInteger();
    if (!std::in_range<int>(value)) throw FormatError("an integer does not fit 32 bits");
    return static_cast<int>(value);
}

void Formatter<float>::Serialize(MessagePackWriter& writer, float value) {
    writer.WriteFloat(value);
}

float Formatter<float>::Deserialize(MessagePackReader& reader) {
    const auto value = static_cast<float>(reader.ReadFloat());
    // Checked after narrowing, so that a double too large for a float is refused along with NaN
    // and infinity.
    if (!std::isfinite(value)) throw FormatError("a number is not finite");
    return value;
}

void Formatter<std::string>::Serialize(MessagePackWriter& writer, const std::string& value) {
    writer.WriteString(value);
}

std::string Formatter<std::string>::Deserialize(MessagePackReader& reader) {
    return reader.TryReadNil() ? std::string() : std::string(reader.ReadString());
}

void Formatter<SerializableGuid>::Serialize(MessagePackWriter& writer, const SerializableGuid& value) {
    writer.WriteString(value.IsValid() ? value.ToString() : "00000000-0000-0000-0000-000000000000");
}

// Unlike a text, a GUID may not be nil: ReadString throws. The value is rebuilt from ToString so
// that it holds that spelling and not the sender's.
SerializableGuid Formatter<SerializableGuid>::Deserialize(MessagePackReader& reader) {
    std::string text(reader.ReadString());
    if (text.size() == 32) {
        for (const std::size_t place : kHyphenPlaces) text.insert(place, 1, '-');
    }
    if (!IsHyphenatedGuid(text)) throw FormatError("a GUID was expected");
    return SerializableGuid(SerializableGuid(text).ToString());
}

void Formatter<DateTime>::Serialize(MessagePackWriter& writer, const DateTime& value) {
    // Odd seconds of an offset are dropped, but the timestamp below is shifted by the same whole
    // minutes, so the instant survives. An offset of 5430 seconds gives 90 minutes and a shift of
    // 5400.
    const int offsetMinutes = value.OffsetSeconds() / 60;
    const auto milliseconds =
        static_cast<std::uint32_t>(value.UnixMilliseconds() - 1000 * value.UnixSeconds());
    writer.WriteArrayHeader(2);
    writer.WriteTimestamp(value.UnixSeconds() + 60 * offsetMinutes,
                          milliseconds * kNanosecondsPerMillisecond);
    writer.WriteInteger(offsetMinutes);
}

// The try covers the whole function, because DateTime can throw OutOfRangeError at several points
// below.
DateTime Formatter<DateTime>::Deserialize(MessagePackReader& reader) try {
    constexpr std::int64_t kLargestOffsetMinutes = 14 * 60;
    if (reader.ReadArrayHeader() != 2) throw FormatError("a date and time is not an array of 2");
    const auto [clockSeconds, nanoseconds] = reader.ReadTimestamp();
    const std::int64_t offsetMinutes = reader.ReadInteger();
    // Tested before the multiplication and the cast to int, which a huge offset would overflow.
    if (offsetMinutes < -kLargestOffsetMinutes || offsetMinutes > kLargestOffsetMinutes)
        throw FormatError("an offset from UTC is too large");
    const int offsetSeconds = static_cast<int>(60 * offsetMinutes);
    const std::int64_t clockMilliseconds =
        DateTime::FromUnixSeconds(clockSeconds).UnixMilliseconds() + nanoseconds / kNanosecondsPerMillisecond;
    // The timestamp is the local clock, so the offset comes off again: 09:00 with 540 minutes is
    // 00:00 UTC. Fractions of a millisecond have been cut off above.
    return DateTime::FromUnixMilliseconds(clockMilliseconds - 1000 * offsetSeconds).WithOffset(offsetSeconds);
} catch (const OutOfRangeError& error) {
    throw FormatError(error.what());
}

// At the end of the array this does nothing, just as Next gives a default there, so a shorter
// record needs no special case.
void IndexedReader::SkipNext() {
    if (_left == 0) return;
    --_left;
    _reader.Skip();
}

// Leaves the reader on the value after the array. Without it, the surplus elements of a longer
// record would be read as whatever comes next.
void IndexedReader::SkipRest() {
    while (_left > 0) SkipNext();
}

}  // namespace MatchingPlay
