/*
 * Places glyph bitmaps from left to right in rows on square pages. `Add` lets `MakeRoom` settle
 * the position in `_column` and `_row`, writes there and moves the column on. A glyph without ink,
 * or too large for a page, gets an empty entry, so that `Find` knows it next time.
 */
#include "engine/text/GlyphAtlas.h"

#include <algorithm>

namespace Engine {
namespace {

/// 32 MB: some five thousand kanji of running text on a phone.
constexpr int kMostPages = 8;
/// Clear pixels around a glyph: one is drawn, to soften a turned edge, and both keep the neighbours out.
constexpr int kMargin = 2;

}  // namespace

const GlyphAtlas::Entry* GlyphAtlas::Find(std::uint64_t key) const {
    const auto found = _entries.find(key);
    return found == _entries.end() ? nullptr : &found->second;
}

const GlyphAtlas::Entry& GlyphAtlas::Add(Renderer& renderer, std::uint64_t key, const GlyphPicture& picture) {
    const Bitmap& bitmap = picture.bitmap;
    if (bitmap.pixels.empty() || std::max(bitmap.width, bitmap.height) > kPageSize - 2 * kMargin)
        return _entries[key];

    MakeRoom(renderer, bitmap.width + kMargin, bitmap.height + kMargin);
    _page->Write(_column, _row, bitmap);
    const Vector2 size{static_cast<float>(bitmap.width), static_cast<float>(bitmap.height)};
    // Box and texture coordinates both take in one clear pixel on each side. Rows count downwards,
    // so the bottom has the larger v: a 10 by 12 glyph at column 2, row 2 spans u 1 to 13 and v 15
    // to 1, before the division.
    const Vector2 bottomLeft{_column - 1.0f, _row + size.y + 1};
    const Vector2 topRight{_column + size.x + 1, _row - 1.0f};
    _column += bitmap.width + kMargin;
    return _entries[key] = {_page,
                            Box{picture.offset, picture.offset + size}.Inset({-1, -1, -1, -1}),
                            {bottomLeft / kPageSize, topRight / kPageSize}};
}

void GlyphAtlas::MakeRoom(Renderer& renderer, int width, int height) {
    // The row is wrapped first, so that the test below sees the row the glyph would really use.
    if (_column + width > kPageSize) {
        _column = kMargin;
        _row += _rowHeight;
        _rowHeight = 0;
    }
    if (!_page || _row + height > kPageSize) {
        if (_pageCount == kMostPages) *this = {};
        _page = renderer.MakeTexture(Bitmap(kPageSize, kPageSize));
        ++_pageCount;
        _column = _row = kMargin;
        _rowHeight = 0;
    }
    _rowHeight = std::max(_rowHeight, height);
}

}  // namespace Engine
