#pragma once

#include "matching/wire/Formatter.h"

/// An argument or a reply's value as it travels: plain MessagePack while it is short, else compressed with
/// LZ4 inside an extension of type 99. What cannot be read throws `Engine::FormatError`.
namespace MatchingPlay::ValueBlock {

/// The size in bytes from which a value is compressed.
inline constexpr std::size_t kCompressedFrom = 64;
/// The limit in bytes for a message, and for a value once it is unpacked.
inline constexpr std::size_t kLargestSize = 1 << 20;

Engine::Bytes Wrap(Engine::Bytes serialized);
/// Gives a block's plain MessagePack, after checking that it is one whole value that does not nest too
/// deeply.
Engine::Bytes Unwrap(Engine::ByteView block);

template <class T>
Engine::Bytes Pack(const T& value) {
    MessagePackWriter writer;
    Serialize(writer, value);
    return Wrap(writer.Take());
}

template <class T>
T Unpack(Engine::ByteView block) {
    const Engine::Bytes serialized = Unwrap(block);
    MessagePackReader reader(serialized);
    return Deserialize<T>(reader);
}

/// Packs a method's arguments: nil when there are none, a single one as itself, and several as an array.
template <class... Arguments>
Engine::Bytes PackArguments(const Arguments&... arguments) {
    if constexpr (sizeof...(Arguments) == 0) {
        return Pack(Nil());
    } else if constexpr (sizeof...(Arguments) == 1) {
        return Pack(arguments...);
    } else {
        return Pack(std::tuple<Arguments...>(arguments...));
    }
}

template <class... Arguments>
std::tuple<Arguments...> UnpackArguments(Engine::ByteView block) {
    if constexpr (sizeof...(Arguments) == 1) {
        return {Unpack<Arguments>(block)...};
    } else {
        return Unpack<std::tuple<Arguments...>>(block);
    }
}

}  // namespace MatchingPlay::ValueBlock
