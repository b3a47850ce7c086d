#pragma once

#include <memory>

#include "engine/base/Box.h"
#include "engine/base/Bytes.h"
#include "engine/base/Result.h"
#include "engine/content/Asset.h"

namespace Engine {

class Renderer;
struct Patch;

/// A typeface: a ".ttf" file. Its glyphs are drawn when first needed, at the size they have on the screen.
/// Once released it has none.
class Font final : public Asset {
public:
    struct Metrics {
        /// The glyph's index in the font; 0, drawn as a box, for a character that the font lacks.
        unsigned index = 0;
        /// How far the glyph moves the pen, in font sizes.
        float advance = 0;
    };

    struct Picture {
        /// The glyph in white, with the coverage as alpha. Null for a glyph without ink.
        std::shared_ptr<const Patch> patch;
        /// The picture's box relative to the pen, in pixels.
        Box box;
    };

    /// The largest size at which glyphs are drawn, in pixels; larger text is this one enlarged.
    static constexpr float kLargestGlyph = 384;
    /// A glyph can be drawn moved to the right by so many parts of a pixel.
    static constexpr int kPhases = 3;

    static Result<std::shared_ptr<Font>> FromFile(Bytes file);
    ~Font() override;

    Metrics MetricsOf(char32_t character) const;
    Picture Glyph(unsigned index, float pixelSize, int phase, Renderer& renderer) const;

private:
    struct Face;

    explicit Font(std::unique_ptr<Face> face);
    void Released() override;

    std::unique_ptr<Face> _face;
};

}  // namespace Engine
