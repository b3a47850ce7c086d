/*
 * Checks the composer's results by sound and by chart text. One test plays the long lead notes of
 * the real songs and compares their beginning with their end. The others compose a small song of
 * clicks into a temporary folder, afresh for each test, then decode its sound or read its charts
 * back to compare moments in time.
 */
#include "composer/Compose.h"

#include <gmock/gmock.h>
#include <unistd.h>
#include <vorbis/vorbisfile.h>

#include <fstream>

#include "composer/chart/Steps.h"
#include "composer/sound/Mixdown.h"
#include "composer/sound/Voice.h"
#include "composer/tests/ReadNotes.h"

namespace Composer {
namespace {

using Path = std::filesystem::path;

// The mean energy per frame, both channels together. Its caller uses the difference of two
// results, so the reference level does not matter.
double Decibels(std::span<const Frame> sound) {
    double energy = 0;
    for (const Frame frame : sound) energy += frame.left * frame.left + frame.right * frame.right;
    return 10 * std::log10(energy / static_cast<double>(sound.size()));
}

TEST(Compose, EveryNoteThatIsHeldCanBeHeardToItsEnd) {
    constexpr size_t kMoment = FramesIn(.1);
    const Path music = MUSIC_FOLDER;
    const Instruments instruments = ReadInstruments(YamlNode::Load(music / "instruments.yaml"));
    for (const auto& file : std::filesystem::directory_iterator(music / "songs")) {
        const Score song = ReadScore(YamlNode::Load(file), Purpose::Song, instruments);
        for (const auto& [name, part] : song.parts) {
            if (!name.starts_with("lead")) continue;
            for (const Note& note : part.notes) {
                if (note.length < kDifficulties.back().shortestHold) continue;
                const size_t held = FrameAt(song.TickAt(note.start + note.length) - song.TickAt(note.start));
                const Stereo sound = PlayNote(part.instrument, note.pitch, held);
                // Leaves out any release tail that PlayNote appends, so the last moment is the one
                // before the note is let go.
                const std::span heard(sound.data(), held);
                ASSERT_LT(Decibels(heard.first(kMoment)) - Decibels(heard.last(kMoment)), 12)
                    << song.name << ", " << name << " in bar " << note.start / kBar - 1;
            }
        }
    }
}

/// A song of dry clicks, in two tempos whose beats are no whole number of ticks.
class ComposedClicks : public testing::Test {
protected:
    void SetUp() override {
        for (const char* name : {"songs", "menu", "effects"}) create_directories(_folder / name);
        // The click lasts 32 ms, 8 times its decay, and is over long before the next one, which
        // comes 226 ms later at the closest.
        std::ofstream(_folder / "instruments.yaml") << "sticks: {drum: 2000, attack: .0001, decay: .004}";
        std::ofstream(_folder / "songs/Clicks.yaml") << R"(
            {id: 7, title: t, reading: r, artist: a, levels: [1, 2, 3], preview: slow, tempo: 133,
             scale: C E G, parts: {lead: sticks}, form: [slow, fast, slow],
             sections: {slow: {chords: C | C, lead: x.x..xx.}, fast: {chords: C, tempo: 171, lead: xxxxx.}}})";
        Compose(_folder, _folder / "out");
    }

    void TearDown() override { remove_all(_folder); }

    std::string Read(const Path& file) const {
        std::ifstream stream(_folder / file, std::ios::binary);
        return {std::istreambuf_iterator<char>(stream), {}};
    }

    /// In milliseconds: each moment at which the decoded sound turns loud after a pause.
    std::vector<double> Onsets(const char* sound) const {
        std::vector<double> onsets;
        OggVorbis_File file;
        if (ov_fopen((_folder / "out/songs/7" / sound).c_str(), &file) != 0) return onsets;
        float** channels;
        for (long position = 0, count; (count = ov_read_float(&file, &channels, 4096, nullptr)) > 0;) {
            for (float sample : std::span(channels[0], count)) {
                const double time = 1000.0 * position++ / file.vi->rate;
                // A click swings through the threshold more than once, so loud samples within 100
                // ms of an onset count as part of it.
                if (std::abs(sample) > .1f && (onsets.empty() || time > onsets.back() + 100))
                    onsets.push_back(time);
            }
        }
        ov_clear(&file);
        return onsets;
    }

    const Path _folder = Path(testing::TempDir()) / ("composer-" + std::to_string(getpid()));
};

TEST_F(ComposedClicks, SoundAndChartAgreeInTime) {
    constexpr size_t kCountIn = 6;
    const auto notes = ReadNotes(Read("out/songs/7/extreme.txt"));
    const auto onsets = Onsets("bgm.ogg");
    // A slow section has 4 clicks in each of its 2 bars and the fast one has 5: 8 + 5 + 8 = 21.
    ASSERT_EQ(notes.size(), 21u);
    ASSERT_EQ(onsets.size(), kCountIn + notes.size());
    // Dividing by .3 turns ticks, 300 to the second, into milliseconds. A tick lasts 3.3 ms, so
    // the tolerance of 1 ms catches a note that is a single tick off.
    for (size_t i = 0; i < notes.size(); ++i) EXPECT_NEAR(onsets[kCountIn + i], notes[i].start / .3, 1) << i;
}

TEST_F(ComposedClicks, AListenersTrackBeginsWithTheMusic) {
    const auto onsets = Onsets("track.ogg");
    ASSERT_EQ(onsets.size(), 21u);
    EXPECT_LT(onsets[0], 5);
}

TEST_F(ComposedClicks, TheEditorsBaseHasTheBarsAndTemposButNoNotes) {
    const std::string base = Read("out/songs/7/editbase.txt");
    // Four bars at tempo 133 come before the change, two of them the count-in: 16 beats of 135.34
    // ticks make 2165. A beat at tempo 171 lasts 350877 microseconds or 105.26 ticks, which puts
    // the next one at 2271.
    EXPECT_THAT(base, testing::HasSubstr("    2165,MEASURE ,       0\r\n"
                                         "    2165,HAKU    ,       0\r\n"
                                         "    2165,TEMPO   ,  350877\r\n"
                                         "    2271,HAKU    ,       0\r\n"));
    EXPECT_THAT(base, testing::EndsWith("    3669,END     ,       0\r\n"));
    EXPECT_TRUE(ReadNotes(base).empty());
}

}  // namespace
}  // namespace Composer
