/*
 * Encodes sounds in memory, then alters the files at their page boundaries to see what the decoder
 * accepts. PageStarts finds the boundaries, NoiseFile supplies a file with enough of them, and
 * CutAt imitates a file cut out of a longer one. Intact files must keep their exact length, and
 * damaged or incomplete ones must fail.
 */
#include "engine/sound/pcm/Vorbis.h"

#include <gtest/gtest.h>
#include <ogg/ogg.h>

#include <algorithm>
#include <cstring>
#include <random>

#include "engine/sound/testing/TestSounds.h"

namespace Engine::Testing {
namespace {

/// Noise fills many pages.
Bytes NoiseFile() {
    Pcm noise = Steady(2);
    // The fixed seed gives the same pages in every run.
    std::mt19937 random(1);
    for (float& sample : noise.samples) sample = std::uniform_real_distribution(-0.5f, 0.5f)(random);
    return EncodeVorbis(noise);
}

std::vector<std::size_t> PageStarts(const Bytes& file) {
    std::vector<std::size_t> starts;
    const std::string_view text = AsText(file);
    for (auto at = text.find("OggS"); at != text.npos; at = text.find("OggS", at + 1)) starts.push_back(at);
    return starts;
}

/// Cuts the beginning off without encoding anew, as programs do it: the pages stay, and count from the cut.
Bytes CutAt(std::int64_t cut, Bytes file) {
    // The first header has a page to itself, and the other two share the second. These carry no
    // audio position to shift.
    constexpr std::size_t kHeaderPages = 2;
    std::vector<std::size_t> starts = PageStarts(file);
    // The file's end serves as one more start, so that the last page has a size too.
    starts.push_back(file.size());
    for (std::size_t i = kHeaderPages; i + 1 < starts.size(); ++i) {
        unsigned char* const header = &file[starts[i]];
        // An Ogg page header is 27 bytes and a segment table, whose length is in byte 26: 17
        // segments make 44 bytes.
        const long headerSize = 27 + header[26];
        const long bodySize = static_cast<long>(starts[i + 1] - starts[i]) - headerSize;
        ogg_page page{header, headerSize, header + headerSize, bodySize};
        // Pages from before the cut get negative positions: 50'000 becomes -10'000 for a cut at
        // 60'000.
        const std::int64_t position = ogg_page_granulepos(&page) - cut;
        std::memcpy(header + 6, &position, sizeof position);
        // The checksum covers the position, so without a new one the page would count as damaged.
        ogg_page_checksum_set(&page);
    }
    return file;
}

TEST(Vorbis, GivesBackTheSoundFrameForFrameWithItsLoop) {
    Pcm tone = Tone(0.5, 440, 44'100);
    // Makes the right channel half as loud and inverted, so that swapped or mixed channels show.
    for (std::size_t right = 1; right < tone.samples.size(); right += 2) tone.samples[right] /= -2;

    const Pcm decoded = *DecodeVorbis(EncodeVorbis(tone, {"LOOPSTART=100", "LOOPLENGTH=2000"}));

    EXPECT_EQ(decoded.rate, 44'100);
    ASSERT_EQ(decoded.samples.size(), tone.samples.size());
    // Leaves out both ends of the 44'100 samples; the tolerance is for the lossy encoding.
    for (std::size_t i = 4000; i < 40'000; ++i) ASSERT_NEAR(decoded.samples[i], tone.samples[i], 0.02) << i;
    EXPECT_EQ(decoded.loopBegin, 100);
    EXPECT_EQ(decoded.loopEnd, 2100);
}

TEST(Vorbis, IgnoresPaddingAfterTheLastPage) {
    Bytes file = EncodeVorbis(Tone(0.1));
    for (int padding = 1; padding <= 16; ++padding) {
        file.push_back(0);
        EXPECT_EQ(DecodeVorbis(file)->Frames(), 4800);
    }
}

TEST(Vorbis, AFileThatWasCutBeginsAtTheCutAndHasTheLengthThatItStates) {
    const Bytes file = NoiseFile();
    const Pcm whole = *DecodeVorbis(file);
    const Pcm cut = *DecodeVorbis(CutAt(60'000, file));

    ASSERT_EQ(cut.Frames(), whole.Frames() - 60'000);
    // The packets are the same, so the ends must match exactly, not just nearly.
    EXPECT_TRUE(
        std::ranges::equal(std::span(cut.samples).last(20'000), std::span(whole.samples).last(20'000)));
}

TEST(Vorbis, RefusesAFileWithAnyPageDamagedOrCutOff) {
    const Bytes file = NoiseFile();
    const auto pages = PageStarts(file);
    ASSERT_GT(pages.size(), 5u);
    // Shows that the file is good as it is, so that the refusals below come from the changes.
    ASSERT_TRUE(DecodeVorbis(file));

    for (const std::size_t page : pages) {
        Bytes damaged = file;
        damaged[page + 40] ^= 1;
        EXPECT_FALSE(DecodeVorbis(damaged)) << "damaged at " << page;
        // What remains here is made of whole, valid pages, so only the missing end can give it
        // away.
        EXPECT_FALSE(DecodeVorbis(ByteView(file).first(page))) << "cut before " << page;
        EXPECT_FALSE(DecodeVorbis(ByteView(file).first(page + 40))) << "cut inside " << page;
    }
}

TEST(Vorbis, StopsOnceItIsCancelled) {
    const CancelSource source;
    source.Cancel();
    EXPECT_FALSE(DecodeVorbis(NoiseFile(), source.Token()));
}

TEST(Vorbis, RefusesAFileThatLacksAWholePage) {
    const Bytes file = NoiseFile();
    const auto pages = PageStarts(file);
    // Stops short of the last page, whose loss the test of cut files covers.
    for (std::size_t page = 0; page + 1 < pages.size(); ++page) {
        Bytes lacking = file;
        lacking.erase(lacking.begin() + pages[page], lacking.begin() + pages[page + 1]);
        EXPECT_FALSE(DecodeVorbis(lacking)) << "page " << page;
    }
}

}  // namespace
}  // namespace Engine::Testing
