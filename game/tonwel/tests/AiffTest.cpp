/*
 * Builds tiny AIFF and AIFC files from hexadecimal text and checks what the C interface decodes
 * from them. `Chunk` puts a name and a length before its content, and `File` wraps finished chunks
 * in an outer one and turns the text into bytes. `Decode` returns an owning `Waveform`, so a
 * handle is disposed when its owner goes.
 */
#include <gmock/gmock.h>

#include "engine/base/Bytes.h"
#include "engine/base/Owned.h"
#include "tonwel/TonwelPlugin.h"

namespace TonwelPlugin::Testing {
namespace {

using namespace Engine;
using Waveform = Owned<TonwelWaveformObject, TonwelWaveformDispose>;

/// Files are written here in hexadecimal.
std::string Chunk(std::string_view name, const std::string& content) {
    const std::size_t size = content.size() / 2;
    // Only the lowest byte of the length is filled in, so the content must stay below 256 bytes,
    // also that of the whole file.
    const Bytes length{0, 0, 0, static_cast<std::uint8_t>(size)};
    // Chunks take an even number of bytes. Content of 3 bytes is followed by a zero byte that the
    // length, still 3, leaves out.
    return ToHex(AsBytes(name)) + ToHex(length) + content + (size % 2 ? "00" : "");
}

/// The common chunk of a file with one channel and two frames at 44100 Hz.
std::string Common(const std::string& bits, std::string_view compression = "") {
    return Chunk("COMM", "000100000002" + bits + "400eac44000000000000" + ToHex(AsBytes(compression)));
}

std::string Sound(const std::string& samples) {
    // The offset of 2 makes the samples begin after the two bytes ffff, which a decoder must skip.
    return Chunk("SSND", "0000000200000000ffff" + samples);
}

Bytes File(std::string_view kind, const std::string& chunks) {
    return *FromHex(Chunk("FORM", ToHex(AsBytes(kind)) + chunks));
}

Waveform Decode(ByteView file) {
    return Waveform(TonwelCreateWaveformFromAiff(file.data(), file.size()));
}

Bytes LoopedFile() {
    // Marker 7 stands at frame 1 and marker 9 at frame 2. The first has a name with a padding
    // byte, so a reader that miscounts it misses the second.
    const std::string markers = "0002" + std::string("00070000000102616200") + "0009000000020000";
    // The loop names its markers by their numbers, 7 and 9, and not by frames.
    const std::string instrument = "0000000000000000" + std::string("000100070009") + "000000000000";
    return File("AIFF",
                Common("0010") + Chunk("MARK", markers) + Chunk("INST", instrument) + Sound("4000c000"));
}

TEST(Aiff, ReadsEverySampleSizeAndBothByteOrders) {
    // Every file holds the samples 0.5 and -0.5: in 16 bits, 0x4000 is 16384 / 32768, and 0xc000
    // is -16384 / 32768. The second file also has its sound before its common chunk.
    const Bytes files[] = {
        File("AIFF", Common("0008") + Sound("40c0")),
        File("AIFF", Chunk("NAME", "616263") + Sound("4000c000") + Common("000c")),
        File("AIFF", Common("0018") + Sound("400000c00000")),
        File("AIFC", Common("0020", "NONE") + Sound("40000000c0000000")),
        File("AIFC", Common("0010", "sowt") + Sound("004000c0")),
    };
    for (const Bytes& file : files) {
        const Waveform waveform = Decode(file);
        // Two floats take 8 bytes. The test must stop here on any other size, since the span below
        // reads two.
        ASSERT_EQ(TonwelWaveformGetSize(waveform.get()), 8) << ToHex(file);
        const std::span samples(static_cast<const float*>(TonwelWaveformGetData(waveform.get())), 2);
        EXPECT_EQ(samples[0], 0.5);
        EXPECT_EQ(samples[1], -0.5);
        EXPECT_EQ(TonwelWaveformGetSamplingRate(waveform.get()), 44'100);
        EXPECT_FALSE(TonwelWaveformHasLoopBeginPosition(waveform.get()));
    }
}

TEST(Aiff, TakesTheLoopFromTheInstrumentsMarkers) {
    const Waveform waveform = Decode(LoopedFile());
    EXPECT_EQ(TonwelWaveformGetLoopBeginPosition(waveform.get()), 1);
    EXPECT_EQ(TonwelWaveformGetLoopEndPosition(waveform.get()), 2);
}

TEST(Aiff, RefusesWhatIsCompressedOrCutAndNeverReadsBeyondADamagedFile) {
    EXPECT_FALSE(Decode(File("AIFC", Common("0010", "ulaw") + Sound("4000c000"))));
    // The common chunk promises two 16-bit frames, but only one is there.
    EXPECT_FALSE(Decode(File("AIFF", Common("0010") + Sound("4000"))));

    const Bytes file = LoopedFile();
    for (std::size_t at = 0; at < file.size(); ++at) {
        EXPECT_FALSE(Decode(ByteView(file).first(at))) << at;
        for (const std::uint8_t value : {0x00, 0x7f, 0xff}) {
            Bytes damaged = file;
            damaged[at] = value;
            // A damaged file may still decode, but to no more than its two frames. A refused one
            // gives a null handle, whose size is 0.
            EXPECT_LE(TonwelWaveformGetSize(Decode(damaged).get()), 8) << at;
        }
    }
}

}  // namespace
}  // namespace TonwelPlugin::Testing
