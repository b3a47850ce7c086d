#pragma once

#include <compare>
#include <optional>
#include <string>

namespace Zentile {

/// The id of a device, a play session or a draft: a GUID, held and compared as the text it was given.
class SerializableGuid {
public:
    /// An id without a text, which differs from one with the empty text.
    SerializableGuid() = default;
    /// Neither checks nor changes the text.
    explicit SerializableGuid(std::optional<std::string> value) : _value(std::move(value)) {}

    static SerializableGuid Parse(std::optional<std::string> text) {
        return SerializableGuid(std::move(text));
    }
    static SerializableGuid Default() { return {}; }
    /// A fresh random id, in the standard form.
    static SerializableGuid New();

    /// Whether there is any text; it need not be a GUID.
    bool IsValid() const { return _value && !_value->empty(); }
    const std::optional<std::string>& Value() const { return _value; }

    /// The standard form: lower case, in groups of 8, 4, 4, 4 and 12 digits. A text that is no GUID gives the
    /// all-zero GUID, so the result is safe as a file name. Empty when not valid.
    std::string ToString() const;
    /// The standard form as `ToString` gives it, but none for an id without a text: the form in which ids are
    /// sent.
    std::optional<std::string> ToOptionalString() const;

    /// The order is that of the texts, and is there for maps only.
    auto operator<=>(const SerializableGuid&) const = default;

private:
    std::optional<std::string> _value;
};

}  // namespace Zentile
