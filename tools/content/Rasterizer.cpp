/*
 * Turns SVG drawings into PNG pictures with librsvg and cairo, and remembers each by the hash of
 * its bytes. Convert takes the drawings out of a set and asks PictureOf for each; only when
 * neither this run nor the earlier one has the picture is the drawing parsed, rendered and
 * encoded. A picture that is used moves from the earlier cache to the current one, so the current
 * one never gathers stale entries.
 */
#include "content/Rasterizer.h"

#include <fmt/core.h>
#include <librsvg/rsvg.h>

#include <cmath>
#include <regex>

#include "engine/base/Owned.h"
#include "engine/crypto/Crypto.h"
#include "engine/platform/Png.h"

namespace ContentTool {

using namespace Engine;

namespace {

/// Raise it when the same drawing is to give another picture, so that cached ones are made again.
constexpr int kRevision = 1;
constexpr double kLargestSide = 4096;

using Drawing = Owned<RsvgHandle, g_object_unref>;
using Surface = Owned<cairo_surface_t, cairo_surface_destroy>;

// Takes over the error that a library call has set and frees it even while throwing; null means
// success.
void ThrowIf(GError* error) {
    if (const Owned<GError, g_error_free> owned{error}) throw Error(owned->message);
}

/// Parses from memory, so a drawing can refer to no other file and its own bytes decide its picture.
Drawing Parse(ByteView svg) {
    GError* error = nullptr;
    Drawing drawing(rsvg_handle_new_from_data(svg.data(), svg.size(), &error));
    ThrowIf(error);
    return drawing;
}

Surface Render(RsvgHandle* drawing) {
    RsvgRectangle area{};
    // The size is unknown when the root gives none in units that convert to pixels, such as
    // percentages.
    if (!rsvg_handle_get_intrinsic_size_in_pixels(drawing, &area.width, &area.height) ||
        std::min(area.width, area.height) < 1 || std::max(area.width, area.height) > kLargestSide)
        throw Error(fmt::format("the root needs a width and a height of 1 to {} pixels", kLargestSide));

    // The surface has whole pixels while `area` keeps the fraction: a width of 10.4 gives 10
    // columns, and the drawing is not squeezed to fit.
    Surface surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, std::lround(area.width), std::lround(area.height)));
    const Owned<cairo_t, cairo_destroy> pen(cairo_create(surface.get()));
    GError* error = nullptr;
    rsvg_handle_render_document(drawing, pen.get(), &area, &error);
    ThrowIf(error);
    // Cairo may hold drawing back; the pixels can be read directly only after a flush.
    cairo_surface_flush(surface.get());
    return surface;
}

Bitmap PixelsOf(cairo_surface_t* surface) {
    Bitmap picture(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
    const auto* source = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface));
    // One running pointer is enough because a row of four-byte pixels needs no padding in cairo.
    for (Pixel& pixel : picture.pixels) {
        const std::uint32_t argb = *source++;
        // Cairo stores colours multiplied by alpha, in a native 32-bit integer, so shifts work in
        // any byte order. Red 153 at alpha 153 becomes 255 again.
        pixel = Straight({std::uint8_t(argb >> 16), std::uint8_t(argb >> 8), std::uint8_t(argb),
                          std::uint8_t(argb >> 24)});
    }
    return picture;
}

std::map<std::string, std::string> TextsOf(std::string_view svg) {
    // `[^>]*` keeps the match within a single svg tag.
    static const std::regex kBorder(R"(<svg\b[^>]*\sdata-border\s*=\s*["']([^"']*)["'])");
    // Only single spaces and no signs: "1.5 0 2 0" passes, "-1 0 2 0" does not.
    static const std::regex kFourNumbers(R"(\d+(\.\d+)?( \d+(\.\d+)?){3})");
    std::cmatch found;
    if (!std::regex_search(svg.data(), svg.data() + svg.size(), found, kBorder)) return {};
    if (!std::regex_match(found.str(1), kFourNumbers))
        throw Error("data-border needs four numbers: left bottom right top");
    return {{"border", found.str(1)}};
}

Bytes Rasterize(ByteView svg) {
    const Surface surface = Render(Parse(svg).get());
    return Png::Encode(PixelsOf(surface.get()), Png::Channels::Rgba, TextsOf(AsText(svg)));
}

}  // namespace

FileSet Rasterizer::Convert(FileSet files) {
    FileSet pictures;
    // Pictures are gathered apart, as the set must not grow while it is being filtered. The merge
    // afterwards refuses an "x.png" that already lies beside "x.svg".
    std::erase_if(files, [&](const auto& file) {
        const auto& [path, content] = file;
        if (!path.ends_with(".svg")) return false;
        try {
            pictures[std::filesystem::path(path).replace_extension("png")] = PictureOf(content);
        } catch (const Error& error) {
            throw Error(fmt::format("{}: {}", path, error.what()));
        }
        return true;
    });
    Merge(files, std::move(pictures));
    return files;
}

const Bytes& Rasterizer::PictureOf(ByteView drawing) {
    // The revision is part of the key, so raising it makes every earlier picture a miss.
    const std::string key = fmt::format("{}-{}.png", ToHex(Crypto::Sha1(drawing)), kRevision);
    // Extracting an absent key gives an empty node, and inserting that does nothing, so a miss
    // needs no case of its own.
    _current.insert(_earlier.extract(key));
    // The right side is evaluated first, so a drawing that fails leaves no empty entry behind.
    if (!_current.contains(key)) _current[key] = Rasterize(drawing);
    return _current[key];
}

}  // namespace ContentTool
