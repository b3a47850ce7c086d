#pragma once

#include "engine/base/Bytes.h"

namespace MatchingPlay {

/// Writes MessagePack values one after the other, each in its shortest form.
class MessagePackWriter {
public:
    void WriteNil();
    void WriteBool(bool value);
    void WriteInteger(std::int64_t value);
    void WriteFloat(float value);
    void WriteString(std::string_view text);
    /// Begins an array. The caller writes its `count` elements next.
    void WriteArrayHeader(std::size_t count);
    void WriteTimestamp(std::int64_t unixSeconds, std::uint32_t nanoseconds);

    /// Writes a value in a form that need not be the shortest: a code, and a number of `width` bytes in
    /// network order.
    void WriteCode(std::uint8_t code, std::uint64_t number = 0, int width = 0);
    void WriteRaw(Engine::ByteView bytes);

    Engine::Bytes Take() { return std::move(_bytes); }

private:
    /// Writes the number in the narrowest form that holds it, of those whose codes begin at `code` and widths
    /// at `width`.
    void WriteUnsigned(std::uint8_t code, std::uint64_t number, int width);
    void WriteNumber(std::uint64_t number, int width);

    Engine::Bytes _bytes;
};

}  // namespace MatchingPlay
