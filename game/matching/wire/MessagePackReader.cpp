/*
 * Reads MessagePack values from the front of a byte view, which shrinks as they are taken.
 * ReadHead turns the first byte, and any length or number behind it, into a kind and a number; the
 * public methods check the kind and then take the contents. Bytes leave the view through Take
 * alone, which is where truncated input is caught. Texts and extensions come back as views into
 * the input, so that input must outlive them. After an exception the position is not restored.
 */
#include "matching/wire/MessagePackReader.h"

#include <fmt/core.h>

#include <bit>
#include <limits>

#include "engine/base/Errors.h"
#include "matching/wire/MessagePackCode.h"

using namespace Engine;

namespace MatchingPlay {

using namespace MessagePackCode;

// Looks before it reads, so a value of another kind stays in place for the next call.
bool MessagePackReader::TryReadNil() {
    if (PeekHead().kind != Kind::Nil) return false;
    ReadHead();
    return true;
}

std::optional<MessagePackReader::Extension> MessagePackReader::TryReadExtension() {
    if (PeekHead().kind != Kind::Extension) return std::nullopt;
    const std::uint64_t size = ReadHead().number;
    // The type byte lies before the data. Braces evaluate from left to right, so the order of
    // these two calls is fixed; in a plain function call it would not be.
    return Extension{static_cast<std::int8_t>(TakeSigned(1)), Take(size)};
}

bool MessagePackReader::ReadBool() {
    return Expect(Kind::Bool, "a flag") != 0;
}

std::int64_t MessagePackReader::ReadInteger() {
    // A signed head carries its value as the bits of a 64-bit two's complement number, so the cast
    // restores the sign.
    if (PeekHead().kind == Kind::Signed) return static_cast<std::int64_t>(ReadHead().number);
    const std::uint64_t value = Expect(Kind::Unsigned, "an integer");
    if (value > std::numeric_limits<std::int64_t>::max()) throw FormatError("an integer is too large");
    return static_cast<std::int64_t>(value);
}

double MessagePackReader::ReadFloat() {
    switch (PeekHead().kind) {
        case Kind::Float32: return std::bit_cast<float>(static_cast<std::uint32_t>(ReadHead().number));
        case Kind::Float64: return std::bit_cast<double>(ReadHead().number);
        // A peer may send a whole number where a fraction is expected, so integers are accepted
        // too.
        default: return static_cast<double>(ReadInteger());
    }
}

std::string_view MessagePackReader::ReadString() {
    return AsText(Take(Expect(Kind::String, "a text")));
}

std::size_t MessagePackReader::ReadArrayHeader() {
    const std::uint64_t count = Expect(Kind::Array, "an array");
    // An element takes at least one byte, so a larger count cannot be true. Refusing it here
    // spares callers from looping over, or making room for, billions of elements.
    if (count > _rest.size()) throw FormatError("an array has more elements than there are bytes");
    return count;
}

MessagePackReader::Timestamp MessagePackReader::ReadTimestamp() {
    const std::optional<Extension> extension = TryReadExtension();
    if (!extension || extension->type != kTimestampType) throw FormatError("a timestamp was expected");
    // A reader over the extension's data alone cannot run on into the value behind it.
    MessagePackReader data(extension->data);
    const int size = static_cast<int>(extension->data.size());
    if (size == 12) {
        // Kept as a statement of its own because the nanoseconds come first on the wire but second
        // in the result.
        const auto nanoseconds = static_cast<std::uint32_t>(data.TakeUnsigned(4));
        return {static_cast<std::int64_t>(data.TakeSigned(8)), nanoseconds};
    }
    if (size != 4 && size != 8) throw FormatError("a timestamp has none of the three sizes");
    const std::uint64_t packed = data.TakeUnsigned(size);
    // The low 34 bits are seconds, the upper 30 nanoseconds. In 773594006955b900 the upper part is
    // 0x77359400 / 4 = 500,000,000, half a second. The form of four bytes has nothing above bit
    // 31, so its nanoseconds come out as 0.
    return {static_cast<std::int64_t>(packed & ((std::uint64_t{1} << 34) - 1)),
            static_cast<std::uint32_t>(packed >> 34)};
}

// Passes over one value with all it contains and returns its bytes, head included. For
// 81a16192c0c0, a map of one pair, it skips the key a161 and the array 92c0c0 and returns six
// bytes. Numbers, flags and nil are finished once ReadHead has taken them. Arrays and maps alone
// use up depthLeft, which bounds the recursion.
ByteView MessagePackReader::Skip(int depthLeft) {
    const ByteView start = _rest;
    const auto [kind, number] = ReadHead();
    if (kind == Kind::String || kind == Kind::Binary) Take(number);
    if (kind == Kind::Extension) Take(1 + number);
    if (kind == Kind::Array || kind == Kind::Map) {
        if (depthLeft == 0) throw FormatError("a value nests too deeply");
        // A false count ends soon: a round takes at least one byte or throws.
        for (std::uint64_t left = kind == Kind::Map ? 2 * number : number; left > 0; --left)
            Skip(depthLeft - 1);
    }
    return start.first(start.size() - _rest.size());
}

// The tests go up through the codes, and each relies on the ones before it, so their order
// matters. The number is a value, a count, a size or the raw bits of a float, depending on the
// kind.
MessagePackReader::Head MessagePackReader::ReadHead() {
    const std::uint64_t code = TakeUnsigned(1);
    // Neighbouring codes double the width: c4, c5 and c6 give 1, 2 and 4 bytes. Arrays and maps
    // start at two bytes, hence the factor 2 below.
    const auto widthAfter = [code](std::uint8_t first) { return 1 << (code - first); };
    if (code < kFixMap) return {Kind::Unsigned, code};
    if (code < kFixArray) return {Kind::Map, code - kFixMap};
    if (code < kFixString) return {Kind::Array, code - kFixArray};
    if (code < kNil) return {Kind::String, code - kFixString};
    if (code == kNil) return {Kind::Nil};
    if (code < kFalse) throw FormatError("a value begins with the unused code");
    if (code <= kTrue) return {Kind::Bool, code - kFalse};
    if (code < kExtension8) return {Kind::Binary, TakeUnsigned(widthAfter(kBinary8))};
    if (code < kFloat32) return {Kind::Extension, TakeUnsigned(widthAfter(kExtension8))};
    if (code == kFloat32) return {Kind::Float32, TakeUnsigned(4)};
    if (code == kFloat64) return {Kind::Float64, TakeUnsigned(8)};
    if (code < kSigned8) return {Kind::Unsigned, TakeUnsigned(widthAfter(kUnsigned8))};
    if (code < kFixExtension1) return {Kind::Signed, TakeSigned(widthAfter(kSigned8))};
    // Here the width is the size of the data itself and no length follows: d6 means four bytes, d8
    // sixteen.
    if (code < kString8) return {Kind::Extension, static_cast<std::uint64_t>(widthAfter(kFixExtension1))};
    if (code < kArray16) return {Kind::String, TakeUnsigned(widthAfter(kString8))};
    if (code < kMap16) return {Kind::Array, TakeUnsigned(2 * widthAfter(kArray16))};
    if (code < kNegativeFixInteger) return {Kind::Map, TakeUnsigned(2 * widthAfter(kMap16))};
    // The byte is its own value: e0 becomes -32, with the sign carried through all 64 bits.
    return {Kind::Signed, static_cast<std::uint64_t>(static_cast<std::int8_t>(code))};
}

MessagePackReader::Head MessagePackReader::PeekHead() const {
    // Works on a temporary reader, so this one does not move. It still throws where no valid head
    // follows, as at the end of the input.
    return MessagePackReader(_rest).ReadHead();
}

std::uint64_t MessagePackReader::Expect(Kind kind, std::string_view name) {
    const Head head = ReadHead();
    if (head.kind != kind) throw FormatError(fmt::format("{} was expected", name));
    return head.number;
}

std::uint64_t MessagePackReader::TakeUnsigned(int width) {
    std::uint64_t number = 0;
    // The highest byte comes first: 01 00 gives 1, then 1 * 256 + 0 = 256.
    for (const std::uint8_t byte : Take(width)) number = number << 8 | byte;
    return number;
}

std::uint64_t MessagePackReader::TakeSigned(int width) {
    const int unusedBits = 64 - 8 * width;
    // Moves the number's sign bit to the top and shifts back arithmetically, which fills the upper
    // bits with it. For df the shift is 56, and the result is -33. The width must be 1 to 8, as 0
    // would shift by 64.
    return static_cast<std::int64_t>(TakeUnsigned(width) << unusedBits) >> unusedBits;
}

ByteView MessagePackReader::Take(std::uint64_t size) {
    if (size > _rest.size()) throw FormatError("a value is cut short");
    // The exchange stores the shortened view and hands back the old one, whose first bytes are the
    // result.
    return std::exchange(_rest, _rest.subspan(size)).first(size);
}

}  // namespace MatchingPlay
