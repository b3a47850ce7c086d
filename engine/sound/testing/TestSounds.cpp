/*
 * Makes simple sounds from formulas and encodes them as Ogg Vorbis in memory, so that tests need
 * no sound files. On the way to a file, the encoder turns samples into packets, the Ogg stream
 * gathers packets into pages, and FlushPages appends the pages to the bytes. The headers have to
 * go through before the first sample.
 */
#include "engine/sound/testing/TestSounds.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Owned.h"

namespace Engine::Testing {
namespace {

// Flushing forces out pages that are not full yet, until nothing is left. A page only points into
// the stream's memory, so it is copied before the next call.
void FlushPages(ogg_stream_state& stream, Bytes& file) {
    for (ogg_page page; ogg_stream_flush(&stream, &page) != 0;) {
        file.insert(file.end(), page.header, page.header + page.header_len);
        file.insert(file.end(), page.body, page.body + page.body_len);
    }
}

void PutHeaders(vorbis_dsp_state& encoder, std::initializer_list<const char*> texts,
                ogg_stream_state& stream) {
    vorbis_comment comments{};
    const Owned<vorbis_comment, vorbis_comment_clear> owner(&comments);
    for (const char* text : texts) vorbis_comment_add(&comments, text);
    ogg_packet headers[3];
    vorbis_analysis_headerout(&encoder, &comments, &headers[0], &headers[1], &headers[2]);
    // The stream copies each packet, so the headers need not outlive this function.
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
}

void PutSamples(vorbis_dsp_state& encoder, const Pcm& pcm, ogg_stream_state& stream) {
    vorbis_block block;
    vorbis_block_init(&encoder, &block);
    const Owned<vorbis_block, vorbis_block_clear> owner(&block);
    // The last round writes no frames, which ends the stream.
    for (std::int64_t done = 0, frames = 1; frames > 0; done += frames) {
        // 10'000 frames go in as 4096, 4096, 1808 and 0. An empty sound goes straight to the 0.
        frames = std::min<std::int64_t>(4096, pcm.Frames() - done);
        float** planes = vorbis_analysis_buffer(&encoder, frames);
        for (int i = 0; i < frames * pcm.channels; ++i) {
            // Takes the interleaved samples apart: with two channels, i = 5 is frame 2 of channel
            // 1.
            planes[i % pcm.channels][i / pcm.channels] = pcm.samples[done * pcm.channels + i];
        }
        vorbis_analysis_wrote(&encoder, frames);
        // One write can complete several blocks or none, so this drains the encoder before more
        // goes in.
        for (ogg_packet packet; vorbis_analysis_blockout(&encoder, &block) == 1;) {
            vorbis_analysis(&block, &packet);
            ogg_stream_packetin(&stream, &packet);
        }
    }
}

}  // namespace

Pcm Tone(double seconds, double hertz, int rate, int channels) {
    Pcm pcm{.rate = rate, .channels = channels};
    // Rounds before multiplying, so that there are whole frames and a product just below a whole
    // number loses none.
    pcm.samples.resize(std::llround(seconds * rate) * channels);
    for (std::size_t i = 0; i < pcm.samples.size(); ++i) {
        // The division is between integers: with two channels, samples 6 and 7 are both frame 3.
        pcm.samples[i] =
            static_cast<float>(0.5 * std::sin(2 * std::numbers::pi * hertz * (i / channels) / rate));
    }
    return pcm;
}

Pcm Steady(double seconds, float value, int channels) {
    Pcm pcm{.channels = channels};
    pcm.samples.assign(std::llround(seconds * pcm.rate) * channels, value);
    return pcm;
}

Bytes EncodeVorbis(const Pcm& pcm, std::initializer_list<const char*> comments) {
    vorbis_info info;
    vorbis_info_init(&info);
    const Owned<vorbis_info, vorbis_info_clear> infoOwner(&info);
    vorbis_encode_init_vbr(&info, pcm.channels, pcm.rate, 0.4f);

    vorbis_dsp_state encoder;
    vorbis_analysis_init(&encoder, &info);
    // Declared after the info's owner and so destroyed before it, since the encoder keeps a
    // pointer to the info.
    const Owned<vorbis_dsp_state, vorbis_dsp_clear> encoderOwner(&encoder);

    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);
    const Owned<ogg_stream_state, ogg_stream_clear> streamOwner(&stream);

    Bytes file;
    PutHeaders(encoder, comments, stream);
    // Ends the header pages here, because Vorbis audio must begin on a fresh page.
    FlushPages(stream, file);
    PutSamples(encoder, pcm, stream);
    FlushPages(stream, file);
    return file;
}

float Peak(std::span<const float> samples) {
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

}  // namespace Engine::Testing
