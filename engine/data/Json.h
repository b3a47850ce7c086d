#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace Engine {

class Json;
using JsonArray = std::vector<Json>;

/// The members of a JSON object, in the order in which they were first put.
class JsonObject {
public:
    using Member = std::pair<std::string, Json>;

    JsonObject();
    JsonObject(std::initializer_list<Member> members);

    /// The member's value; null when there is no such member.
    const Json* Find(std::string_view key) const;
    Json* Find(std::string_view key);
    bool Contains(std::string_view key) const { return Find(key) != nullptr; }

    /// Adds the member, or replaces its value where it stands.
    void Put(std::string key, Json value);
    void Remove(std::string_view key);

    std::size_t size() const;
    bool empty() const;
    std::vector<Member>::const_iterator begin() const;
    std::vector<Member>::const_iterator end() const;

    bool operator==(const JsonObject&) const;

private:
    friend class JsonBuilder;
    std::vector<Member> _members;
};

/// A JSON value. Integers (64-bit) and reals are different kinds: `1.0` is no integer.
class Json {
public:
    enum class Layout { Compact, Indented };

    Json() = default;
    Json(std::nullptr_t) {}
    Json(std::same_as<bool> auto flag) : _value(flag) {}
    Json(double real) : _value(real) {}
    /// A float is kept as the shortest decimal that reads back as `real`: 0.1f is written 0.1.
    Json(float real);
    Json(std::string text) : _value(std::move(text)) {}
    Json(std::string_view text) : _value(std::string(text)) {}
    Json(const char* text) : _value(std::string(text)) {}
    Json(JsonArray array) : _value(std::move(array)) {}
    Json(JsonObject object) : _value(std::move(object)) {}

    /// Integers of every width, and enumerations by their number.
    template <class Integer>
        requires(std::is_enum_v<Integer> || (std::integral<Integer> && !std::same_as<Integer, bool>))
    Json(Integer integer) : _value(static_cast<std::int64_t>(integer)) {}

    /// A missing value is null.
    template <class T>
    Json(const std::optional<T>& value) : Json(value ? Json(*value) : Json()) {}

    /// The value that the text spells; none for text that is not JSON or is nested deeper than 256 levels. Of
    /// repeated keys the last value holds.
    static std::optional<Json> Parse(std::string_view text);

    /// A whole real is written without a fraction: 300, not 300.0. One that is not finite is written as null.
    std::string ToText(Layout layout = Layout::Compact) const;

    bool IsNull() const { return _value.index() == 0; }

    /// The value when it is of that kind, else null. T is `bool`, `std::int64_t`, `double`, `std::string`,
    /// `JsonArray` or `JsonObject`.
    template <class T>
    const T* As() const {
        return std::get_if<T>(&_value);
    }
    template <class T>
    T* As() {
        return std::get_if<T>(&_value);
    }

    bool operator==(const Json&) const = default;

private:
    std::variant<std::monostate, bool, std::int64_t, double, std::string, JsonArray, JsonObject> _value;
};

}  // namespace Engine
