#include "engine/data/Json.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Strings.h"

namespace Engine {
namespace {

class JsonWriter {
public:
    explicit JsonWriter(Json::Layout layout) : _indented(layout == Json::Layout::Indented) {}

    std::string Take() { return std::move(_text); }

    void Write(const Json& value) {
        if (const auto* flag = value.As<bool>()) return Print(*flag);
        if (const auto* integer = value.As<std::int64_t>()) return Print(*integer);
        if (const auto* real = value.As<double>(); real && std::isfinite(*real)) return Print(*real);
        if (const auto* text = value.As<std::string>()) return WriteText(*text);
        if (const auto* array = value.As<JsonArray>()) return WriteAll('[', *array, ']');
        if (const auto* object = value.As<JsonObject>()) return WriteAll('{', *object, '}');
        _text += "null";
    }

private:
    void Print(auto scalar) { fmt::format_to(std::back_inserter(_text), "{}", scalar); }

    void Write(const JsonObject::Member& member) {
        WriteText(member.first);
        _text += _indented ? ": " : ":";
        Write(member.second);
    }

    template <class Items>
    void WriteAll(char open, const Items& items, char close) {
        _text += open;
        ++_depth;
        for (bool first = true; const auto& item : items) {
            if (!std::exchange(first, false)) _text += ',';
            BreakLine();
            Write(item);
        }
        --_depth;
        if (!items.empty()) BreakLine();
        _text += close;
    }

    void WriteText(std::string_view text) {
        constexpr std::string_view special = "\"\\\b\f\n\r\t";
        constexpr std::string_view escapes = "\"\\bfnrt";
        _text += '"';
        for (const char c : text) {
            if (const std::size_t index = special.find(c); index != special.npos) {
                _text += {'\\', escapes[index]};
            } else if (static_cast<unsigned char>(c) < ' ') {
                _text += fmt::format("\\u{:04x}", static_cast<int>(c));
            } else {
                _text += c;
            }
        }
        _text += '"';
    }

    void BreakLine() {
        if (_indented) _text.append("\n").append(4 * _depth, ' ');
    }

    bool _indented;
    int _depth = 0;
    std::string _text;
};

}  // namespace

JsonObject::JsonObject() = default;

JsonObject::JsonObject(std::initializer_list<Member> members) {
    for (const auto& [key, value] : members) Put(key, value);
}

const Json* JsonObject::Find(std::string_view key) const {
    const auto member = std::ranges::find(_members, key, &Member::first);
    return member == _members.end() ? nullptr : &member->second;
}

Json* JsonObject::Find(std::string_view key) {
    return const_cast<Json*>(std::as_const(*this).Find(key));
}

void JsonObject::Put(std::string key, Json value) {
    if (Json* present = Find(key)) {
        *present = std::move(value);
    } else {
        _members.emplace_back(std::move(key), std::move(value));
    }
}

void JsonObject::Remove(std::string_view key) {
    std::erase_if(_members, [key](const Member& member) { return member.first == key; });
}

std::size_t JsonObject::size() const {
    return _members.size();
}

bool JsonObject::empty() const {
    return _members.empty();
}

std::vector<JsonObject::Member>::const_iterator JsonObject::begin() const {
    return _members.begin();
}

std::vector<JsonObject::Member>::const_iterator JsonObject::end() const {
    return _members.end();
}

bool JsonObject::operator==(const JsonObject&) const = default;

Json::Json(float real) : _value(ParseNumber<double>(fmt::to_string(real)).value_or(real)) {}

std::string Json::ToText(Layout layout) const {
    JsonWriter writer(layout);
    writer.Write(*this);
    return writer.Take();
}

}  // namespace Engine
