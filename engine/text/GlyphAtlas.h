#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>

#include "engine/platform/Renderer.h"

namespace Engine {

/// One drawn glyph: white, with its coverage as alpha.
struct GlyphPicture {
    Bitmap bitmap;
    /// Of the bitmap's bottom-left corner from the pen, in pixels.
    Vector2 offset;
};

/// Packs glyph pictures into a few large textures, row by row. When they are all full it forgets everything
/// and starts again, so its memory is bounded however many kanji pass over the screen.
class GlyphAtlas {
public:
    static constexpr int kPageSize = 1024;

    struct Entry {
        /// None for a glyph without ink.
        std::shared_ptr<Texture> page;
        /// Around the pen, in pixels.
        Box box;
        /// Texture coordinates of `box.min` and `box.max`.
        Box uv;
    };

    /// What these two give holds until the next `Add`.
    const Entry* Find(std::uint64_t key) const;
    const Entry& Add(Renderer& renderer, std::uint64_t key, const GlyphPicture& picture);

private:
    void MakeRoom(Renderer& renderer, int width, int height);

    std::unordered_map<std::uint64_t, Entry> _entries;
    std::shared_ptr<Texture> _page;
    int _pageCount = 0;
    int _column = 0;
    int _row = 0;
    int _rowHeight = 0;
};

}  // namespace Engine
