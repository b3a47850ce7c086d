#include "composer/Compose.h"

#include <gmock/gmock.h>
#include <unistd.h>
#include <vorbis/vorbisfile.h>

#include <fstream>

#include "composer/chart/ChartText.h"
#include "composer/chart/Layout.h"
#include "composer/sound/Mixdown.h"
#include "composer/sound/Voice.h"

namespace Composer {
namespace {

using Path = std::filesystem::path;

struct ReadNote {
    int start, end, panel;
    std::vector<int> arrow;
};

/// Reads the notes of a chart text as the game does, with nothing of the writer's.
std::vector<ReadNote> ReadNotes(const std::string& text) {
    std::vector<ReadNote> notes;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        const int tick = std::stoi(line), value = std::stoi(line.substr(18));
        if (line.substr(9, 4) == "PLAY") notes.push_back({tick, tick, value});
        if (line.substr(9, 4) != "LONG") continue;
        ReadNote& hold = notes.emplace_back(ReadNote{tick, tick + (value >> 8), value & 15});
        for (int distance = 1; distance <= (value >> 6 & 3); ++distance) {
            const int x = hold.panel % 4 + distance * std::array{0, 0, -1, 1}[value >> 4 & 3];
            const int y = hold.panel / 4 + distance * std::array{-1, 1, 0, 0}[value >> 4 & 3];
            EXPECT_TRUE(x >= 0 && x < 4 && y >= 0 && y < 4) << "an arrow leaves the panels: " << line;
            hold.arrow.push_back(y * 4 + x);
        }
        EXPECT_FALSE(hold.arrow.empty()) << line;
    }
    return notes;
}

/// While one hand holds, the other goes from tap to tap alone, and needs its time for each row.
void ExpectInReach(const ReadNote& hold, const std::vector<ReadNote>& notes) {
    constexpr int kTicksPerRow = 25;
    const ReadNote* before = nullptr;
    for (const ReadNote& tap : notes) {
        if (&tap == &hold || tap.start < hold.start || tap.start > hold.end) continue;
        if (before) {
            ASSERT_LE(std::abs(tap.panel / 4 - before->panel / 4) * kTicksPerRow, tap.start - before->start)
                << "at " << tap.start;
        }
        before = &tap;
    }
}

void ExpectPlayable(const std::vector<ReadNote>& notes) {
    constexpr int kPanelRest = 310, kMarkerLife = 240;
    for (const ReadNote& note : notes) {
        int hands = 0;
        for (const ReadNote& other : notes) {
            hands += other.start <= note.start && note.start <= other.end;
            if (&other == &note) continue;
            const int gap = std::max(note.start - other.end, other.start - note.end);
            ASSERT_FALSE(other.panel == note.panel && gap < kPanelRest) << "overlap at " << note.start;
            const bool showsWithArrow = other.start - 155 < note.end && note.start - other.end < kMarkerLife;
            ASSERT_FALSE(showsWithArrow && std::ranges::count(note.arrow, other.panel))
                << "at " << note.start;
        }
        ASSERT_LE(hands, 2) << "at " << note.start;
        if (note.end > note.start) ExpectInReach(note, notes);
    }
}

TEST(Compose, EveryChartIsPlayableAndHarderThanTheOneBefore) {
    const Path music = MUSIC_FOLDER;
    const Instruments instruments = ReadInstruments(YamlNode::Load(music / "instruments.yaml"));
    for (const auto& file : std::filesystem::directory_iterator(music / "songs")) {
        const Score song = ReadScore(YamlNode::Load(file), Purpose::Song, instruments);
        size_t leastNotes = 50;  // The game takes a chart with fewer for invalid.
        for (const Difficulty& difficulty : kDifficulties) {
            SCOPED_TRACE(song.name + ", difficulty " + std::to_string(&difficulty - kDifficulties.data()));
            const auto notes = ReadNotes(ChartText(song, LayOut(PickSteps(song, difficulty))));
            ASSERT_GE(notes.size(), leastNotes);
            leastNotes = notes.size() * 6 / 5;
            EXPECT_LT(notes.back().end, song.EndTick());
            ExpectPlayable(notes);
        }
    }
}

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
    ASSERT_EQ(notes.size(), 21u);
    ASSERT_EQ(onsets.size(), kCountIn + notes.size());
    for (size_t i = 0; i < notes.size(); ++i) EXPECT_NEAR(onsets[kCountIn + i], notes[i].start / .3, 1) << i;
}

TEST_F(ComposedClicks, AListenersTrackBeginsWithTheMusic) {
    const auto onsets = Onsets("track.ogg");
    ASSERT_EQ(onsets.size(), 21u);
    EXPECT_LT(onsets[0], 5);
}

TEST_F(ComposedClicks, TheEditorsBaseHasTheBarsAndTemposButNoNotes) {
    const std::string base = Read("out/songs/7/editbase.txt");
    EXPECT_THAT(base, testing::HasSubstr("    2165,MEASURE ,       0\r\n"
                                         "    2165,HAKU    ,       0\r\n"
                                         "    2165,TEMPO   ,  350877\r\n"
                                         "    2271,HAKU    ,       0\r\n"));
    EXPECT_THAT(base, testing::EndsWith("    3669,END     ,       0\r\n"));
    EXPECT_TRUE(ReadNotes(base).empty());
}

}  // namespace
}  // namespace Composer
