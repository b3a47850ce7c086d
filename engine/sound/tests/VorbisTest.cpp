#include "engine/sound/pcm/Vorbis.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "engine/sound/testing/TestSounds.h"

namespace Engine::Testing {
namespace {

/// Noise fills many pages.
Bytes NoiseFile() {
    Pcm noise = Steady(2);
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

TEST(Vorbis, GivesBackTheSoundFrameForFrameWithItsLoop) {
    Pcm tone = Tone(0.5, 440, 44'100);
    for (std::size_t right = 1; right < tone.samples.size(); right += 2) tone.samples[right] /= -2;

    const Pcm decoded = *DecodeVorbis(EncodeVorbis(tone, {"LOOPSTART=100", "LOOPLENGTH=2000"}));

    EXPECT_EQ(decoded.rate, 44'100);
    ASSERT_EQ(decoded.samples.size(), tone.samples.size());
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

TEST(Vorbis, RefusesAFileWithAnyPageDamagedOrCutOff) {
    const Bytes file = NoiseFile();
    const auto pages = PageStarts(file);
    ASSERT_GT(pages.size(), 5u);
    ASSERT_TRUE(DecodeVorbis(file));

    for (const std::size_t page : pages) {
        Bytes damaged = file;
        damaged[page + 40] ^= 1;
        EXPECT_FALSE(DecodeVorbis(damaged)) << "damaged at " << page;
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
    for (std::size_t page = 0; page + 1 < pages.size(); ++page) {
        Bytes lacking = file;
        lacking.erase(lacking.begin() + pages[page], lacking.begin() + pages[page + 1]);
        EXPECT_FALSE(DecodeVorbis(lacking)) << "page " << page;
    }
}

}  // namespace
}  // namespace Engine::Testing
