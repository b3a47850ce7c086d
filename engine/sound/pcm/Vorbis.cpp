/*
 * Decodes an Ogg Vorbis file held in memory into interleaved samples. `DecodeVorbis` lets the
 * decoder read a `MemoryFile` through `Read`, `Seek` and `Tell`, then checks the pages, the format
 * and the stated length before `ReadSamples` makes room for the sound. The loop points come from
 * the file's comments. A check that fails ends the decoding with a `Failure`.
 */
#include "engine/sound/pcm/Vorbis.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <map>

#include "engine/base/Owned.h"
#include "engine/base/Strings.h"

namespace Engine {
namespace {

/// A file states its own length; this bounds what a false statement can make us allocate (1 GiB, which is 46
/// minutes in stereo).
constexpr std::int64_t kMostSamples = std::int64_t{1} << 28;
constexpr const char* kTooLong = "the Vorbis data is too long";

struct MemoryFile {
    ByteView bytes;
    std::int64_t position = 0;
};

std::size_t Read(void* to, std::size_t size, std::size_t count, void* source) {
    auto& file = *static_cast<MemoryFile*>(source);
    // Only whole items are copied: with 10 bytes left and items of 4 bytes, 2 items are read.
    // `Seek` keeps the position within the file, so the subtraction cannot fall below 0.
    count = std::min(count, (file.bytes.size() - file.position) / size);
    std::copy_n(file.bytes.begin() + file.position, count * size, static_cast<std::uint8_t*>(to));
    file.position += count * size;
    return count;
}

int Seek(void* source, ogg_int64_t offset, int whence) {
    auto& file = *static_cast<MemoryFile*>(source);
    const std::int64_t size = std::ssize(file.bytes);
    const std::int64_t target = offset + (whence == SEEK_SET ? 0 : whence == SEEK_CUR ? file.position : size);
    // The end itself is allowed, as the decoder goes there to learn the size. A refused seek
    // leaves the position as it was.
    if (target < 0 || target > size) return -1;
    file.position = target;
    return 0;
}

long Tell(void* source) {
    return static_cast<MemoryFile*>(source)->position;
}

/// True when intact pages follow one another by number up to the one that ends the stream. The decoder itself
/// passes over a damaged or missing first or last page without a word.
bool HasAllPages(ByteView file) {
    ogg_sync_state pages{};
    const Owned<ogg_sync_state, ogg_sync_clear> closer(&pages);
    char* const buffer = ogg_sync_buffer(&pages, std::ssize(file));
    if (!buffer) return false;
    std::ranges::copy(file, buffer);
    ogg_sync_wrote(&pages, std::ssize(file));

    bool ended = false;
    std::map<int, long> nextOfStream;
    // The call gives 0 when the rest holds no whole page and a negative number when it has to pass
    // over bytes, so the walk stops at the first damage.
    for (ogg_page page; ogg_sync_pageseek(&pages, &page) > 0;) {
        // A stream new to the map counts from 0, so pages numbered 0, 1, 3 fail at the third.
        if (ogg_page_pageno(&page) != nextOfStream[ogg_page_serialno(&page)]++) return false;
        ended = ogg_page_eos(&page);
    }
    return ended;
}

std::optional<std::int64_t> FrameComment(OggVorbis_File& stream, const char* name) {
    const char* text = vorbis_comment_query(ov_comment(&stream, 0), name, 0);
    return text ? ParseNumber<std::uint32_t>(Trim(text)) : std::nullopt;
}

void ReadLoop(OggVorbis_File& stream, Pcm& pcm) {
    pcm.loopBegin = FrameComment(stream, "LOOPSTART");
    const auto length = FrameComment(stream, "LOOPLENGTH");
    // A length wins over an end: a start of 1000 and a length of 5000 give the end 6000. Whether
    // the range lies inside the sound is checked in `PlayRange::Looping`.
    pcm.loopEnd = length ? pcm.loopBegin.value_or(0) + *length : FrameComment(stream, "LOOPEND");
}

void Append(Pcm& pcm, const float* const* planes, long frames) {
    const int channels = pcm.channels;
    pcm.samples.resize(pcm.samples.size() + frames * channels);
    // There is a sample to point at, as `ReadSamples` passes on only counts above 0.
    float* const first = &*(pcm.samples.end() - frames * channels);
    for (int channel = 0; channel < channels; ++channel) {
        const float* const plane = planes[channel];
        for (long frame = 0; frame < frames; ++frame) first[frame * channels + channel] = plane[frame];
    }
}

Result<Pcm> ReadSamples(OggVorbis_File& stream, Pcm pcm, std::int64_t statedFrames,
                        const CancelToken& token) {
    pcm.samples.reserve(statedFrames * pcm.channels);
    float** planes = nullptr;
    while (const long frames = ov_read_float(&stream, &planes, 8192, nullptr)) {
        if (token.stop_requested()) return Failure{"the decoding was cancelled"};
        if (frames < 0) return Failure{"the Vorbis data is damaged"};
        // The stated length has been checked already, but the data may hold more than it states.
        if ((pcm.Frames() + frames) * pcm.channels > kMostSamples) return Failure{kTooLong};
        // A file can chain several streams, each with its own format, while `pcm` has only one
        // rate and channel count.
        const vorbis_info& info = *ov_info(&stream, -1);
        if (info.channels != pcm.channels || info.rate != pcm.rate) {
            return Failure{"the Vorbis data changes its format midway"};
        }
        Append(pcm, planes, frames);
    }
    // A file that was cut out of another one begins with all of the page in which the cut lies.
    if (const std::int64_t surplus = pcm.Frames() - statedFrames; surplus > 0)
        pcm.samples.erase(pcm.samples.begin(), pcm.samples.begin() + surplus * pcm.channels);
    return pcm;
}

}  // namespace

Result<Pcm> DecodeVorbis(ByteView file, const CancelToken& token) {
    MemoryFile memory{file};
    OggVorbis_File stream;
    if (ov_open_callbacks(&memory, &stream, nullptr, 0, {Read, Seek, nullptr, Tell}) != 0) {
        return Failure{"not an Ogg Vorbis file"};
    }
    const Owned<OggVorbis_File, ov_clear> closer(&stream);
    if (!HasAllPages(file)) return Failure{"the Vorbis data is damaged or cut short"};

    const vorbis_info& info = *ov_info(&stream, 0);
    if (!Pcm::Supports(info.rate, info.channels)) return Failure{"the Vorbis format is not supported"};
    const std::int64_t frames = ov_pcm_total(&stream, -1);
    // The limit is divided, instead of the frames being multiplied, so that a huge count cannot
    // overflow: stereo may have up to 134217728 frames. `Supports` has already ruled out 0
    // channels.
    if (frames < 0 || frames > kMostSamples / info.channels) return Failure{kTooLong};

    Pcm pcm{.rate = static_cast<int>(info.rate), .channels = info.channels};
    ReadLoop(stream, pcm);
    return ReadSamples(stream, std::move(pcm), frames, token);
}

}  // namespace Engine
