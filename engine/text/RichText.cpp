/*
 * Splits marked-up text into characters that each carry their own style. `Parse` cuts out what
 * stands between brackets and offers it to `Builder`, which keeps one stack for each kind of tag
 * and stamps every appended character with the innermost values. As the stacks are separate, tags
 * of different kinds may overlap without being nested. A tag that is refused is appended as plain
 * text.
 */
#include "engine/text/RichText.h"

#include <algorithm>

#include "engine/base/Strings.h"
#include "engine/base/Utf8.h"

namespace Engine {
namespace {

constexpr float kLargestPercentage = 1000;

std::string_view Unquoted(std::string_view value) {
    // The length test keeps a lone quote from counting as both the opening and the closing one.
    const bool isQuoted = value.size() >= 2 && value.starts_with('"') && value.ends_with('"');
    return isQuoted ? value.substr(1, value.size() - 2) : value;
}

std::optional<float> ParseScale(std::string_view value) {
    if (!value.ends_with('%')) return std::nullopt;
    const auto percentage = ParseNumber<float>(Trim(value.substr(0, value.size() - 1)));
    // Written as a negated range so that NaN fails too. "60%" gives 0.6, and the largest scale is
    // 10.
    if (!percentage || !(*percentage > 0 && *percentage <= kLargestPercentage)) return std::nullopt;
    return *percentage / 100;
}

/// The values of one kind of tag that are still open, innermost last.
template <class Value>
class OpenTags {
public:
    // A value that could not be parsed opens nothing, and the false result makes `Parse` show the
    // tag as text.
    bool Open(std::optional<Value> value) {
        if (value) _values.push_back(*value);
        return value.has_value();
    }
    // A closing tag with nothing open is still obeyed: it changes nothing and is not shown.
    bool Close() {
        if (!_values.empty()) _values.pop_back();
        return true;
    }
    std::optional<Value> Current() const {
        return _values.empty() ? std::nullopt : std::optional<Value>(_values.back());
    }

private:
    std::vector<Value> _values;
};

class Builder {
public:
    RichText text;

    void Append(std::string_view plain) {
        // Only `true` is ever put on `_bold`, so having any value means bold.
        const RichText::Style style{_scale.Current().value_or(1), _color.Current(),
                                    _bold.Current().has_value(), _link.Current()};
        for (const char32_t code : Utf8::Decode(plain)) text.characters.push_back({code, style});
    }

    /// False when what stood between the brackets is no tag of ours.
    bool Obey(std::string_view tag) {
        // Splits at the first equals sign, so a link's id may contain more of them.
        if (const auto sign = tag.find('='); sign != tag.npos) {
            return Open(tag.substr(0, sign), Unquoted(tag.substr(sign + 1)));
        }
        if (tag == "b") return _bold.Open(true);
        if (tag == "/b") return _bold.Close();
        if (tag == "/size") return _scale.Close();
        if (tag == "/color") return _color.Close();
        if (tag == "/link") return _link.Close();
        if (tag != "br") return false;
        Append("\n");
        return true;
    }

private:
    bool Open(std::string_view name, std::string_view value) {
        if (name == "size") return _scale.Open(ParseScale(value));
        if (name == "color") return _color.Open(ParseColor(value));
        if (name != "link") return false;
        // Each opening tag adds an entry, even for an id seen before, so two links with the same
        // id keep different indices.
        text.links.emplace_back(value);
        return _link.Open(text.links.size() - 1);
    }

    OpenTags<float> _scale;
    OpenTags<Color> _color;
    OpenTags<bool> _bold;
    OpenTags<std::size_t> _link;
};

}  // namespace

RichText RichText::Parse(std::string_view text) {
    Builder builder;
    for (auto close = text.find('>'); close != text.npos; close = text.find('>')) {
        // The nearest bracket before the close counts: in "a<b<br>" the text is "a<b" and the tag
        // "<br>". Without one, rfind gives npos and the minimum is `close` itself, which marks a
        // stray ">" to be shown.
        const auto open = std::min(text.rfind('<', close), close);
        builder.Append(text.substr(0, open));
        const std::string_view tag = text.substr(open, close + 1 - open);
        if (open == close || !builder.Obey(tag.substr(1, tag.size() - 2))) builder.Append(tag);
        text.remove_prefix(close + 1);
    }
    // What follows the last ">" is plain, including a "<" that is never closed.
    builder.Append(text);
    return std::move(builder.text);
}

RichText RichText::Plain(std::string_view text) {
    Builder builder;
    builder.Append(text);
    return std::move(builder.text);
}

}  // namespace Engine
