#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/util/Fraction.h"
#include "core/util/SerializableGuid.h"
#include "engine/data/Json.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// Typed reading of one JSON object, from a reply or a local file. A key that is absent or holds another kind
/// of value reads as 0, false or empty, and so does every key of what is no object. `1.0` is no integer and
/// `1` is neither a real nor a flag. A parser borrows the JSON that it reads.
class Parser {
public:
    Parser() = default;
    Parser(const Engine::JsonObject* object) : _object(object) {}
    Parser(const Engine::JsonObject& object) : _object(&object) {}
    Parser(const Engine::Json& element) : _object(element.As<Engine::JsonObject>()) {}

    /// Whether there is an object to read.
    explicit operator bool() const { return _object != nullptr; }
    /// Whether the key is there, whatever it holds.
    bool Contains(std::string_view key) const { return _object && _object->Contains(key); }
    /// Whether there is an object that has nothing under the key, or null.
    bool LeavesOut(std::string_view key) const;

    /// The value when it is of the kind `T` (see `Json::As`), else null.
    template <class T>
    const T* Find(std::string_view key) const {
        const Engine::Json* value = _object ? _object->Find(key) : nullptr;
        return value ? value->As<T>() : nullptr;
    }

    /// The value when it is of the kind `T`, else the default of `T`.
    template <class T>
    T Parse(std::string_view key) const {
        const T* value = Find<T>(key);
        return value ? *value : T{};
    }
    template <class T>
    static T ParseElement(const Engine::Json& element) {
        const T* value = element.As<T>();
        return value ? *value : T{};
    }

    bool Bool(std::string_view key) const { return Parse<bool>(key); }
    std::int64_t Long(std::string_view key) const { return Parse<std::int64_t>(key); }
    /// The low 32 bits of the key's integer.
    int Int(std::string_view key) const { return static_cast<int>(Long(key)); }
    /// The key's integer as a member of `E`. A number that is no member is kept.
    template <class E>
    E Enum(std::string_view key) const {
        return static_cast<E>(Int(key));
    }
    std::string Text(std::string_view key) const { return Parse<std::string>(key); }
    /// The key's text or none, for the few texts whose absence differs from "".
    std::optional<std::string> OptionalText(std::string_view key) const;

    /// The key's text. Throws `MissingKeyError` when the key is absent and `FormatError` when it holds no
    /// text.
    const std::string& RequiredText(std::string_view key) const;
    /// An id with the key's text unchanged, or one without a text when the key has none.
    SerializableGuid Guid(std::string_view key) const { return SerializableGuid(OptionalText(key)); }
    /// The key's integer as a chart level in tenths: 95 is 95/10.
    Fraction Tenths(std::string_view key) const { return {Long(key), 10}; }
    /// The key's Unix seconds as a date in the device's zone. Throws `OutOfRangeError` outside the years 1 to
    /// 9999.
    Engine::DateTime Date(std::string_view key) const;

    Parser Object(std::string_view key) const { return Find<Engine::JsonObject>(key); }
    std::span<const Engine::Json> Array(std::string_view key) const;
    /// All members of the object, for one whose keys are not known beforehand.
    std::span<const Engine::JsonObject::Member> Members() const;

    /// What `read` makes of each object of an array. Other elements are skipped.
    template <class Read>
    auto Objects(std::string_view key, Read read) const {
        return Objects(Array(key), read);
    }
    template <class Read>
    static auto Objects(std::span<const Engine::Json> array, Read read) {
        std::vector<std::invoke_result_t<Read&, Parser>> items;
        for (const Parser element : array) {
            if (element) items.push_back(read(element));
        }
        return items;
    }

    /// What `read` makes of each element of an array. An element that is no object is read like an empty one.
    template <class Read>
    auto Elements(std::string_view key, Read read) const {
        std::vector<std::invoke_result_t<Read&, Parser>> items;
        for (const Parser element : Array(key)) items.push_back(read(element));
        return items;
    }

    /// An array of integers as numbers or members of an enumeration. Throws `FormatError` at any other
    /// element.
    template <class T = int>
    std::vector<T> Integers(std::string_view key) const {
        std::vector<T> items;
        for (const Engine::Json& element : Array(key))
            items.push_back(static_cast<T>(IntegerIn(key, element)));
        return items;
    }

    bool HasArray(std::string_view key) const { return Find<Engine::JsonArray>(key) != nullptr; }
    /// Throws `MissingKeyError` unless the key is there.
    void Require(std::string_view key) const;
    /// Throws `MissingKeyError` unless the key is there, and `FormatError` unless it holds an array.
    void RequireArray(std::string_view key) const;

private:
    static std::int64_t IntegerIn(std::string_view key, const Engine::Json& element);

    const Engine::JsonObject* _object = nullptr;
};

}  // namespace Zentile
