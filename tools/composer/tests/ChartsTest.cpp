#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "composer/chart/ChartText.h"
#include "composer/chart/Layout.h"
#include "composer/tests/ReadNotes.h"

namespace Composer {
namespace {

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

std::vector<Score> ReadSongs() {
    const std::filesystem::path music = MUSIC_FOLDER;
    const Instruments instruments = ReadInstruments(YamlNode::Load(music / "instruments.yaml"));
    std::vector<Score> songs;
    for (const auto& file : std::filesystem::directory_iterator(music / "songs")) {
        songs.push_back(ReadScore(YamlNode::Load(file), Purpose::Song, instruments));
    }
    return songs;
}

std::vector<ReadNote> ChartOf(const Score& song, const Difficulty& difficulty) {
    return ReadNotes(ChartText(song, LayOut(PickSteps(song, difficulty))));
}

TEST(Charts, AllArePlayableAndHarderThanTheOneBefore) {
    for (const Score& song : ReadSongs()) {
        size_t leastNotes = 50;  // The game takes a chart with fewer for invalid.
        for (const Difficulty& difficulty : kDifficulties) {
            SCOPED_TRACE(song.name + ", difficulty " + std::to_string(&difficulty - kDifficulties.data()));
            const auto notes = ChartOf(song, difficulty);
            ASSERT_GE(notes.size(), leastNotes);
            leastNotes = notes.size() * 6 / 5;
            EXPECT_LT(notes.back().end, song.EndTick());
            ExpectPlayable(notes);
        }
    }
}

/// Players' charts are kept as moments of a song, so whatever shifts its bars puts them out of time.
TEST(Charts, ThoseOfPlayersStayInTimeSinceEverySongKeepsItsLength) {
    std::map<int, int> endTicks;
    for (const Score& song : ReadSongs()) endTicks[song.id] = song.EndTick();
    const std::map<int, int> published{{1, 18500},  {2, 24231},  {3, 22065},  {4, 16037}, {5, 18000},
                                       {6, 27000},  {7, 21227},  {8, 17802},  {9, 18529}, {10, 18217},
                                       {11, 26690}, {12, 19440}, {13, 24857}, {14, 21724}};
    for (const auto& [id, endTick] : published) EXPECT_EQ(endTicks[id], endTick) << "song " << id;
}

/// How much quicker than 83 ms a row a thumb has to be. On its way to the other half and back it passes
/// columns too.
double Haste(const ReadNote* from, const ReadNote& to) {
    constexpr double kTicksPerRow = 25;
    if (!from) return 0;
    const int rows = std::abs(from->panel / 4 - to.panel / 4),
              columns = std::abs(from->panel % 4 - to.panel % 4);
    const bool crosses = from->panel % 4 / 2 != to.panel % 4 / 2;
    return (crosses ? std::max(rows, columns) : rows) * kTicksPerRow / (to.start - from->end);
}

/// The haste of every moment of a chart. Each thumb keeps to its half of the board, but comes over for the
/// second panel of a pair on the other half.
std::vector<double> Hastes(const std::vector<ReadNote>& notes) {
    std::vector<double> hastes;
    std::array<const ReadNote*, 2> thumbs{};
    for (size_t i = 0; i < notes.size(); ++i) {
        const ReadNote& note = notes[i];
        const int half = note.panel % 4 / 2;
        if (i + 1 == notes.size() || notes[i + 1].start != note.start) {
            hastes.push_back(Haste(thumbs[half], note));
            thumbs[half] = &note;
            continue;
        }
        const ReadNote& other = notes[++i];
        const auto hasteOfPair = [&](const ReadNote& left, const ReadNote& right) {
            return std::max(Haste(thumbs[0], left), Haste(thumbs[1], right));
        };
        const bool isOnOneHalf = other.panel % 4 / 2 == half;
        const bool isSwapped = isOnOneHalf ? hasteOfPair(other, note) < hasteOfPair(note, other) : half == 1;
        const ReadNote &left = isSwapped ? other : note, &right = isSwapped ? note : other;
        hastes.push_back(hasteOfPair(left, right));
        thumbs = {&left, &right};
    }
    return hastes;
}

/// The share of the two-bar phrases that begin on the panel on which most of them do.
double ShareOfCommonestStart(const Score& song, const std::vector<ReadNote>& notes) {
    std::array<int, 16> begun{};
    int phrases = 0;
    for (int pulse = 0; pulse < song.Length(); pulse += 2 * kBar) {
        const auto first = std::ranges::lower_bound(notes, song.TickAt(pulse), {}, &ReadNote::start);
        if (first == notes.end() || first->start >= song.TickAt(pulse + 2 * kBar)) continue;
        ++phrases;
        for (auto note = first; note != notes.end() && note->start == first->start; ++note)
            ++begun[note->panel];
    }
    return 1.0 * std::ranges::max(begun) / phrases;
}

/// The figures of each chart are kept in the results file: `--gtest_output=xml`.
TEST(Charts, ThumbsHaveTimeAndPhrasesBeginAllOverTheBoard) {
    int leaps = 0;
    for (const Score& song : ReadSongs()) {
        for (const Difficulty& difficulty : kDifficulties) {
            const auto name = fmt::format("{}{}", song.name, &difficulty - kDifficulties.data());
            const auto notes = ChartOf(song, difficulty);
            const std::vector<double> hastes = Hastes(notes);
            const auto leapsHere = std::ranges::count_if(hastes, [](double haste) { return haste > 1; });
            const double share = ShareOfCommonestStart(song, notes);
            leaps += leapsHere;
            EXPECT_LE(std::ranges::max(hastes), 1.6) << name;
            EXPECT_LE(share, 1 / 3.0) << name;
            RecordProperty(name, fmt::format("{} leaps, {:.2f} the quickest, {:.0f} % begin alike", leapsHere,
                                             std::ranges::max(hastes), 100 * share));
        }
    }
    EXPECT_LE(leaps, 20);
}

}  // namespace
}  // namespace Composer
