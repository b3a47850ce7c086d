/*
 * Paints the advert frame by frame on one reused cairo picture and encodes each frame at once. The
 * whole film stays in memory until main() opens the output file. A failed encoding thus leaves an
 * existing file untouched.
 */
#include <exception>
#include <fstream>
#include <iostream>
#include <memory>

#include "movie/Advert.h"
#include "movie/TheoraWriter.h"

namespace {

using namespace Movie;

constexpr int kFramesPerSecond = 30;

std::string Film() {
    const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> picture(
        cairo_image_surface_create(CAIRO_FORMAT_RGB24, Advert::kWidth, Advert::kHeight),
        cairo_surface_destroy);
    const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen(cairo_create(picture.get()), cairo_destroy);
    const auto* pixels = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(picture.get()));

    TheoraWriter writer(Advert::kWidth, Advert::kHeight, kFramesPerSecond);
    constexpr int kFrames = Advert::kSeconds * kFramesPerSecond;
    for (int frame = 0; frame < kFrames; ++frame) {
        Advert::Draw(pen.get(), 1.0 * frame / kFramesPerSecond);
        // Cairo may hold drawing back, so the flush must come before the pixels are read directly.
        cairo_surface_flush(picture.get());
        writer.Add({pixels, Advert::kWidth * Advert::kHeight}, /*isLast=*/frame == kFrames - 1);
    }
    return writer.File();
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 2) {
        std::cerr << "usage: movie OUTPUT_FILE\n";
        return 2;
    }
    const std::string film = Film();
    std::ofstream file;
    // Set before open(), so that a path that cannot be opened throws too and ends in exit code 1.
    file.exceptions(std::ios::failbit | std::ios::badbit);
    file.open(arguments[1], std::ios::binary);
    file << film;
    file.close();
} catch (const std::exception& error) {
    std::cerr << "movie: " << error.what() << '\n';
    return 1;
}
