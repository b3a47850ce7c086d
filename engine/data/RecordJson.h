#pragma once

#include "engine/data/Json.h"

/// JSON for plain records, over the same list of fields that content files use:
///
///     struct Token {
///         std::string path;
///         std::int64_t size = 0;
///         void Describe(auto& fields) { fields.Optional("path", path); fields.Optional("size", size); }
///     };
///
/// Fields are flags, numbers, enumerations (by number), texts, and records, lists and optionals of those.
namespace Engine::RecordJson {

template <class T>
Json Write(const T& value);

/// Reads over `value`: a member that is missing or of another kind keeps what it had. False when `json`
/// itself is of another kind.
template <class T>
bool Read(const Json& json, T& value);

struct Writer {
    JsonObject object;

    void Optional(std::string_view name, const auto& value) { object.Put(std::string(name), Write(value)); }
    void Required(std::string_view name, const auto& value) { Optional(name, value); }
};

struct Reader {
    const JsonObject& object;

    void Optional(std::string_view name, auto& value) {
        if (const Json* member = object.Find(name)) Read(*member, value);
    }
    void Required(std::string_view name, auto& value) { Optional(name, value); }
};

template <class T>
concept Record = requires(T record, Writer writer) { record.Describe(writer); };
template <class T>
concept List = std::same_as<T, std::vector<typename T::value_type>>;
template <class T>
concept Maybe = std::same_as<T, std::optional<typename T::value_type>>;

template <class T>
Json Write(const T& value) {
    if constexpr (Record<T>) {
        Writer writer;
        // Describe serves reading too, so it cannot be const; the writer changes nothing.
        const_cast<T&>(value).Describe(writer);
        return std::move(writer.object);
    } else if constexpr (List<T>) {
        JsonArray array;
        for (const auto& item : value) array.push_back(Write(item));
        return array;
    } else if constexpr (Maybe<T>) {
        return value ? Write(*value) : Json();
    } else {
        return value;
    }
}

template <class Kind, class T>
bool ReadScalar(const Json& json, T& value) {
    const Kind* scalar = json.As<Kind>();
    if (scalar) value = static_cast<T>(*scalar);
    return scalar != nullptr;
}

template <class T>
bool Read(const Json& json, T& value) {
    if constexpr (Record<T>) {
        if (!json.As<JsonObject>()) return false;
        Reader reader{*json.As<JsonObject>()};
        value.Describe(reader);
        return true;
    } else if constexpr (List<T>) {
        if (!json.As<JsonArray>()) return false;
        value.clear();
        for (const Json& item : *json.As<JsonArray>()) Read(item, value.emplace_back());
        return true;
    } else if constexpr (Maybe<T>) {
        auto present = value.value_or(typename T::value_type{});
        if (!json.IsNull() && !Read(json, present)) return false;
        value = json.IsNull() ? T() : T(std::move(present));
        return true;
    } else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string>) {
        return ReadScalar<T>(json, value);
    } else if constexpr (std::is_floating_point_v<T>) {
        return ReadScalar<double>(json, value) || ReadScalar<std::int64_t>(json, value);
    } else {
        return ReadScalar<std::int64_t>(json, value);
    }
}

}  // namespace Engine::RecordJson
