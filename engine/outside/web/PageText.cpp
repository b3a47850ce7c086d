/*
 * Turns HTML into plain text in one pass, without building a tree. At each position `Reader` tries
 * a tag, then an entity, and otherwise takes one byte as text. Tags leave only line feeds, bullets
 * or a wish for a blank in the output, and that wish is settled when the next visible text is
 * written.
 */
#include "engine/outside/web/PageText.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "engine/base/Strings.h"
#include "engine/base/Utf8.h"

namespace Engine {
namespace {

constexpr std::string_view kUnseen[] = {"script", "style", "title", "template"};
constexpr std::string_view kParagraphs[] = {"p",  "h1", "h2", "h3", "h4",    "h5",
                                            "h6", "ul", "ol", "dl", "table", "hr"};
constexpr std::string_view kLines[] = {"div", "li", "tr", "dt", "dd", "section", "header", "footer"};
constexpr std::pair<std::string_view, char32_t> kEntities[] = {
    {"amp", U'&'},  {"lt", U'<'},   {"gt", U'>'},  {"quot", U'"'}, {"apos", U'\''},
    {"nbsp", U' '}, {"copy", U'©'}, {"reg", U'®'}, {"yen", U'¥'},  {"hellip", U'…'}};

bool IsOneOf(std::string_view name, const auto& names) {
    return std::ranges::find(names, name) != std::end(names);
}

/// The character of an entity, by what stands between "&" and ";".
std::optional<char32_t> EntityValue(std::string_view name) {
    for (const auto& [known, character] : kEntities) {
        if (name == known) return character;
    }
    if (!name.starts_with('#')) return std::nullopt;
    const bool isHex = name.starts_with("#x");
    name.remove_prefix(isHex ? 2 : 1);
    std::uint32_t code = 0;
    const char* end = std::from_chars(name.begin(), name.end(), code, isHex ? 16 : 10).ptr;
    // Zero, surrogates and values past the last code point are refused, and so is a number with
    // anything behind its digits. The entity then stays in the text as written.
    const bool isCharacter = code > 0 && code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
    return end == name.end() && isCharacter ? std::optional<char32_t>(code) : std::nullopt;
}

class Reader {
public:
    // Tags and entities are matched in the lower-case copy, text is taken from the original. One
    // position serves both, so lowering must not change the length.
    explicit Reader(std::string_view html) : _html(html), _lower(ToLower(html)) {}

    std::string Read() && {
        while (_at < _html.size()) {
            // The first two leave the position alone when they return false, and the last moves on
            // by a byte, so the loop ends.
            if (!ReadTag() && !ReadEntity()) ReadCharacter();
        }
        return std::string(Trim(_text));
    }

private:
    std::string_view Rest() const { return std::string_view(_lower).substr(_at); }

    void SkipPast(std::string_view end) {
        const std::size_t found = _lower.find(end, _at);
        _at = found == std::string::npos ? _html.size() : found + end.size();
    }

    bool ReadTag() {
        constexpr std::string_view kNameCharacters = "abcdefghijklmnopqrstuvwxyz!?0123456789-";
        std::string_view name = Rest();
        if (!name.starts_with('<')) return false;
        const bool closes = name.starts_with("</");
        name.remove_prefix(closes ? 2 : 1);
        name = name.substr(0, name.find_first_not_of(kNameCharacters));
        // A "<" before a blank, a digit or a hyphen is text, as in "1 < 2 <3". Comments and the
        // doctype pass, as "!" sorts before the hyphen.
        if (name.empty() || (name.front() >= '-' && name.front() <= '9')) return false;

        SkipPast(name.starts_with("!--") ? "-->" : ">");
        // The content is skipped up to its own closing tag, so that a "<" in a script is not read
        // as markup.
        if (!closes && IsOneOf(name, kUnseen)) {
            SkipPast("</" + std::string(name));
            SkipPast(">");
        }
        Mark(name, closes);
        return true;
    }

    void Mark(std::string_view tag, bool closes) {
        if (tag == "br") _text += '\n';
        if (IsOneOf(tag, kParagraphs)) EndWith("\n\n");
        if (IsOneOf(tag, kLines)) EndWith("\n");
        if (tag == "li" && !closes) Write("・");
        if (tag == "td" || tag == "th") _wantsBlank = true;
    }

    // Adds just what is missing, so closing and opening tags in a row do not pile up empty lines.
    void EndWith(std::string_view lineFeeds) {
        while (!_text.ends_with(lineFeeds)) _text += '\n';
    }

    bool ReadEntity() {
        // Room for the longest code points, "&#1114111;" and "&#x10ffff;". It also keeps a lone
        // "&" from searching the whole page for a semicolon.
        constexpr std::size_t kLongest = 10;
        const std::string_view start = Rest().substr(0, kLongest);
        if (!start.starts_with('&')) return false;
        const std::size_t end = start.find(';');
        const auto character =
            end == std::string_view::npos ? std::nullopt : EntityValue(start.substr(1, end - 1));
        if (!character) return false;
        Write(Utf8::Encode({&*character, 1}));
        _at += end + 1;
        return true;
    }

    void ReadCharacter() {
        // Characters of several bytes pass through byte by byte and come out unchanged.
        const std::string_view character = _html.substr(_at++, 1);
        if (Trim(character).empty()) {
            _wantsBlank = true;
        } else {
            Write(character);
        }
    }

    void Write(std::string_view text) {
        if (std::exchange(_wantsBlank, false) && !_text.ends_with('\n')) _text += ' ';
        _text += text;
    }

    std::string_view _html;
    std::string _lower;
    std::size_t _at = 0;
    std::string _text;
    /// White space counts once, and only between words of one line.
    bool _wantsBlank = false;
};

}  // namespace

std::string PageText(std::string_view html) {
    return Reader(html).Read();
}

}  // namespace Engine
