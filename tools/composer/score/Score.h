#pragma once

#include <array>

#include "composer/score/Instrument.h"
#include "composer/score/Notation.h"

namespace Composer {

/// Charts count time in ticks. Every sound starts exactly on one, so that sound and chart cannot drift apart.
constexpr int kTicksPerSecond = 300;

enum class Purpose {
    Song,    ///< Is counted in, has charts, and rings out.
    Menu,    ///< Loops.
    Effect,  ///< Lasts as long as it sounds.
};

struct Note {
    int start = 0;   ///< The note's start, in pulses from the beginning of the piece.
    int length = 0;  ///< The note's length in pulses.
    int pitch = 0;
    float strength = 1;
};

/// All that one instrument plays. Parts named "lead...", "kick", "snare" and "crash" shape the charts.
struct Part {
    Instrument instrument;
    std::vector<Note> notes;  ///< The notes in order of time.
};

struct Bar {
    double start = 0;  ///< The bar's start, in seconds from the beginning of the piece.
    int bpm = 0;
};

/// A piece written out from beginning to end, with its repeats and chords resolved.
struct Score {
    std::string name;  ///< The name of the score's file, without the extension.
    Purpose purpose = Purpose::Song;
    std::vector<Bar> bars;
    std::map<std::string, Part> parts;
    float gain = 1;  ///< How much softer an effect is than its instruments make it.

    // The fields below are set for songs only.
    int id = 0;
    std::string title;
    std::string reading;
    std::string artist;
    std::array<int, 3> levels{};  ///< The charts' levels in tenths, easiest first.
    int previewStart = 0;         ///< Where the preview begins, in pulses.

    int Length() const { return static_cast<int>(bars.size()) * kBar; }
    int TickAt(int pulse) const;
    int EndTick() const { return TickAt(Length()); }
    /// The notes of a part; empty when the piece has no such part.
    std::span<const Note> NotesOf(const std::string& part) const;
};

/// Writes out the piece that a score's file describes. Throws `ScoreError` for a fault in it.
Score ReadScore(const YamlNode& file, Purpose purpose, const Instruments& instruments);

}  // namespace Composer
