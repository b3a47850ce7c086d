/*
 * Compresses stereo frames into an Ogg Vorbis file held in memory. The encoder writes its headers
 * when constructed, takes sound in chunks and gives up the bytes once, at the end. Blocks that
 * libvorbis has ready become packets, which gather in the Ogg stream until they are written out as
 * pages.
 */
#include "composer/sound/Vorbis.h"

#include <vorbis/vorbisenc.h>

#include <span>
#include <stdexcept>

namespace Composer {
namespace {

constexpr float kQuality = .4f;
constexpr int kStreamSerial = 1;  // Usually random; fixed here so that the bytes are the same every time.

class Encoder {
public:
    Encoder() {
        vorbis_info_init(&_info);
        if (vorbis_encode_init_vbr(&_info, 2, kSampleRate, kQuality) != 0) {
            throw std::runtime_error("the Vorbis encoder refuses its settings");
        }
        vorbis_analysis_init(&_state, &_info);
        vorbis_block_init(&_state, &_block);
        ogg_stream_init(&_stream, kStreamSerial);
        WriteHeaders();
    }

    // A copy would share the memory that the library's structs point to, and both would free it.
    Encoder(const Encoder&) = delete;

    ~Encoder() {
        ogg_stream_clear(&_stream);
        vorbis_block_clear(&_block);
        vorbis_dsp_clear(&_state);
        vorbis_info_clear(&_info);
    }

    // The chunk must not be empty, since a count of 0 tells the library that the stream ends.
    void Add(std::span<const Frame> frames) {
        float** channels = vorbis_analysis_buffer(&_state, static_cast<int>(frames.size()));
        std::ranges::transform(frames, channels[0], &Frame::left);
        std::ranges::transform(frames, channels[1], &Frame::right);
        Encode(static_cast<int>(frames.size()));
    }

    std::string Finish() {
        Encode(0);
        WritePages();
        return std::move(_bytes);
    }

private:
    void WriteHeaders() {
        vorbis_comment comment;
        vorbis_comment_init(&comment);
        ogg_packet headers[3];
        vorbis_analysis_headerout(&_state, &comment, &headers[0], &headers[1], &headers[2]);
        for (ogg_packet& header : headers) ogg_stream_packetin(&_stream, &header);
        vorbis_comment_clear(&comment);
        // Flushing here ends the page, as the format wants the first audio packet to begin a new
        // one.
        WritePages();
    }

    void Encode(int newFrames) {
        vorbis_analysis_wrote(&_state, newFrames);
        // One chunk may complete several blocks or none, so blocks are taken until the library has
        // no more.
        while (vorbis_analysis_blockout(&_state, &_block) == 1) {
            ogg_packet packet;
            vorbis_analysis(&_block, &packet);
            ogg_stream_packetin(&_stream, &packet);
        }
    }

    void WritePages() {
        for (ogg_page page; ogg_stream_flush(&_stream, &page) != 0;) {
            _bytes.append(page.header, page.header + page.header_len);
            _bytes.append(page.body, page.body + page.body_len);
        }
    }

    vorbis_info _info;
    vorbis_dsp_state _state;
    vorbis_block _block;
    ogg_stream_state _stream;
    std::string _bytes;
};

}  // namespace

std::string EncodeVorbis(const Stereo& sound) {
    constexpr size_t kChunk = 4096;
    Encoder encoder;
    // The last chunk may be shorter: 10000 frames go in as 4096, 4096 and 1808.
    for (size_t i = 0; i < sound.size(); i += kChunk)
        encoder.Add({&sound[i], std::min(kChunk, sound.size() - i)});
    return encoder.Finish();
}

}  // namespace Composer
