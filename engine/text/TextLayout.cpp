#include "engine/text/TextLayout.h"

#include <algorithm>
#include <utility>

#include "engine/text/Font.h"
#include "engine/text/LineBreaks.h"

namespace Engine {
namespace {

/// A line's box, in font sizes: the square that a kanji fills and a tenth above and below it.
constexpr float kAboveBaseline = 0.96f;
constexpr float kBelowBaseline = 0.24f;
constexpr float kSmallestShrink = 0.5f;
constexpr int kShrinkSteps = 7;
/// The tolerance, in canvas units, that lets a text fit an area that was measured from it, whatever the
/// rounding.
constexpr float kSlack = 0.01f;
/// The part of its width that a line fills at least, before it may end with a phrase.
constexpr float kFullEnough = 0.6f;
constexpr char32_t kEllipsis = 0x2026;

bool IsBlank(char32_t code) {
    return code <= U' ' || code == 0x3000;
}

/// Control characters, joiners, direction marks, variation selectors and the byte order mark.
bool IsUndrawn(char32_t code) {
    return code < U' ' || (code >= 0x200B && code <= 0x200F) || (code >= 0xFE00 && code <= 0xFE0F) ||
           code == 0xFEFF || (code >= 0xE0100 && code <= 0xE01EF);
}

/// Where a line has to end that begins with `text` and has no room for its glyph `over`. The next line gets
/// more than a lonely character with its full stop. A word that is longer than the line has to be cut
/// somewhere.
std::size_t LastBreak(std::span<const TextLayout::Glyph> text, std::size_t over) {
    constexpr std::size_t kShortestLine = 3;
    std::u32string codes;
    for (const TextLayout::Glyph& glyph : text.first(over + 1)) codes.push_back(glyph.code);
    const std::vector<bool> mayBegin = FindLineBreaks(codes, LineBreaks::Allowed);

    const std::size_t paragraph = std::ranges::find(text, U'\n', &TextLayout::Glyph::code) - text.begin();
    std::size_t end = std::min(over, std::max(paragraph, kShortestLine) - kShortestLine);
    while (end > 0 && !mayBegin[end]) --end;
    return end > 0 ? end : over;
}

}  // namespace

std::span<const EnumName<TextOverflow>> NamesOf(TextOverflow) {
    using enum TextOverflow;
    static constexpr EnumName<TextOverflow> kNames[] = {
        {Spill, "Spill"}, {Shrink, "Shrink"}, {Ellipsis, "Ellipsis"}};
    return kNames;
}

TextLayout::TextLayout(const RichText& text, const Settings& settings)
    : _settings(settings), _links(text.links) {
    Set(text, settings.fontSize);
    if (settings.overflow == TextOverflow::Shrink && !Fits()) ShrinkToFit(text);
    if (settings.overflow != TextOverflow::Spill && !Fits()) CutToFit();
    Align();
}

std::optional<std::string> TextLayout::LinkAt(Vector2 point) const {
    for (const Line& line : _lines) {
        if (!line.box.Contains(point)) continue;
        for (std::size_t i = line.first; i < line.end; ++i) {
            if (point.x >= XOf(line, i + 1)) continue;
            const auto link = _glyphs[i].style.link;
            return link ? std::optional(_links[*link]) : std::nullopt;
        }
    }
    return std::nullopt;
}

Box TextLayout::Caret(std::size_t index) const {
    const Line& line =
        *std::find_if(_lines.begin(), _lines.end() - 1, [&](const Line& it) { return index < it.end; });
    const float x = XOf(line, index);
    return {{x, line.box.min.y}, {x, line.box.max.y}};
}

std::size_t TextLayout::CaretNear(Vector2 point) const {
    const Line& line = *std::ranges::min_element(
        _lines, {}, [&](const Line& it) { return std::abs(it.box.Center().y - point.y); });
    // The place behind a line's last character belongs to the next line.
    const std::size_t last = &line == &_lines.back() ? line.end : line.end - 1;
    std::size_t index = line.first;
    while (index < last && point.x > _glyphs[index].pen.x + _glyphs[index].advance / 2) ++index;
    return index;
}

std::vector<Box> TextLayout::Cover(std::size_t first, std::size_t end) const {
    std::vector<Box> boxes;
    for (const Line& line : _lines) {
        const std::size_t from = std::max(first, line.first);
        const std::size_t to = std::min(end, line.end);
        if (from < to) boxes.push_back({{XOf(line, from), line.box.min.y}, {XOf(line, to), line.box.max.y}});
    }
    return boxes;
}

/// Lays the lines downwards from y = 0, each from x = 0.
void TextLayout::Set(const RichText& text, float fontSize) {
    _fontSize = fontSize;
    _glyphs.clear();
    _lines.clear();
    _size = {};
    for (const auto& character : text.characters) _glyphs.push_back(Shape(character));

    std::size_t first = 0;
    do {
        AddLine(first, EndOfLine(first));
        first = _lines.back().end;
    } while (first < _glyphs.size());
    if (!_glyphs.empty() && _glyphs.back().code == U'\n') AddLine(first, first);
}

void TextLayout::ShrinkToFit(const RichText& text) {
    float fitting = _settings.fontSize * kSmallestShrink;
    float tooLarge = _settings.fontSize;
    for (int step = 0; step < kShrinkSteps; ++step) {
        Set(text, (fitting + tooLarge) / 2);
        (Fits() ? fitting : tooLarge) = _fontSize;
    }
    Set(text, fitting);
}

/// Keeps the lines that fit the height, one at least, up to the first that is too wide, and ends that one in
/// an ellipsis.
void TextLayout::CutToFit() {
    if (_glyphs.empty()) return;
    const Vector2 room = _settings.area + Vector2{kSlack, kSlack};
    std::vector<Line> lines = std::exchange(_lines, {});
    _size = {};
    std::size_t last = 0;
    for (;
         last + 1 < lines.size() && lines[last].box.Width() <= room.x && -lines[last + 1].box.min.y <= room.y;
         ++last) {
        AddLine(lines[last].first, lines[last].end);
    }

    const Line& line = lines[last];
    if (line.end < _glyphs.size() || line.box.Width() > room.x) {
        const Glyph ellipsis = Shape({kEllipsis, _glyphs[line.end - 1].style});
        std::size_t end = line.end;
        while (end > line.first &&
               (IsBlank(_glyphs[end - 1].code) || XOf(line, end) + ellipsis.advance > room.x)) {
            --end;
        }
        _glyphs.resize(end);
        _glyphs.push_back(ellipsis);
    }
    AddLine(line.first, _glyphs.size());
}

TextLayout::Glyph TextLayout::Shape(const RichText::Character& character) const {
    const Font* font = character.style.bold ? _settings.boldFont : _settings.font;
    Glyph glyph{character.code, character.style, font, std::nullopt, _fontSize * character.style.scale};
    const char32_t code = character.code == U'\t' ? U' ' : character.code;
    if (IsUndrawn(code)) return glyph;
    const Font::Metrics metrics = font->MetricsOf(code);
    glyph.index = metrics.index;
    glyph.advance = (metrics.advance + _settings.letterSpacing) * glyph.size;
    return glyph;
}

std::size_t TextLayout::EndOfLine(std::size_t first) {
    float width = 0;
    for (std::size_t i = first; i < _glyphs.size(); ++i) {
        const Glyph& glyph = _glyphs[i];
        if (glyph.code == U'\n') return i + 1;
        width += glyph.advance;
        const bool overflows = width - _settings.letterSpacing * glyph.size > _settings.area.x + kSlack;
        if (!_settings.wrap || !overflows || i == first || IsBlank(glyph.code)) continue;

        std::size_t end = i;
        float filled = width - glyph.advance;
        while (end > first && !MayBeginLine(end)) filled -= _glyphs[--end].advance;
        if (end > first && filled >= kFullEnough * _settings.area.x) return end;
        return first + LastBreak(std::span(_glyphs).subspan(first), i - first);
    }
    return _glyphs.size();
}

void TextLayout::AddLine(std::size_t first, std::size_t end) {
    const std::span glyphs = std::span(_glyphs).subspan(first, end - first);
    const float size = glyphs.empty() ? _fontSize : std::ranges::max(glyphs, {}, &Glyph::size).size;
    const float leading = (_settings.lineHeight - kAboveBaseline - kBelowBaseline) * _fontSize;
    const float top = _lines.empty() ? 0 : _lines.back().box.min.y - leading;

    Vector2 pen{0, top - kAboveBaseline * size};
    for (Glyph& glyph : glyphs) {
        glyph.pen = pen;
        pen.x += glyph.advance;
    }
    const Box box{{0, pen.y - kBelowBaseline * size}, {WidthOf(first, end), top}};
    _lines.push_back({first, end, size, box});
    _size = {std::max(_size.x, box.Width()), -box.min.y};
}

void TextLayout::Align() {
    const Vector2 fraction = FractionOf(_settings.align);
    const float top = _size.y + (_settings.area.y - _size.y) * fraction.y;
    for (Line& line : _lines) {
        const Vector2 shift{(_settings.area.x - line.box.Width()) * fraction.x, top};
        line.box = {line.box.min + shift, line.box.max + shift};
        for (std::size_t i = line.first; i < line.end; ++i) _glyphs[i].pen += shift;
    }
}

bool TextLayout::MayBeginLine(std::size_t index) {
    if (_breaks.empty()) {
        std::u32string codes;
        for (const Glyph& glyph : _glyphs) codes.push_back(glyph.code);
        _breaks = FindLineBreaks(codes, LineBreaks::BetweenPhrases);
    }
    return _breaks[index];
}

/// Blanks hang over the end of a line that wraps; elsewhere they count, as a caret must be able to follow
/// them.
float TextLayout::WidthOf(std::size_t first, std::size_t end) const {
    if (end < _glyphs.size()) {
        while (end > first && IsBlank(_glyphs[end - 1].code)) --end;
    }
    if (end == first) return 0;
    const Glyph& last = _glyphs[end - 1];
    return last.pen.x + last.advance - (last.index ? _settings.letterSpacing * last.size : 0);
}

float TextLayout::XOf(const Line& line, std::size_t index) const {
    if (index < line.end) return _glyphs[index].pen.x;
    if (line.first == line.end) return line.box.min.x;
    return _glyphs[line.end - 1].pen.x + _glyphs[line.end - 1].advance;
}

/// One line always fits the height: a low rect around a label is not a wish for smaller letters.
bool TextLayout::Fits() const {
    return _size.x <= _settings.area.x + kSlack &&
           (_lines.size() == 1 || _size.y <= _settings.area.y + kSlack);
}

}  // namespace Engine
