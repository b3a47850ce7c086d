/*
 * Reads a GUID text in a few accepted spellings into 16 bytes and writes bytes out in one standard
 * spelling. `ToString` passes the kept text through the reader and then the writer on each call,
 * while `New` fills random bytes and keeps what the writer makes of them.
 */
#include "core/util/SerializableGuid.h"

#include <array>
#include <random>

#include "engine/base/Bytes.h"
#include "engine/base/Strings.h"

using namespace Engine;

namespace Zentile {
namespace {

constexpr std::size_t kBytes = 16;
// Places in the finished text, so they must be inserted in rising order: 32 digits grow to 36
// characters.
constexpr std::array<std::size_t, 4> kHyphens{8, 13, 18, 23};

std::string StandardForm(const Bytes& guid) {
    std::string text = ToHex(guid);
    for (const std::size_t place : kHyphens) text.insert(place, 1, '-');
    return text;
}

bool IsBracketed(std::string_view text) {
    return (text.starts_with('{') && text.ends_with('}')) || (text.starts_with('(') && text.ends_with(')'));
}

std::optional<Bytes> ReadGuid(std::string_view text) {
    text = Trim(text);
    std::string digits(IsBracketed(text) ? text.substr(1, text.size() - 2) : text);
    if (digits.size() == 2 * kBytes + kHyphens.size()) {
        // Looked at before the hyphens go, so 36 characters with a misplaced hyphen are refused.
        for (const std::size_t place : kHyphens) {
            if (digits[place] != '-') return std::nullopt;
        }
        std::erase(digits, '-');
    }
    return digits.size() == 2 * kBytes ? FromHex(digits) : std::nullopt;
}

}  // namespace

SerializableGuid SerializableGuid::New() {
    std::random_device entropy;
    Bytes guid(kBytes);
    for (std::uint8_t& byte : guid) byte = static_cast<std::uint8_t>(entropy());
    guid[6] = (guid[6] & 0x0f) | 0x40;  // version 4: random
    guid[8] = (guid[8] & 0x3f) | 0x80;  // the variant of RFC 4122
    return SerializableGuid(StandardForm(guid));
}

std::string SerializableGuid::ToString() const {
    // `IsValid` comes first because `_value` may hold nothing.
    return IsValid() ? StandardForm(ReadGuid(*_value).value_or(Bytes(kBytes))) : "";
}

std::optional<std::string> SerializableGuid::ToOptionalString() const {
    return _value ? std::optional(ToString()) : std::nullopt;
}

}  // namespace Zentile
