/*
 * Decodes the Theora stream of an Ogg file held in memory into RGBA bitmaps. Bytes go in portions
 * to libogg, which cuts them into pages and the pages into packets; the first three packets are
 * headers that set up the decoder, and each later one is a frame. `Open` must read the headers
 * before anything else, since the frame rate, the picture size and the decoder come from them.
 * `Advance` only decodes, and the costly conversion to pixels waits until `Picture` is called.
 */
#include "engine/outside/video/TheoraMovie.h"

#include <theora/theoradec.h>

#include <algorithm>
#include <optional>

#include "engine/base/Owned.h"

namespace Engine {
namespace {

constexpr unsigned kLongestSide = 4096;
constexpr unsigned kMostFramesPerSecond = 240;

/// The packets of the first Theora stream of an Ogg file.
class PacketReader {
public:
    explicit PacketReader(Bytes file) : _file(std::move(file)) { ogg_sync_init(&_sync); }
    PacketReader(const PacketReader&) = delete;
    // Both states start zeroed, so the stream can be cleared even if no Theora page ever set it
    // up. They own raw buffers, which is why copying is ruled out.
    ~PacketReader() {
        ogg_stream_clear(&_stream);
        ogg_sync_clear(&_sync);
    }

    /// The next packet, whose data holds until the next call.
    std::optional<ogg_packet> Next() {
        ogg_packet packet;
        for (;;) {
            // A negative result marks a gap in the stream: the loop asks again without a new page.
            // Zero means that the packets so far are used up and another page is needed.
            const int found = _hasStream ? ogg_stream_packetout(&_stream, &packet) : 0;
            if (found > 0) return packet;
            if (found == 0 && !TakePage()) return std::nullopt;
        }
    }

private:
    static bool BeginsTheora(const ogg_page& page) {
        return ogg_page_bos(&page) &&
               AsText({page.body, static_cast<std::size_t>(page.body_len)}).starts_with("\x80theora");
    }

    bool TakePage() {
        ogg_page page;
        // A negative result means that bytes were skipped in search of a page, so the search goes
        // on; zero asks for more bytes.
        for (int found; (found = ogg_sync_pageout(&_sync, &page)) <= 0;) {
            if (found == 0 && !Feed()) return false;
        }
        if (!_hasStream && BeginsTheora(page))
            _hasStream = ogg_stream_init(&_stream, ogg_page_serialno(&page)) == 0;
        // The library turns down the pages of other streams.
        if (_hasStream) ogg_stream_pagein(&_stream, &page);
        // True also for a page of another stream. `Next` then finds no packet and comes back for
        // the next page.
        return true;
    }

    bool Feed() {
        constexpr std::size_t kPortion = 64 << 10;
        const std::size_t size = std::min(kPortion, _file.size() - _fed);
        // At the end of the file `size` is 0 and no room is asked for, which ends the reading in
        // the same way as a failed allocation.
        char* room = size > 0 ? ogg_sync_buffer(&_sync, static_cast<long>(size)) : nullptr;
        if (!room) return false;
        std::copy_n(_file.data() + _fed, size, room);
        _fed += size;
        return ogg_sync_wrote(&_sync, static_cast<long>(size)) == 0;
    }

    Bytes _file;
    std::size_t _fed = 0;
    ogg_sync_state _sync{};
    ogg_stream_state _stream{};
    bool _hasStream = false;
};

/// Converts video levels to a pixel, by the weights of ITU-R BT.601 in 256ths.
Pixel ToPixel(int luma, int blue, int red) {
    // Luma runs from 16 to 235, and the 128 rounds to the nearest: 16 gives 128 / 256 = 0, and 235
    // gives 65390 / 256 = 255.
    const int grey = 298 * (luma - 16) + 128;
    const auto channel = [&](int tint) {
        // Strong colours leave the range: luma 16, blue 128 and red 240 give 179 for red but -90
        // for green, which becomes 0.
        return static_cast<std::uint8_t>(std::clamp((grey + tint) / 256, 0, 255));
    };
    blue -= 128;
    red -= 128;
    return {channel(409 * red), channel(-100 * blue - 208 * red), channel(516 * blue), 255};
}

// The denominator is checked before it divides. The size limit applies to the whole coded frame,
// of which the picture may be just a part.
bool IsPlayable(const th_info& info) {
    return info.pic_width > 0 && info.pic_height > 0 &&
           std::max(info.frame_width, info.frame_height) <= kLongestSide && info.fps_denominator > 0 &&
           info.fps_numerator / info.fps_denominator <= kMostFramesPerSecond;
}

}  // namespace

struct TheoraMovie::Decoder {
    explicit Decoder(Bytes file) : packets(std::move(file)) { th_info_init(&info); }

    bool ReadHeaders() {
        constexpr int kHeaders = 3;
        th_comment comment;
        th_comment_init(&comment);
        th_setup_info* setup = nullptr;
        int read = 0;
        for (; read < kHeaders; ++read) {
            std::optional<ogg_packet> packet = packets.Next();
            if (!packet || th_decode_headerin(&info, &comment, &setup, &*packet) <= 0) break;
        }
        // Only a full set of headers reaches the decoder. The setup data serves to create it and
        // is freed afterwards on every path.
        if (read == kHeaders && IsPlayable(info)) context.reset(th_decode_alloc(&info, setup));
        th_setup_free(setup);
        th_comment_clear(&comment);
        return context != nullptr;
    }

    PacketReader packets;
    th_info info;
    Owned<th_dec_ctx, th_decode_free> context;
    /// The library has no planes to give before its first picture, and says so to nobody.
    bool hasPicture = false;
};

// These members are defined here because destroying the pointer needs the complete `Decoder`,
// which the header only declares.
TheoraMovie::TheoraMovie(std::unique_ptr<Decoder> decoder) : _decoder(std::move(decoder)) {}
TheoraMovie::TheoraMovie(TheoraMovie&&) noexcept = default;
TheoraMovie& TheoraMovie::operator=(TheoraMovie&&) noexcept = default;
TheoraMovie::~TheoraMovie() = default;

Result<TheoraMovie> TheoraMovie::Open(Bytes file) {
    auto decoder = std::make_unique<Decoder>(std::move(file));
    if (!decoder->ReadHeaders()) return Failure{"it is no Ogg Theora movie that can be played"};
    return TheoraMovie(std::move(decoder));
}

double TheoraMovie::FrameSeconds() const {
    return static_cast<double>(_decoder->info.fps_denominator) / _decoder->info.fps_numerator;
}

bool TheoraMovie::Advance() {
    const std::optional<ogg_packet> packet = _decoder->packets.Next();
    // A packet that fails to decode still counts as a frame, so the timing holds and the earlier
    // picture stays.
    if (packet && th_decode_packetin(_decoder->context.get(), &*packet, nullptr) == 0)
        _decoder->hasPicture = true;
    return packet.has_value();
}

Bitmap TheoraMovie::Picture() const {
    const th_info& info = _decoder->info;
    Bitmap picture(static_cast<int>(info.pic_width), static_cast<int>(info.pic_height), {0, 0, 0, 255});
    th_ycbcr_buffer planes{};
    if (!_decoder->hasPicture || th_decode_ycbcr_out(_decoder->context.get(), planes) != 0) return picture;

    // Colour planes may be halved in either direction. With both halved, the pixel at (5, 3) takes
    // its colour from (2, 1).
    const int xShift = planes[1].width < planes[0].width;
    const int yShift = planes[1].height < planes[0].height;
    const auto sample = [&](int plane, int x, int y) {
        return planes[plane].data[y * planes[plane].stride + x];
    };
    for (int row = 0; row < picture.height; ++row) {
        for (int column = 0; column < picture.width; ++column) {
            // The planes hold the whole coded frame, so the picture's offset in it is added before
            // sampling.
            const int x = column + static_cast<int>(info.pic_x);
            const int y = row + static_cast<int>(info.pic_y);
            picture.At(column, row) = ToPixel(sample(0, x, y), sample(1, x >> xShift, y >> yShift),
                                              sample(2, x >> xShift, y >> yShift));
        }
    }
    return picture;
}

}  // namespace Engine
