#include <limits>
#include <nlohmann/json.hpp>
#include <unordered_map>

#include "engine/data/Json.h"

namespace Engine {

/// Builds a value from the parser's events; the lower-case names are the parser's.
class JsonBuilder {
public:
    Json Take() { return std::move(_root); }

    bool null() { return Add(nullptr); }
    bool boolean(bool flag) { return Add(flag); }
    bool number_integer(std::int64_t integer) { return Add(integer); }
    bool number_unsigned(std::uint64_t integer) {
        const bool fits = integer <= std::uint64_t{std::numeric_limits<std::int64_t>::max()};
        return fits ? Add(integer) : Add(static_cast<double>(integer));
    }
    bool number_float(double real, const std::string&) { return Add(real); }
    bool string(std::string& text) { return Add(std::move(text)); }
    bool binary(nlohmann::json::binary_t&) { return false; }

    bool start_array(std::size_t) { return Open(JsonArray{}); }
    bool start_object(std::size_t) { return Open(JsonObject{}); }
    bool end_array() { return Close(); }
    bool end_object() { return Close(); }
    bool key(std::string& key) {
        _open.back().key = std::move(key);
        return true;
    }
    bool parse_error(std::size_t, const std::string&, const std::exception&) { return false; }

private:
    // Values are written and destroyed recursively, so hostile nesting must stop here.
    static constexpr std::size_t kMaxDepth = 256;
    // Beyond this many members, searching each key would let a hostile reply cost quadratic time.
    static constexpr std::size_t kSearchedMembers = 64;

    struct Container {
        Json value;
        std::string key;
        std::unordered_map<std::string, std::size_t> laterMembers;
    };

    bool Open(Json container) {
        _open.push_back({std::move(container)});
        return _open.size() <= kMaxDepth;
    }

    bool Close() {
        Json finished = std::move(_open.back().value);
        _open.pop_back();
        return Add(std::move(finished));
    }

    bool Add(Json value) {
        if (_open.empty()) {
            _root = std::move(value);
        } else if (auto* array = _open.back().value.As<JsonArray>()) {
            array->push_back(std::move(value));
        } else {
            SlotOfKey(_open.back()) = std::move(value);
        }
        return true;
    }

    static Json& SlotOfKey(Container& open) {
        auto& members = open.value.As<JsonObject>()->_members;
        for (std::size_t i = 0; i < std::min(members.size(), kSearchedMembers); ++i) {
            if (members[i].first == open.key) return members[i].second;
        }
        if (members.size() >= kSearchedMembers) {
            const auto [entry, isNew] = open.laterMembers.try_emplace(open.key, members.size());
            if (!isNew) return members[entry->second].second;
        }
        return members.emplace_back(std::move(open.key), Json()).second;
    }

    Json _root;
    std::vector<Container> _open;
};

std::optional<Json> Json::Parse(std::string_view text) {
    JsonBuilder builder;
    if (!nlohmann::json::sax_parse(text, &builder)) return std::nullopt;
    return builder.Take();
}

}  // namespace Engine
