/*
 * Reads and writes PNG files with libpng, but walks the chunks itself to check them and to carry
 * texts. A file passes `Inspect` before `Decode` reserves memory for its pixels. `Write`
 * compresses a picture, and `Encode` then splices the text chunks into the finished file. Bad
 * input comes back as a `Failure`, while a picture that cannot be written throws.
 */
#include "engine/platform/Png.h"

#include <png.h>
#include <zlib.h>

namespace Engine::Png {
namespace {

constexpr std::size_t kSignatureSize = 8;
/// Length and type before a chunk's data, checksum after it.
constexpr std::size_t kChunkFrame = 12;
constexpr std::size_t kHeaderDataSize = 13;
/// More than any texture may have; a file cannot make us reserve gigabytes.
constexpr std::uint32_t kLongestSide = 8192;

struct Chunk {
    std::string_view type;
    ByteView data;
};

std::uint32_t Checksum(ByteView typeAndData) {
    return static_cast<std::uint32_t>(crc32_z(0, typeAndData.data(), typeAndData.size()));
}

// Cuts the first chunk off `rest`, which moves on only when length and checksum hold. The end of
// the data and a damaged chunk both give none. The result points into the file's own bytes.
std::optional<Chunk> TakeChunk(ByteView& rest) {
    if (rest.size() < kChunkFrame) return std::nullopt;
    const std::size_t size = png_get_uint_32(rest.data());
    if (size > rest.size() - kChunkFrame) return std::nullopt;
    const ByteView typeAndData = rest.subspan(4, 4 + size);
    if (png_get_uint_32(&rest[8 + size]) != Checksum(typeAndData)) return std::nullopt;
    rest = rest.subspan(kChunkFrame + size);
    return Chunk{AsText(typeAndData.first(4)), typeAndData.subspan(4)};
}

Bytes TextChunk(const std::string& key, const std::string& text) {
    // The dots hold the places of length and checksum. Key `a` with text `bc` makes 16 bytes: the
    // length says 4, and the checksum covers the 8 of type and data.
    Bytes chunk = ToBytes("....tEXt" + key + '\0' + text + "....");
    png_save_uint_32(chunk.data(), static_cast<std::uint32_t>(chunk.size() - kChunkFrame));
    png_save_uint_32(&chunk[chunk.size() - 4], Checksum(ByteView(chunk).subspan(4, chunk.size() - 8)));
    return chunk;
}

Bytes WithoutAlpha(const Bitmap& picture) {
    Bytes samples(picture.pixels.size() * 3);
    std::uint8_t* sample = samples.data();
    for (const Pixel& pixel : picture.pixels) {
        *sample++ = pixel.r;
        *sample++ = pixel.g;
        *sample++ = pixel.b;
    }
    return samples;
}

Bytes Write(const Bitmap& picture, Channels channels, png_uint_32 flags) {
    const bool hasAlpha = channels == Channels::Rgba;
    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = static_cast<png_uint_32>(picture.width),
                    .height = static_cast<png_uint_32>(picture.height),
                    .format = hasAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB,
                    .flags = flags};
    // `Pixel` already has the bytes of RGBA in their order, so only RGB needs a copy.
    const Bytes opaque = hasAlpha ? Bytes{} : WithoutAlpha(picture);
    const void* samples = hasAlpha ? static_cast<const void*>(picture.pixels.data()) : opaque.data();

    // An upper bound, so that one call is enough; the call sets `size` to the bytes really
    // written.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    Bytes file(size);
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, samples, 0, nullptr)) {
        throw ArgumentError(image.message);
    }
    file.resize(size);
    return file;
}

}  // namespace

Result<Header> Inspect(ByteView file) {
    if (file.size() < kSignatureSize || png_sig_cmp(file.data(), 0, kSignatureSize) != 0) {
        return Failure{"not a PNG file"};
    }
    ByteView rest = file.subspan(kSignatureSize);
    const auto first = TakeChunk(rest);
    if (!first || first->type != "IHDR" || first->data.size() != kHeaderDataSize)
        return Failure{"damaged PNG file"};
    const std::uint32_t width = png_get_uint_32(&first->data[0]);
    const std::uint32_t height = png_get_uint_32(&first->data[4]);
    if (width == 0 || height == 0 || width > kLongestSide || height > kLongestSide) {
        return Failure{"PNG file of an unusable size"};
    }

    Header header{static_cast<int>(width), static_cast<int>(height)};
    // Only IEND ends this well: a file cut short or a wrong checksum leaves the loop and fails
    // below.
    while (const auto chunk = TakeChunk(rest)) {
        if (chunk->type == "IEND") return header;
        if (chunk->type != "tEXt") continue;
        const std::string_view entry = AsText(chunk->data);
        if (const auto gap = entry.find('\0'); gap != entry.npos) {
            // `emplace` keeps the first text of a repeated key.
            header.texts.emplace(entry.substr(0, gap), entry.substr(gap + 1));
        }
    }
    return Failure{"damaged PNG file"};
}

Result<Bitmap> Decode(ByteView file) {
    // Limits the sides before the pixels are allocated: 8192 by 8192 at four bytes each is 256
    // MiB.
    const auto header = Inspect(file);
    if (!header) return header.Why();
    png_image image{.version = PNG_IMAGE_VERSION};
    Bitmap picture(header->width, header->height);
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return Failure{image.message};
    // Set after the begin, which fills in the file's own format; libpng then converts greys and
    // palettes to the layout of `Pixel`.
    image.format = PNG_FORMAT_RGBA;
    if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr))
        return Failure{image.message};
    return picture;
}

Bytes Encode(const Bitmap& picture, Channels channels, const std::map<std::string, std::string>& texts) {
    Bytes file = Write(picture, channels, 0);
    for (const auto& [key, text] : texts) {
        const Bytes chunk = TextChunk(key, text);
        // Byte 8 + 12 + 13 = 33, right behind the header chunk, which must stay first. Each text
        // goes in before the earlier ones, so the file has them in reverse order of keys.
        file.insert(file.begin() + kSignatureSize + kChunkFrame + kHeaderDataSize, chunk.begin(),
                    chunk.end());
    }
    return file;
}

Bytes EncodeQuickly(const Bitmap& picture) {
    return Write(picture, Channels::Rgb, PNG_IMAGE_FLAG_FAST);
}

}  // namespace Engine::Png
