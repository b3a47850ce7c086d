/*
 * Feeds short YAML texts to the score reader and compares the notes, or the wording of the error,
 * that come out. Several tests put a section under a fixed head, whose instrument has its low at
 * pitch 48. Starts and lengths are in pulses, 48 to a bar.
 */
#include "composer/score/Score.h"

#include <gmock/gmock.h>

namespace Composer {
namespace {

/// The section begins in line 7.
Score ReadSection(const std::string& section) {
    const std::string head =
        "tempo: 120\nscale: C D E F G A B\nparts: {lead: plain}\nform: [a]\nsections:\n a:\n";
    return ReadScore(YamlNode::Parse(head + section, "tune.yaml"), Purpose::Menu, {{"plain", {.low = 48}}});
}

TEST(Score, RepeatsALineOverTheChordsOfItsSection) {
    const Score score = ReadSection("  chords: C | Am\n  lead: 2 - . E5");
    std::vector<std::array<int, 3>> notes;
    for (const Note& note : score.NotesOf("lead")) notes.push_back({note.start, note.length, note.pitch});
    // Four steps share a bar of 48 pulses. "2 -" is the second note of the chord for 24 pulses,
    // which is 52 over C and 60 over Am; "E5" is 76 whatever the chord.
    EXPECT_EQ(notes, (decltype(notes){{0, 24, 52}, {36, 12, 76}, {48, 24, 60}, {84, 12, 76}}));
    // Two bars of 4 beats at tempo 120 last 4 seconds.
    EXPECT_EQ(score.EndTick(), 4 * kTicksPerSecond);
}

TEST(Score, WhatStandsForTheChordIsStruckAgainWhereTheChordChanges) {
    const Score score = ReadSection("  chords: C Am | C Am\n  lead: 2 - - - | E5 - - -");
    std::vector<std::array<int, 3>> notes;
    for (const Note& note : score.NotesOf("lead")) notes.push_back({note.start, note.length, note.pitch});
    // The chord changes at pulse 24, which splits the held "2" in two. "E5" names its own pitch
    // and stays whole.
    EXPECT_EQ(notes, (decltype(notes){{0, 24, 52}, {24, 24, 60}, {48, 48, 76}}));
}

TEST(Score, APickupTakesThePlaceOfTheCountInsSecondBar) {
    const auto readSong = [](const std::string& pickup) {
        const std::string song =
            "tempo: 80\nscale: C D E F G A B\nparts: {lead: plain}\nform: [a]\n"
            "sections: {a: {chords: C, lead: 1}, short: {chords: G, lead: 1}, long: {chords: C | G}}\n"
            "id: 1\ntitle: t\nreading: r\nartist: a\nlevels: [1, 2, 3]\npreview: a\npickup: ";
        return ReadScore(YamlNode::Parse(song + pickup, "song.yaml"), Purpose::Song,
                         {{"plain", {.low = 48}}, {"sticks", {.drum = 900}}});
    };
    const Score song = readSong("short");
    // The count-in now ends with the fourth beat of the first bar; the pickup fills the second bar
    // and the form begins in the third.
    EXPECT_EQ(song.NotesOf("count-in").back().start, 3 * kBeat);
    EXPECT_EQ(song.NotesOf("lead")[0].start, kBar);
    EXPECT_EQ(song.NotesOf("lead")[1].start, 2 * kBar);
    EXPECT_THAT([&] { readSong("long"); },
                testing::ThrowsMessage<ScoreError>("song.yaml:12: a pickup lasts one bar"));
}

TEST(Score, ARaisedSectionSoundsHigherThanItIsWritten) {
    const Score score = ReadSection("  chords: C\n  raise: 2\n  lead: 1 E5");
    const auto notes = score.NotesOf("lead");
    ASSERT_EQ(notes.size(), 2u);
    // Both kinds of note move up 2 semitones, 48 to 50 and 76 to 78. The latter is F#5, outside
    // the scale, so the scale binds what is written and not what sounds.
    EXPECT_EQ(notes[0].pitch, 50);
    EXPECT_EQ(notes[1].pitch, 78);
}

TEST(Score, AChordHasNoSemitoneAtTheBottom) {
    // From 52 up, E would come first with F a semitone above it, so E moves to the top as 64.
    EXPECT_THAT(Chord::Parse("Fmaj7")->Voicing(52), testing::UnorderedElementsAre(53, 57, 60, 64));
}

TEST(Score, FaultsAreReportedWithFileAndLine) {
    const std::pair<std::string, std::string> cases[]{
        {"  chords: C\n  lead: C5 H5", "tune.yaml:8: 'H5' in bar 1 is not a note"},
        {"  chords: C | C\n  lead: C5 | F#5", "tune.yaml:8: 'F#5' in bar 2 leaves the scale"},
        {"  chords: D", "tune.yaml:7: 'D' in bar 1 leaves the scale"},
        {"  chords: Cx", "tune.yaml:7: 'Cx' is not a chord"},
        {"  chords: . C", "tune.yaml:7: a section begins with a chord"},
        {"  chords: C\n  lead: 11111", "tune.yaml:8: bar 1 cannot be divided into 5 steps"},
        {"  chords: C\n  lead: 1 | 2", "tune.yaml:8: 2 bars do not fill a section of 1"},
        {"  chords: C\n  laed: 1", "tune.yaml:8: there is no part 'laed'"},
        {"  chords: C\n  chords: F", "tune.yaml:8: 'chords' is given twice"},
        {"  chords: C\n  tempo: 0", "tune.yaml:8: '0' is not a number from 30 to 600"},
        {"  chords: C\nswing: 1", "tune.yaml:8: unknown setting 'swing'"},
        {"  like: a", "tune.yaml:7: 'like' must name an earlier section"},
        {"  lead: 1", "tune.yaml:7: 'chords' is missing"},
        {"  chords: C\n  lead: a: b", "tune.yaml:8: mapping values are not allowed in this context"},
    };
    for (const auto& fault : cases) {
        // The message must match in full, file and line included.
        EXPECT_THAT([&] { ReadSection(fault.first); }, testing::ThrowsMessage<ScoreError>(fault.second));
    }
}

}  // namespace
}  // namespace Composer
