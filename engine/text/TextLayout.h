#pragma once

#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Box.h"
#include "engine/canvas/Alignment.h"
#include "engine/text/RichText.h"

namespace Engine {

class Font;

/// What becomes of a text that is too large for its area.
enum class TextOverflow {
    /// It stands out over the edges.
    Spill,
    /// It is set smaller, down to half its size; what does not fit even then ends in an ellipsis.
    Shrink,
    Ellipsis,
};
std::span<const EnumName<TextOverflow>> NamesOf(TextOverflow);

/// Where each character of a text stands. Positions are in canvas units from the bottom-left corner of the
/// area, and the same at every screen size.
class TextLayout {
public:
    static constexpr float kUnlimited = std::numeric_limits<float>::max();

    struct Settings {
        /// Both fonts must be set, and must outlive the layout.
        const Font* font = nullptr;
        const Font* boldFont = nullptr;
        float fontSize = 36;
        /// The distance from baseline to baseline, in font sizes.
        float lineHeight = 1.5f;
        /// The room added between characters, in font sizes.
        float letterSpacing = 0;
        Alignment align = Alignment::Left;
        bool wrap = false;
        TextOverflow overflow = TextOverflow::Spill;
        Vector2 area;

        bool operator==(const Settings&) const = default;
    };

    struct Glyph {
        char32_t code = 0;
        RichText::Style style;
        const Font* font = nullptr;
        /// The glyph's index in the font; none for a character that is never drawn.
        std::optional<unsigned> index;
        float size = 0;
        float advance = 0;
        /// Where the glyph begins: on the baseline, at its left.
        Vector2 pen;
    };

    struct Line {
        /// The range of the line's glyphs, with the blanks and the line feed that end it.
        std::size_t first = 0;
        std::size_t end = 0;
        /// The largest font size on the line.
        float size = 0;
        /// The line's box, without the blanks that end it.
        Box box;
    };

    TextLayout(const RichText& text, const Settings& settings);

    /// There is one glyph for each character, unless an ellipsis has taken the place of the last ones.
    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    /// The lines from the top down. There is at least one.
    const std::vector<Line>& Lines() const { return _lines; }
    /// The size of all the lines together, in canvas units.
    Vector2 Size() const { return _size; }

    /// The id of the link whose characters cover `point`.
    std::optional<std::string> LinkAt(Vector2 point) const;

    /// The place before character `index`, or behind the last: as high as its line and of no width.
    Box Caret(std::size_t index) const;
    /// The index of the caret place nearest to `point`.
    std::size_t CaretNear(Vector2 point) const;
    /// What the characters from `first` up to `end` cover, one box for each line.
    std::vector<Box> Cover(std::size_t first, std::size_t end) const;

private:
    void Set(const RichText& text, float fontSize);
    void ShrinkToFit(const RichText& text);
    void CutToFit();
    Glyph Shape(const RichText::Character& character) const;
    std::size_t EndOfLine(std::size_t first);
    void AddLine(std::size_t first, std::size_t end);
    void Align();
    bool MayBeginLine(std::size_t index);
    float WidthOf(std::size_t first, std::size_t end) const;
    float XOf(const Line& line, std::size_t index) const;
    bool Fits() const;

    Settings _settings;
    float _fontSize = 0;
    std::vector<std::string> _links;
    std::vector<Glyph> _glyphs;
    std::vector<Line> _lines;
    /// Where lines may break. It is looked up only when a line overflows, which most labels never do.
    std::vector<bool> _breaks;
    Vector2 _size;
};

}  // namespace Engine
