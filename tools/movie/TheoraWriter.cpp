/*
 * Turns RGB frames into a Theora stream in Ogg pages, gathered in one string. The constructor
 * writes the headers, then each Add() converts a frame to three planes, hands them to the encoder
 * and drains its packets through Write(). The frame marked as last ends the stream, so nothing may
 * follow it.
 */
#include "movie/TheoraWriter.h"

#include <stdexcept>
#include <vector>

namespace Movie {
namespace {

/// The encoder's quality, from 0 to 63. The game waits only three seconds for the whole file.
constexpr int kQuality = 44;

/// How a channel of Y'CbCr (Rec. 601) is mixed, in 256ths.
struct Channel {
    int red, green, blue, offset;

    // Returns the value times 256, so that Sample() can sum several pixels and divide once. The
    // 128 adds half a unit for rounding: white gives a luma of 60324, which becomes 235. Blue
    // chroma runs from 4336 to 61456, hence from 16 to 240, and fits a byte.
    int Of(std::uint32_t pixel) const {
        const auto part = [pixel](int shift) { return static_cast<int>(pixel >> shift & 0xFF); };
        return red * part(16) + green * part(8) + blue * part(0) + 256 * offset + 128;
    }
};

constexpr Channel kLuma{66, 129, 25, 16};
constexpr Channel kBlueChroma{-38, -74, 112, 128};
constexpr Channel kRedChroma{112, -94, -18, 128};

/// Each sample is the channel's mean over a square of `kSide` pixels.
template <int kSide>
std::vector<unsigned char> Sample(std::span<const std::uint32_t> pixels, std::size_t width, Channel channel) {
    std::vector<unsigned char> samples;
    samples.reserve(pixels.size() / (kSide * kSide));
    for (std::size_t row = 0; row < pixels.size(); row += kSide * width) {
        for (std::size_t corner = row; corner < row + width; corner += kSide) {
            int sum = 0;
            // With a side of 2, `i` from 0 to 3 reaches the corner, its right neighbour and the
            // two pixels below them.
            for (int i = 0; i < kSide * kSide; ++i)
                sum += channel.Of(pixels[corner + i / kSide * width + i % kSide]);
            samples.push_back(static_cast<unsigned char>(sum / (256 * kSide * kSide)));
        }
    }
    return samples;
}

}  // namespace

TheoraWriter::TheoraWriter(int width, int height, int framesPerSecond) : _width(width), _height(height) {
    th_info info;
    th_info_init(&info);
    info.frame_width = info.pic_width = width;
    info.frame_height = info.pic_height = height;
    info.fps_numerator = framesPerSecond;
    info.fps_denominator = 1;
    info.pixel_fmt = TH_PF_420;
    info.quality = kQuality;
    _encoder = th_encode_alloc(&info);
    if (!_encoder) throw std::invalid_argument("Theora cannot encode pictures of this size");
    ogg_stream_init(&_stream, 1);
    // The headers must leave the encoder before the first frame goes in.
    WriteHeaders();
}

TheoraWriter::~TheoraWriter() {
    ogg_stream_clear(&_stream);
    th_encode_free(_encoder);
}

void TheoraWriter::Add(std::span<const std::uint32_t> pixels, bool isLast) {
    auto luma = Sample<1>(pixels, _width, kLuma);
    auto blue = Sample<2>(pixels, _width, kBlueChroma);
    auto red = Sample<2>(pixels, _width, kRedChroma);
    th_ycbcr_buffer planes = {{_width, _height, _width, luma.data()},
                              {_width / 2, _height / 2, _width / 2, blue.data()},
                              {_width / 2, _height / 2, _width / 2, red.data()}};
    if (th_encode_ycbcr_in(_encoder, planes) != 0) throw std::runtime_error("a frame cannot be encoded");
    for (ogg_packet packet; th_encode_packetout(_encoder, isLast, &packet) > 0;) Write(packet);
}

void TheoraWriter::WriteHeaders() {
    th_comment comment;
    th_comment_init(&comment);
    for (ogg_packet packet; th_encode_flushheader(_encoder, &comment, &packet) > 0;) Write(packet);
    th_comment_clear(&comment);
}

void TheoraWriter::Write(ogg_packet& packet) {
    ogg_stream_packetin(&_stream, &packet);
    // Flushing after each packet closes its page at once, so no bytes are left waiting in the
    // stream when Add() returns.
    for (ogg_page page; ogg_stream_flush(&_stream, &page);) {
        _file.append(page.header, page.header + page.header_len);
        _file.append(page.body, page.body + page.body_len);
    }
}

}  // namespace Movie
