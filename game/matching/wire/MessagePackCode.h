#pragma once

#include <cstdint>

/// The first bytes of MessagePack values. Where a form comes in several widths, each next code is the next
/// width.
namespace MatchingPlay::MessagePackCode {

inline constexpr std::uint8_t kFixMap = 0x80;
inline constexpr std::uint8_t kFixArray = 0x90;
inline constexpr std::uint8_t kFixString = 0xA0;
inline constexpr std::uint8_t kNil = 0xC0;
inline constexpr std::uint8_t kFalse = 0xC2;
inline constexpr std::uint8_t kTrue = 0xC3;
inline constexpr std::uint8_t kBinary8 = 0xC4;
inline constexpr std::uint8_t kExtension8 = 0xC7;
inline constexpr std::uint8_t kExtension32 = 0xC9;
inline constexpr std::uint8_t kFloat32 = 0xCA;
inline constexpr std::uint8_t kFloat64 = 0xCB;
inline constexpr std::uint8_t kUnsigned8 = 0xCC;
inline constexpr std::uint8_t kSigned8 = 0xD0;
inline constexpr std::uint8_t kSigned32 = 0xD2;
inline constexpr std::uint8_t kFixExtension1 = 0xD4;
inline constexpr std::uint8_t kString8 = 0xD9;
inline constexpr std::uint8_t kArray16 = 0xDC;
inline constexpr std::uint8_t kMap16 = 0xDE;
inline constexpr std::uint8_t kNegativeFixInteger = 0xE0;

inline constexpr std::int8_t kTimestampType = -1;

}  // namespace MatchingPlay::MessagePackCode
