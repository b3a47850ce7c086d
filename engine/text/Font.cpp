/*
 * Turns a scalable font file into metrics and glyph pictures through FreeType. `MetricsOf`
 * measures a character once and remembers it. `Glyph` remembers pictures by index, size and phase,
 * and on a miss draws the outline, copies its coverage into a bitmap and adds that to the current
 * atlas. The remembered pictures refer to their patches only weakly, so one whose patch is gone is
 * drawn again. Both methods are const yet fill these maps without a lock, so a font must be used
 * by one thread at a time. After `Released` they give empty values.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include <cmath>
#include <unordered_map>

#include "engine/base/Owned.h"
#include "engine/canvas/Atlas.h"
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

/// The smallest font size, in pixels, at which strokes are solid. Below this size strokes are thinner than a
/// pixel, and would look paler than their colour.
constexpr int kSmallestSolid = 24;

// Lifts the middle tones and leaves the ends alone: 0 stays 0, 128 becomes 159 and 255 stays 255.
// The result never exceeds 255, so the cast loses nothing.
std::uint8_t Strengthened(int coverage) {
    return static_cast<std::uint8_t>(coverage + coverage * (255 - coverage) / 510);
}

/// The glyph's picture with a clear pixel all round, which softens a turned edge.
Bitmap InkOf(const FT_Bitmap& coverage, bool isSmall) {
    Bitmap bitmap(static_cast<int>(coverage.width) + 2, static_cast<int>(coverage.rows) + 2);
    for (int row = 0; row < bitmap.height - 2; ++row) {
        for (int column = 0; column < bitmap.width - 2; ++column) {
            // Rows are `pitch` bytes apart, which can be more than the width.
            const std::uint8_t covered = coverage.buffer[row * coverage.pitch + column];
            const std::uint8_t ink = isSmall ? Strengthened(covered) : covered;
            // White multiplied by its alpha, hence the same value in all four channels.
            bitmap.At(column + 1, row + 1) = {ink, ink, ink, ink};
        }
    }
    return bitmap;
}

Font::Picture PictureOf(const FT_GlyphSlotRec& slot, bool isSmall, Renderer& renderer) {
    if (slot.bitmap.width == 0 || slot.bitmap.rows == 0) return {};
    const Bitmap ink = InkOf(slot.bitmap, isSmall);
    if (std::max(ink.width, ink.height) > Atlas::kLongestSide) return {};
    const Vector2 size{static_cast<float>(ink.width), static_cast<float>(ink.height)};
    // FreeType gives the top row's height above the baseline, while the box wants its bottom-left
    // corner with y upwards. With a top of 10 and 12 rows the padded height is 14, so the box runs
    // from 10 + 1 - 14 = -3 up to 11.
    const Vector2 corner{slot.bitmap_left - 1.0f, slot.bitmap_top + 1 - size.y};
    return {Atlas::Current().Add(ink, renderer), {corner, corner + size}};
}

struct KnownGlyph {
    std::weak_ptr<const Patch> patch;
    Box box;

    // A glyph without ink has no patch either, and its weak pointer counts as expired. The empty
    // box tells it apart from a glyph whose patch has been dropped, so it is not drawn again and
    // again.
    bool IsForgotten() const { return patch.expired() && !box.IsEmpty(); }
};

}  // namespace

// The order of the first three members matters. They are destroyed in reverse: the face before its
// library, and both before the bytes, which FreeType reads in place and does not copy.
struct Font::Face {
    Bytes file;
    Owned<FT_LibraryRec_, FT_Done_FreeType> library;
    Owned<FT_FaceRec, FT_Done_Face> face;
    std::unordered_map<char32_t, Metrics> metrics;
    std::unordered_map<std::uint64_t, KnownGlyph> glyphs;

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
        // Unscaled advances come in font units, so dividing by the units per em gives font sizes:
        // 1024 of 2048 is 0.5.
        FT_Get_Advance(face.get(), index, FT_LOAD_NO_SCALE, &advance);
        return {index, static_cast<float>(advance) / face->units_per_EM};
    }

    /// Light hinting sharpens the level strokes and leaves the widths, and so the layout, as they are.
    Picture Draw(unsigned index, long size, int phase, Renderer& renderer) const {
        // A width of 0 means the same as the height, and a resolution of 0 means 72 dpi, at which
        // a point is a pixel. So `size` is in 64ths of a pixel.
        if (FT_Set_Char_Size(face.get(), 0, size, 0, 0) != 0) return {};
        if (FT_Load_Glyph(face.get(), index, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return {};
        // Phases 1 and 2 move the outline by 21 and 42 of 64 parts. This must come after loading,
        // which makes the outline, and before rendering, which turns it into pixels.
        FT_Outline_Translate(&face->glyph->outline, phase * kSubpixels / kPhases, 0);
        if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_LIGHT) != 0) return {};
        return PictureOf(*face->glyph, size < kSmallestSolid * kSubpixels, renderer);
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

Font::Picture Font::Glyph(unsigned index, float pixelSize, int phase, Renderer& renderer) const {
    if (!_face) return {};
    const long size = std::lround(pixelSize * kSubpixels);
    // The index fills the upper half, size and phase the lower. The phase must lie in 0 to
    // `kPhases` - 1 to keep keys apart: 16 pixels at phase 1 give 1024 * 3 + 1 = 3073.
    const std::uint64_t key = std::uint64_t{index} << 32 | (size * kPhases + phase);
    if (const auto known = _face->glyphs.find(key); known != _face->glyphs.end()) {
        if (!known->second.IsForgotten()) return {known->second.patch.lock(), known->second.box};
        // One forgotten glyph suggests more, so all of them are cleared out here before this one
        // is drawn anew.
        std::erase_if(_face->glyphs, [](const auto& entry) { return entry.second.IsForgotten(); });
    }
    const Picture picture = _face->Draw(index, size, phase, renderer);
    _face->glyphs[key] = {picture.patch, picture.box};
    return picture;
}

void Font::Released() {
    _face.reset();
}

}  // namespace Engine
