#pragma once

#include "engine/base/Bytes.h"

namespace MatchingPlay {

/// Reads MessagePack values one after the other, in any of their forms, from bytes that it does not own and
/// does not trust. A value of another kind, or one that claims more than the bytes left, throws
/// `Engine::FormatError`.
class MessagePackReader {
public:
    static constexpr int kDeepestNesting = 16;

    struct Extension {
        std::int8_t type = 0;
        Engine::ByteView data;
    };

    struct Timestamp {
        std::int64_t unixSeconds = 0;
        std::uint32_t nanoseconds = 0;
    };

    explicit MessagePackReader(Engine::ByteView bytes) : _rest(bytes) {}

    /// The two `TryRead` functions consume nothing when the next value is of another kind.
    bool TryReadNil();
    std::optional<Extension> TryReadExtension();

    bool ReadBool();
    std::int64_t ReadInteger();
    /// Reads a floating-point number, or an integer as one.
    double ReadFloat();
    std::string_view ReadString();
    /// Reads the start of an array, and returns the number of elements that follow.
    std::size_t ReadArrayHeader();
    Timestamp ReadTimestamp();

    /// Passes over one value whole, and gives its bytes. Refuses one that nests too deeply.
    Engine::ByteView Skip(int depthLeft = kDeepestNesting);

    Engine::ByteView Rest() const { return _rest; }

private:
    enum class Kind { Nil, Bool, Unsigned, Signed, Float32, Float64, String, Binary, Extension, Array, Map };

    /// A value's first bytes: all of a number, else the count of its bytes, elements or pairs.
    struct Head {
        Kind kind;
        std::uint64_t number = 0;
    };

    Head ReadHead();
    Head PeekHead() const;
    std::uint64_t Expect(Kind kind, std::string_view name);
    std::uint64_t TakeUnsigned(int width);
    std::uint64_t TakeSigned(int width);
    Engine::ByteView Take(std::uint64_t size);

    Engine::ByteView _rest;
};

}  // namespace MatchingPlay
