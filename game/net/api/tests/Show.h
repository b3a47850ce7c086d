#pragma once

#include <fmt/core.h>

#include <chrono>
#include <memory>
#include <optional>
#include <ranges>
#include <string>
#include <vector>

#include "core/chart/PlayTension.h"
#include "core/model/player/UserIdentifier.h"
#include "core/util/Fraction.h"
#include "core/util/SerializableGuid.h"
#include "engine/data/Json.h"
#include "engine/time/DateTime.h"
#include "play/chart/FumenData.h"

/// Any contents of a response as JSON, so that a test can spell out what it expects of them. A record is an
/// object with the names of its fields, less those that are zero, false, empty or missing. The compiler lists
/// the fields, so none can be forgotten.
namespace Zentile::GameRequest::Golden {

using Engine::Json;

template <class T>
Json Show(const T& value);

inline Json Show(const UserIdentifier& id) {
    return id.ToString();
}

inline Json Show(const SerializableGuid& id) {
    return id.Value().value_or("");
}

inline Json Show(Fraction fraction) {
    return fraction == Fraction() ? Json() : fraction.ToString();
}

/// "@" and the Unix seconds, with the offset unless it is that of the test's zone.
inline Json Show(Engine::DateTime date) {
    constexpr int kTokyo = 9 * 3600;
    if (date == Engine::DateTime()) return {};
    if (date.OffsetSeconds() == kTokyo) return fmt::format("@{}", date.UnixSeconds());
    return fmt::format("@{}{:+}", date.UnixSeconds(), date.OffsetSeconds());
}

inline Json Show(std::chrono::seconds span) {
    return span.count();
}

/// It follows from the bonus score.
inline Json Show(PlayTension) {
    return {};
}

inline Json Show(const FumenData& chart) {
    std::string text = fmt::format("end {}", chart.Duration().Value());
    for (const auto& tap : chart.ShortNotes()) text += fmt::format(", tap {}", tap.Position.Value());
    for (const auto& hold : chart.LongNotes()) text += fmt::format(", hold {}", hold.Position.Value());
    for (const auto& sign : chart.MusicalSigns()) text += fmt::format(", sign {}", sign.Position.Value());
    for (const auto& tempo : chart.Tempos()) text += fmt::format(", tempo {}", tempo.Position.Value());
    return text;
}

template <class T>
concept MayBeMissing = requires(const T& value) {
    *value;
    static_cast<bool>(value);
};

/// Takes what `__builtin_dump_struct` would print. The calls differ in the number of their arguments.
class FieldCollector {
public:
    Json Take() { return std::move(_open.front().second); }

    /// A field: scalars come by value, all else by address.
    template <class T>
    void operator()(const char*, const char*, const char*, const char* name, T field) {
        if constexpr (std::is_pointer_v<T>) {
            Add(name, Show(*field), MayBeMissing<std::remove_pointer_t<T>>);
        } else {
            Add(name, Show(field));
        }
    }

    /// The start of a field that is a plain struct.
    void operator()(const char*, const char*, const char*, const char* name) {
        _open.emplace_back(name, Engine::JsonObject());
    }

    /// The start of a base class.
    void operator()(const char*, const char*, const char*) { _open.emplace_back(); }

    /// Punctuation. The end of an inner struct comes with its indentation.
    void operator()(std::string_view format, const char* = nullptr) {
        if (format != "%s}\n") return;
        const auto [name, fields] = std::move(_open.back());
        _open.pop_back();
        if (!name.empty()) return Add(name, fields);
        for (const auto& [inherited, value] : fields) _open.back().second.Put(inherited, value);
    }

private:
    void Add(const std::string& name, Json value, bool keepsZero = false) {
        const bool isZero = value == Json(0) || value == Json(0.0) || value == Json(false) ||
                            value == Json("") || value == Json(Engine::JsonArray()) ||
                            value == Json(Engine::JsonObject());
        if (!value.IsNull() && (keepsZero || !isZero)) _open.back().second.Put(name, std::move(value));
    }

    std::vector<std::pair<std::string, Engine::JsonObject>> _open{1};
};

template <class T>
Json Show(const T& value) {
    if constexpr (MayBeMissing<T>) {
        return value ? Show(*value) : Json();
    } else if constexpr (std::is_convertible_v<T, Json>) {
        return value;
    } else if constexpr (std::ranges::range<T>) {
        Engine::JsonArray items;
        for (const auto& item : value) items.push_back(Show(item));
        return items;
    } else {
        FieldCollector fields;
        __builtin_dump_struct(&value, fields);
        return fields.Take();
    }
}

}  // namespace Zentile::GameRequest::Golden
