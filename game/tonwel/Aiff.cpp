/*
 * Splits an AIFF file into named chunks, then reads the format from COMM, the samples from SSND
 * and the loop from INST and MARK. COMM comes first, since its sample size, channels and byte
 * order say how SSND is to be read. Readers are passed by value, so each function moves only its
 * own copy, and chunks are views into the file's bytes. Data that ends too early throws a
 * `FormatError`, which `DecodeAiff` turns into a `Failure`.
 */
#include "tonwel/Aiff.h"

#include <algorithm>
#include <cmath>
#include <map>

using namespace Engine;

namespace TonwelPlugin {
namespace {

/// Reads big-endian fields. Throws a `FormatError` at the end of its bytes.
class Reader {
public:
    explicit Reader(ByteView bytes) : _rest(bytes) {}

    std::size_t Left() const { return _rest.size(); }

    ByteView Take(std::uint64_t count) {
        // Sizes come straight from the file, so they are compared with what is left before the
        // view is cut.
        if (count > Left()) throw FormatError("the AIFF data is cut short");
        const ByteView taken = _rest.first(count);
        _rest = _rest.subspan(count);
        return taken;
    }

    std::string_view Name() { return AsText(Take(4)); }

    std::uint64_t Number(int bytes) {
        std::uint64_t number = 0;
        // The bytes 01 02 give 1 << 8 | 2 = 258.
        for (const std::uint8_t byte : Take(bytes)) number = number << 8 | byte;
        return number;
    }

    /// An 80-bit floating-point number. A negative one reads as infinite.
    double Extended() {
        // The sign bit stays in the exponent, which lifts a negative number beyond the range of a
        // double. For 44100 the exponent is 16398 and the top mantissa bytes are AC 44, which is
        // 44100 * 2^48; scaling by 16398 - 16383 - 63 = -48 gives 44100.
        const int exponent = static_cast<int>(Number(2));
        return std::ldexp(static_cast<double>(Number(8)), exponent - 16'383 - 63);
    }

private:
    ByteView _rest;
};

using Chunks = std::map<std::string_view, ByteView>;

struct Common {
    int channels = 0;
    std::uint64_t frames = 0;
    int sampleBytes = 0;
    int rate = 0;
    bool littleEndian = false;
};

Chunks ReadChunks(Reader form) {
    Chunks chunks;
    // Fewer than eight bytes cannot hold a name and a size, so such a remainder is ignored.
    while (form.Left() >= 8) {
        const std::string_view name = form.Name();
        const std::uint64_t size = form.Number(4);
        // Of two chunks with one name the first is kept, as `emplace` does not overwrite.
        chunks.emplace(name, form.Take(size));
        // Chunks are padded to an even size: one of 5 bytes takes up 6. The pad may be absent
        // after the last chunk.
        if (size % 2 == 1 && form.Left() > 0) form.Take(1);
    }
    return chunks;
}

Common ReadCommon(Reader chunk, bool namesCompression) {
    Common common;
    common.channels = static_cast<int>(chunk.Number(2));
    common.frames = chunk.Number(4);
    // Rounds the bits up to whole bytes: 12 bits give 19 / 8 = 2. Zero bits give 0, which is
    // refused below.
    common.sampleBytes = static_cast<int>(chunk.Number(2) + 7) / 8;
    // The cap keeps an infinite or huge rate within what `lround` and `int` can hold.
    common.rate = static_cast<int>(std::lround(std::min(chunk.Extended(), 1e9)));
    const std::string_view compression = namesCompression ? chunk.Name() : "NONE";
    common.littleEndian = compression == "sowt";
    if (!Pcm::Supports(common.rate, common.channels) || common.sampleBytes < 1 || common.sampleBytes > 4 ||
        (compression != "NONE" && !common.littleEndian)) {
        throw FormatError("the AIFF format is not supported");
    }
    return common;
}

/// The bits of a sample stand at the top of its bytes, so every size scales alike.
float ToSample(ByteView bytes, bool littleEndian) {
    std::uint32_t bits = 0;
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        // The most significant byte goes to the top in either order. Big-endian 40 00 and
        // little-endian 00 40 both give 0x40000000, which is 0.5 after the division by 2^31.
        bits |= std::uint32_t{bytes[littleEndian ? bytes.size() - 1 - i : i]} << (24 - 8 * i);
    }
    return static_cast<float>(static_cast<std::int32_t>(bits)) / 0x1p31f;
}

std::vector<float> ReadSamples(Reader chunk, const Common& common) {
    const std::uint64_t offset = chunk.Number(4);
    chunk.Take(4 + offset);  // the block size, then padding
    // The product stays below 2^32 * 2^16 * 4 = 2^50, so it cannot overflow. `Take` refuses a
    // count that the file does not hold before the vector is allocated.
    const ByteView data = chunk.Take(common.frames * common.channels * common.sampleBytes);
    std::vector<float> samples(data.size() / common.sampleBytes);
    for (std::size_t i = 0; i < samples.size(); ++i) {
        samples[i] = ToSample(data.subspan(i * common.sampleBytes, common.sampleBytes), common.littleEndian);
    }
    return samples;
}

std::optional<std::int64_t> FindMarker(Reader chunk, std::uint64_t wanted) {
    for (std::uint64_t left = chunk.Number(2); left > 0; --left) {
        const std::uint64_t id = chunk.Number(2);
        const std::int64_t frame = chunk.Number(4);
        if (id == wanted) return frame;
        // A name of 3 bytes makes 4 with its length byte, so 3 are skipped; one of 4 makes 5 and
        // has a pad, so 5 are skipped.
        chunk.Take(chunk.Number(1) | 1);  // the name, padded to an even size with its length
    }
    return std::nullopt;
}

void ReadLoop(Reader instrument, ByteView markers, Pcm& pcm) {
    instrument.Take(8);  // notes, velocities and gain
    const bool loops = instrument.Number(2) != 0;
    if (!loops) return;
    // The instrument gives marker ids, not frames. Each search starts from a fresh reader at the
    // first marker, and an id that is not found leaves its bound empty.
    pcm.loopBegin = FindMarker(Reader(markers), instrument.Number(2));
    pcm.loopEnd = FindMarker(Reader(markers), instrument.Number(2));
}

}  // namespace

Result<Pcm> DecodeAiff(ByteView file) try {
    Reader reader(file);
    if (reader.Name() != "FORM") return Failure{"not an AIFF file"};
    Reader form(reader.Take(reader.Number(4)));
    const std::string_view kind = form.Name();
    if (kind != "AIFF" && kind != "AIFC") return Failure{"not an AIFF file"};

    Chunks chunks = ReadChunks(form);
    // A missing chunk is an empty view here, so its first read throws and the result is a
    // `Failure`. SSND is needed only if there are frames.
    const Common common = ReadCommon(Reader(chunks["COMM"]), kind == "AIFC");
    Pcm pcm{.rate = common.rate, .channels = common.channels};
    if (common.frames > 0) pcm.samples = ReadSamples(Reader(chunks["SSND"]), common);
    if (chunks.contains("INST") && chunks.contains("MARK")) {
        ReadLoop(Reader(chunks["INST"]), chunks["MARK"], pcm);
    }
    return pcm;
} catch (const FormatError& error) {
    return Failure{error.what()};
}

}  // namespace TonwelPlugin
