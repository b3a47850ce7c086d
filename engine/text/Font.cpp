#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include <cmath>

#include "engine/base/Owned.h"
#include "engine/content/AssetFormat.h"

namespace Engine {
namespace {

/// FreeType counts in these parts of a pixel.
constexpr int kSubpixels = 64;

const AssetFormat format{".ttf", [](AssetFile& file) {
                             const auto font = Font::FromFile(std::move(file.bytes));
                             if (!font) file.Fail(font.Why().message);
                             return *font;
                         }};

/// In pixels. Below this size strokes are thinner than a pixel, and would look paler than their colour.
constexpr int kSmallestSolid = 24;

std::uint8_t Strengthened(int coverage) {
    return static_cast<std::uint8_t>(coverage + coverage * (255 - coverage) / 510);
}

GlyphPicture PictureOf(const FT_GlyphSlotRec& slot, bool isSmall) {
    const FT_Bitmap& coverage = slot.bitmap;
    Bitmap bitmap(static_cast<int>(coverage.width), static_cast<int>(coverage.rows));
    for (int row = 0; row < bitmap.height; ++row) {
        for (int column = 0; column < bitmap.width; ++column) {
            const std::uint8_t covered = coverage.buffer[row * coverage.pitch + column];
            const std::uint8_t ink = isSmall ? Strengthened(covered) : covered;
            bitmap.At(column, row) = {ink, ink, ink, ink};
        }
    }
    const Vector2 offset{static_cast<float>(slot.bitmap_left),
                         static_cast<float>(slot.bitmap_top - bitmap.height)};
    return {std::move(bitmap), offset};
}

}  // namespace

struct Font::Face {
    Bytes file;
    Owned<FT_LibraryRec_, FT_Done_FreeType> library;
    Owned<FT_FaceRec, FT_Done_Face> face;
    std::unordered_map<char32_t, Metrics> metrics;
    GlyphAtlas atlas;

    bool Open() {
        FT_Library newLibrary = nullptr;
        if (FT_Init_FreeType(&newLibrary) != 0) return false;
        library.reset(newLibrary);
        FT_Face newFace = nullptr;
        if (FT_New_Memory_Face(newLibrary, file.data(), std::ssize(file), 0, &newFace) != 0) return false;
        face.reset(newFace);
        return FT_IS_SCALABLE(newFace);
    }

    Metrics Measure(char32_t character) const {
        const unsigned index = FT_Get_Char_Index(face.get(), character);
        FT_Fixed advance = 0;
        FT_Get_Advance(face.get(), index, FT_LOAD_NO_SCALE, &advance);
        return {index, static_cast<float>(advance) / face->units_per_EM};
    }

    /// Light hinting sharpens the level strokes and leaves the widths, and so the layout, as they are.
    GlyphPicture Draw(unsigned index, long size, int phase) const {
        if (FT_Set_Char_Size(face.get(), 0, size, 0, 0) != 0) return {};
        if (FT_Load_Glyph(face.get(), index, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return {};
        FT_Outline_Translate(&face->glyph->outline, phase * kSubpixels / kPhases, 0);
        if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_LIGHT) != 0) return {};
        return PictureOf(*face->glyph, size < kSmallestSolid * kSubpixels);
    }
};

Result<std::shared_ptr<Font>> Font::FromFile(Bytes file) {
    auto face = std::make_unique<Face>();
    face->file = std::move(file);
    if (!face->Open()) return Failure{"not a scalable font"};
    return std::shared_ptr<Font>(new Font(std::move(face)));
}

Font::Font(std::unique_ptr<Face> face) : _face(std::move(face)) {}

Font::~Font() = default;

Font::Metrics Font::MetricsOf(char32_t character) const {
    if (!_face) return {};
    const auto [place, isNew] = _face->metrics.try_emplace(character);
    if (isNew) place->second = _face->Measure(character);
    return place->second;
}

const GlyphAtlas::Entry& Font::Glyph(unsigned index, float pixelSize, int phase, Renderer& renderer) const {
    static const GlyphAtlas::Entry kNothing;
    if (!_face) return kNothing;
    const long size = std::lround(pixelSize * kSubpixels);
    const std::uint64_t key = std::uint64_t{index} << 32 | (size * kPhases + phase);
    if (const GlyphAtlas::Entry* known = _face->atlas.Find(key)) return *known;
    return _face->atlas.Add(renderer, key, _face->Draw(index, size, phase));
}

void Font::Released() {
    _face.reset();
}

}  // namespace Engine
